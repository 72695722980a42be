/*
 * Checks that the tutorial film view refuses to close at first, closes a moment later, and sends
 * one open and one close event, whether or not the named film exists.
 */
using Kestro.Core;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Tutorial;

public sealed class FilmTests : AppTest
{
    public FilmTests() => Begin();

    /// <summary>One that there isn't leaves its words, and the same way out.</summary>
    [Theory]
    [InlineData("ReelPhase"), InlineData("LurePhase.mp4"), InlineData("Nonsense")]
    public void A_film_can_be_closed_after_a_moment_also_when_it_fails(string name)
    {
        var told = new List<EventType>();
        // The listeners must be in place before OpenView, or the open event would be missed.
        foreach (var type in (EventType[])[EventType.Video_Tutorial_Open, EventType.Video_Tutorial_Close]) Get<IEventSystem>().AddListener(type, _ => told.Add(type));
        Get<VideoTutorialViewController>().OpenView(name, "FILM_FIGHT", "FILM_FIGHT_TEXT");
        // After 25 frames the button must not react yet; 12 more have to be enough.
        Step(frames: 25);
        Assert.False(Game.Stage.Tap("close"));
        Step(frames: 12);
        Assert.True(Game.Stage.Tap("close"));
        Step(frames: 20);
        Assert.Null(Get<UIManager>().Find<VideoTutorialView>());
        Assert.Equal([EventType.Video_Tutorial_Open, EventType.Video_Tutorial_Close], told);
    }
}
