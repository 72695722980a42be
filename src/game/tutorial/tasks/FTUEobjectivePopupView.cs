using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Tutorial;

/// <param name="Text">what is to be done</param>
public sealed record ObjectiveItemData(string Text, int Done, int Target)
{
    public bool IsCompleted => Done >= Target;
}

/// <param name="Title">empty for a list that speaks for itself</param>
public sealed record FTUEobjectivePopupViewData(string Title, IReadOnlyList<ObjectiveItemData> Objectives)
{
    /// <summary>A fish that is reeled in swims where the list would be.</summary>
    public bool IsInFight { get; init; }
}

/// <summary>A short list at the edge of the water, out of the way of fish and hands. What is done gets its tick.</summary>
public sealed class FTUEobjectivePopupView : UIPrefabView<FTUEobjectivePopupViewData>, ILeavesHandsFree
{
    const float BelowWords = 276, AboveMeters = 345;

    public FTUEobjectivePopupView() => Transition = Transition.Fade;

    public override bool FillsWindow => true;
    public override bool IgnoreBackKey => true;

    /// <summary>In a tall window a fish that is reeled in swims where a list would be: what there is to do stands in one line.</summary>
    bool IsLine => Data.IsInFight && !Stage!.IsWide;

    protected override Element Build() => new SafeArea
    {
        Touchable = false,
        Children =
        [
            new Column
            {
                Id = "tasks", Padding = new(14, 7, 18, 9), Gap = 6, Skin = Theme.Glass,
                Children =
                [
                    new Label(Theme.Strong.OnDark.Sized(15)) { Color = Theme.Mist }.Bind(title => (title.Text, title.Visible) = (Data.Title, Data.Title != "")),
                    new Panel().Switch(() => IsLine, isLine => isLine ? new Row { Gap = Theme.Space.L }.Each(Numbers, Item) : new Column { Gap = 6 }.Each(Numbers, Item)),
                ],
            }.Bind(tasks => (tasks.Align, tasks.Margin) = (Data.IsInFight && !IsLine ? Align.BottomLeft : Align.TopLeft, new(14, BelowWords, 0, AboveMeters))),
        ],
    };

    IEnumerable<int> Numbers() => Enumerable.Range(0, Data.Objectives.Count);

    ObjectiveItem Item(int number) => new ObjectiveItem().Bind(item => item.UpdateData(Data.Objectives[number]));
}

/// <summary>One thing to do: a ring that fills, and then a tick.</summary>
public sealed class ObjectiveItem : Row
{
    readonly Label title = new(Theme.Strong.OnDark.Sized(17));
    readonly Image check = new("check-bold", 16) { Tint = Theme.White, Align = Align.Center, Alpha = 0 };
    readonly Panel ring;
    bool isDone;

    public ObjectiveItem()
    {
        (Gap, Height) = (10, 28);
        Children = [ring = new Panel { Width = 26, Height = 26, Child = check }, title];
        ring.Skin = new Skin { Fill = Theme.Night.WithAlpha(120), Border = Theme.Mist, BorderWidth = 2.5f, Radius = 13 };
    }

    public void UpdateData(ObjectiveItemData objective)
    {
        title.Text = objective.Target > 1 && !objective.IsCompleted ? $"{objective.Text} ({objective.Done}/{objective.Target})" : objective.Text;
        if (isDone == objective.IsCompleted) return;
        isDone = objective.IsCompleted;
        ring.Skin = ring.Skin! with { Fill = Theme.Leaf, Border = Theme.White };
        check.Alpha = 1;
        if (Stage != null) ring.PopIn();
    }
}
