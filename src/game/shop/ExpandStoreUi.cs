using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>
/// Gives the goods more room: a button folds what is told of the chosen one into a line, and unfolds it again. The choice holds for every tab until the game ends.
/// <code>new ExpandStoreUi(details, line)</code>
/// </summary>
public sealed class ExpandStoreUi : Panel
{
    const float Seconds = 0.3f;

    readonly Element details, line;
    readonly Image arrow;
    float unfolded;

    public ExpandStoreUi(Element details, Element line)
    {
        (this.details, this.line) = (details, line);
        Children =
        [
            new Button(Toggle)
            {
                Id = "expand", Align = Align.Top, Width = 76, Height = 34, Margin = new(0, -21, 0, 0), Skin = Theme.Card with { Radius = 12 },
                Child = arrow = new Image("caret-down-bold", 18) { Tint = Theme.InkSoft, Align = Align.Top, Margin = new(0, 2, 0, 0) },
            },
            new Panel { Clip = true, Children = [details, line] },
        ];
        Rest();
    }

    /// <summary>The goods have the room.</summary>
    public static bool IsExpanded { get; private set; }

    /// <summary>The button was pressed.</summary>
    public Action? OnToggle { get; init; }

    void Toggle()
    {
        IsExpanded = !IsExpanded;
        OnToggle?.Invoke();
        if (IsExpanded) unfolded = Size.Height;
        float folded = line.Height, from = Size.Height, to = IsExpanded ? folded : unfolded;
        (details.Visible, line.Visible) = (true, IsExpanded);
        if (to == 0) Rest(); // it was never seen unfolded: nobody knows how high it will be
        else this.Animate("fold", Seconds, t => (Height, arrow.Rotation, line.Alpha) = (from + (to - from) * t, 180 * (IsExpanded ? t : 1 - t), t), Theme.Ease.InOut).Then(Rest);
    }

    void Rest() => (Height, details.Visible, line.Visible, line.Alpha, arrow.Rotation) = (float.NaN, !IsExpanded, IsExpanded, 1, IsExpanded ? 180 : 0);
}
