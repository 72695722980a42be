using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Account;
using Kestro.Runtime.Player;

namespace Kestro.Runtime.Inventory;

/// <summary>Has the server melt gear down, and knows what the player can melt. Nothing of it is seen here.</summary>
public sealed class GearWorkshop(
    SessionData session, IGameRemoteData numbers, InventoryAdapter inventories, IPlayerService players, IProgressionSystem progression, AchivementsController achievements)
{
    int Coins => session.PlayerData.Inventory.Currencies.GetValueOrDefault(KestroCurrency.Soft);

    /// <summary>What the player hasn't got of the price; 0 if he can pay.</summary>
    public int MissingCoins(int price) => Math.Max(0, price - Coins);

    public GearMerge Begin() => new(numbers.GearUpgradeConfigsDto);

    /// <summary>The same piece as the player has it now; null if it is gone.</summary>
    public GearBase? Find(GearBase gear) => session.PlayerData.Inventory.FindGear(gear.GearType, gear.Id, gear.InstanceId);

    /// <summary>Lays out the piece that is improved, and what can be melted down for it. The lures of the first lessons stay.</summary>
    public void LayOut(GearMerge merge, GearBase target, IEnumerable<GearViewData> owned)
    {
        var start = numbers.GlobalConfigsDto.InitialItemsSystem;
        merge.SetGears(target, owned.Where(gear => gear.Id != start.FtueLure && gear.Id != start.FtueLure2), session.PlayerData.CustomSetSlots.Holds);
    }

    public async Task<GearBase> GetAtLevel(GearBase gear, int level) =>
        gear is Lure lure ? await inventories.GetLureAttributes(lure, level) : (await inventories.GetGearAttributes(gear, level))!;

    /// <summary>A lesson pays for what it asks for.</summary>
    public Task PayForLesson(int price) => players.AddPlayerCurrencies(price, 0, 0);

    public Task Melt(GearMerge merge) => players.MergeItems(merge.Target, merge.Units);

    /// <summary>Good gear earns a medal.</summary>
    public void CountMedal(GearBase improved) => achievements.AchivementdataDelegate(Achivementtype.Any_Gear_Upgrade, new EventData([improved.Level]));

    /// <returns>what the player has learned by it</returns>
    public async Task<int> AddXp() => (await progression.AddXpOnUpgradeGear()).Result?.AmountXpEarned ?? 0;
}
