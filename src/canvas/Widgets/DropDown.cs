/*
 * A button that, when tapped, shows a list as a view of its own on the button's stage, so that it
 * can lie over everything else. The list keeps no choice itself: it reads the options, the chosen
 * place and what is locked from its button, and reports back to it. A tap on a row goes to Choose,
 * one beside the box to Close. While it is open, it measures the button's place again in each
 * frame and moves along.
 */
using SkiaSharp;

namespace Kestro.Ui;

/// <summary>One thing to choose.</summary>
public sealed record DropDownOption(Term Text)
{
    public Term Note { get; init; } = "";
    public SKImage? Picture { get; init; }
    /// <summary>A count or a word at its side; empty for none.</summary>
    public string Badge { get; init; } = "";
    /// <summary>False: it is shown with a lock, and can't be chosen.</summary>
    public bool IsEnabled { get; init; } = true;
}

/// <summary>
/// A button that opens a list to choose from, above or below itself. Its face is up to you.
/// <code>new DropDownController { Child = face, OnChange = ShowSpot }.Bind(list => (list.Options, list.Value) = (Data.Spots, Data.Spot))</code>
/// </summary>
public sealed class DropDownController : Button
{
    readonly HashSet<int> disabled = [];
    OptionList? open;

    public DropDownController() : base(null) => OnTap = Open;

    public IReadOnlyList<DropDownOption> Options { get; set; } = [];
    /// <summary>The place of the chosen one.</summary>
    public int Value { get; set; }
    public Action<int>? OnChange { get; set; }
    /// <summary>
    /// A list that something else has taken off the stage counts as closed, even while the field
    /// still holds it.
    /// </summary>
    public bool IsOpen => open is { Stage: not null };

    /// <summary>Beside what the options say themselves.</summary>
    public void EnableOption(int index, bool enable)
    {
        // The marks belong to places, not to options: they stay when Options is replaced. A row
        // that is already built doesn't notice them.
        if (enable) disabled.Remove(index);
        else disabled.Add(index);
    }

    /// <summary>
    /// Both have to agree: enabling a place doesn't unlock an option that is itself disabled.
    /// </summary>
    internal bool IsEnabledOption(int index) => Options[index].IsEnabled && !disabled.Contains(index);

    public void Open()
    {
        if (Stage is not { } stage || IsOpen || Options.Count == 0) return;
        stage.Show(open = new OptionList(this), Transition.Fade);
    }

    public void Close()
    {
        if (open is { Stage: { } stage } list) stage.Hide(list);
        open = null;
    }

    internal void Choose(int index)
    {
        // The list is closed and Value set before the call, so OnChange finds the new state and
        // may open the list again. Choosing the same one again calls it too.
        Close();
        Value = index;
        OnChange?.Invoke(index);
    }

    protected override void Detached()
    {
        // The list is a view of its own and wouldn't leave with its button.
        Close();
        base.Detached();
    }
}

/// <summary>The open list of a <see cref="DropDownController"/>. A press beside it closes it.</summary>
sealed class OptionList : View
{
    const float RowHeight = 66, Gap = 6, Edge = 10, Border = 10;

    static readonly Skin Box = Theme.Sheet with { Radius = Theme.Radius.Card };
    static readonly Skin Chosen = Theme.Card with { Border = Theme.Green, BorderWidth = 4, Shadow = default }, Other = Theme.Card with { Shadow = default };

    readonly DropDownController owner;

    public OptionList(DropDownController owner)
    {
        (this.owner, Layer, Id) = (owner, SortingLayer.Overlay, "DropDownList");
        // The button has to stand in a view. If that is itself an overlay, say of order 3, the
        // list gets 4 to lie over it; otherwise 1 will do.
        Element view = owner;
        while (view is not View) view = view.Parent!;
        Order = view is View { Layer: SortingLayer.Overlay } popup ? popup.Order + 1 : 1;
    }

    protected override Element Build()
    {
        var box = new Panel
        {
            Align = Align.TopLeft, Skin = Box, Blocks = true, Clip = true,
            Child = new ScrollView
            {
                Padding = Border, Content = new Column { Gap = Gap, Children = [.. owner.Options.Select((option, index) => Row(option, index))] },
            },
        };
        Place(box);
        box.EveryFrame("follow", _ => // the button moves when the window gets another shape
        {
            Place(box);
            return true;
        });
        return new TapArea(owner.Close) { Children = [box] };
    }

    void Place(Panel box)
    {
        var from = owner.StageBounds;
        // There are gaps only between rows: five options take 5 * 72 - 6 + 20 = 374.
        float whole = owner.Options.Count * (RowHeight + Gap) - Gap + 2 * Border;
        // One Edge parts the list from the button, the other from the end of the stage.
        float below = Stage!.Height - from.Bottom - 2 * Edge, above = from.Top - 2 * Edge;
        // Below is preferred if 300 fit there, or the whole list if shorter. With 374 wanted, 320
        // below is enough and the list scrolls; with 200 below and 500 above it goes above, in
        // full.
        bool isBelow = below >= MathF.Min(whole, 300) || below >= above;
        box.Width = from.Width;
        box.Height = MathF.Min(whole, isBelow ? below : above);
        // Above, the top depends on the height, which therefore has to be set first.
        box.Margin = new(from.Left, isBelow ? from.Bottom + Edge : from.Top - Edge - box.Height, 0, 0);
    }

    Button Row(DropDownOption option, int index)
    {
        bool enabled = owner.IsEnabledOption(index);
        return new Button(() => owner.Choose(index))
        {
            Id = $"option{index}", Height = RowHeight, Padding = new(option.Picture == null ? 14 : 7, 7, 14, 7), Skin = index == owner.Value ? Chosen : Other, Enabled = enabled,
            Child = new Row
            {
                Gap = Theme.Space.M, AlignItems = Align.Center,
                Children =
                [
                    option.Picture == null ? null : new Image(option.Picture) { Width = 92, Height = RowHeight - 14, Fit = Fit.Cover, Radius = 12 },
                    new Column
                    {
                        Grow = 1,
                        Children =
                        [
                            new Label(option.Text, Theme.Strong.Sized(19)),
                            option.Note.IsEmpty ? null : new Label(option.Note, Theme.Small),
                        ],
                    },
                    enabled ? new Badge(option.Badge) : new Image("lock-key-fill", 26) { Tint = Theme.InkSoft },
                ],
            },
        };
    }
}
