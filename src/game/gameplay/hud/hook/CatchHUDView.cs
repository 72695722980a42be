/*
 * Shows the lure in the top left corner and the hooked fish in the top right. Both panels are
 * bound to the view data, so new data is enough to change them; only the break effect is called
 * directly.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Gameplay;

public sealed record CatchHUDViewData(LureData Lure, FishCardData Fish);

/// <summary>While a fish has the lure in its mouth: what the lure can still take, and which fish it is.</summary>
public sealed class CatchHUDView : UIPrefabView<CatchHUDViewData>
{
    /// <summary>
    /// Set while Build runs, so PlayEnduranceBreak may be called only on a view that has been
    /// built.
    /// </summary>
    LurePanel lurePanel = null!;

    public override bool FillsWindow => true;
    public override bool LeavesArrows => true;

    protected override Element Build() => new SafeArea
    {
        Identity = (int)UIElementIdentity.CatchHud,
        Child = new Magnifier
        {
            Child = new Panel
            {
                Children =
                [
                    lurePanel = new LurePanel { Identity = (int)UIElementIdentity.CatchHudLurePanel, Align = Align.TopLeft, Margin = 14 }.Bind(panel => panel.Update(Data.Lure)),
                    new FishPanel
                    {
                        Identity = (int)UIElementIdentity.CatchHudFishPanel, Align = Align.TopRight, Margin = 14, Touchable = false,
                    }.Bind(panel => panel.Fish = Data.Fish),
                ],
            },
        },
    };

    /// <summary>
    /// Plays the effect alone; the numbers on the panel change when new data arrives.
    /// </summary>
    public void PlayEnduranceBreak() => lurePanel.PlayEnduranceBreak();

    public override bool IgnoreBackKey => true;
}
