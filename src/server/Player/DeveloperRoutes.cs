using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>Short cuts for whoever tests the game.</summary>
[Microservice("PlayerMicroService"), DevelopersOnly]
sealed class DeveloperRoutes(Call call)
{
    /// <summary>One of every piece of gear and every cosmetic that isn't owned yet.</summary>
    public BackendResponse<object> GrantAllItemsToPlayer()
    {
        var owned = call.Player.Inventory.Items().Select(item => item.ContentId).ToHashSet();
        foreach (var item in call.Catalogue.All<ItemContent>())
            if (item is EquipmentContent or LureContent or CosmeticContent && !owned.Contains(item.ContentId)) call.Player.Inventory.Give(item.ContentId);
        return new() { Result = new() };
    }

    public BackendResponse<object> SetGearItemLevel(string itemId, int Level)
    {
        var gear = call.Rules().Inventory.FindGear(ContentIdFinder.InverseEquipment(itemId), PlayerInventory.AnyInstance)
            ?? throw new BackendException($"{itemId} isn't owned", ResponseStatusType.Not_Found);
        if (Level < 1 || Level > gear.MaxLevel) throw new BackendException("There is no such level", ResponseStatusType.Bad_Request);
        call.Player.Inventory.Change(ContentIdFinder.Equipment(gear.Id, gear.GearType), gear.InstanceId, new() { ["Level"] = $"{Level}" });
        return new() { Result = new() };
    }

    /// <summary>Takes everything, money too. What the catalogue no longer has may come back with it, and stays.</summary>
    public void ClearPlayerInventory()
    {
        var inventory = call.Player.Inventory;
        foreach (var item in inventory.Items().Where(item => !item.Deprecated)) inventory.Take(item.ContentId, item.InstanceId);
        foreach (var currency in Enum.GetValues<KestroCurrency>()) inventory.Pay(currency, inventory.Balance(currency));
    }
}
