using Kestro.Ui;

namespace Kestro.Runtime.Ui;

/// <summary>Shows the player what is spoken of. Elements are found by what they are: <see cref="Find"/>.</summary>
public sealed class OverlayViewController(ScreenServices services)
    : ScreenController<OverlayView, OverlayViewData>(services, ViewType.AutoManaged, ViewPresetType.Overlay)
{
    /// <summary>What stands on the screen under an identity, the lowest first, and isn't covered by a popup or by rewards.</summary>
    public IReadOnlyList<Element> Find(UIElementIdentity identity)
    {
        var found = UIManager.Game.Stage.FindAll((int)identity);
        var covers = UIManager.OpenViews.Where(open => !open.View.IgnoreBackKey // bubbles that have cleared, for instance
            && (open.ViewType, open.ViewPresetType) is (ViewType.PopUp, _) or (ViewType.View, ViewPresetType.Overlay));
        return [.. found.Where(element => ViewOf(element) is not { } view || covers.All(open => Rank((View)open.View).CompareTo(Rank(view)) <= 0))];
    }

    static View? ViewOf(Element element)
    {
        for (var outer = element; outer != null; outer = outer.Parent)
            if (outer is View view) return view;
        return null;
    }

    static (SortingLayer, int) Rank(View view) => (view.Layer, view.Order);

    /// <summary>Takes the place of what was shown before.</summary>
    public void ShowView(OverlayViewData data)
    {
        UIManager.Game.Stage.Pointed = data.Pointed;
        Open(() => data);
    }

    public void HideView()
    {
        UIManager.Game.Stage.Pointed = null;
        CloseView();
    }
}
