using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Boxes;

/// <summary>Has the server open a box that lies in a slot, and shows what was in it. If the game was closed over that, it is shown at the next start.</summary>
public sealed class GearBoxOpener(
    UIManager uiManager, GearBoxManager boxes, GearboxViewController contents, UnseenGearBox unseen, SessionData session, IPlayerService players,
    UniversalLoaderViewController loader, IPushNotificationsSystem reminders, IEventSystem events) : ILaunchPopup
{
    bool isShowing;
    string? caughtUp;

    public LaunchPopup Turn => LaunchPopup.OpenedBox;

    /// <summary>The player owns the content by then: <see cref="Show(BoxOpening, RewardDto)"/> it.</summary>
    public async Task<(BoxOpening Box, RewardDto Content)> Open(SlotData slot)
    {
        var box = unseen.Begin(session.PlayerData.Id, slot.SlotId, slot.GearBoxId, GearboxViewController.ItemsOf(session.PlayerData.Inventory));
        (box.Price, box.SecondsWaited) = (slot.PriceToOpen, (int)(slot.Duration - slot.RemainingTime));
        unseen.Keep(box);
        var content = await Open(box);
        if (slot.SlotStatus == GearboxSlotStatus.Opening) reminders.CancelRegisteredNotifications(NotificationType.TimedBox);
        return (box, content);
    }

    async Task<RewardDto> Open(BoxOpening box)
    {
        try
        {
            var opened = await players.OpenGearBox(box.Slot, box.RequestId);
            if (box.WasAskedBefore) await players.DispatchUpdateEvent(null); // the answer tells of the player as he was then
            Tell(box, opened.Reward);
            return opened.Reward;
        }
        catch (BackendException refusal) when (!refusal.CanSucceedLater())
        {
            unseen.Forget();
            throw;
        }
    }

    void Tell(BoxOpening box, RewardDto content)
    {
        if (box.IsTold) return;
        box.IsTold = true;
        unseen.Keep(box);
        if (box.Price > 0)
            events.Dispatch(EventType.OnFinishTransaction, new TransactionEventData(AnalyticsIdFinder.GearBoxAccelerated, box.GearBoxId) { HardSpent = box.Price });
        events.Dispatch(EventType.OnLootBoxOpen, new LootBoxOpenEventData(box.GearBoxId, content)
        {
            SecondsWaited = box.SecondsWaited, BoxType = "Timed", BoxCategory = boxes.LoadContent(box.GearBoxId).Name,
        });
    }

    /// <summary>Ends when the player has seen everything.</summary>
    public async Task Show(BoxOpening box, RewardDto content)
    {
        if (isShowing) return;
        isShowing = true;
        try
        {
            await contents.OpenView(box.GearBoxId, content, box.KnownItems, onSeen: unseen.Forget);
        }
        finally
        {
            isShowing = false;
        }
    }

    Task ILaunchPopup.Show(MainMenuViewController menu) => ShowUnseen();

    /// <summary>The server has handed over what was in the box, and says so again. One that still lies in its slot was never opened.</summary>
    public async Task ShowUnseen()
    {
        if (unseen.Find(session.PlayerData.Id) is not { } box || uiManager.Find<GearboxView>() != null) return;
        if (boxes.GetSlot(box.Slot).SlotStatus != GearboxSlotStatus.Empty) return;
        await Show(box, await loader.Behind(() => Open(box)));
    }

    /// <summary>
    /// The same as soon as the line is there, for who waits in the main menu. One that fails even then is tried again when he comes back there: its failure
    /// leads here, too, which would ask for ever.
    /// </summary>
    public async Task CatchUp()
    {
        if (unseen.Find(session.PlayerData.Id) is not { } box || box.RequestId == caughtUp) return;
        caughtUp = box.RequestId;
        await ShowUnseen();
    }
}
