using Kestro.Core;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// Owns a screen of the match. It is made together with the water of a cast; when the water goes, it listens no longer and its screen is closed.
/// </summary>
public abstract class MatchViewController<TView>(ScreenServices services)
    : ServedViewController(services), IMatchDisplay, IDisposable where TView : class, IView
{
    readonly List<(EventType Type, ListenerHandler Handler)> listeners = [];
    UIOpenResponseViewType<TView>? opening;

    /// <summary>Null while it isn't open.</summary>
    protected TView? View => opening?.View;
    /// <summary>It is there, or on its way.</summary>
    protected bool IsOpen => opening is { IsClosed: false };

    protected void Listen(EventType type, ListenerHandler handler)
    {
        listeners.Add((type, handler));
        Events.AddListener(type, handler);
    }

    /// <summary>Opens the screen, in place of one that is open already. One that is closed before it has loaded never appears.</summary>
    /// <param name="onFinished">it has come in</param>
    protected void Open(ViewPresetType preset, Action<TView> onLoaded, Action<TView>? onFinished = null)
    {
        CloseView();
        opening = UIManager.OpenAdditiveView<TView>(ViewType.View, preset).RegisterOnLoadViewScene(onLoaded, onFinished);
    }

    public void CloseView()
    {
        if (opening != null) UIManager.CloseView(opening);
    }

    public virtual void Dispose()
    {
        foreach (var (type, handler) in listeners) Events.RemoveListener(type, handler);
        CloseView();
    }
}
