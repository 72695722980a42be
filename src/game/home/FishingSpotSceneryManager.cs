namespace Kestro.Runtime.Home;

/// <summary>Builds the scenery of a trip's spot on the shore, and takes it away after the trip.</summary>
public sealed class FishingSpotSceneryManager
{
    /// <param name="name">for the log</param>
    public Task LoadScenery(string destinationId, int spotIndex, string name) => Task.CompletedTask;

    public void DestroyScenery() { }
}
