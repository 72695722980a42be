using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Requests;
using Kestro.Server.State;

namespace Kestro.Server.Player;

/// <summary>The stored player with the game's rules over it.</summary>
static class PlayerRules
{
    /// <summary>
    /// The caller's record with everything owned and the level table. What its rules change in the record is kept; items and balances are changed
    /// through <see cref="PlayerState.Inventory"/>.
    /// </summary>
    public static PlayerData Rules(this Call call) => call.Rules(call.Player);

    public static PlayerData Rules(this Call call, PlayerState player)
    {
        var record = player.Get<PlayerDataDto>();
        if (record.Id == 0) throw new BackendException($"Player {player.Id} hasn't logged in yet", ResponseStatusType.Not_Found);
        var now = new DateTimeOffset(call.Now);
        record.GearBoxSlots?.Mend(now.ToUnixTimeSeconds());
        if (record.DailyLogin != null) Waits.Since(ref record.DailyLogin.LastLoginAt, now.ToUnixTimeMilliseconds());
        return new PlayerData(record, call.Belongings(player), call.Levels());
    }

    public static PlayerLevelProgression Levels(this Call call) =>
        new() { Progression = call.Catalogue.Get<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression()).Progression };

    static PlayerInventory Belongings(this Call call, PlayerState player)
    {
        var balances = Enum.GetValues<KestroCurrency>().ToDictionary(ContentIdFinder.Currency, player.Inventory.Balance);
        return LiveOpsInventoryUtility.GetInventory(
            player.Inventory.Items(), balances, call.Config<HookPhaseConfigsDto>("HookPhaseConfigs"), call.Catalogue, _ => { });
    }
}
