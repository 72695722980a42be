/*
 * Shows one phrase in one of two layouts, chosen by Template: a large one that takes presses, or a
 * bubble that takes none. Both assign the text label, while the caret and portrait exist only in
 * the large one and the bubble row only in the other, so the shared code checks them for null.
 * Updated types each new text and ShowMore follows at its end. In the large layout GoOn cuts the
 * typing short or calls OnNext, with which DialogueViewController moves to its next phrase or
 * closes the view.
 */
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
    /// <summary>
    /// Only the bubble follows it; the large layout stays at the lower edge.
    /// </summary>
    public DialoguePosition Position { get; init; }
    /// <summary>Null for words that stay until somebody closes them.</summary>
    public Action? OnNext { get; init; }
}

/// <summary>Someone talks: large before the shore, where a press shows the whole phrase and the next one goes on, or in a bubble that leaves the game free.</summary>
public sealed class DialogueView : UIPrefabView<DialogueViewData>
{
    const float BelowHud = 150;

    /// <summary>
    /// Assigned by either layout, so it can be used without a check once Build has run.
    /// </summary>
    Label text = null!;
    Row? bubble;
    Image? more, portrait;
    string shown = "";

    public DialogueView() => Transition = Transition.Fade;

    bool IsTyping => text.VisibleCount < text.Length;

    /// <summary>
    /// The bubble's place on the stage; an empty rectangle for the large layout, where the row is
    /// never created.
    /// </summary>
    public override SKRect Words => bubble?.StageBounds ?? default;

    /// <summary>
    /// The back key closes nothing here: the player only gets a message, and the conversation goes
    /// on.
    /// </summary>
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    protected override Element Build() => Data.Template == TemplateType.Big ? Large() : Bubble();

    SafeArea Bubble() => new()
    {
        Touchable = false,
        Children =
        [
            bubble = new Row
            {
                Align = PlaceOf(Data.Position), Margin = new(64, BelowHud), Padding = new(12, 10, 20, 10), Gap = 12, Skin = Theme.Sheet,
                Children =
                [
                    new PlayerFace(68).Bind(face => face.Picture = Data.Portrait),
                    text = new Label(Theme.Body.Sized(20)) { Wrap = true, Grow = 1 }.Bind(label => label.Text = Data.Text),
                ],
            },
        ],
    };

    /// <summary>Beside something is at half height.</summary>
    static Align PlaceOf(DialoguePosition position) => position switch
    {
        DialoguePosition.Down or DialoguePosition.LeftDown or DialoguePosition.RightDown => Align.BottomBar,
        DialoguePosition.Left or DialoguePosition.Right => new(Place.Fill, Place.Center),
        _ => Align.TopBar,
    };

    TapArea Large() => new(GoOn)
    {
        Id = "goOn", IsMain = true, Skin = new Skin { Fill = (Theme.Night.WithAlpha(0), Theme.Night.WithAlpha(170)) },
        Child = new SafeArea
        {
            Children =
            [
                portrait = new Image { Width = 330, Height = 360, Margin = new(10, 0, 10, 232), Align = Align.BottomLeft }.Bind(image => image.Source = Data.Portrait),
                new Panel
                {
                    Align = Align.BottomBar, Height = 226, Margin = new(14, 0, 14, 16), Skin = Theme.Sheet,
                    Children =
                    [
                        text = new Label(Theme.Body.Sized(22)) { Wrap = true, Margin = new(26, 44, 26, 34), Align = new(Place.Fill, Place.Start) }
                            .Bind(label => label.Text = Data.Text),
                        more = new Image("caret-double-down-bold", 30) { Tint = Theme.Sky, Align = Align.BottomRight, Margin = new(0, 0, 20, 14) },
                    ],
                },
                new TitlePlate { Height = 56, MinWidth = 170, Align = Align.BottomLeft, Margin = new(34, 0, 34, 212) }.Bind(plate => plate.Text = Data.Speaker),
            ],
        },
    };

    protected override void Updated()
    {
        // A refresh with the same text leaves typing and caret as they are.
        if (Data.Text == shown) return;
        shown = Data.Text;
        more?.Alpha = 0;
        // The portrait starts 14 below its place and ends on it: halfway, at t = 0.5, the offset
        // is 7.
        portrait?.Animate("hello", 0.35f, t => portrait.Offset = new(0, 14 * (1 - t)), Theme.Ease.Back);
        Stage?.Layout();
        text.Type().Then(ShowMore);
    }

    void ShowMore()
    {
        // The bubble has no caret, yet its typing ends here too.
        if (more == null) return;
        more.Alpha = 1;
        more.Animate("bob", 0.5f, t => more.Offset = new(0, 6 * t), Theme.Ease.InOut).Repeat(backAndForth: true);
    }

    void GoOn()
    {
        if (!IsTyping)
        {
            // Null when the conversation blocks the final click: a press then changes nothing, and
            // the words stay until CloseDialogueView is called.
            Data.OnNext?.Invoke();
            return;
        }
        text.StopMotion("type");
        // Counts as fully visible whatever the length, so the next press takes the branch above.
        text.VisibleCount = int.MaxValue;
        ShowMore();
    }
}
