using Kestro.Backend.Adapters;
using Kestro.Backend.Protocol;
using Kestro.Core;

namespace Kestro.Backend.Services;

/// <summary>The player at the backend. Here: signing in, and how the player and the inventory are made anew. The operations are in the other files.</summary>
public sealed partial class PlayerService(
    LiveOpsUtility liveOps, InventoryAdapter inventories, IEventSystem eventSystem, IErrorUtility errorUtility, IBackendHost host)
    : MicroService<PlayerMicroServiceClient>(sender => new(sender), liveOps, eventSystem, errorUtility, host), IPlayerService
{
    const double SecondsBetweenReads = 10;

    /// <summary>The answer to the latest of the <see cref="reads"/> of the inventory that has come.</summary>
    (int Number, PlayerInventory Inventory) latest = (0, new());
    int reads;
    /// <summary>How often the game was given a player: whoever reads one sees by it that another answer was faster.</summary>
    int shown;

    public async Task<PlayerData?> Login(int retryCount)
    {
        for (int attempt = 1; ; attempt++)
        {
            try
            {
                var record = await Send(player => player.Login(Host.Device));
                var inventory = await GetInventory();
                return record == null ? null : new PlayerData(record, inventory);
            }
            catch (NoConnectionException failure)
            {
                Host.LogError($"Failed to login, no connection. Retry count: {attempt}. {failure.Message}");
                if (attempt >= retryCount) throw;
                await Host.Seconds(attempt);
            }
        }
    }

    public async Task<PlayerData?> DispatchUpdateEvent(PlayerDataDto? playerDto, bool forceUpdateInventory = false, bool quietly = false)
    {
        playerDto ??= await ReadPlayer((await LiveOps.GetLiveOpsContextReady()).PlayerId, quietly);
        if (playerDto is not { Id: > 0 }) return null;
        shown++;
        var player = new PlayerData(playerDto, forceUpdateInventory ? await GetInventory() : latest.Inventory);
        Dispatch(EventType.Player_UpdateData, new PlayerUpdateDataEventData(player));
        return player;
    }

    /// <summary>What was read while another answer came may be older than that, so it is read again.</summary>
    async Task<PlayerDataDto?> ReadPlayer(long id, bool quietly = false)
    {
        while (true)
        {
            int before = shown;
            var record = await Send(player => player.GetPlayerData(id), quietly: quietly);
            if (before == shown) return record;
        }
    }

    /// <summary>After a change that the backend has made already, so that a failed read doesn't make it look like none. Answers null then.</summary>
    async Task<PlayerData?> Refresh(PlayerDataDto? playerDto = null, bool forceUpdateInventory = false)
    {
        PlayerData? player = null;
        await LogFailure("The player is shown as before the change", async () => player = await DispatchUpdateEvent(playerDto, forceUpdateInventory));
        return player;
    }

    public Task<PlayerInventory> GetInventory() => ReadInventory(ErrorUtility);

    public async Task AddInventoryUpdateListenerAsync(Action<PlayerInventory> listener)
    {
        var context = await LiveOps.GetLiveOpsContextReady();
        context.InventoryChanged += _ => Host.Run(async () => listener(await ReadInventoryPatiently()));
    }

    /// <summary>Reads can overtake each other. Whoever waits gets the answer to the latest question, so that nobody goes back to an older inventory.</summary>
    async Task<PlayerInventory> ReadInventory(IErrorUtility? errors)
    {
        int number = 0;
        var inventory = await LiveOps.SendBackendRequestRecursive(() =>
        {
            number = ++reads;
            return inventories.GetInventory();
        }, errors);
        if (number > latest.Number) latest = (number, inventory);
        return latest.Inventory;
    }

    /// <summary>Nobody has asked for this read, so it troubles nobody: it tries until the backend is there again.</summary>
    async Task<PlayerInventory> ReadInventoryPatiently()
    {
        while (true)
        {
            try
            {
                return await ReadInventory(null);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Host.LogError($"The inventory has changed and can't be read. Until it can, the game shows the old one. Next try in {SecondsBetweenReads} s.");
                await Host.Seconds(SecondsBetweenReads);
            }
        }
    }
}
