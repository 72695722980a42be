/*
 * Tests what belongs to a player's account: progress towards medals, the inbox, and signing in and
 * out with the identities that hang on it. Most tests bring the whole game to the shore with
 * Begin, act through its services and step the game until the result shows. Those that switch
 * players go through Change, which waits for a new and initialized context. Values read from the
 * old context, such as the player's id, are therefore kept in locals first.
 */
using Autofac;
using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Account;
using Kestro.Runtime.App;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Xunit;

namespace Kestro.Tests.App;

/// <summary>Medals, and letters as the game keeps them.</summary>
public sealed class AccountTests : AppTest
{
    /// <summary>
    /// Read anew at each use, so that StepUntil sees the progress as it grows; an empty object
    /// stands in while nothing is stored.
    /// </summary>
    AchievementsDto Progress => Get<LiveOpsStatsUtility>().GetStatObject("AchievementStats", new AchievementsDto());

    void Land(EndGameStatus status) => Get<IEventSystem>().Dispatch(EventType.Gameplay_FishingEnd, status);

    int Banners => Game.Stage.Views.OfType<AchievementBanner>().Count(banner => banner.Data.Id == nameof(Achivementtype.Catch_Fish));

    /// <summary>
    /// Six wins before the restart and three after it make nine, which must show no banner; the
    /// tenth shows it. The broken line between them doesn't count, as the amount of 6 proves.
    /// </summary>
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
        // The banner has to be gone before the next fish is landed, or a second one couldn't be
        // told from the first.
        StepUntil(() => Banners == 0, seconds: 0.1);
        Land(EndGameStatus.Win);
        Step(20);
        Assert.Equal(0, Banners);
    }

    /// <summary>The game's own server knows of no other computer, so nothing would come along.</summary>
    [Theory]
    [InlineData(null, false), InlineData("https://fish.example", true)]
    public void Only_with_a_shared_server_one_can_sign_in(string? server, bool can)
    {
        // Everything else that signing in needs is set in both cases, so the server alone makes
        // the difference.
        var settings = AppSettings.Read([], name => name switch
        {
            "KESTRO_SERVER" => server, "KESTRO_SIGN_IN_FOLDER" => "shared", "KESTRO_ACCOUNT_ADDRESS" => "https://who.example", "KESTRO_ACCOUNT_CLIENT" => "game", _ => null,
        });
        Assert.Equal((can, can), (settings.SignIns.Count > 0, settings.SignInFolder != ""));
    }

    [Fact]
    public void An_older_answer_never_takes_the_place_of_a_newer_list()
    {
        Begin();
        var inbox = Get<InboxController>();
        Assert.Equal(1, inbox.GetNotificationCount());
        Get<GameServer>().Embedded!.Faults.Delay(TimeSpan.FromSeconds(2), 1, "GetAllPlayerMessage");
        // This request starts before the letter is deleted, but its answer is held back for two
        // seconds. It arrives with a list that still has the letter, and the inbox must not take
        // it over.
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
        var old = Get<LiveOpsContext>();
        long oldId = old.PlayerId;
        // The answer is put into the context by hand, because the call goes straight to the
        // accounts and not through the login manager.
        Finish(async () => old.User = await old.Accounts.AttachIdentity(AuthThirdParty.Google, "secret"));
        Change(accounts => accounts.CreateNewUserWithFreshStart());
        var fresh = Get<LiveOpsContext>();
        Assert.NotEqual(oldId, fresh.PlayerId);
        Assert.Equal(["Google"], fresh.User.Identities);
        Change(accounts => accounts.StartLogout());
        Assert.Empty(Get<LiveOpsContext>().User.Identities);
    }

    /// <summary>The question names both, and its green button never leads to the poorer one.</summary>
    [Theory]
    [InlineData(9000, GenericPopupType.ConfirmWarning), InlineData(0, GenericPopupType.Confirm)]
    public void A_guest_who_goes_on_as_an_older_player_is_back_after_signing_out(int earned, GenericPopupType question)
    {
        Begin();
        long older = Get<LiveOpsContext>().PlayerId;
        // The first player gets the Google identity here. After signing out, a guest with another
        // id plays on the same computer, and the later login with Google leads back to the first
        // one.
        Finish(() => Get<SocialLoginManager>().StartLogin(AuthThirdParty.Google));
        Change(accounts => accounts.StartLogout());
        // Sets the answers of the welcome again, so that the start of the guest doesn't stop at a
        // question.
        PassWelcome();
        Begin();
        long guest = Get<LiveOpsContext>().PlayerId;
        Assert.NotEqual(older, guest);
        // The guest is paid directly on the embedded server. Both players have 500 coins
        // otherwise, so 9000 earned makes the question name 500 and 9500.
        Finish(() => Get<GameServer>().Embedded!.Perform(guest, call =>
        {
            call.Player.Inventory.Earn(KestroCurrency.Soft, earned);
            return true;
        }));

        // The login waits for an answer to its question, so the popup must be answered while the
        // change is under way and not after it.
        Change(accounts => accounts.StartLogin(AuthThirdParty.Google), () =>
        {
            StepUntil(() => Game.Stage.Views.OfType<GenericPopupView>().Any(), seconds: 0.02);
            var asked = Game.Stage.Views.OfType<GenericPopupView>().Single().Data;
            Assert.Equal(question, asked.PopupType);
            Assert.Equal([500L, 500L + earned], asked.PopupMessageText.Arguments.OfType<long>());
            asked.MainButtonAction!(null!);
            asked.BaseButtonOutsideAction!(Game.Stage.Views.OfType<GenericPopupView>().Single());
        });
        Assert.Equal(older, Get<LiveOpsContext>().PlayerId);
        Change(accounts => accounts.StartLogout());
        Assert.Equal(guest, Get<LiveOpsContext>().PlayerId);
    }

    /// <summary>Eight computers with one folder, in which a power cut may have left an empty file.</summary>
    [Theory]
    [InlineData(null), InlineData(""), InlineData("\0\0\0\0")]
    public void Who_signs_in_first_makes_the_secret_for_all(string? left)
    {
        string shared = Directory.CreateDirectory(Path.Combine(Folder, "shared")).FullName;
        if (left != null) File.WriteAllText(Path.Combine(shared, "Google.secret"), left);
        string[] secrets = [];
        Finish(async () => secrets = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => Task.Run(SignIn))));
        Assert.Single(secrets.Distinct());

        async Task<string> SignIn()
        {
            // A SocialLoginException leads to another try, and any other exception ends the test.
            // All eight have to return the same secret, whether the file was missing, empty or
            // filled with zeros before.
            while (true)
            {
                try
                {
                    return await new LocalLoginProvider(AuthThirdParty.Google, shared).Login();
                }
                catch (SocialLoginException)
                {
                    // another one has the file: the player tries again
                }
            }
        }
    }

    /// <summary>
    /// Lets the login with Google work from a file in the test's folder, without a browser.
    /// </summary>
    protected override void Replace(ContainerBuilder builder) =>
        builder.RegisterInstance(new LocalLoginProvider(AuthThirdParty.Google, Folder)).As<ISocialLoginProvider>();

    /// <summary>Until the game has begun anew with another player.</summary>
    void Change(Func<SocialLoginManager, Task> change, Action? meanwhile = null)
    {
        // Must be read before the change begins: the end is recognized by a context that is
        // another object than this one.
        var before = Get<LiveOpsContext>();
        Game.App.Run(() => change(Get<SocialLoginManager>()));
        meanwhile?.Invoke();
        StepUntil(() => Get<LiveOpsContext>() is { IsInitialized: true } now && now != before, seconds: 0.02);
    }
}
