using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>Effects over the water, from its first moment to the end of the match.</summary>
public sealed class GameplayEffectsViewController(ScreenServices services) : MatchViewController<GameplayEffectsView>(services), IBegins
{
    void IBegins.Begin()
    {
        Open(ViewPresetType.Overlay, view => view.UpdateData(default));
        Listen(EventType.Gameplay_OnBreakLine, _ => View?.Shout("UW_SNAP", Theme.Ember.Top, 104, 1.3f));
        Listen(EventType.Gameplay_OnFishEscape, _ => View?.Shout("UW_GONE", Theme.Mist, 80, 1.8f));
        Listen(EventType.Gameplay_OnCatchFish, _ => View?.Shout("UW_LANDED", Theme.Gold.Top, 92, 1.6f));
        Listen(EventType.Gameplay_UnloadUnderwater, _ => CloseView());
    }

    /// <summary>The hooked fish does something, and nobody reels.</summary>
    public void PlayActionVFX() => View?.PlayActionVFX();
}
