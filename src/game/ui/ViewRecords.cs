using Kestro.Engine;
using Kestro.Ui;

namespace Kestro.Runtime.Ui;

/// <summary>What kind of guest a view is on the screen: it decides who closes it and when the back key asks it.</summary>
public enum ViewType
{
    /// <summary>Stands behind all; the back key never asks it.</summary>
    Background,
    /// <summary>A full screen; asked last.</summary>
    View,
    PopUp,
    /// <summary>Runs its own course, such as the loading screen; asked first.</summary>
    AutoManaged,
}

/// <summary>Where a view stands, from back to front. The names are those of the <see cref="SortingLayer"/>s.</summary>
public enum ViewPresetType
{
    Background = SortingLayer.Background,
    ModelBackground = SortingLayer.ModelBackground,
    Default = SortingLayer.Default,
    ModelForeground = SortingLayer.ModelForeground,
    Overlay = SortingLayer.Overlay,
}

/// <summary>A store of <see cref="UIManager"/>, in which screens leave things for each other.</summary>
public enum ContextType { Global }

/// <summary>An open view, as <see cref="UIManager"/> keeps it.</summary>
public sealed record UIViewData(IView View, ViewType ViewType, ViewPresetType ViewPresetType)
{
    internal UIOpenResponseView? Opening { get; init; }
}

/// <summary>A view that going back can open again.</summary>
public readonly record struct StackViewData(Type View, ViewType ViewType, ViewPresetType ViewPreset);

/// <summary>
/// Tells whoever opened a view how far it is, from the call to the view's end. Register right after the call: nothing is told before the next frame.
/// </summary>
public class UIOpenResponseView
{
    bool hasComeIn;

    public event Action<IView>? OnLoadedView;
    public event Action<IView>? OnFinishTransition;
    /// <summary>The view couldn't be opened; nothing of it is left, and the other views answer again.</summary>
    public event Action<Exception>? OnFailed;

    /// <summary>True from the moment in which the view is closed, whoever closes it, and for one that couldn't be opened.</summary>
    public bool IsClosed { get; private set; }

    /// <summary>Null before the view has loaded, and from the moment it is closed.</summary>
    internal IView? Loaded { get; private set; }
    /// <summary>What only this view shows, such as a model: it ends when nothing of the view is seen any more.</summary>
    internal IDisposable? Belonging
    {
        get;
        set
        {
            field?.Dispose();
            field = value;
        }
    }

    // None of these waits in vain: a view that can't be opened or is closed early ends them all.

    public Task HasLoaded() => Wait.Until(() => Loaded != null || IsClosed);

    /// <summary>From then on nothing is seen of what the view covers.</summary>
    public Task HasComeIn() => Wait.Until(() => hasComeIn || IsClosed);

    public Task HasClosed() => Wait.Until(() => IsClosed);

    /// <param name="onLoadView">the view stands, still unseen: time to give it its data</param>
    /// <param name="onFinishTransition">it has come in</param>
    public UIOpenResponseView RegisterOnLoadViewScene<T>(Action<T>? onLoadView, Action<T>? onFinishTransition = null) where T : class, IView
    {
        OnLoadedView += view => { if (view is T typed) onLoadView?.Invoke(typed); };
        OnFinishTransition += view => { if (view is T typed) onFinishTransition?.Invoke(typed); };
        return this;
    }

    internal void CallOnLoadViewScene(IView view)
    {
        Loaded = view;
        OnLoadedView?.Invoke(view);
    }

    internal void CallOnFinishTransitionAnimation(IView view)
    {
        hasComeIn = true;
        OnFinishTransition?.Invoke(view);
    }

    internal void CallOnFailed(Exception failure)
    {
        End();
        Belonging = null;
        OnFailed?.Invoke(failure);
    }

    internal void End() => (Loaded, IsClosed) = (null, true);
}

public sealed class UIOpenResponseViewType<T> : UIOpenResponseView where T : class, IView
{
    /// <summary>The view while it is open: null before it has loaded, and from the moment it is closed.</summary>
    public T? View => Loaded as T;

    public UIOpenResponseViewType<T> RegisterOnLoadViewScene(Action<T>? onLoadView, Action<T>? onFinishTransition = null)
    {
        base.RegisterOnLoadViewScene(onLoadView, onFinishTransition);
        return this;
    }
}

/// <summary>Tells whoever closed a view how far it is.</summary>
public sealed class UICloseResponseView
{
    /// <summary>The view answers no more and begins to leave.</summary>
    public event Action<IView>? OnFinishDataResponse;
    public event Action? OnFinishTransition;
    /// <summary>Nothing of it is left.</summary>
    public event Action? OnCloseSceneView;

    public UICloseResponseView RegisterCloseViewScene(Action onFinishTransition)
    {
        OnFinishTransition += onFinishTransition;
        return this;
    }

    /// <param name="onFinishDataResponse">gets what the view answers; null if it says nothing</param>
    public UICloseResponseView RegisterCloseViewScene<T>(Action<T?> onFinishDataResponse) where T : class
    {
        OnFinishDataResponse += view => onFinishDataResponse((T?)view.GetViewDataResponseTypeless);
        return this;
    }

    internal void CallOnResponse(IView view) => OnFinishDataResponse?.Invoke(view);
    internal void CallOnFinishTransitionAnimation() => OnFinishTransition?.Invoke();
    internal void CallCloseViewScene() => OnCloseSceneView?.Invoke();
}
