namespace Kestro.Runtime.Ui;

/// <summary>Covers the screen during calls to the backend. Prefer <see cref="Behind"/>: it uncovers it on every way out.</summary>
public sealed class UniversalLoaderViewController(UIManager uiManager) : BaseViewController(uiManager)
{
    UIOpenResponseView? opening;

    /// <param name="canvasOrder">-1: in front of what is open now</param>
    public void OpenView(LoaderType loaderType, int canvasOrder = -1, Action? callback = null)
    {
        CloseView();
        opening = Cover(loaderType).RegisterOnLoadViewScene(loaded =>
        {
            if (canvasOrder != -1) loaded.Order = canvasOrder;
            callback?.Invoke();
        });
    }

    public void CloseView()
    {
        if (opening != null) UIManager.CloseView(opening);
    }

    public bool IsViewOpen() => opening is { IsClosed: false };

    /// <summary>Covers the screen while the work lasts. Of two works at a time, each has a cover of its own.</summary>
    public async Task<T> Behind<T>(Func<Task<T>> work, LoaderType loaderType = LoaderType.Transparent)
    {
        var cover = Cover(loaderType);
        try
        {
            return await work();
        }
        finally
        {
            UIManager.CloseView(cover);
        }
    }

    public Task Behind(Func<Task> work, LoaderType loaderType = LoaderType.Transparent) => Behind(async () =>
    {
        await work();
        return true;
    }, loaderType);

    /// <summary>Hides the whole world while it changes.</summary>
    /// <param name="change">gets a task that ends when nothing of the world is seen any more</param>
    public async Task HideChange(Func<Task, Task> change)
    {
        var cover = Cover(LoaderType.Animation_2);
        try
        {
            await change(cover.HasComeIn());
        }
        finally
        {
            UIManager.CloseView(cover);
        }
    }

    UIOpenResponseViewType<UniversalLoaderView> Cover(LoaderType type) => UIManager
        .OpenAdditiveView<UniversalLoaderView>(ViewType.View, ViewPresetType.Overlay).RegisterOnLoadViewScene(loaded => loaded.UpdateData(new(type)));
}
