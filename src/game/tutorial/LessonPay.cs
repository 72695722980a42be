using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Player;
using Kestro.Runtime.Shop;

namespace Kestro.Runtime.Tutorial;

/// <summary>What lessons give. A step that gives something waits until the server has answered, so nothing of it gets lost.</summary>
public sealed class LessonPay(
    LessonRequests server, IGameWorldService world, IPlayerService players, IProgressionSystem progression, SessionData session, StoreRewardViewController rewards,
    FtueRewardViewController taskRewards, GearboxViewController boxes, IEventSystem events, LiveOpsContext context)
{
    const string Purse = "HARD_CURRENCY_200", LessonBox = "ID_Gearbox_27", QuestBox = "ID_Gearbox_CaptainChest", IsQuest = "-quest";
    const int FullPurse = 164;

    public async Task AddGearbox() => events.Dispatch(EventType.Gameplay_OnReceiveGearbox, await Take(() => world.AddGearbox(LessonBox)));

    /// <summary>Nothing for what isn't due any more, or finds no room.</summary>
    Task<T?> Take<T>(Func<Task<T>> gift) => server.Insist(async () =>
    {
        try
        {
            return await gift();
        }
        catch (BackendException refusal) when (!refusal.CanSucceedLater())
        {
            return default(T?);
        }
    });

    /// <param name="reward">platinum for the first box, or a task that has been done</param>
    public Task Give(string reward) => reward == Purse ? FillPurse() : PayTask(reward);

    /// <summary>The server does it once, and never takes anything away. Whose power went out while he looked at it sees it again.</summary>
    async Task FillPurse()
    {
        int missing = FullPurse - session.PlayerData.Inventory.Currencies.GetValueOrDefault(KestroCurrency.Hard);
        if (missing > 0)
        {
            bool isGiven = await Take(async () =>
            {
                await players.AddPlayerCurrencies(0, missing, 0);
                return true;
            });
            if (!isGiven) return; // he has spent some of it since then
            events.Dispatch(EventType.OnFinishTransaction,
                new TransactionEventData(KestroAnalytics.ItemSource.FTUEOpenGearbox, KestroAnalytics.ItemSource.FTUEOpenGearbox) { HardEarned = missing });
        }
        events.Dispatch(EventType.Ftue_ReceivedReward);
        rewards.OpenView(new() { HC = missing > 0 ? missing : FullPurse });
    }

    /// <summary>Once: after a power cut the main menu shows what nobody has seen. What a quest pays comes in a box.</summary>
    async Task PayTask(string task)
    {
        var paid = await Take(() => players.CompleteTutorialQuest(task));
        events.Dispatch(EventType.Ftue_ReceivedReward);
        if (paid is not { PlayerWasModified: true }) return;
        bool comesInBox = task.Contains(IsQuest);
        if (comesInBox) await boxes.OpenView(QuestBox, paid.RewardDto.ToReward(), GearboxViewController.ItemsOf(session.PlayerData.Inventory));
        await players.DispatchUpdateEvent(paid.PlayerDataDto, forceUpdateInventory: true);
        if (!comesInBox) await taskRewards.OpenView(paid.RewardDto);
        context.Receipts.ForgetSeen();
        progression.ApplyAddXp(paid.ProgressionSystemResponseDto);
    }
}
