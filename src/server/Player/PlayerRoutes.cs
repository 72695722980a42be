using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>Who the player is: signing in, the record, name and looks.</summary>
[Microservice("PlayerMicroService")]
sealed class PlayerRoutes(Call call)
{
    const int LongestDeviceName = 200;

    /// <summary>The caller's player. The first time, a new one with everything that a first cast needs.</summary>
    public PlayerDataDto Login(DeviceInfo? deviceInfo)
    {
        var record = call.Player.Get<PlayerDataDto>();
        if (record.Id == 0) NewPlayer.Begin(call);
        if (deviceInfo is { Name.Length: <= LongestDeviceName, Model.Length: <= LongestDeviceName }) record.DeviceInfo = deviceInfo; // it comes back with every answer
        var statistics = call.Player.PrivateStatistics;
        int.TryParse(statistics[StatsKeys.SessionTotal], out int sessions);
        statistics[StatsKeys.SessionTotal] = $"{sessions + 1}";
        return call.Rules().ToDto();
    }

    public PlayerDataDto GetPlayerData(long playerId) => call.Rules(call.Own(playerId)).ToDto();

    /// <summary>The server alone writes a player's record: a game could write itself rich.</summary>
    public bool SavePlayerData(string jsonData) => throw new BackendException("The player's record is written by the server", ResponseStatusType.Forbidden);

    /// <summary>A player who has come to own nothing of a kind of gear gets the first one of it again, or could never cast.</summary>
    public void RefreshInventoryUpdate() => NewPlayer.GiveMissingGear(call);

    public BackendResponse<ChangePlayerNameResponse> ChangeName(string newName)
    {
        var player = call.Rules();
        var status = player.ChangeName(newName);
        if (status != ResponseStatusType.Success) throw new BackendException("This name can't be taken", status);
        bool isRivals = call.Content.Plan.Rivals.Any(rival => rival.Name.Equals(player.Name, StringComparison.OrdinalIgnoreCase));
        if (isRivals || !call.Accounts.ClaimName(player.Id, player.Name)) throw new BackendException("Somebody has this name", ResponseStatusType.PlayerChangeName_AlreadyExist);
        return new ChangePlayerNameResponse { NewName = player.Name, PlayerDataDto = player.ToDto() };
    }

    /// <summary>Each part of the avatar wears something owned that belongs there.</summary>
    public BackendResponse<PlayerDataDto> SaveAvatarCustomization(List<(CosmeticType, string)> customization)
    {
        var player = call.Rules();
        foreach (var (part, id) in customization)
        {
            var cosmetic = player.Inventory.Cosmetics.Find(owned => owned.Id == id)
                ?? throw new BackendException($"{id} isn't owned", ResponseStatusType.Cosmetic_Not_Inventory);
            if (cosmetic.CosmeticType != part) throw new BackendException($"{id} can't be worn there", ResponseStatusType.Cosmetic_Invalid);
            player.CustomizeAvatar(part, id);
        }
        return player.ToDto();
    }

    /// <summary>Thousandths of an hour: what the player has set last, and what is told here only if there is nothing yet.</summary>
    public int GetTimeZoneOffest(int clientTimeOffset) =>
        int.TryParse(call.Player.PrivateStatistics[StatsKeys.TimeZone], out int stored) ? stored : SetTimeZoneOffest(clientTimeOffset);

    /// <summary>Time zones differ by quarters of an hour; the rest is the way from the device's clock to here.</summary>
    public int SetTimeZoneOffest(int clientTimeOffset)
    {
        const int farthest = 14_000, quarter = 250;
        int offset = (int)Math.Round((double)Math.Clamp(clientTimeOffset, -farthest, farthest) / quarter) * quarter;
        call.Player.PrivateStatistics[StatsKeys.TimeZone] = offset.ToString();
        return offset;
    }
}
