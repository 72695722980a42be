/*
 * Reads and changes the inventory of the calling player, with every method working on call.Player.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Requests;

namespace Kestro.Server.Hosted;

sealed class HostedInventory(Call call) : IHostedInventory
{
    public Task<List<OwnedItem>> GetItems(List<string>? contentTypes)
    {
        var items = call.Player.Inventory.Items();
        // Null asks for everything, whereas an empty list matches no type and leaves nothing.
        if (contentTypes != null) items.RemoveAll(item => !contentTypes.Contains(ContentTypes.NameOf(item.ContentId)));
        return Task.FromResult(items);
    }

    /// <summary>
    /// Distinct is needed because ToDictionary throws on an id that occurs twice.
    /// </summary>
    public Task<Dictionary<string, long>> GetBalances(List<string> currencyIds) =>
        Task.FromResult(currencyIds.Distinct().ToDictionary(id => id, call.Player.Inventory.Balance));

    public Task<InventoryChanges> GetChanges(long after) =>
        Task.FromResult(new InventoryChanges { Latest = call.Player.LatestChange, Added = call.Player.Inventory.ItemsSince(after) });

    public Task Update(InventoryBatch batch)
    {
        call.Player.Inventory.Apply(batch);
        return Task.CompletedTask;
    }
}
