/*
 * Gives the player items, currencies, experience and messages outside normal play. Item grants go
 * through Grant, which passes on the badges and reads the player again; currency and daily login
 * changes go through SendAndRefresh, which has no badges to show. The operations that answer with
 * a bool run inside Try, which turns an exception into a log entry and false. The personal
 * messages and BattlePassAddXp just hand back the answer.
 */
using Kestro.Backend.Protocol;
using Kestro.Core;

namespace Kestro.Backend.Services;

// What the tutorial gives, and what only developers may give.
public sealed partial class PlayerService
{
    public Task<PlayerInventory> GrantGear(string gearId, GearType gearType) =>
        Grant(Ask(player => player.GrantItemToPlayer(ContentIdFinder.Equipment(gearId, gearType))));

    public Task<PlayerInventory> GrantConsumable(string consumableId) =>
        Grant(Ask(player => player.GrantConsumableToPlayer(ContentIdFinder.Consumable(consumableId))));

    /// <summary>
    /// Cosmetics take the same route as consumables; only the content id differs.
    /// </summary>
    public Task<PlayerInventory> GrantCosmetic(CosmeticType cosmeticType, string cosmeticId) =>
        Grant(Ask(player => player.GrantConsumableToPlayer(ContentIdFinder.Cosmetic(cosmeticType, cosmeticId))));

    public Task AddPlayerCurrencies(long soft, long hard, long tickets) => SendAndRefresh(player => player.AddPlayerCurrencies(soft, hard, tickets));

    public Task PlayerDailyLoginRemoveHours(int hours) => SendAndRefresh(player => player.PlayerDailyLoginRemoveHours(hours));

    public Task PlayerDailyLoginResetWeek() => SendAndRefresh(player => player.PlayerDailyLoginResetWeek());

    public Task<PlayerSeasonDto> BattlePassAddXp(int xpAmount, string seasonId) => Ask(player => player.BattlePassAddXp(xpAmount, seasonId));

    public Task<bool> GrantAllItemsToPlayer() =>
        Try("GrantAllItemsToPlayer", async () => ResultOf(await (await Direct()).GrantAllItemsToPlayer(), nameof(GrantAllItemsToPlayer)));

    public Task<bool> SetGearItemLevel(string itemId, int Level) =>
        Try("SetGearLevel", async () => ResultOf(await (await Direct()).SetGearItemLevel(itemId, Level), nameof(SetGearItemLevel)));

    /// <summary>
    /// Nothing goes through ResultOf here, so true means just that the call ended without an
    /// exception.
    /// </summary>
    public Task<bool> ClearPlayerInventory() => Try("Clear PlayerInventory", async () => await (await Direct()).ClearPlayerInventory());

    /// <summary>
    /// The strings are passed on by position, so two of them swapped would still compile. There is
    /// no Try around the call: an exception reaches the caller.
    /// </summary>
    public async Task<string> AddMessagePersonal(long playerId, int messageId, string tagText, ColorDto tagColor, string title, string message, string imageUrl,
        string urlText, string urlValue, RewardDto personalRewards, int offsetindays) =>
        await (await Direct()).AddMessagePersonal(
            playerId, messageId, tagText, tagColor, title, message, imageUrl, urlText, urlValue, personalRewards, offsetindays);

    public async Task<string> AddMessagePersonalWithObject(long playerId, InboxMessageInfoDto messageItem) =>
        await (await Direct()).AddMessagePersonalWithObject(playerId, messageItem);

    /// <summary>
    /// Takes a call that is already under way. If it fails, the await throws, and neither badges
    /// nor a player are dispatched.
    /// </summary>
    async Task<PlayerInventory> Grant(Task<NotificationListDto> grant)
    {
        DispatchNewEntities(await grant);
        await Refresh();
        return latest.Inventory;
    }

    /// <summary>
    /// If the route fails, the caller gets the exception. A failed read after it is only logged by
    /// Refresh, because the change has been made by then.
    /// </summary>
    async Task SendAndRefresh(Func<PlayerMicroServiceClient, Task> route)
    {
        await Send(route);
        await Refresh();
    }

    /// <summary>For tools that only want to know whether it has worked.</summary>
    async Task<bool> Try(string name, Func<Task> operation)
    {
        // Cancellation isn't caught below: it says nothing about whether the operation works, so
        // the caller gets the exception and not false.
        try
        {
            await operation();
            Host.Log($"{name} Success");
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.LogError($"{name} Error>>{failure.Message}");
            return false;
        }
    }
}
