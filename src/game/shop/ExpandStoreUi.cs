using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>
/// Gives the goods more room: a button folds what is told of the chosen one into a line, and unfolds it again. The choice holds for every tab until the game ends.
/// <code>new ExpandStoreUi(details, line)</code>
/// </summary>
public sealed class ExpandStoreUi : Panel
{
    readonly Fold fold;
    readonly Image arrow;

    public ExpandStoreUi(Element details, Element line) => Children =
    [
        new Button(Toggle)
        {
            Id = "expand", Align = Align.Top, Width = 76, Height = 34, Margin = new(0, -21, 0, 0), Skin = Theme.Card with { Radius = 12 },
            Child = arrow = new Image("caret-down-bold", 18) { Tint = Theme.InkSoft, Align = Align.Top, Margin = new(0, 2, 0, 0), Rotation = IsExpanded ? 180 : 0 },
        },
        fold = new Fold(details, line) { IsFolded = IsExpanded },
    ];

    /// <summary>The goods have the room.</summary>
    public static bool IsExpanded { get; private set; }

    /// <summary>The button was pressed.</summary>
    public Action? OnToggle { get; init; }

    void Toggle()
    {
        fold.IsFolded = IsExpanded = !IsExpanded;
        float from = arrow.Rotation, to = IsExpanded ? 180 : 0;
        arrow.Animate("turn", Fold.Seconds, t => arrow.Rotation = from + (to - from) * t, Theme.Ease.InOut);
        OnToggle?.Invoke();
    }
}
