using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Screens;

/// <summary>Tells the player that something from the bag helps now.</summary>
public sealed class ConsumablesNotificationViewController(ISoundController sounds)
{
    /// <summary>Done when the next one may be shown.</summary>
    public async Task Notify(Consumable consumable)
    {
        sounds.PlayAudioClip(UISfxType.SND_FX_USECONS);
        await Wait.RealSeconds(1);
    }

    public void OnBufferActivated(bool isActive) => sounds.PlayAudioClip(UISfxType.SND_FX_USECONS);
}
