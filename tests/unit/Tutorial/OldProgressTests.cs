using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.Runtime.Account;
using Kestro.Runtime.App;
using Kestro.Runtime.Tutorial;
using Kestro.Server.Player;
using Kestro.Server.Requests;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Tutorial;

/// <summary>What earlier versions have stored of a player's lessons, and with what the game goes on from it.</summary>
public sealed class OldProgressTests : AppTest
{
    static readonly string[] Contextual = [TutorialScript.Quests, TutorialScript.Fishpedia, TutorialScript.Shop, TutorialScript.AdvancedMode];

    long Player => Get<LiveOpsContext>().PlayerId;

    /// <param name="box">what the lesson about boxes has left in a slot</param>
    string[] GoOnFrom(string[] stored, string? box = null)
    {
        Begin();
        Store(stored);
        if (box != null) Ask(call => call.Player.Get<PlayerDataDto>().GearBoxSlots!.Slots[0].GearBoxId = box);
        Begin();
        return Ask<string[]>(call => [.. call.Player.Get<TutorialProgress>().Sections.Select(section => section.Section)]);
    }

    void Store(string[] sections) => Ask(call => call.Player.Get<TutorialProgress>().Sections = [.. sections.Select(section => new TutorialStateDto { Section = section })]);

    /// <summary>Looks at what the server has stored.</summary>
    T Ask<T>(Func<Call, T> question)
    {
        T answer = default!;
        Finish(async () => answer = await Server.Perform(Player, question));
        return answer;
    }

    /// <summary>Saved with the first version that had all lessons, on the way to the second trip.</summary>
    [Fact]
    public void A_save_of_the_current_lessons_stays_as_it_is()
    {
        string[] saved =
        [
            "Started FTUE V5", "Trip1_FirstFishingRound", "Trip1_FirstFishingRoundResult", "Trip1_SecondFishingRound", "LevelUp", "Trip1_SecondFishingRoundResult",
            "GearBoxTutorialStart", "GearBoxTutorialOpen", "TravellingTutorial",
        ];
        Assert.Equal(saved, GoOnFrom(saved));
        Assert.False(Get<ITutorialManager>().HasCompletedSection(TutorialScript.TravellingPlay));
    }

    [Fact]
    public void Who_was_far_in_older_lessons_goes_on_where_he_was()
    {
        string[] now = GoOnFrom(["Started FTUE V3", "LevelUp", "TravellingTutorial", "Trip2_SecondFishingRound", "Trip2_SecondFishingReelPhase"]);
        Assert.Equal(["LevelUp", "Started FTUE V5", "TravellingForcePlayButton", "TravellingPlayButton", "TravellingTutorial"], now.Order());
    }

    [Fact]
    public void Who_had_hardly_begun_begins_anew() => Assert.Empty(GoOnFrom(["Started FTUE V3", "Trip1_FirstFishingRound"]).Except([TutorialScript.Started]));

    [Fact]
    public void Who_was_through_the_oldest_lessons_is_through_those_of_today()
    {
        string[] now = GoOnFrom(["Started FTUE", "FinishFtue", TutorialScript.AdvancedMode]);
        var open = Get<ITutorialManager>().GetAllSectionsNames().Except(now);
        Assert.Equal(Contextual.Except([TutorialScript.AdvancedMode]).Order(), open.Order());
        Assert.Equal("true", Ask(call => call.Player.PublicStatistics[StatsKeys.ExpertModeActive]));
    }

    /// <summary>Nobody knows where he was: he gets a new account, and the game begins with it.</summary>
    [Fact]
    public void Who_was_lost_in_the_oldest_lessons_starts_afresh()
    {
        Begin();
        long before = Player;
        Store(["Started FTUE", "Trip1_FirstFishingRound"]);
        Get<GameReloader>().ReloadWholeGame();
        StepUntil(() => Game.Stage.Views.OfType<LoginView>().Any(), seconds: 0.02);
        Assert.NotEqual(before, Player);
    }

    /// <summary>The power went out between a box and the memory of it.</summary>
    [Theory]
    [InlineData(TutorialScript.LevelUp, "ID_Gearbox_27", TutorialScript.BoxGiven)]
    [InlineData(TutorialScript.BoxGiven, null, TutorialScript.BoxOpened)]
    [InlineData(TutorialScript.ThirdFish, null, TutorialScript.LiveWell)]
    public void What_has_happened_already_isnt_taught_again(string known, string? box, string mended) =>
        Assert.Equal([TutorialScript.Started, known, mended], GoOnFrom([TutorialScript.Started, known], box));
}
