using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Boxes;

/// <summary>The time that a gear box takes to open. It runs at the server; the player is reminded of its end.</summary>
public sealed class GearBoxTimer(
    GearBoxManager boxes, IPlayerService players, AdsController ads, IPushNotificationsSystem reminders, IEventSystem events, LessonRequests lessons)
{
    /// <summary>The lock of the first box, which asks nobody, ticks for as long before it shows its time.</summary>
    const double SecondsToStart = 1;

    /// <summary>There is an advertisement that makes it shorter.</summary>
    public bool CanSpeedUp => ads.IsActive(AdsPlacementType.LOOTBOX_SPEEDUP);
    public int SpeedUpMinutes => ads.GetLootboxSpeedUpTime();

    public async Task Start(int slot)
    {
        if (!boxes.IsLesson) await players.StartGearBox(slot);
        else
        {
            await Wait.RealSeconds(SecondsToStart);
            boxes.StartHere(slot);
        }
        Remind(slot);
    }

    /// <summary>True once if the first box has begun to open, and the server doesn't know.</summary>
    public bool MustTell(int slot) => boxes.MustTell(slot) && boxes.GetSlot(slot).SlotStatus == GearboxSlotStatus.Opening;

    /// <summary>Comes through, however long the server is out of reach. It refuses a timer that the player has started again meanwhile.</summary>
    public Task Tell(int slot) => lessons.Insist(async () =>
    {
        try
        {
            await players.StartGearBox(slot);
        }
        catch (BackendException refusal) when (!refusal.CanSucceedLater())
        {
            Util.DebugLog($"The first box keeps the timer that it has: {refusal.Message}");
        }
    });

    /// <summary>False if the player hasn't watched it to its end.</summary>
    public Task<bool> WatchVideo() => ads.WatchVideoAd(AdsPlacementType.LOOTBOX_SPEEDUP);

    /// <summary>Pays out what was watched.</summary>
    public async Task SpeedUp(int slot)
    {
        string box = boxes.GetSlot(slot).GearBoxId;
        await players.ReduceGearBoxTime(slot);
        events.Dispatch(EventType.OnFinishTransaction, new TransactionEventData(AnalyticsIdFinder.GearBoxAccelerated, box) { WithRewardedAd = true });
        Remind(slot);
    }

    void Remind(int slot) => reminders.RegisterNotification(NotificationType.TimedBox, TimeSpan.FromSeconds(boxes.GetSlot(slot).RemainingTime), slot);
}
