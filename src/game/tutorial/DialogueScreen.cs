/*
 * Lets a character speak one phrase at a time over the scene. Build lays out portrait, sheet and
 * name plate, and their bindings read the current Data. Updated starts the typing when the text
 * has changed, and ShowMore brings up the caret once all of it is visible. Presses go to GoOn,
 * which either finishes the typing or calls OnNext, so whoever sets OnNext decides what comes
 * next.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Tutorial;

/// <param name="Speaker">the name on the plate</param>
/// <param name="Portrait">head and shoulders, cut at the lower edge</param>
/// <param name="Text">what is said</param>
public sealed record Phrase(string Speaker, SKImage Portrait, string Text)
{
    /// <summary>Stands on the right: the other one of two.</summary>
    public bool OnRight { get; init; }
}

/// <summary>Someone talks. A press shows the whole phrase, the next one goes on.</summary>
public sealed class DialogueScreen : View<Phrase>
{
    /// <summary>
    /// Null until Build has assigned them; Updated, ShowMore and GoOn rely on that.
    /// </summary>
    Label text = null!;
    Image more = null!, portrait = null!;
    string shown = "";

    public Action? OnNext { get; set; }

    bool IsTyping => text.VisibleCount < text.Length;

    protected override Element Build() => new TapArea(GoOn)
    {
        Id = "goOn", Skin = new Skin { Fill = (Theme.Night.WithAlpha(0), Theme.Night.WithAlpha(170)) },
        Child = new SafeArea
        {
            Children =
            [
                portrait = new Image { Width = 330, Height = 360, Margin = new(10, 0, 10, 232) }.Bind(image =>
                    (image.Source, image.Align) = (Data.Portrait, Data.OnRight ? Align.BottomRight : Align.BottomLeft)),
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
                new TitlePlate { Height = 56, MinWidth = 170 }.Bind(plate =>
                {
                    plate.Text = Data.Speaker;
                    (plate.Align, plate.Margin) = (Data.OnRight ? Align.BottomRight : Align.BottomLeft, new(34, 0, 34, 212));
                }),
            ],
        },
    };

    protected override void Updated()
    {
        // An update with unchanged text must not type the same words again.
        if (Data.Text == shown) return;
        shown = Data.Text;
        more.Alpha = 0;
        portrait.Animate("hello", 0.35f, t => portrait.Offset = new(0, 14 * (1 - t)), Theme.Ease.Back);
        // The new words are laid out before the typing starts to reveal them.
        Stage?.Layout();
        text.Type().Then(ShowMore);
    }

    void ShowMore()
    {
        more.Alpha = 1;
        // One way takes half a second, so the caret is back at its place after a full one.
        more.Animate("bob", 0.5f, t => more.Offset = new(0, 6 * t), Theme.Ease.InOut).Repeat(backAndForth: true);
    }

    void GoOn()
    {
        if (!IsTyping) { OnNext?.Invoke(); return; }
        text.StopMotion("type");
        // Larger than the length of the text, so IsTyping turns false and the next press reaches
        // OnNext.
        text.VisibleCount = int.MaxValue;
        ShowMore();
    }
}
