/*
 * Sells the premium or elite pass in a popup that shows the price, the balance and the best
 * rewards. OpenView picks the rewards and gives the popup a function that builds its data from the
 * session, so a refresh shows the current balance and price. The buy button leads to OnButtonBuy,
 * which checks the balance, has Ask make the purchase on the server, and only then reports it,
 * calls the caller back and closes. Ask sets a busy flag that reaches the view through its data.
 * The session must hold a current season before the popup opens.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Pass;

public sealed record BattlePassBuyPopupViewData(Term Title, Term Description, SKImage Picture, Price Price)
{
    /// <summary>The player's balance in the same currency.</summary>
    public int Balance { get; init; }
    /// <summary>The best of what the pass opens.</summary>
    public IReadOnlyList<Reward> Rewards { get; init; } = [];
    /// <summary>The server has been asked.</summary>
    public bool IsBusy { get; init; }
    public Action? OnCloseButton { get; init; }
    /// <summary>
    /// GetData leaves this null; OpenView adds it with its own copy of the data.
    /// </summary>
    public Action? OnBuyButton { get; init; }
}

/// <summary>Sells the premium pass, and then the elite pass.</summary>
public sealed class BattlePassBuyPopupView : PopupView<BattlePassBuyPopupViewData>
{
    /// <summary>What the server has been asked for can't be left.</summary>
    public override void OnBackKey()
    {
        if (!Data.IsBusy) Data.OnCloseButton?.Invoke();
    }

    /// <summary>
    /// Title, picture, text and reward tiles are read once, when the popup is built. Only the
    /// balance line and the price button are bound, so a refresh changes just these.
    /// </summary>
    protected override Element Build() => new PopupFrame(Data.Title, OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.L,
            Children =
            [
                new Showcase(new Image(Data.Picture)) { Height = 200, Reach = 320, Rarity = Rarity.Epic }.Swaying(),
                new Label(Data.Description, Theme.Body.Sized(21)) { Id = "text", Wrap = true, Align = Align.Center },
                new Row { Gap = Theme.Space.M, Align = Align.Top, Children = [.. Data.Rewards.Select(reward => new RewardTile(reward) { Side = 98 })] },
                new BalanceLine(Data.Price.Currency) { Align = Align.Top }.Bind(line => line.Amount = Data.Balance),
            ],
        },
        Buttons =
        [
            new PriceButton(Data.Price, () => Data.OnBuyButton?.Invoke()) { Id = "buy", IsMain = true }.Bind(button => (button.Cost, button.IsBusy) = (Data.Price, Data.IsBusy)),
        ],
    };
}

public sealed class BattlePassBuyPopupViewController(
    ScreenServices services, SessionData session, IPlayerService players, NotEnoughCurrencyManager notEnough, IIconMapProxy icons)
    : ScreenController<BattlePassBuyPopupView, BattlePassBuyPopupViewData>(services, ViewType.PopUp)
{
    const int MostRewards = 4;

    bool isBusy;
    /// <summary>
    /// Chosen once per opening and kept, so refreshes show the same tiles.
    /// </summary>
    IReadOnlyList<Reward> best = [];

    SeasonDto Season => session.CurrentSeason!.Season;

    /// <summary>
    /// A currency that the player has no entry for counts as 0.
    /// </summary>
    int Balance => session.PlayerData.Inventory.Currencies.GetValueOrDefault(Season.Currency);

    int PriceOf(bool buyPremium) => buyPremium ? Season.Price : Season.EliteAdd;

    /// <param name="buyPremium">the premium pass; otherwise the elite pass</param>
    /// <param name="rewards">of the levels that it opens</param>
    /// <param name="onConfirm">it is bought</param>
    public void OpenView(bool buyPremium, IEnumerable<Reward> rewards, Action? onConfirm)
    {
        // Sorting comes before removing duplicates, so of two rewards with the same name the rarer
        // one stays. Equal rarities keep the caller's order, and fewer than four rewards are fine.
        best = [.. rewards.OrderByDescending(reward => reward.Rarity).DistinctBy(reward => reward.Name).Take(MostRewards)];
        // Wrapped once, outside the function that builds the data: every refresh then hands the
        // button the same wrapper instead of a fresh one.
        var buy = UIManager.Once(() => OnButtonBuy(buyPremium, onConfirm));
        Open(() => GetData(buyPremium) with { OnBuyButton = buy }, view => view.Listen(Events, EventType.Player_UpdateData, _ =>
        {
            // Closing here skips onConfirm and the transaction event, which belong to a purchase
            // made in this popup.
            if (IsBought(buyPremium)) CloseView(); // on another computer
            else Refresh();
        }));
    }

    /// <summary>
    /// The var pattern matches anything and only names the value; the answer is the flag alone.
    /// </summary>
    bool IsBought(bool premium) => session.CurrentSeason!.PlayerSeason is var mine && (premium ? mine.IsPremium : mine.IsElite);

    BattlePassBuyPopupViewData GetData(bool buyPremium)
    {
        // Text keys are put together from this word: for the premium pass the title is
        // BPV_POPUP_PREMIUM_TITLE. Searching the code for a whole key won't lead here.
        string kind = buyPremium ? "PREMIUM" : "ELITE";
        return new($"BPV_POPUP_{kind}_TITLE", $"BPV_POPUP_{kind}_DESC", Art.Picture(buyPremium ? "pass/premium" : "pass/elite"),
            new(icons.GetCurrencyIcon(Season.Currency), PriceOf(buyPremium)) { CanPay = Balance >= PriceOf(buyPremium) })
        {
            Balance = Balance, Rewards = best, IsBusy = isBusy, OnCloseButton = CloseView,
        };
    }

    async Task OnButtonBuy(bool buyPremium, Action? onConfirm)
    {
        // Read once, so that the check, the missing amount and the reported sum agree even if the
        // season's data changes during the waits.
        int price = PriceOf(buyPremium);
        if (Balance < price)
        {
            // With a price of 500 and a balance of 320 it asks for the missing 180. The popup
            // stays open behind it, and nothing is bought without another press.
            await notEnough.Show(Season.Currency, price - Balance, PurchaseScreenType.BattlePassScreen);
            return; // he can buy it now, or leave
        }
        if (!await Ask(buyPremium)) return;
        Events.Dispatch(EventType.OnFinishTransaction, Tell(buyPremium ? AnalyticsIdFinder.BattlePassPremium : AnalyticsIdFinder.BattlePassElite, price));
        onConfirm?.Invoke();
        CloseView();
    }

    /// <summary>The button waits meanwhile. False: the server didn't agree, and the player has been told why.</summary>
    async Task<bool> Ask(bool buyPremium)
    {
        isBusy = true;
        Refresh();
        try
        {
            // The season from the reply is stored within the request, so a call that throws leaves
            // the session's season as it was.
            return await Requests.Do(async () => session.UpdatePlayerSeason(
                buyPremium ? (await players.BuyBattlePassPremium()).PlayerSeason : (await players.BuyBattlePassElite()).PlayerSeason), LoaderType.None);
        }
        finally
        {
            // Runs after failure too; otherwise the back key would stay blocked.
            isBusy = false;
            Refresh();
        }
    }

    /// <summary>
    /// The price goes into the field of the season's currency and the others stay 0: 300 in hard
    /// currency gives HardSpent 300, SoftSpent 0 and TicketsSpent 0.
    /// </summary>
    TransactionEventData Tell(string name, int price) => new(name, name)
    {
        ItemSource = KestroAnalytics.ItemSource.BattlePassReward, SoftSpent = Season.Currency == KestroCurrency.Soft ? price : 0,
        HardSpent = Season.Currency == KestroCurrency.Hard ? price : 0, TicketsSpent = Season.Currency == KestroCurrency.BookingTickets ? price : 0,
    };
}
