using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Ui;

/// <summary>What screens and popups need, whatever they are about. It comes in one piece, so that a controller's constructor names only its subject.</summary>
public sealed record ScreenServices(
    UIManager UIManager, Requests Requests, IEventSystem Events, ISoundController Sounds, NavigationRecorder Navigation, ILocalizationService Texts)
{
    public GameLoop Game => UIManager.Game;
}

/// <summary>
/// Owns a screen or popup. It lives as long as the game, opens its view any number of times, and says what the view shows:
/// <code>public void OpenView(Fish caught) => Open(() => new(caught.Name, caught.Weight) { OnClose = CloseView });</code>
/// </summary>
/// <param name="preset">null: a popup lies over all, anything else in the place of a screen</param>
public abstract class ScreenController<TView, TData>(ScreenServices services, ViewType type = ViewType.View, ViewPresetType? preset = null)
    : ServedViewController(services) where TView : UIPrefabView<TData> where TData : notnull
{
    UIOpenResponseViewType<TView>? opening;
    Func<TData>? data;

    /// <summary>Null until the view has loaded, and from the moment it is closed, whoever closes it.</summary>
    protected TView? View => opening?.View;

    /// <summary>True also while the view is on its way.</summary>
    public bool IsViewOpen() => opening is { IsClosed: false };

    /// <summary>Opens the view; one that is open stays, and shows the new data.</summary>
    /// <param name="data">what it shows: asked when the view has loaded, and at each <see cref="Refresh()"/></param>
    /// <param name="onLoaded">gets the view before its first data: the place for what it tells by itself, and for what it listens to</param>
    /// <param name="belonging">what only this view shows, such as a model: it ends when nothing of the view is seen any more</param>
    /// <returns>follows the view: <c>await Open(...).HasClosed()</c> goes on when the player is done with it</returns>
    protected UIOpenResponseView Open(Func<TData> data, Action<TView>? onLoaded = null, IDisposable? belonging = null)
    {
        this.data = data;
        if (IsViewOpen()) Refresh();
        else
        {
            opening = UIManager.OpenAdditiveView<TView>(type, preset ?? (type == ViewType.PopUp ? ViewPresetType.Overlay : ViewPresetType.Default));
            opening.RegisterOnLoadViewScene(view =>
            {
                onLoaded?.Invoke(view);
                Refresh();
            });
        }
        if (belonging != null) opening!.Belonging = belonging;
        return opening!;
    }

    /// <summary>Something that the view shows has changed.</summary>
    public virtual void Refresh() => View?.UpdateData(data!());

    protected void Refresh(EventData news) => Refresh();

    /// <summary>Closes the view at any time: one that hasn't come yet is never seen.</summary>
    public virtual void CloseView()
    {
        if (opening != null) UIManager.CloseView(opening);
    }
}
