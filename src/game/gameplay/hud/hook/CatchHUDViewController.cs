/*
 * Opens the lure and fish panels when a fish is hooked, refreshes them when the lure or its shield
 * is hit, and closes them on the events that end the hook phase.
 */
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>Lure and fish, from the bite until the player has decided.</summary>
public sealed class CatchHUDViewController(ScreenServices services, MatchCards cards) : MatchViewController<CatchHUDView>(services), IBegins
{
    void IBegins.Begin()
    {
        void Show(CatchHUDView view) => view.UpdateData(new(cards.Lure, cards.HookedFish));

        Listen(EventType.Gameplay_OnHookFish, _ => Open(ViewPresetType.Default, Show));
        Listen(EventType.Gameplay_OnLureLoseEndurance, _ =>
        {
            // The lure can lose endurance while this view is closed; there is then nothing to play
            // or refresh.
            if (View == null) return;
            View.PlayEnduranceBreak();
            Show(View);
        });
        Listen(EventType.Gameplay_OnHitShield, _ => { if (View != null) Show(View); });
        Listen(EventType.OnStartPrecisionFeedback, _ => CloseView());
        Listen(EventType.Gameplay_OnReleaseHookedFish, _ => CloseView());
        Listen(EventType.Gameplay_OnLureLoseAllEndurance, _ => CloseView());
        Listen(EventType.Gameplay_EndGame, _ => CloseView());
    }
}
