/*
 * Shows a full-window reward screen with up to three currency tiles and one button to collect
 * them. The caller fills a data record with amounts, texts and callbacks; Build makes the tiles
 * and the button from it, Updated frees the button and lets the tiles pop in, and a press on the
 * button ends in OnClaim. The view itself grants nothing: paying and closing are left to the
 * caller.
 */
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>Money for something great. What there is none of isn't shown.</summary>
public sealed record SpecialRewardViewData(int SCReward, int HCReward, int TicketReward)
{
    public Term Title { get; init; } = "SRV_TITLE";
    public Term Message { get; init; } = "SRV_MESSAGE";
    // A press on a currency, such as to explain it.
    public Action? ScButtonAction { get; init; }
    public Action? HcButtonAction { get; init; }
    public Action? TicketButtonAction { get; init; }
    /// <summary>The button waits from then on, until the view is closed.</summary>
    public Action? OnClaim { get; init; }
    public Action<UISfxType>? OnSound { get; init; }
}

/// <summary>The first lessons are done: the player is thanked, and paid.</summary>
public sealed class SpecialRewardView : UIPrefabView<SpecialRewardViewData>, IHidesWorld
{
    readonly Panel light = new() { Touchable = false };
    readonly Row coins = new() { Gap = Theme.Space.L, Align = Align.Center };
    /// <summary>
    /// Null until Build has run, so Updated and Claim must come after it.
    /// </summary>
    PrimaryButton claim = null!;

    public override bool FillsWindow => true;

    protected override Element Build()
    {
        // The amounts are read here, as the tree is built, and Updated doesn't read them again.
        // With 500, 0 and 2 the row holds a coin tile, a null and a ticket tile.
        coins.Children =
        [
            Currency("coin", "CURRENCY_SOFT", Data.SCReward, Data.ScButtonAction), Currency("platinum", "CURRENCY_HARD", Data.HCReward, Data.HcButtonAction),
            Currency("admission-tickets", "CURRENCY_BOOKINGTICKETS", Data.TicketReward, Data.TicketButtonAction),
        ];
        light.Children = [new Rays(() => coins) { Reach = 560 }, new Confetti()];
        return new Panel
        {
            Blocks = true, Skin = new Skin { Fill = (Theme.Deep, Theme.Night) },
            Children =
            [
                light,
                new SafeArea
                {
                    Child = new Magnifier
                    {
                        Most = 1.5f, Child = new Column
                        {
                            Padding = new(24, 0), Gap = 34, AlignItems = new(Place.Center, Place.Center),
                            Children =
                            [
                                new Label(Data.Title, Theme.Display.Sized(64)) { Id = "title" },
                                new Label(Data.Message, Theme.OnPicture.Sized(22)) { Id = "message", Wrap = true, MaxWidth = 430 },
                                coins,
                                claim = new PrimaryButton("STR_COLLECT", Claim) { Id = "claim", Width = 340, Height = 92, TextSize = 40, Margin = new(0, 24, 0, 0) },
                            ],
                        },
                    },
                },
            ],
        };
    }

    /// <summary>
    /// Null for zero or less, so whoever walks through the row must expect gaps, as Updated does.
    /// </summary>
    static Button? Currency(string icon, Term name, int amount, Action? onTap) => amount <= 0 ? null : new Button(onTap)
    {
        Id = icon, Width = 146, Height = 178, Skin = Theme.Feature with { Border = Theme.Gold.Top, BorderWidth = 4 },
        Child = new Column
        {
            Padding = new(6, 12), Gap = 4, AlignItems = new(Place.Center, Place.Center),
            Children = [new Image(icon, 88) { Outline = Theme.White }, new Label($"{amount:N0}", Theme.OnPicture.Sized(32)), new Label(name, Theme.Small.OnDark)],
        },
    };

    protected override void Updated()
    {
        // Undoes what Claim has set; nothing else in this class lets the button be pressed again.
        claim.IsBusy = false;
        foreach (var tile in coins.Children) tile?.PopIn(0.7f);
    }

    void Claim()
    {
        // Comes before the callbacks: if OnClaim led straight to Updated, setting it afterwards
        // would leave the button waiting.
        claim.IsBusy = true;
        Data.OnSound?.Invoke(UISfxType.SND_BTN_CLAIM);
        Data.OnClaim?.Invoke();
    }
}
