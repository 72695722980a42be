using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Tutorial;

/// <param name="Targets">ids of the elements that stay lit; the finger points at the first</param>
/// <param name="Text">what to do, in one sentence</param>
/// <param name="Face">who says it</param>
public sealed record TutorialStep(IReadOnlyList<string> Targets, string Text, SKImage Face);

/// <summary>Everything but the next thing to press is dark and takes no presses.</summary>
public sealed class TutorialOverlay : View<TutorialStep>
{
    const float FingerRoom = 130;

    protected override Element Build() => new Panel
    {
        Children =
        [
            new Spotlight(Targets),
            new Row
            {
                Touchable = false, Padding = new(14, 14, 24, 14), Gap = 14, Skin = Theme.Sheet,
                Children =
                [
                    new PlayerFace(84).Bind(face => face.Picture = Data.Face),
                    new Label(Theme.Body.Sized(21)) { Wrap = true, Grow = 1 }.Bind(label => label.Text = Data.Text),
                ],
            }.Bind(PutBeside),
        ],
    };

    /// <summary>Above a target in the lower half of the screen, else below it.</summary>
    void PutBeside(Element bubble)
    {
        var target = Targets().FirstOrDefault();
        float height = Stage!.Height;
        (bubble.Align, bubble.Margin) = target.MidY > height / 2
            ? (Align.BottomBar, new Edges(24, 0, 24, height - target.Top + FingerRoom))
            : (Align.TopBar, new Edges(24, target.Bottom + FingerRoom, 24, 0));
    }

    List<SKRect> Targets() => [.. Data.Targets.Select(id => Stage?.Find(id)).OfType<Element>().Select(element => element.StageBounds)];
}
