/*
 * Builds the overlay shown while the lure is steered: home button, lure panel, foldable fish list,
 * camera compass and control hints. Its contents come from LureHUDViewData, which the bound
 * elements and the fish list read through Data. Camera movement takes a shorter way, through
 * SetupCamera and ShowCamera straight to the compass, without new view data. The home button
 * passes its press on through the callback in the data, once per view object.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Gameplay;

/// <param name="Fish">the families of the shoal</param>
public sealed record LureHUDViewData(LureData Lure, IReadOnlyList<FishCardData> Fish)
{
    /// <summary>
    /// May be null: the press then has no effect, but it still counts as the one answer that GoHome
    /// accepts.
    /// </summary>
    public Action? OnHomeButton { get; init; }
    /// <summary>How to call fish, and how to pull, for who hasn't done it yet.</summary>
    public bool ShowsControls { get; init; }
    /// <summary>
    /// Separate from ShowsControls, so either hint can be shown without the other.
    /// </summary>
    public bool ShowsAiming { get; init; }
    /// <summary>Nobody will bite, however long one waits.</summary>
    public bool IsUselessLure { get; init; }
}

/// <summary>While the lure is steered: the lure, the fish of the place, and the way to give the cast up.</summary>
public sealed class LureHUDView : UIPrefabView<LureHUDViewData>
{
    /// <summary>
    /// Kept in a field because Toggle hides it while the column around it, with the toggle itself,
    /// stays on screen.
    /// </summary>
    readonly Column fishList = new() { Gap = 5 };
    readonly CameraCompassVFX compass = new() { Align = Align.Bottom, Margin = new(0, 0, 0, 8) };
    /// <summary>
    /// The starting rotation of 180 belongs to isExpanded = true; change both together, or the
    /// caret will contradict the list.
    /// </summary>
    readonly Image toggleIcon = new("caret-down-bold", 22) { Tint = Theme.Mist, Align = Align.Center, Rotation = 180 };
    /// <summary>
    /// Assigned inside Corners, which Build calls, so it is null until the view has been built.
    /// </summary>
    RoundButton home = null!;
    /// <summary>
    /// isAnswered is set by the first press of the home button and not cleared again in this class.
    /// </summary>
    bool isExpanded = true, isAnswered;

    public override bool FillsWindow => true;
    public override bool LeavesArrows => true;

    protected override Element Build() => new SafeArea
    {
        Identity = (int)UIElementIdentity.LureHud,
        Children =
        [
            new Magnifier { Child = Corners() },
            compass,
            new Chip("warning-fill")
            {
                Id = "useless", Align = Align.Bottom, Margin = new(0, 0, 0, 160), Height = 46, TextSize = 20, IconTint = Theme.Amber, Term = "MM_USELESS_LURE", Touchable = false,
            }.Bind(chip => chip.Visible = Data.IsUselessLure),
            Magnifier.AtEdge(Controls()),
        ],
    };

    /// <summary>
    /// Not touchable as a whole, as the hints lie over the water where the player taps and pulls.
    /// </summary>
    Column Controls() => new()
    {
        Gap = 8, AlignItems = Align.Bottom, Align = Align.BottomBar, Margin = new(0, 0, 0, 34), Touchable = false,
        Children =
        [
            new ControlHint("hand-tap-fill", ["KEY_SPACE"], "UW_CONTROL_REEL").Bind(hint => hint.Visible = Data.ShowsControls),
            Pulls().Bind(hints => hints.Visible = Data.ShowsAiming),
        ],
    };

    Panel Corners() => new()
    {
        Children =
        [
            new Panel
            {
                Identity = (int)UIElementIdentity.HomeButton, Align = Align.TopLeft, Width = 84, Height = 100,
                Children =
                [
                    home = new RoundButton("x-bold", GoHome, skin: Theme.RedButton) { Id = "home", Align = Align.TopLeft, Margin = 14 },
                    new Panel
                    {
                        Width = 80, Height = 22, Align = Align.TopLeft, Margin = new(4, 78, 0, 0), Touchable = false,
                        Child = new Label(new Term("UW_COSTS_CAST"), Theme.OnPicture.Sized(16)) { Align = Align.Center },
                    },
                ],
            },
            new LurePanel { Identity = (int)UIElementIdentity.LureInfo, Align = Align.TopLeft, Margin = new(86, 14, 0, 0) }.Bind(panel => panel.Update(Data.Lure)),
            new Column
            {
                Align = Align.TopRight, Margin = 14, Skin = Theme.Glass, Padding = new(7, 7, 7, 0), Width = 100,
                Children =
                [
                    fishList.Each(() => Data.Fish, Card),
                    new TapArea(Toggle) { Id = "toggle", Height = 34, Sound = "click", Child = toggleIcon },
                ],
            },
        ],
    };

    /// <summary>A pull does one thing in the left half of the picture and another one in the right half: each is told in its own.</summary>
    static Row Pulls() => new()
    {
        Align = Align.MiddleBar,
        Children =
        [
            Half(new ControlHint("arrows-out-bold", ["A", "D"], "UW_CONTROL_LOOK") { TextWidth = 104 }),
            Half(new ControlHint("arrows-out-bold", ["KEY_ARROWS"], "UW_CONTROL_AIM") { TextWidth = 104 }),
        ],
    };

    /// <summary>
    /// Both halves grow by the same share, so each hint is centred in its own half of the row.
    /// </summary>
    static Panel Half(ControlHint hint)
    {
        hint.Align = Align.Center;
        return new() { Grow = 1, Child = hint };
    }

    protected override void Updated()
    {
        // Runs with each update of the data, so the button pulses again whenever an update still
        // finds the lure useless.
        if (Data.IsUselessLure) home.Pulse(0.08f, 0.7f);
    }

    /// <summary>
    /// Makes the list entry for one fish; a tap opens a tooltip at the card itself.
    /// </summary>
    static TapArea Card(FishCardData fish)
    {
        var card = new FishCard(fish) { OnDark = true, PictureWidth = 86, HasLongName = true };
        // The order of the cases matters: an empty note is tested first, so such a fish gets the
        // text about its state even if NoteIsBad is set. Only a fish with a note gets one of the
        // two texts about the lure's power.
        var (title, text) = fish switch
        {
            { Note: "" } => ("TT_FISH_STATE_TITLE", "TT_FISH_STATE"),
            { NoteIsBad: true } => ("TT_LURE_POWER_TITLE", "TT_LURE_POWER_UNAVAILABLE"),
            _ => ("TT_LURE_POWER_TITLE", "TT_LURE_POWER_AVAILABLE"),
        };
        return new(() => Tooltip.Show(card, title, text)) { Sound = "click", Child = card };
    }

    /// <summary>
    /// When the movement ends, the value that comes with the news is ignored, so the knob fades out
    /// where it was last seen. The value goes in before SetMoving, which triggers the repaint.
    /// </summary>
    public void ShowCamera(float value, bool isMoving)
    {
        if (isMoving) compass.SetValue(value);
        compass.SetMoving(isMoving);
    }

    /// <summary>
    /// Limits have to be known before the first movement is shown; until then the compass assumes
    /// -1 to 1.
    /// </summary>
    public void SetupCamera(float min, float max) => compass.Setup(min, max);

    void Toggle()
    {
        isExpanded = !isExpanded;
        fishList.Visible = isExpanded;
        // Reads the rotation as it is now, so a second tap during the quarter of a second turns
        // the caret back from where it has got to.
        float from = toggleIcon.Rotation, to = isExpanded ? 180 : 0;
        toggleIcon.Animate("turn", 0.25f, t => toggleIcon.Rotation = Motion.Mix(from, to, t));
    }

    void GoHome()
    {
        // Giving up the cast must happen once only; a double tap would otherwise run the callback
        // twice.
        if (isAnswered) return;
        isAnswered = true;
        Data.OnHomeButton?.Invoke();
    }

    /// <summary>
    /// The back key only shows a message here; it neither closes the view nor calls OnHomeButton.
    /// </summary>
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");
}
