using Kestro.Core;

namespace Kestro.Runtime.Ui;

/// <summary>One cover for the whole screen, for who shows and hides it at different places. Prefer <see cref="UniversalLoaderViewController.Behind"/>.</summary>
public sealed class GenericLoadingViewController(UIManager uiManager) : BaseViewController(uiManager)
{
    UIOpenResponseViewType<UniversalLoaderView>? opening;

    public bool IsLoading => opening is { IsClosed: false };

    /// <summary>Ends when nothing can be pressed any more.</summary>
    public async Task ShowLoading(bool transparent)
    {
        if (IsLoading) Util.DebugLog("The loading screen is already showing the view");
        else (await GetView())?.UpdateData(new(transparent ? LoaderType.Transparent : LoaderType.Animation_2));
    }

    /// <summary>The cover, which comes if it isn't there; null if it has been closed meanwhile.</summary>
    public async Task<UniversalLoaderView?> GetView()
    {
        if (!IsLoading)
            opening = UIManager.OpenAdditiveView<UniversalLoaderView>(ViewType.View, ViewPresetType.Overlay)
                .RegisterOnLoadViewScene(view => view.UpdateData(new(LoaderType.Transparent)));
        await opening!.HasLoaded();
        return opening.View;
    }

    /// <summary>The other half of <see cref="ShowLoading"/>.</summary>
    public void HideLoading() => CloseView();

    public void CloseView()
    {
        if (opening != null) UIManager.CloseView(opening);
    }
}
