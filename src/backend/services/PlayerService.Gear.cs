/*
 * Sends the player's choices about gear, consumables and gear boxes to the backend and then brings
 * the game up to date with the answer. Equipping, custom sets and the box timers pass the player
 * record they get to DispatchUpdateEvent, which shows it with the inventory last read; a null
 * record makes it read the player anew. Merging and opening boxes also bring badges, which go out
 * through DispatchNewEntities. Nothing is changed in the game before the backend has answered.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Backend.Services;

// What the player owns and fishes with: gear, consumables, gear boxes, and the badges of what is new.
public sealed partial class PlayerService
{
    public Task EquipGear(string gearId, long gearInstanceId) => EquipGears([new() { ItemId = gearId, InstanceId = gearInstanceId }]);

    public async Task EquipGears(List<EquipGearRequest> gearsToEquip) => await DispatchUpdateEvent(await Ask(player => player.EquipGears(gearsToEquip)));

    public async Task SelectCustomSet(int customSetIndex) => await DispatchUpdateEvent(await Send(player => player.SelectCustomSet(customSetIndex)));

    public async Task BuyCustomSet() => await DispatchUpdateEvent(await Send(player => player.BuyCustomSet()));

    public async Task RenameCustomSet(int customSetIndex, string newName) =>
        await DispatchUpdateEvent(await Send(player => player.RenameCustomSet(customSetIndex, newName)));

    public async Task EquipConsumable(List<string> consumableIds) => await DispatchUpdateEvent(await Send(player => player.EquipConsumableV2(consumableIds)));

    public async Task UnequipConsumable(string consumableId) => await DispatchUpdateEvent(await Send(player => player.UnequipConsumable(consumableId)));

    public async Task UnequipConsumableSlot(int slotIndex) => await DispatchUpdateEvent(await Send(player => player.UnequipConsumableSlot(slotIndex)));

    /// <summary>
    /// Null doesn't mean that the merge has failed: Refresh logs a failed read and answers null,
    /// though the backend has merged already. If Ask throws, neither badges nor a refresh follow.
    /// </summary>
    public async Task<PlayerData?> MergeItems(GearBase upgradeGear, List<GearBase> mergeItems)
    {
        List<(string, long)> materials = [.. mergeItems.Select(gear => (gear.Id, gear.InstanceId))];
        DispatchNewEntities(await Ask(player => player.MergeItems((upgradeGear.Id, upgradeGear.InstanceId), materials)));
        // No record is passed, so the player is read again, and so is the inventory: the one kept
        // in latest may date from before the merge.
        return await Refresh(forceUpdateInventory: true);
    }

    /// <summary>
    /// Builds an inventory of its own from the gear that the adapter gives for these contents;
    /// latest isn't touched.
    /// </summary>
    public async Task<PlayerInventory> CreatePlayerInventoryWithSpecificContents(List<(ItemContent, int)> contentsToAdd)
    {
        var inventory = new PlayerInventory();
        foreach (var gear in await LiveOps.SendBackendRequestRecursive(() => inventories.GetGear(contentsToAdd), ErrorUtility)) inventory.AddGear(gear);
        return inventory;
    }

    public Task RefreshInventoryUpdate() => Send(player => player.RefreshInventoryUpdate());

    public async Task<PlayerData?> StartGearBox(int slotIndex) => await DispatchUpdateEvent(await Ask(player => player.StartGearboxTimer(slotIndex)));

    public async Task<PlayerData?> ReduceGearBoxTime(int slotIndex) => await DispatchUpdateEvent(await Ask(player => player.ReduceGearBoxTimer(slotIndex)));

    public async Task<OpenGearboxResponse> OpenGearBox(int slotIndex, string? requestId = null)
    {
        var opened = await Ask(player => player.OpenGearboxSlot(slotIndex), requestId);
        // The player goes out first, with the inventory last read, and the badges after him.
        await DispatchUpdateEvent(opened.Player);
        DispatchNewEntities(opened.NotificationListDto);
        return opened;
    }

    /// <summary>
    /// Hands on the whole answer, so the caller has to check whether there is a Result; without
    /// one, DispatchNewEntities gets null. The player isn't shown anew here.
    /// </summary>
    public async Task<BackendResponse<OpenStoreGearBoxResponse>> OpenStoreGearBox(string gearBoxId)
    {
        var answer = await Send(player => player.OpenStoreGearBox_V2(gearBoxId));
        DispatchNewEntities(answer.Result?.Reward.NotificationListDto);
        return answer;
    }

    public Task<NotificationListDto> GetNewEntities() => Ask(player => player.LoadNewEntities());

    public Task<NotificationListDto> ViewNewEntities(NotificationListDto itemsViewed) => Ask(player => player.ViewNewEntities(itemsViewed), quietly: true);

    /// <summary>
    /// Two steps: the adapter makes a list of new entities from the content ids, then the backend
    /// stores it. The badges dispatched are those of the second answer, not the list that was sent.
    /// </summary>
    public async Task<NotificationListDto> SaveNewEntities(List<string> rewardsContentId)
    {
        var newEntities = await LiveOps.SendBackendRequestRecursive(() => inventories.GenerateNotificationDtoList(rewardsContentId), ErrorUtility);
        var badges = await Send(player => player.SaveNewEntitiesV2(newEntities, null));
        DispatchNewEntities(badges);
        return badges;
    }
}
