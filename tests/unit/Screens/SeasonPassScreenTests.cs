/*
 * Lets two clients act for one account on the same test server: the app with its screens, and
 * elsewhere, which has a context of its own. The constructor starts the app, sets the purse to a
 * known sum and only then starts the second client. The tests change the pass through elsewhere
 * and step the app until its view and purse have caught up.
 */
using Autofac;
using Kestro.Backend;
using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Pass;
using Kestro.Runtime.Player;
using Kestro.Runtime.Ui;
using Kestro.Tests.App;
using Kestro.Tests.Backend;
using Xunit;

namespace Kestro.Tests.Screens;

/// <summary>The player has another computer, on which he goes on while this one stands in the harbour.</summary>
public sealed class SeasonPassScreenTests : AppTest
{
    const int Platinum = 1000;

    readonly PlayerMicroServiceClient elsewhere;

    public SeasonPassScreenTests()
    {
        Begin();
        // Earning the difference brings the balance to exactly 1000 whatever the player starts
        // with: from 250 he earns 750.
        Finish(() => Server.Perform(Services.Resolve<LiveOpsContext>().PlayerId, call =>
        {
            call.Player.Inventory.Earn(KestroCurrency.Hard, Platinum - call.Player.Inventory.Balance(KestroCurrency.Hard));
            return true;
        }));
        // The token of the app's own account makes this second context the same player.
        var other = new LiveOpsContext(
            new(Server.Handler()), Services.Resolve<BackendSettings>(), new TestHost { AccountToken = Services.Resolve<IBackendHost>().AccountTokens[0] });
        Finish(other.Start);
        elsewhere = new(other);
    }

    UIManager Ui => Services.Resolve<UIManager>();
    int Purse => Services.Resolve<SessionData>().PlayerData.Inventory.Currencies[KestroCurrency.Hard];

    BattlePassView OpenPass()
    {
        Services.Resolve<BattlePassViewController>().OpenView();
        // Waits until the view takes input as well, since the tests press its buttons right away.
        StepUntil(() => Ui.Find<BattlePassView>() is { Interactable: true }, seconds: 0.02);
        return Ui.Find<BattlePassView>()!;
    }

    /// <param name="isBusy">he does something here first, which changes nothing that he owns</param>
    [Theory, InlineData(false), InlineData(true)]
    public void A_pass_that_was_bought_on_another_computer_is_there_when_the_player_looks(bool isBusy)
    {
        Finish(() => elsewhere.BuyBattlePassPremium());
        if (isBusy) Finish(() => Get<IPlayerService>().ChangeName("Wren"));
        var pass = OpenPass();
        StepUntil(() => pass.Data.IsPremium, seconds: 0.02);
        // The pass costs 200, so 800 must be left. The purse is waited for separately because it
        // need not change in the same step as the pass.
        StepUntil(() => Purse == Platinum - 200, seconds: 0.02);
    }

    [Fact]
    public void Who_buys_a_pass_that_he_has_bought_on_another_computer_pays_nothing_and_sees_it()
    {
        var pass = OpenPass();
        StepUntil(() => Purse == Platinum, seconds: 0.02);
        pass.OnYellowButton!();
        StepUntil(() => Ui.Find<BattlePassBuyPopupView>() is { Interactable: true }, seconds: 0.02);
        Finish(() => elsewhere.BuyBattlePassPremium());
        // The app still shows the old state here, so the change further down can be put down to
        // the refused purchase.
        Assert.False(pass.Data.IsPremium);
        Ui.Find<BattlePassBuyPopupView>()!.Data.OnBuyButton!();
        StepUntil(() => Ui.Find<GenericPopupView>() is { Interactable: true }, seconds: 0.02);
        Assert.Equal("ERROR_BATTLEPASS_BUYPREMIUM_ALREADYBOUGHT_TITLE", Ui.Find<GenericPopupView>()!.Data.PopupTitleText.Key);
        StepUntil(() => pass.Data.IsPremium && Ui.Find<BattlePassBuyPopupView>() == null, seconds: 0.02);
        // 800 is one payment, the one made elsewhere; a second would leave 600.
        StepUntil(() => Purse == Platinum - 200, seconds: 0.02);
    }

    [Fact]
    public void What_another_computer_has_collected_is_known_after_a_refusal()
    {
        var pass = OpenPass();
        Finish(() => elsewhere.CollectBattlePassReward(1));
        // The view must still be out of date, or the click would not be one that the server
        // refuses.
        Assert.False(pass.Data.Items[0].IsClaimed);
        pass.OnClaimClick!(pass.Data.Items[0]);
        StepUntil(() => pass.Data.Items[0].IsClaimed, seconds: 0.02);
    }
}
