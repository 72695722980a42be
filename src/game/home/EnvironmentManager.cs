using Kestro.Core;
using Kestro.World;

namespace Kestro.Runtime.Home;

/// <summary>Time of day and weather, as light, sky and haze for everything that is shown of a place.</summary>
public sealed class EnvironmentManager
{
    float time = 0.5f;
    bool isCloudy;

    public event Action<Look>? OnLookChanged;

    public Look Look { get; private set; } = LookTable.At(World.TimeOfDay.Day, Weather.Clear);

    public void SetFishingSpot(string destinationId, int spotIndex, WeatherCondition weatherCondition, Core.TimeOfDay timeOfDay)
    {
        isCloudy = weatherCondition == WeatherCondition.Cloudy;
        SetTimeOfDay((int)timeOfDay * 0.25f);
    }

    public float GetTimeOfDay() => time;

    /// <summary>Any moment between the four times of day, under the same sky.</summary>
    /// <param name="time">0 to 1, from midnight to midnight</param>
    public void SetTimeOfDay(float time)
    {
        this.time = time;
        Look = LookTable.At(24 * time, isCloudy ? 1 : 0);
        OnLookChanged?.Invoke(Look);
    }
}
