using Autofac;
using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Account;
using Kestro.Runtime.Gameplay;
using Xunit;

namespace Kestro.Tests.App;

/// <summary>Medals, and letters as the game keeps them.</summary>
public sealed class AccountTests : AppTest
{
    AchievementsDto Progress => Services.Resolve<LiveOpsStatsUtility>().GetStatObject("AchievementStats", new AchievementsDto());

    void Land(EndGameStatus status) => Services.Resolve<IEventSystem>().Dispatch(EventType.Gameplay_EndGame, status);

    int Banners => Game.Stage.Views.OfType<AchievementBanner>().Count(banner => banner.Data.Id == nameof(Achivementtype.Catch_Fish));

    [Fact]
    public void The_tenth_fish_earns_a_medal_once_and_earlier_ones_count_after_a_restart()
    {
        Begin();
        for (int i = 0; i < 6; i++) Land(EndGameStatus.Win);
        Land(EndGameStatus.LineBreaks);
        StepUntil(() => Progress.Progress is [{ Amount: 6 }]);
        Begin();
        for (int i = 0; i < 3; i++) Land(EndGameStatus.Win);
        Step();
        Assert.Equal(0, Banners);
        Land(EndGameStatus.Win);
        StepUntil(() => Banners == 1);
        StepUntil(() => Banners == 0, seconds: 0.1);
        Land(EndGameStatus.Win);
        Step(20);
        Assert.Equal(0, Banners);
    }

    [Fact]
    public void An_older_answer_never_takes_the_place_of_a_newer_list()
    {
        Begin();
        var inbox = Services.Resolve<InboxController>();
        Assert.Equal(1, inbox.GetNotificationCount());
        Services.Resolve<Kestro.Runtime.App.GameServer>().Embedded!.Faults.Delay(TimeSpan.FromSeconds(2), 1, "GetAllPlayerMessage");
        var old = inbox.GetAllInboxMessage(force: true);
        Finish(() => inbox.SetInboxMessageAsDelete("Welcome"));
        Assert.Empty(inbox.InboxMessages);
        StepUntil(() => old.IsCompleted, seconds: 0.1);
        Assert.Empty(inbox.InboxMessages);
    }

    [Fact]
    public void A_fresh_start_takes_the_identities_along_and_a_guest_after_signing_out_gets_none()
    {
        Begin();
        var old = Services.Resolve<LiveOpsContext>();
        long oldId = old.PlayerId;
        Finish(async () => old.User = await old.Accounts.AttachIdentity(AuthThirdParty.Google, "secret"));
        Change(accounts => accounts.CreateNewUserWithFreshStart());
        var fresh = Services.Resolve<LiveOpsContext>();
        Assert.NotEqual(oldId, fresh.PlayerId);
        Assert.Equal(["Google"], fresh.User.Identities);
        Change(accounts => accounts.StartLogout());
        Assert.Empty(Services.Resolve<LiveOpsContext>().User.Identities);
    }

    /// <summary>Until the game has begun anew with another player.</summary>
    void Change(Func<SocialLoginManager, Task> change)
    {
        var before = Services.Resolve<LiveOpsContext>();
        Game.App.Run(() => change(Services.Resolve<SocialLoginManager>()));
        StepUntil(() => Services.Resolve<LiveOpsContext>() is { IsInitialized: true } now && now != before, seconds: 0.02);
    }
}
