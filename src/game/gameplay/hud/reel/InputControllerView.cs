using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>How much a pad wants to be noticed.</summary>
public enum WarningType
{
    Normal,
    /// <summary>The player should do something here.</summary>
    Warning,
    /// <summary>The player should stop at once.</summary>
    Caution,
    /// <summary>The player does.</summary>
    Pressing,
}

/// <param name="RodLabel">a term; empty hides the label</param>
/// <param name="ReelLabel">a term; empty hides the label</param>
public readonly record struct InputControllerViewData(string RodLabel, WarningType RodWarningType, string ReelLabel, WarningType ReelWarningType,
    bool IsReeling, bool HasRodPad);

/// <summary>The reel and, for experts, the rod: they show what the hands do, and tell them what to do.</summary>
public sealed class InputControllerView : UIPrefabView<InputControllerViewData>
{
    public const float PadSize = 168, PadMargin = 22;
    /// <summary>From the lower edge to the tension bar, which lies above the pads or, in a wide window, between them.</summary>
    public static float TensionHeight(bool isWide) => isWide ? PadMargin : PadMargin + PadSize + 14;

    readonly record struct WarningTypeConf(float FontSize, SKColor Font, bool NeedHighlight, SKColor HighlightColor);

    static readonly WarningTypeConf[] WarningTypeConfs =
    [
        new(30, Theme.White, false, Theme.White), new(38, Theme.Amber, true, Theme.Amber),
        new(58, new(255, 122, 106), true, Theme.Red), new(30, Theme.White, true, Theme.Green),
    ];

    Pad rod = null!, reel = null!;

    public override bool FillsWindow => true;

    protected override Element Build() => new SafeArea
    {
        Touchable = false,
        Child = Magnifier.OverWorld(
            rod = new("rodPad", "tackle-fishing-pole", "KEY_ARROWS", hasStick: true, UIElementIdentity.RodJoy),
            reel = new("reel", "tackle-film-spool", "KEY_SPACE", hasStick: false, UIElementIdentity.ReelJoy)),
    }.Bind(_ => Settle());

    /// <summary>In a wide window the pads stand in its corners, and the water below the fish is free. What the hands should do is told in the middle.</summary>
    void Settle()
    {
        (rod.Visible, rod.Side) = (Data.HasRodPad, Align.BottomLeft);
        if (Data.HasRodPad) (reel.Side, reel.Width, reel.PadAlign) = (Align.BottomRight, rod.Width, Align.Bottom);
        else if (Stage!.IsWide) (reel.Side, reel.Width, reel.PadAlign) = (Align.Fill, float.NaN, Align.BottomRight);
        else (reel.Side, reel.Width, reel.PadAlign) = (Align.Bottom, Stage.Width, Align.Bottom);
        rod.LabelHeight = reel.LabelHeight = TensionHeight(Stage!.IsWide && !Data.HasRodPad) + (Data.HasRodPad ? 80 : 62); // over the word at the bar's left end
    }

    protected override void Updated()
    {
        rod.Show(Data.RodLabel, Data.RodWarningType);
        reel.Show(Data.ReelLabel, Data.ReelWarningType);
        reel.Spin(Data.IsReeling);
    }

    /// <summary>-1 to 1 each, right and down.</summary>
    public void MoveRodStick(float x, float y) => rod.MoveStick(x, y);

    /// <summary>Where a finger moves the rod; empty without a pad.</summary>
    public SKRect RodInputArea => IsBuilt && rod.Visible ? rod.Area : default;

    /// <summary>How fast the fish comes in, in its own units: the reel turns with it.</summary>
    public float Haste { set => reel.Haste = value; }

    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    sealed class Pad : Panel
    {
        const float SlowestTurn = 150, TurnOfHaste = 26; // degrees a second

        static readonly Skin Resting = Theme.Glass with { Radius = PadSize, Border = Theme.White.WithAlpha(150), BorderWidth = 6 };

        readonly Panel pad, highlight = new() { Alpha = 0, Margin = -8 };
        readonly Element stick;
        readonly Label label = new(Theme.Display) { Id = "call", Align = Align.Bottom };
        readonly float room = PadSize / 2 - 44;
        WarningType? warning;
        string text = "";
        bool spins;

        public float Haste { get; set; }

        public Pad(string id, string icon, string key, bool hasStick, UIElementIdentity identity)
        {
            stick = hasStick
                ? new IconPlate(icon, 84, Theme.WhiteButton with { Radius = 42 }) { Align = Align.Center, Tint = Theme.Deep }
                : new Image(icon, 92) { Align = Align.Center, Tint = Theme.White, Margin = new(0, 0, 0, 14) };
            pad = new Panel
            {
                Id = id, Identity = (int)identity, Width = PadSize, Height = PadSize, Skin = Resting, Align = Align.Bottom, Margin = new(PadMargin, 0, PadMargin, PadMargin),
                Children = [highlight, stick, new KeyCap(key) { Align = Align.Bottom, Margin = new(0, 0, 0, hasStick ? -10 : 15) }],
            };
            (Width, Children) = (Stage.Width / 2, [label, pad]);
        }

        public SKRect Area => pad.StageBounds;
        public Align Side { set => Align = new(value.X, Place.Fill); }
        public Align PadAlign { set => pad.Align = value; }
        public float LabelHeight { set => label.Margin = new(0, 0, 0, value); }

        public void Show(string text, WarningType warning)
        {
            if (this.text != text)
            {
                label.Term = this.text = text;
                if (text != "") label.Animate("pop", 0.45f, t => label.Scale = 0.6f + 0.4f * t, Theme.Ease.Bounce);
            }
            if (this.warning == warning) return;
            this.warning = warning;
            var conf = WarningTypeConfs[(int)warning];
            (label.Style, label.Color) = (Theme.Display.Sized(conf.FontSize * (Width < Stage.Width ? 0.75f : 1)), conf.Font);
            pad.Skin = Resting with { Border = conf.NeedHighlight ? conf.HighlightColor : Resting.Border };
            highlight.Skin = new Skin { Fill = conf.HighlightColor.WithAlpha(90), Border = conf.HighlightColor, BorderWidth = 9, Radius = PadSize };
            pad.Animate("scale", 0.15f, t => pad.Scale = warning == WarningType.Pressing ? 1 - 0.06f * t : 0.94f + 0.06f * t);
            highlight.StopMotion("alpha");
            if (warning is WarningType.Warning or WarningType.Caution)
            {
                float beat = warning == WarningType.Caution ? 0.16f : 0.5f;
                highlight.Animate("alpha", beat, t => (highlight.Alpha, highlight.Scale) = (1 - t, 0.92f + 0.22f * t), Theme.Ease.Linear).Repeat();
            }
            else highlight.Alpha = 0;
        }

        public void Spin(bool spins)
        {
            if (this.spins == spins) return;
            this.spins = spins;
            if (!spins) return;
            stick.EveryFrame("spin", seconds =>
            {
                stick.Rotation = (stick.Rotation - (SlowestTurn + TurnOfHaste * Math.Max(Haste, 0)) * seconds) % 360;
                return this.spins;
            });
        }

        public void MoveStick(float x, float y) => stick.Offset = new(Math.Clamp(x, -1, 1) * room, Math.Clamp(y, -1, 1) * room);
    }
}
