using Kestro.Ui;

namespace Kestro.Runtime.Screens;

/// <summary>
/// Covers the change between the jetty and the water. It stays open for the whole run and costs nothing while at rest.
/// <code>await bubbles.Dive(LoadWater);</code>
/// </summary>
public sealed class BubblesScreen : View
{
    readonly BubbleCurtain curtain = new();

    protected override Element Build() => curtain;

    /// <summary>Bubbles rise, <paramref name="change"/> runs while all is covered, and the bubbles go.</summary>
    public Task Dive(Func<Task> change) => Cover(change, downwards: false);

    /// <summary>The same on the way back up.</summary>
    public Task Surface(Func<Task> change) => Cover(change, downwards: true);

    async Task Cover(Func<Task> change, bool downwards)
    {
        curtain.Downwards = downwards;
        await curtain.CoverUp().Done;
        await change();
        await curtain.Clear().Done;
        curtain.Cover = 0;
    }
}
