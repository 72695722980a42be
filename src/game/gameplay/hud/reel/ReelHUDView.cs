/*
 * Shows the hooked fish's card in the upper right corner, with the panel bound to the view's data,
 * and answers the back key with a toast instead of leaving.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Gameplay;

public sealed record ReelHUDViewData(FishCardData Fish);

/// <summary>The fish on the line, by name.</summary>
public sealed class ReelHUDView : UIPrefabView<ReelHUDViewData>
{
    public override bool FillsWindow => true;
    public override bool LeavesArrows => true;

    protected override Element Build() => new SafeArea
    {
        Identity = (int)UIElementIdentity.GameplayHud, Touchable = false,
        Child = Magnifier.AtEdge(new FishPanel { Align = Align.TopRight, Margin = 14 }.Bind(panel => panel.Fish = Data.Fish)),
    };

    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");
}
