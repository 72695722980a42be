/*
 * Opens the fish card once the distance bonus is applied or another try begins, and closes it when
 * the line breaks, the fish escapes or it is caught.
 */
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>Names the fish for as long as it is fought.</summary>
public sealed class ReelHUDViewController(ScreenServices services, MatchCards cards) : MatchViewController<ReelHUDView>(services), IBegins
{
    void IBegins.Begin()
    {
        // HookedFish is read when the view is filled, not when the listeners are set up.
        void OpenView(EventData news) => Open(ViewPresetType.Default, view => view.UpdateData(new(cards.HookedFish)));

        Listen(EventType.OnFinishApplyDistanceBonus, OpenView);
        Listen(EventType.Gameplay_TryAgain, OpenView);
        Listen(EventType.Gameplay_OnBreakLine, _ => CloseView());
        Listen(EventType.Gameplay_OnFishEscape, _ => CloseView());
        Listen(EventType.Gameplay_OnCatchFish, _ => CloseView());
    }
}
