/*
 * Passes each view that UIManager puts up on to the event system. UIManager raises OnUIOpen before
 * the view's loading callbacks, so listeners can't count on its data yet.
 */
using Kestro.Core;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Ui;

/// <summary>A view has opened (<see cref="EventType.UI_Navigation"/>).</summary>
public sealed class UINavigationEventData : IEventDataType
{
    public IView? View;
    public object? ViewComponent;
    public string ViewName = "";

    /// <summary>
    /// Positions must match ToObjectArray: view, component, name. A missing name is read as empty.
    /// </summary>
    public void ParseEventData(EventData data) => (View, ViewComponent, ViewName) = (data.GetParam<IView>(0), data.GetParam<object>(1), data.GetParam(2, ""));

    public object?[] ToObjectArray() => [View, ViewComponent, ViewName];
}

/// <summary>Tells everybody of each view that opens.</summary>
public sealed class SceneListener(UIManager uiManager, IEventSystem events) : IBegins
{
    void IBegins.Begin() => uiManager.OnUIOpen += view =>
        events.Dispatch(EventType.UI_Navigation, new UINavigationEventData { View = view, ViewComponent = view, ViewName = view.GetType().Name });
}
