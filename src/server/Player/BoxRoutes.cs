/*
 * Opens gear boxes from two places: the player's slots, where a timer can be started, shortened by
 * a watched advertisement or cut short for a price, and the inventory, where a bought box lies as
 * an item. Slot routes first check the slot's state against the current time, then change it
 * through the player's rules object. Both ways of opening remove the box first and then let
 * Rewards.OpenBox hand out what it holds.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>Gear boxes: those that wait in their slots, and those that were bought.</summary>
[Microservice("PlayerMicroService")]
sealed class BoxRoutes(Call call)
{
    readonly PlayerData player = call.Rules();

    /// <summary>
    /// Whole seconds since 1970, in UTC; fractions are dropped although the type is double.
    /// </summary>
    double Now => new DateTimeOffset(call.Now).ToUnixTimeSeconds();

    public BackendResponse<PlayerDataDto> StartGearboxTimer(int slotIndex)
    {
        RequireBox(slotIndex);
        player.GearBoxSlots.StartSlotTimer(slotIndex, Now);
        return player.ToDto();
    }

    /// <summary>An advertisement makes a timer that runs shorter.</summary>
    public BackendResponse<PlayerDataDto> ReduceGearBoxTimer(int slotIndex)
    {
        // Checked before AdRewards.Take, which uses up the watched advertisement: a slot without a
        // running timer leaves it due.
        if (player.GearBoxSlots.GetSlotStatus(slotIndex, Now) != GearboxSlotStatus.Opening)
            throw new BackendException("No timer runs in this slot", ResponseStatusType.Invalid_Operation);
        var placement = AdRewards.Take(call, AdsPlacementType.LOOTBOX_SPEEDUP);
        // Minutes become seconds, the unit of Now: 30 minutes take 1800 off.
        player.GearBoxSlots.ReduceDuration(slotIndex, placement.SpeedUpMinutes * 60);
        return player.ToDto();
    }

    /// <summary>Opens a box. What is left of its time is paid in hard currency.</summary>
    public BackendResponse<OpenGearboxResponse> OpenGearboxSlot(int slotIndex)
    {
        var box = RequireBox(slotIndex);
        // Only a box that can't be opened yet costs anything. Paying comes before clearing, so if
        // Pay throws, the box is still in its slot.
        if (!player.GearBoxSlots.CanOpenSlot(slotIndex, Now))
            call.Player.Inventory.Pay(KestroCurrency.Hard, box.PriceToOpen(call.Config<GlobalConfigsDto>("GlobalConfigs").GearBoxSystem.PriceToOpenGearBoxHC, Now));
        player.GearBoxSlots.ClearSlot(slotIndex);
        var opened = Rewards.OpenBox(call, box.GearBoxId!);
        return new OpenGearboxResponse { Player = player.ToDto(), Reward = opened.RewardDto, NotificationListDto = opened.NotificationListDto };
    }

    /// <summary>
    /// Opens a bought box, which is used up by it. The answer says whether another cosmetic box would hold anything; one that doesn't stays shut.
    /// </summary>
    public BackendResponse<OpenStoreGearBoxResponse> OpenStoreGearBox_V2(string gearBoxId)
    {
        string id = ContentIdFinder.InverseEquipment(gearBoxId), contentId = Items.ContentId(id);
        // Takes the first copy found; its InstanceId later makes sure that just this one is used
        // up.
        var owned = call.Player.Inventory.Items().Find(item => item.ContentId == contentId)
            ?? throw new BackendException($"There is no {id} to open", ResponseStatusType.Invalid_Operation);
        var box = call.Catalogue.Find<GearBoxContent>(contentId) ?? throw new BackendException($"{id} is no gear box", ResponseStatusType.Invalid_Operation);
        // Must come before Take, or a box with nothing new would be lost for an empty reward.
        if (Rewards.IsNoNews(box, Rewards.OwnedCosmetics(call)))
            return new OpenStoreGearBoxResponse { CosmeticBoxAvailable = false, Reward = new() { GearBoxId = id, NotificationListDto = Badges.Of(call.Player) } };
        call.Player.Inventory.Take(contentId, owned.InstanceId);
        var reward = Rewards.OpenBox(call, id);
        // The owned cosmetics are read again, because the box just opened may have added the last
        // one that was missing.
        return new OpenStoreGearBoxResponse { CosmeticBoxAvailable = !Rewards.IsNoNews(box, Rewards.OwnedCosmetics(call)), Reward = reward };
    }

    public BackendResponse<GearBoxRewardDto> OpenStoreGearBox(string gearBoxId) => OpenStoreGearBox_V2(gearBoxId).Result!.Reward;

    [DevelopersOnly]
    public bool CleanAllGearboxSlots()
    {
        for (int slot = 0; slot < player.GearBoxSlots.Slots.Count; slot++) player.GearBoxSlots.ClearSlot(slot);
        return true;
    }

    /// <summary>
    /// The status is asked before the slot is read, so callers get a box only from a slot that
    /// isn't empty.
    /// </summary>
    GearBoxDto RequireBox(int slotIndex) =>
        player.GearBoxSlots.GetSlotStatus(slotIndex, Now) != GearboxSlotStatus.Empty
            ? player.GearBoxSlots.Slots[slotIndex]
            : throw new BackendException("There is no box in this slot", ResponseStatusType.Invalid_Operation);
}
