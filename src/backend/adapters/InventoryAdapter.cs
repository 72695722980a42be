using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Backend.Adapters;

/// <summary>
/// Reads what the player owns, and what the rules need to know of it, and has <see cref="LiveOpsInventoryUtility"/> make the game's records.
/// </summary>
public sealed class InventoryAdapter(LiveOpsContext context, ContentUtility contents, LiveOpsTrialUtility trials, IBackendHost host)
{
    static readonly string[] StatTables =
    [
        "EquipmentInitialProfile", "EquipmentProgressionProfile",
        "LureInitialProfile", "LureInitialPowerProfile", "LurePowerProgression", "LureExtraInitialPower", "LureExtraPowerProgression",
    ];

    HookPhaseConfigsDto? hookPhase;

    /// <summary>The whole inventory, gear with its statistics. An item that can't be read is left out and logged.</summary>
    public async Task<PlayerInventory> GetInventory()
    {
        var items = await GetAllOwnedItems();
        var balances = await GetAllOwnedCurrencies();
        await contents.Read(items.Select(item => item.ContentId));
        return LiveOpsInventoryUtility.GetInventory(items, balances, await GetRules(), contents.Known, Log);
    }

    public Task<List<OwnedItem>> GetAllOwnedItems() => context.Inventory.GetItems(null);

    /// <summary>The balance of every currency by its id ("currency.Soft").</summary>
    public Task<Dictionary<string, long>> GetAllOwnedCurrencies() =>
        context.Inventory.GetBalances([.. Enum.GetValues<KestroCurrency>().Select(ContentIdFinder.Currency)]);

    /// <summary>What to mark as new after a reward.</summary>
    public async Task<List<NotificationDto>> GenerateNotificationDtoList(IEnumerable<string> rewardContentIds) =>
        LiveOpsInventoryUtility.GenerateNotificationDtoList(rewardContentIds, await GetAllOwnedItems());

    /// <summary>Gear that nobody owns, with the statistics that it has at its level: to show what is on offer.</summary>
    public async Task<List<GearBase>> GetGear(IEnumerable<(ItemContent Content, int Level)> gear)
    {
        var records = gear.Select(item => LiveOpsInventoryUtility.ConvertGear(item.Content, item.Level)).OfType<GearBase>();
        return LiveOpsInventoryUtility.SetGearStats([.. records], await GetRules(), contents.Known, Log);
    }

    /// <summary>A copy of a rod, line or reel at another level; null for other gear.</summary>
    public async Task<Equipment?> GetGearAttributes(GearBase gear, int level)
    {
        await contents.FilterContent(StatTables);
        return LiveOpsInventoryUtility.GetGearAttributes(gear, level, contents.Known);
    }

    /// <summary>A copy of a lure at another level.</summary>
    public async Task<Lure> GetLureAttributes(Lure lure, int level) =>
        LiveOpsInventoryUtility.GetLureAttributes(lure, level, await GetRules(), contents.Known);

    /// <summary>Reads the tables and the document that statistics come from, once.</summary>
    async Task<HookPhaseConfigsDto> GetRules()
    {
        await contents.FilterContent(StatTables);
        return hookPhase ??= await trials.LoadTrialData<HookPhaseConfigsDto>("HookPhaseConfigs")
            ?? throw new InvalidDataException("The backend has no document \"HookPhaseConfigs\".");
    }

    void Log(string line) => host.LogError(line);
}
