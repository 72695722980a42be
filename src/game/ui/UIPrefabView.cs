using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Ui;

/// <summary>What <see cref="UIManager"/> knows of a view.</summary>
public interface IView
{
    /// <summary>How the view comes, and how it goes. Marks on them are the place for logic.</summary>
    Timeline ShowPlayable { get; }
    Timeline HidePlayable { get; }
    /// <summary>The back key passes this view by.</summary>
    bool IgnoreBackKey { get; }
    /// <summary>While it is open, nothing below hears the back key: a purchase that runs behind a loader can't be left.</summary>
    bool HoldsBackKey { get; }
    void OnBackKey();
    /// <summary>What the view answers to whoever closes it; null for nothing.</summary>
    object? GetViewDataResponseTypeless => null;
}

/// <summary>A view that lies beside what the player does, such as an arrow or a word: while it comes in, everything else still answers to presses.</summary>
public interface ILeavesHandsFree;

/// <summary>
/// A screen or popup that <see cref="UIManager"/> opens. Its tree is written in <c>Build()</c> and shows one record; its controller brings the record
/// with <see cref="UpdateData"/> when the view has loaded, and again whenever something has changed.
/// </summary>
public abstract class UIPrefabView<TData> : View<TData>, IView where TData : notnull
{
    readonly List<(IEventSystem Events, EventType Type, ListenerHandler Listener)> listeners = [];

    protected UIPrefabView() => OnBack = OnBackKey;

    public Timeline ShowPlayable => field ??= ShowTimeline();
    public Timeline HidePlayable => field ??= HideTimeline();
    public virtual bool IgnoreBackKey => false;
    public virtual bool HoldsBackKey => false;

    /// <summary>The same as the view's own way back. Without one, the view swallows the key.</summary>
    public virtual void OnBackKey() { }

    public virtual void UpdateData(TData data) => Update(data);

    /// <summary>Hears an event as long as the view is open.</summary>
    public void Listen(IEventSystem events, EventType type, ListenerHandler listener)
    {
        events.AddListener(type, listener);
        listeners.Add((events, type, listener));
    }

    protected override void Detached()
    {
        foreach (var (events, type, listener) in listeners) events.RemoveListener(type, listener);
        listeners.Clear();
    }

    /// <summary>A view that needs more than its <see cref="View.Transition"/> makes a timeline of its own, or adds marks to this one.</summary>
    protected virtual Timeline ShowTimeline() => new Timeline(Transition.Seconds).Move(0, Transition.Seconds, t => Transition.Apply(this, t), Transition.Ease);

    protected virtual Timeline HideTimeline()
    {
        float seconds = Transition.Seconds * 0.7f;
        return new Timeline(seconds).Move(0, seconds, t => Transition.Apply(this, 1 - t), Theme.Ease.InOut);
    }
}

/// <summary>A view that pops up over the others, with a shade between them.</summary>
public abstract class PopupView<TData> : UIPrefabView<TData> where TData : notnull
{
    protected PopupView() => (Modal, Transition) = (true, Transition.Pop);
}

/// <summary>A view that answers to whoever closes it: <c>CloseView(view).RegisterCloseViewScene&lt;TResponse>(answer => ...)</c>.</summary>
public abstract class UIPrefabView<TData, TResponse> : UIPrefabView<TData>, IView where TData : notnull where TResponse : class
{
    TResponse? response;

    object? IView.GetViewDataResponseTypeless => response;

    /// <summary>For the view: what it will have answered when it is closed.</summary>
    public void UpdateResponseViewData(TResponse uiResponseData) => response = uiResponseData;

    /// <summary>What it would answer now.</summary>
    public TResponse? GetViewDataResponse() => response;
}

/// <summary>Lives as long as the game, owns a screen's logic and opens its view any number of times.</summary>
public abstract class BaseViewController(UIManager uiManager)
{
    protected UIManager UIManager => uiManager;
    protected GameLoop Game => uiManager.Game;
    protected Artwork Art => uiManager.Game.Art;
}

/// <summary>The same with all that screens and popups need.</summary>
public abstract class ServedViewController(ScreenServices services) : BaseViewController(services.UIManager)
{
    protected Requests Requests => services.Requests;
    protected IEventSystem Events => services.Events;
    protected ISoundController Sounds => services.Sounds;
    protected NavigationRecorder Navigation => services.Navigation;
    protected ILocalizationService Texts => services.Texts;
}
