/*
 * Opens and closes settings and the journal by tap and by back key, and checks that each way plays
 * one click sound.
 */
using Kestro.Runtime.Profile;
using Kestro.Runtime.Quests;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Ui;

public sealed class PressSoundTests : AppTest
{
    List<string> Heard(Action press)
    {
        // Twenty frames pass and earlier sounds are cleared first, so only what is played during
        // the press itself is counted.
        Step(20);
        Game.Sound.Played.Clear();
        press();
        return [.. Game.Sound.Played.Where(key => key.StartsWith("SND_BTN_", StringComparison.Ordinal))];
    }

    [Fact]
    public void A_press_and_the_back_key_are_heard_once()
    {
        Begin();
        var settings = Get<SettingsViewController>();
        settings.OpenView();
        Assert.Equal(["SND_BTN_CLICK"], Heard(() => Assert.True(Game.Stage.Tap("close"))));
        settings.OpenView();
        Assert.Equal(["SND_BTN_CLICK"], Heard(() => Game.Stage.OnBackKey!()));
        Get<JournalViewController>().OpenView();
        Assert.Equal(["SND_BTN_CLICK"], Heard(() => Assert.True(Game.Stage.Tap("ZKCollection"))));
        Assert.Equal(["SND_BTN_CLICK"], Heard(() => Game.Stage.OnBackKey!()));
        Assert.False(settings.IsViewOpen());
    }
}
