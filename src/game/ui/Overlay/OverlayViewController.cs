using Kestro.Ui;

namespace Kestro.Runtime.Ui;

/// <summary>Shows the player what is spoken of. Elements are found by what they are: <see cref="Find"/>.</summary>
public sealed class OverlayViewController(UIManager uiManager) : BaseViewController(uiManager)
{
    OverlayView? view;
    OverlayViewData? shown;

    /// <summary>What stands on the screen under an identity, the lowest first.</summary>
    public IReadOnlyList<Element> Find(UIElementIdentity identity) => [.. UIManager.Game.Stage.FindAll((int)identity)];

    /// <summary>Takes the place of what was shown before.</summary>
    public void ShowView(OverlayViewData data)
    {
        bool isOpening = shown != null;
        shown = data;
        if (view != null) view.UpdateData(data);
        else if (!isOpening)
        {
            UIManager.OpenAdditiveView<OverlayView>(ViewType.AutoManaged, ViewPresetType.Overlay).RegisterOnLoadViewScene(loaded =>
            {
                view = loaded;
                if (shown == null) HideView();
                else loaded.UpdateData(shown);
            });
        }
    }

    public void HideView()
    {
        shown = null;
        UIManager.CloseView(view);
        view = null;
    }
}
