/*
 * Draws the bite: a title, a line of text, the precision bar and two buttons. The same view also
 * serves for a lost lure, when ShowTips swaps the title for another and shows the tip. New data
 * passes through Updated, which resets bar, title and answer lock; after that UpdateSlider moves
 * the cursor and Answer lets one press through to the action in the data.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

public sealed record CatchPhaseViewData
{
    public bool ShowPrecisionBar { get; init; }
    /// <summary>Parts of the bar.</summary>
    public float GreatArea { get; init; }
    /// <summary>
    /// A share of the bar around its middle: 0.2 covers cursor positions between 0.4 and 0.6.
    /// </summary>
    public float PerfectArea { get; init; }
    public float SliderInitialPosition { get; init; }
    public bool ShowRedButton { get; init; }
    /// <summary>Letting go costs the lure a point.</summary>
    public bool RedButtonShowIcon { get; init; }
    /// <summary>
    /// With null here a press still counts as the answer, but does nothing.
    /// </summary>
    public Action? RedButtonOnClick { get; init; }
    public Term RedButtonText { get; init; } = "";
    public Action? GreenButtonOnClick { get; init; }
    public Term GreenButtonText { get; init; } = "";
    /// <summary>The fish got off: why, and what now.</summary>
    public bool ShowTips { get; init; }
    /// <summary>What the player should know before the choice.</summary>
    public string Text { get; init; } = "";
}

/// <summary>A fish has bitten: press when the cursor is in the middle.</summary>
public sealed class CatchPhaseView : UIPrefabView<CatchPhaseViewData>
{
    static readonly Term Bite = "UW_BITE", Now = "UW_NOW", GotOff = "UW_GOT_OFF";

    readonly PrecisionBarVFX precisionBarVFX = new() { Id = "timingBar", Identity = (int)UIElementIdentity.PrecisionBar };
    readonly EdgeLight screenFeedBack = new() { Touchable = false };
    Label title = null!;
    ActionButton greenButton = null!, redButton = null!;
    Panel redPlace = null!;
    Row answers = null!;
    /// <summary>
    /// isAnswered locks both buttons, isRunning tells that the cursor has moved at least once, and
    /// isNow remembers whether the title shows the perfect moment.
    /// </summary>
    bool isAnswered, isRunning, isNow;

    /// <summary>0 to 1 along the bar.</summary>
    public float Cursor => precisionBarVFX.Value;

    public override bool FillsWindow => true;

    protected override Element Build() => new Panel
    {
        Children =
        [
            screenFeedBack,
            new SafeArea
            {
                Child = Magnifier.OverWorld(new RisingColumn
                {
                    Align = Align.BottomBar, Margin = new(20, 0, 20, 34), Gap = Theme.Space.L, AlignItems = Align.Bottom,
                    Children =
                    [
                        title = new Label(Theme.Display.Sized(62)) { Id = "title" },
                        new Label(Theme.OnPicture.Sized(22))
                        {
                            Id = "catch", Wrap = true, MaxWidth = 480,
                        }.Bind(label => (label.Text, label.Visible) = (Data.Text, Data.Text != "")),
                        new Label(Theme.OnPicture.Sized(22)) { Id = "tips", Term = "CP_LURE_LOST_TIP", Wrap = true, MaxWidth = 440, Margin = new(0, 0, 0, Theme.Space.M) }
                            .Bind(label => label.Visible = Data.ShowTips),
                        precisionBarVFX.Bind(bar => bar.Visible = Data.ShowPrecisionBar),
                        answers = new Row
                        {
                            Gap = Theme.Space.M, Width = PrecisionBarVFX.BarWidth,
                            Children = [redPlace = RedButton(), GreenButton()],
                        },
                    ],
                }),
            },
        ],
    };

    /// <summary>
    /// Button and badge share one panel, so hiding redPlace removes both.
    /// </summary>
    Panel RedButton() => new()
    {
        Width = 170, Identity = (int)UIElementIdentity.ReleaseBtn,
        Children =
        [
            redButton = new DangerButton("", () => Answer(Data.RedButtonOnClick)) { Id = "release", Height = 100 },
            new Badge("-1") { Align = Align.TopRight, Margin = new(0, -10, -6, 0) }.Bind(badge => badge.Visible = Data.RedButtonShowIcon),
        ],
    };

    Panel GreenButton() => new()
    {
        Grow = 1,
        Children =
        [
            greenButton = new PrimaryButton("", () => Answer(Data.GreenButtonOnClick))
            {
                Id = "hook", Identity = (int)UIElementIdentity.HookButton, Height = 100, TextSize = 50, Sound = "", ReadingTime = 0,
            },
            new KeyCap("KEY_SPACE") { Align = Align.Top, Margin = new(0, -13, 0, 0) },
        ],
    };

    protected override void Updated()
    {
        // A bite starts locked and is opened by the first UpdateSlider. With tips no cursor runs,
        // so the buttons must be open at once.
        isAnswered = !Data.ShowTips; // until the cursor runs
        (redButton.Term, greenButton.Term) = (Data.RedButtonText, Data.GreenButtonText);
        greenButton.TextSize = Data.ShowTips ? 36 : 50;
        redPlace.Visible = Data.ShowRedButton;
        if (Data.ShowTips) answers.AppearAtRest(); // a press at the bar that comes too late is no answer to this
        precisionBarVFX.ConfigureArea(Data.GreatArea, Data.PerfectArea);
        precisionBarVFX.Value = Data.SliderInitialPosition;
        ShowTitle(Data.ShowTips ? GotOff : Bite, Data.ShowTips ? Theme.Ember.Top : Theme.White);
        // Matches the title just set. If the cursor already stands in the perfect area, the next
        // UpdateSlider sees the difference and changes the title.
        isNow = false;
    }

    void ShowTitle(Term term, SKColor color) => (title.Term, title.Color) = (term, color);

    /// <summary>0 to 1. In the very middle the whole screen says so.</summary>
    public void UpdateSlider(float value)
    {
        // Before Build has run, title and buttons are still null.
        if (!IsBuilt) return;
        // Only the first move opens the lock. If later ones did so too, a second press after an
        // answer would count.
        if (!isRunning) (isRunning, isAnswered) = (true, false);
        precisionBarVFX.Value = value;
        // Goes on only when the cursor crosses the edge of the perfect area. With an area of 0.2,
        // the positions 0.38, 0.42, 0.5 and 0.61 change the title at 0.42 and at 0.61.
        if (isNow == precisionBarVFX.IsPerfect) return;
        isNow = precisionBarVFX.IsPerfect;
        ShowTitle(isNow ? Now : Bite, isNow ? Theme.Gold.Top : Theme.White);
        title.Scale = isNow ? 1.2f : 1;
        greenButton.Scale = isNow ? 1.05f : 1;
    }

    public void HideRedButton() => redPlace.Visible = false;

    public void ShieldHit(bool right) => precisionBarVFX.PlayShieldShatter(right);

    public void HitLureEndurance(bool right)
    {
        precisionBarVFX.PlayEnduranceBreak(right);
        // The light starts full and is gone after half a second.
        screenFeedBack.Animate("light", 0.5f, t => screenFeedBack.Light = 1 - t, Theme.Ease.In);
    }

    /// <summary>The first press of either button is the only one.</summary>
    void Answer(Action? action)
    {
        if (isAnswered) return;
        // Locked before the action runs, so that a press arriving during it finds the answer
        // taken.
        isAnswered = true;
        action?.Invoke();
    }

    /// <summary>
    /// The choice can't be skipped: the key brings up a message and the view stays.
    /// </summary>
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");
}

/// <summary>A column that rises from the lower edge when its screen opens.</summary>
sealed class RisingColumn : Column
{
    protected override void Attached()
    {
        // Placed 260 below its resting place first; the move back to no offset makes the rise.
        Offset = new(0, 260);
        this.MoveTo(default, 0.4f, Theme.Ease.Back);
    }
}
