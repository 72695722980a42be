using Kestro.Core;
using Kestro.World;

namespace Kestro.Runtime.Home;

/// <summary>Time of day and weather, as light, sky and haze for everything that is shown of a place.</summary>
public sealed class EnvironmentManager
{
    public event Action<Look>? OnLookChanged;

    public Look Look { get; private set; } = LookTable.At(World.TimeOfDay.Day, Weather.Clear);

    public void SetFishingSpot(string destinationId, int spotIndex, WeatherCondition weatherCondition, Core.TimeOfDay timeOfDay)
    {
        Look = LookTable.At((World.TimeOfDay)((int)timeOfDay - 1), weatherCondition == WeatherCondition.Cloudy ? Weather.Cloudy : Weather.Clear);
        OnLookChanged?.Invoke(Look);
    }
}
