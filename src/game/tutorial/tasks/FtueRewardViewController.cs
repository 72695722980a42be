using Kestro.Core;
using Kestro.Runtime.Shop;

namespace Kestro.Runtime.Tutorial;

/// <summary>Shows what a lesson's task has paid, in the popup of all rewards. Lessons can wait for its end.</summary>
public sealed class FtueRewardViewController(StoreRewardViewController rewards, IEventSystem events)
{
    /// <summary>Ends when the player has taken it.</summary>
    public async Task OpenView(FtueRewardDto reward)
    {
        events.Dispatch(EventType.FtueRewardView_Opening);
        await rewards.Show(reward.ToReward());
        events.Dispatch(EventType.FtueRewardView_Closing);
    }
}
