using Kestro.Core;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Tutorial;

/// <param name="Speaker">the name on the plate</param>
/// <param name="Portrait">head and shoulders, cut at the lower edge</param>
/// <param name="Text">what is said</param>
public sealed record DialogueViewData(string Speaker, SKImage Portrait, string Text)
{
    public TemplateType Template { get; init; } = TemplateType.Big;
    public DialoguePosition Position { get; init; }
    public SKPoint Offset { get; init; }
    /// <summary>A catch is held up: no bubble lies over it, or over who is happy with it.</summary>
    public bool IsBelowCatch { get; init; }
    /// <summary>No button stands below: a bubble may lie at the very edge, and hides nothing.</summary>
    public bool IsAtEdge { get; init; }
    /// <summary>The speaker's own.</summary>
    public SKColor Color { get; init; } = Theme.Sky;
    /// <summary>No press is waited for: the words stay until somebody closes them.</summary>
    public bool StaysAfterLast { get; init; }
    /// <summary>There is something to be seen behind it: once the words have been read, they leave.</summary>
    public bool LeavesWhenRead { get; init; }
    /// <summary>The match stands still until the player does what they ask for.</summary>
    public bool HoldsGame { get; init; }
    public Action? OnEndToWritePhrase { get; init; }
    public Action? ClickToShowNextPhrase { get; init; }
}

/// <summary>
/// Someone talks: large before the shore, where a press shows the whole phrase and the next one goes on, or in a bubble that leaves the game free. In a wide
/// window he stands beside what he speaks of.
/// </summary>
public sealed class DialogueView : UIPrefabView<DialogueViewData>, ILeavesHandsFree
{
    const float BelowHud = 176, BelowButtons = 208, AboveButton = 118, BesideButton = 20, AboveChoice = 168, BesideDoors = 122, BesideFish = 12, BubbleWidth = 412,
        LargeHeight = 190, SecondsToRead = 2.4f;
    /// <summary>From the middle of the window to that of a bubble.</summary>
    const float BelowCatch = 46, AboveShoals = -28, OnLeftPage = -283;
    const int LargeLines = 3, BubbleLines = 3;

    TextPrinter printer = null!;
    Element panel = null!;
    Row? bubble;
    Image? more, portrait;
    DialogueViewData? printed;

    public DialogueView() => Transition = Transition.Fade;

    public override SKRect Words => bubble?.StageBounds ?? default;

    public override bool FillsWindow => true;

    /// <summary>A bubble leaves the game free, and so its way back.</summary>
    public override bool IgnoreBackKey => IsBuilt && Data.Template != TemplateType.Big;
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    public void ShowFx() => panel.Pulse(0.03f, 0.6f);

    public void CloseFx()
    {
        panel.StopMotion("scale");
        panel.Scale = 1;
    }

    protected override Element Build() => Data.Template switch
    {
        TemplateType.Big => Large(),
        TemplateType.Reinforcement when Data.HoldsGame => new Panel { Skin = new Skin { Fill = Theme.Night.WithAlpha(90) }, Touchable = false, Child = Bubble() },
        _ => Bubble(),
    };

    SafeArea Bubble() => new()
    {
        Touchable = Data.Template == TemplateType.Reinforcement,
        Child = new Magnifier
        {
            Child = new Panel
            {
                Child = new TapArea(GoOn)
                {
                    Id = "read",
                    Child = panel = bubble = new Row
                    {
                        Padding = new(12, 10, 20, 10), Gap = 12, Skin = Theme.Sheet,
                        Children =
                        [
                            new PlayerFace(68) { Ring = Data.Color, Visible = Data.Template != TemplateType.Clean }.Bind(face => face.Picture = Data.Portrait),
                            Printed(new Label(Theme.Body.Sized(20)) { Wrap = true, Grow = 1 }, BubbleLines),
                        ],
                    },
                }.Bind(PutBubble),
            },
        },
    };

