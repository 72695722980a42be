using Kestro.Core;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Screens;

/// <summary>Effects over the water, from its first moment to the end of the match.</summary>
public sealed class GameplayEffectsViewController : MatchViewController<GameplayEffectsView>
{
    public GameplayEffectsViewController(UIManager uiManager, IEventSystem events) : base(uiManager, events)
    {
        Open(ViewPresetType.Overlay, view => view.UpdateData(default));
        Listen(EventType.Gameplay_EndGame, _ => CloseView());
    }

    /// <summary>The hooked fish does something, and nobody reels.</summary>
    public void PlayActionVFX() => View?.PlayActionVFX();
}
