using Kestro.Ui;

namespace Kestro.Runtime.Ui;

/// <summary>Shows the player what is spoken of. Elements are found by what they are: <see cref="Find"/>.</summary>
public sealed class OverlayViewController(ScreenServices services)
    : ScreenController<OverlayView, OverlayViewData>(services, ViewType.AutoManaged, ViewPresetType.Overlay)
{
    /// <summary>What stands on the screen under an identity, the lowest first.</summary>
    public IReadOnlyList<Element> Find(UIElementIdentity identity) => [.. UIManager.Game.Stage.FindAll((int)identity)];

    /// <summary>Takes the place of what was shown before.</summary>
    public void ShowView(OverlayViewData data)
    {
        UIManager.Game.Stage.Pointed = data.Pointed;
        Open(() => data);
    }

    public void HideView()
    {
        UIManager.Game.Stage.Pointed = null;
        CloseView();
    }
}