    /// <summary>Clear of what the screen behind it has there. Beside something is at half height; in a wide window all bubbles stand at a side.</summary>
    void PutBubble(TapArea area)
    {
        var position = Data.IsBelowCatch ? DialoguePosition.Left : Data.Position;
        bool isRight = position is DialoguePosition.Right or DialoguePosition.RightUp or DialoguePosition.RightDown;
        var height = position switch
        {
            DialoguePosition.Down or DialoguePosition.LeftDown or DialoguePosition.RightDown => Place.End,
            DialoguePosition.Left or DialoguePosition.Right => Place.Center,
            _ => Place.Start,
        };
        bool isWide = Stage!.IsWide, isMedium = Data.Template == TemplateType.Medium;
        bool isOnPage = isWide && position == DialoguePosition.Down; // great screens lie open like a book
        bool isBesideFish = !isWide && Data is { Template: TemplateType.Reinforcement, HoldsGame: false }; // a list at the right edge says which of them like the lure
        var (side, aside) = isWide
            ? (isOnPage ? Place.Center : isRight ? Place.End : Place.Start, height == Place.Start && !isRight ? BesideDoors : 40)
            : isBesideFish ? (Place.Start, BesideFish) : (Place.Center, 0);
        float above = isMedium && !isWide ? BelowButtons : BelowHud, below = isMedium ? AboveChoice : isWide || Data.IsAtEdge ? BesideButton : AboveButton;
        float fromMiddle = height != Place.Center ? 0 : Data.IsBelowCatch ? BelowCatch : AboveShoals;
        (area.Align, area.Width) = (new(side, height), isWide ? BubbleWidth - 50 : BubbleWidth);
        area.Margin = height == Place.Center ? new(aside, 0) : new(aside, above, aside, below);
        area.Offset = new(Data.Offset.X + (isOnPage ? OnLeftPage : 0), Data.Offset.Y + fromMiddle);
    }

    TapArea Large() => new(GoOn)
    {
        Id = "goOn", IsMain = true, Skin = new Skin { Fill = (Theme.Night.WithAlpha(0), Theme.Night.WithAlpha(170)) },
        Child = new SafeArea
        {
            Child = new Panel
            {
                Width = Stage.Width,
                Children =
                [
                    portrait = new Image
                    {
                        Width = 330, Height = 360, Margin = new(10, 0, 10, LargeHeight + 6), Align = Align.BottomLeft,
                    }.Bind(image => image.Source = Data.Portrait),
                    panel = new Panel
                    {
                        Align = Align.BottomBar, Height = LargeHeight, Margin = new(14, 0, 14, 16), Skin = Theme.Sheet,
                        Children =
                        [
                            Printed(new Label(Theme.Body.Sized(25)) { Wrap = true, Margin = new(26, 42, 26, 30), Align = new(Place.Fill, Place.Start) }, LargeLines),
                            more = new Image("caret-double-down-bold", 30) { Tint = Theme.Sky, Align = Align.BottomRight, Margin = new(0, 0, 20, 14) },
                        ],
                    },
                    new TitlePlate { Height = 56, MinWidth = 170, Align = Align.BottomLeft, Margin = new(34, 0, 34, LargeHeight - 14) }.Bind(plate => plate.Text = Data.Speaker),
                ],
            }.Bind(speaker => speaker.Align = new(Stage!.IsWide ? Place.Start : Place.Center, Place.Fill)),
        },
    };

    Label Printed(Label text, int maxLines)
    {
        printer = new(text, maxLines);
        printer.OnPageStarted += () => more?.Alpha = 0;
        printer.OnPageWritten += () =>
        {
            ShowMore();
            if (Data.LeavesWhenRead) panel.Animate("read", SecondsToRead, _ => { }).Then(() => panel.FadeTo(0));
            Data.OnEndToWritePhrase?.Invoke();
        };
        printer.OnEnded += () =>
        {
            printed = null; // whoever says the same again is heard again
            Data.ClickToShowNextPhrase?.Invoke();
        };
        return text;
    }

    protected override void Updated()
    {
        if (printed == Data) return;
        printed = Data;
        panel.StopMotion("read");
        panel.FadeTo(1, 0.1f);
        portrait?.Animate("hello", 0.35f, t => portrait.Offset = new(0, 14 * (1 - t)), Theme.Ease.Back);
        printer.SetText(Data.Text, Data.StaysAfterLast);
    }

    void ShowMore()
    {
        if (more == null || Data.StaysAfterLast) return;
        more.Alpha = 1;
        more.Animate("bob", 0.5f, t => more.Offset = new(0, 6 * t), Theme.Ease.InOut).Repeat(backAndForth: true);
    }

    void GoOn() => printer.NextLines();
}
