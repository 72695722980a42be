using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Home;

/// <summary>Marks the shoals of the spot on the water while the player looks for one.</summary>
public sealed class ShoalsController
{
    List<ShoalsGroupData> groups = [];
    int selected;

    public ShoalsController(IEventSystem events)
    {
        events.AddListener(EventType.OnShoalsDataSet, news =>
        {
            groups = news.GetParam(0, groups);
            Show();
        });
        events.AddListener(EventType.OnShoalsVisualizationStateChanged, news =>
        {
            selected = Math.Max(news.GetParam<int>(1), 0);
            if (news.GetParam<bool>(0)) Show();
            else Hide();
        });
    }

    ShoalsGroupData? Group => groups.Find(group => group.Quantity == 3) ?? groups.LastOrDefault();

    /// <summary>The marker of the shoal to which the lure is thrown.</summary>
    public SceneObject? GetSelectedShoal() => Group?.ShoalObjects.ElementAtOrDefault(selected) ?? Group?.ShoalObjects.FirstOrDefault();

    void Show()
    {
        Hide();
        foreach (var marker in Group?.ShoalObjects ?? []) marker.Active = true;
    }

    void Hide()
    {
        foreach (var marker in groups.SelectMany(group => group.ShoalObjects)) marker.Active = false;
    }
}
