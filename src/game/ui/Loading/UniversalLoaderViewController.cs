using Kestro.Engine;

namespace Kestro.Runtime.Ui;

/// <summary>Covers the screen during calls to the backend. Prefer <see cref="Behind"/>: it uncovers it on every way out.</summary>
public sealed class UniversalLoaderViewController(UIManager uiManager) : BaseViewController(uiManager)
{
    UniversalLoaderView? view;
    /// <summary>Counts the openings, so that a loader which is closed before it stands doesn't stay.</summary>
    int wanted;

    /// <param name="canvasOrder">-1: in front of what is open now</param>
    public void OpenView(LoaderType loaderType, int canvasOrder = -1, Action? callback = null)
    {
        CloseView();
        int opening = ++wanted;
        UIManager.OpenAdditiveView<UniversalLoaderView>(ViewType.View, ViewPresetType.Overlay).RegisterOnLoadViewScene(loaded =>
        {
            loaded.UpdateData(new(loaderType));
            if (canvasOrder != -1) loaded.Order = canvasOrder;
            if (opening == wanted) view = loaded;
            else UIManager.CloseView(loaded);
            callback?.Invoke();
        });
    }

    public void CloseView()
    {
        wanted++;
        UIManager.CloseView(view);
        view = null;
    }

    public bool IsViewOpen() => view != null;

    /// <summary>Covers the screen while the work lasts.</summary>
    public async Task<T> Behind<T>(Func<Task<T>> work, LoaderType loaderType = LoaderType.Transparent)
    {
        OpenView(loaderType);
        int opening = wanted;
        try
        {
            return await work();
        }
        finally
        {
            if (opening == wanted) CloseView();
        }
    }

    /// <summary>Hides the whole world while it changes.</summary>
    /// <param name="change">gets a task that ends when nothing of the world is seen any more</param>
    public async Task HideChange(Func<Task, Task> change)
    {
        var cover = UIManager.OpenWhole<UniversalLoaderView>(ViewType.View, ViewPresetType.Overlay, loaded => loaded.UpdateData(new(LoaderType.Animation_2)));
        await change(cover);
        UIManager.CloseView(await cover);
    }

    public Task Behind(Func<Task> work, LoaderType loaderType = LoaderType.Transparent) => Behind(async () =>
    {
        await work();
        return true;
    }, loaderType);
}
