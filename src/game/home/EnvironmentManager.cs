using Kestro.Core;

namespace Kestro.Runtime.Home;

/// <summary>The place that the shore shows, and the light and weather over it. Scenery listens here.</summary>
public sealed class EnvironmentManager
{
    /// <summary>A place and its sky, as they are wanted now.</summary>
    public (string DestinationId, int SpotIndex, WeatherCondition Weather, TimeOfDay Time) Look { get; private set; } = ("0", 0, WeatherCondition.Clear, TimeOfDay.Day);

    public void SetFishingSpot(string destinationId, int spotIndex, WeatherCondition weatherCondition, TimeOfDay timeOfDay) =>
        Look = (destinationId, spotIndex, weatherCondition, timeOfDay);
}
