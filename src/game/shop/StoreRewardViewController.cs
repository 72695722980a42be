using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>
/// The one way to show what the player has received: <c>rewards.OpenView(answer.Reward)</c>, or <c>await rewards.Show(answer.Reward)</c> to go on when he has
/// taken it. It shows the server's answer as it stands; rewards that come at the same time wait for their turn.
/// </summary>
public sealed class StoreRewardViewController(ScreenServices services, RewardTiles tiles, Winnings winnings, LiveOpsContext context)
    : ScreenController<StoreRewardView, StoreRewardViewData>(services, ViewType.View, ViewPresetType.Overlay)
{
    const string SeasonPass = "BPV_TITLE";

    /// <summary>True from the call until the player has taken it.</summary>
    public bool IsOpened { get; private set; }

    /// <param name="closeAction">when the player has taken it</param>
    public void OpenView(RewardDto reward, bool isBattlePass = false, Action? closeAction = null) => UIManager.Run(async () =>
    {
        await Show(reward, isBattlePass ? SeasonPass : null);
        closeAction?.Invoke();
    });

    /// <summary>Ends when the player has taken it.</summary>
    /// <param name="season">what is said of the season pass, if it comes from there</param>
    public async Task Show(RewardDto reward, string? season = null)
    {
        while (IsOpened) await Wait.Until(() => !IsOpened);
        IsOpened = true;
        try
        {
            var data = new StoreRewardViewData(await tiles.GetReceived(reward))
            {
                IsBattlePass = season != null, From = season ?? "", OnSound = Sounds.PlayAudioClip, OnTake = (reward, from) => winnings.Fly(reward.Icon, reward.Amount, from),
                OnCloseView = CloseView,
            };
            if (data.Rewards.Count > 0) // experience alone is nothing to show at the last level
            {
                Sounds.PlayAudioClip(UISfxType.SND_SFX_REWARDS);
                await Open(() => data).HasClosed();
            }
            context.Receipts.ForgetSeen();
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            Util.DebugLog($"What the player has received isn't shown: {failure.Message}"); // he owns it all the same, and whoever waits goes on
        }
        finally
        {
            IsOpened = false;
        }
        Events.Dispatch(EventType.Store_CloseRewardView);
    }
}
