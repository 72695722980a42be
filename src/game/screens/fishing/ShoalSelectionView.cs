/*
 * Shows the dial with its needle, the bag and the buttons to cast or go home, and reports the
 * player's choice through the callbacks in its data. Updated passes the number of shoals and the
 * needle's speed on to the dial whenever new data has come. Cast and GoHome share isAnswered, so
 * one view gives one answer: whichever comes first wins, and the other then does nothing. The bag
 * slots stand outside that rule and report each tap with their index.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Screens;

/// <param name="IndicatorSpeed">of the needle, in degrees a second</param>
public sealed record ShoalSelectionViewData(int ShoalsCount, float IndicatorSpeed)
{
    /// <summary>One for each slot of the bag; null where it is free.</summary>
    public IReadOnlyList<BagSlot> Bag { get; init; } = [];
    /// <summary>Before that there is no bag to be seen.</summary>
    public bool IsFTUEDone { get; init; } = true;
    /// <summary>Called with the number of the shoal under the needle.</summary>
    public Action<int>? CastButtonOnClick { get; init; }
    /// <summary>
    /// This and the other callbacks may be null; the action then has no effect outside the view.
    /// </summary>
    public Action? HomeButtonOnClick { get; init; }
    public Action<int>? BagSlotButton { get; init; }
    public Action? OnNeedleTurn { get; init; }
}

/// <summary>The first moment of every cast: stop the needle over a shoal, and the lure flies there.</summary>
public sealed class ShoalSelectionView : UIPrefabView<ShoalSelectionViewData>
{
    readonly ShoalIndicatorSlider shoalIndicatorSlider = new() { Id = "dial" };
    Panel castButton = null!;
    /// <summary>
    /// Set by Cast or GoHome and not set back, so another choice needs a new view.
    /// </summary>
    bool isAnswered;

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            new Panel
            {
                Align = Align.TopLeft, Margin = 14,
                Children = [new RoundButton("house-fill", GoHome) { Id = "home" }, new KeyCap("Esc") { Align = Align.Bottom, Margin = new(0, 0, 0, -14) }],
            },
            new Column
            {
                Align = Align.BottomBar, Margin = new(20, 0, 20, 28), Gap = Theme.Space.L, AlignItems = Align.Bottom,
                Children =
                [
                    new Label(Theme.Display) { Id = "title", Term = "SSV_PICK_SHOAL" },
                    shoalIndicatorSlider,
                    new Row { Gap = Theme.Space.M }.Each(() => Data.IsFTUEDone ? Data.Bag.Index() : [], slot => Slot(slot.Index, slot.Item)),
                    castButton = new Panel
                    {
                        Children =
                        [
                            new PrimaryButton("SSV_CAST", Cast) { Id = "cast", Width = 320, Height = 100, TextSize = 50, Sound = "" },
                            new KeyCap("Space") { Align = Align.Top, Margin = new(0, -13, 0, 0) },
                        ],
                    },
                ],
            },
        ],
    };

    protected override void Updated()
    {
        // Taken from Data at each update, so a handler that came with older data doesn't stay on
        // the dial.
        shoalIndicatorSlider.OnTurn = Data.OnNeedleTurn;
        shoalIndicatorSlider.Configure(Data.ShoalsCount, Data.IndicatorSpeed);
        castButton.Pulse(0.03f, 0.7f);
    }

    /// <summary>A bag slot hides it until its own screen has closed.</summary>
    public void ShowCastButton(bool isShown) => castButton.Visible = isShown;

    public override void OnBackKey() => GoHome();

    /// <summary>
    /// The icon decides how a slot looks: with one it gets the frame of its rarity, a picture of
    /// size 52 and a count; without one it gets glass, a misty sign of size 34 and no count. The
    /// sign is a lock if the slot is locked, which also disables the button, and a plus if it is
    /// free.
    /// </summary>
    Button Slot(int index, BagSlot slot) => new(() => Data.BagSlotButton?.Invoke(index))
    {
        Id = $"bag{index}", Width = 84, Height = 84, Enabled = !slot.IsLocked,
        Skin = slot.Icon == null ? Theme.Glass with { Radius = 18 } : Theme.Of(slot.Rarity).Frame,
        Children =
        [
            new Image(slot.IsLocked ? "lock-key-fill" : slot.Icon ?? "plus-bold", slot.Icon == null ? 34 : 52)
                { Align = Align.Center, Tint = slot.Icon == null ? Theme.Mist : null },
            slot.Icon == null ? null : new AmountLabel(slot.Count),
        ],
    };

    void Cast()
    {
        // A hidden button must not cast by another way either, so visibility is checked here and
        // not left to the button.
        if (isAnswered || !castButton.Visible) return;
        // Set before the callback, so that a call coming back from within it is already turned
        // away.
        isAnswered = true;
        // The needle stops before its shoal is read, so the number reported is the one the player
        // sees it rest on.
        shoalIndicatorSlider.StopIndicator();
        Data.CastButtonOnClick?.Invoke(shoalIndicatorSlider.GetShoalIndex());
    }

    void GoHome()
    {
        // Unlike Cast this doesn't look at the cast button, so the way home stays open while a bag
        // slot hides it.
        if (isAnswered) return;
        isAnswered = true;
        Data.HomeButtonOnClick?.Invoke();
    }
}
