using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <param name="Icon">of the currency</param>
/// <param name="Name">the term of its name</param>
public sealed record NotEnoughCurrencyPopupViewData(string Icon, Term Name, int CurrencyDiff)
{
    /// <summary>Null: there is no way to the store from here.</summary>
    public Action? StoreButtonAction { get; init; }
    public Action? NoThanksButtonAction { get; init; }
    public IReadOnlyList<EarningWay> Ways { get; init; } = [];
}

/// <summary>Says what is missing, where nothing can be swapped for it.</summary>
public sealed class NotEnoughCurrencyPopupView : PopupView<NotEnoughCurrencyPopupViewData>
{
    public override void OnBackKey() => Data.NoThanksButtonAction?.Invoke();

    protected override Element Build() => new PopupFrame("STR_NOT_ENOUGH_CURRENCY_POPUP_TITLE", OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.Top,
            Children =
            [
                new Showcase(new Image(Data.Icon, 118) { Outline = Theme.White, Align = Align.Top }, Missing()) { Width = 428, Height = 196 },
                new Label(Theme.Body.Sized(20)) { Id = "message", Wrap = true, Align = Align.Center }.Bind(label =>
                    label.Term = new("STR_NOT_ENOUGH_CURRENCY_POPUP_TEXT", $"<color={Theme.Red}><b>{Stage!.Translate(Data.Name.Key)}</b></color>")),
                new EarningTiles(Data.Ways) { Align = Align.TopBar },
            ],
        },
        Buttons = Data.StoreButtonAction == null
            ? [new PrimaryButton("UI_GENERIC_OK_TEXT", OnBackKey) { Id = "ok" }]
            : [new QuietButton("STR_NO_THANKS", OnBackKey) { Id = "no" }, new PrimaryButton("PC_STORE_POPUP_YES", Data.StoreButtonAction) { Id = "store" }],
    };

    Row Missing() => new()
    {
        Align = Align.Bottom, Margin = new(0, 0, 0, 12), Gap = Theme.Space.S,
        Children =
        [
            new Label(new Term("STR_NOT_ENOUGH_CURRENCY_POPUP_YOU_NEED"), Theme.OnPicture.Sized(22)),
            new Label($"{Data.CurrencyDiff:N0}", Theme.OnPicture.Sized(32)) { Id = "value", Color = Theme.Amber },
        ],
    };
}

/// <summary>The last word where the converter would lead round in a ring: coins are missing for a pack of platinum.</summary>
public sealed class NotEnoughCurrencyPopupViewController(ScreenServices services, IIconMapProxy icons, EarningWays earning)
    : ScreenController<NotEnoughCurrencyPopupView, NotEnoughCurrencyPopupViewData>(services, ViewType.PopUp)
{
    /// <param name="onGoToStoreCallBack">null hides the way to the store</param>
    /// <param name="onCancelCallBack">whenever the popup closes, also on the way to the store</param>
    public void OpenView(KestroCurrency currencyType, int moneyDiff, Action? onGoToStoreCallBack, Action? onCancelCallBack) => UIManager.Run(async () =>
    {
        bool goes = await Show(currencyType, moneyDiff, onGoToStoreCallBack != null);
        onCancelCallBack?.Invoke();
        if (goes) onGoToStoreCallBack!();
    });

    /// <summary>True: the player wants to go to the store.</summary>
    public async Task<bool> Show(KestroCurrency currency, int missing, bool canGoToStore = false)
    {
        bool goes = false;
        var data = new NotEnoughCurrencyPopupViewData(icons.GetCurrencyIcon(currency), LocalizationTexts.CurrencyKey(currency), Math.Abs(missing))
        {
            NoThanksButtonAction = () => Close(false), StoreButtonAction = canGoToStore ? () => Close(true) : null, Ways = earning.To(currency),
        };
        await Open(() => data).HasClosed();
        return goes;

        void Close(bool toStore)
        {
            goes = toStore;
            CloseView();
        }
    }
}
