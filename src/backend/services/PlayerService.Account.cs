/*
 * Sends account, name, looks and time zone requests to the backend, through Direct, Send or Ask.
 * Where an answer carries a new player record, it goes on to DispatchUpdateEvent, which rebuilds
 * the player and tells everyone. Deletion and transfer touch no player data held here.
 */
using Kestro.Core;

namespace Kestro.Backend.Services;

// The account, the player's record, name and looks, the time zone.
public sealed partial class PlayerService
{
    public async Task<ForgetAccountResponse> DeleteAccount(AuthThirdParty provider, string refreshToken)
    {
        var answer = await (await Direct()).ForgetUserAccountWithThirdParty(refreshToken, provider.ToString().ToLowerInvariant());
        Host.Log($"Delete account: {answer.Status}");
        // Only a confirmed deletion drops the kept account; after a refusal it stays.
        if (answer.Status) Host.KeepAccount(null);
        return answer;
    }

    public async Task<bool> TransferThirdPartyAssociation(long targetPlayerId, long sourcePlayerId, string thirdParty)
    {
        try
        {
            await (await Direct()).TransferThirdPartyAssociation(targetPlayerId, sourcePlayerId, thirdParty);
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // Cancellation isn't turned into false but reaches the caller.
            Host.LogError($"Transfer ThirdParty Association Error>>{failure.Message}");
            return false;
        }
    }

    public async Task<Dictionary<string, string>> GetPlayerPrivateStats(string[] keys)
    {
        try
        {
            return await (await Direct()).GetPlayerPrivateStats(keys);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.LogError(failure.Message);
            // LiveOpsStatsUtility puts this empty answer in place of its private statistics, so
            // its readers then get their defaults.
            return [];
        }
    }

    public Task<bool> SavePlayerData(PlayerData playerData) => Send(player => player.SavePlayerData(WireJson.Write(playerData.ToDto())));

    public async Task<PlayerDataDto?> GetPlayerData(long id)
    {
        var record = await ReadPlayer(id);
        // A null must not be passed on: DispatchUpdateEvent would take it as a wish to read the
        // player again.
        if (record != null) await DispatchUpdateEvent(record);
        return record;
    }

    public async Task<PlayerDataDto?> GetPlayerDataTest(long id) => await (await Direct()).GetPlayerData(id);

    public async Task<BackendResponse<ChangePlayerNameResponse>> ChangeName(string name)
    {
        var answer = await Send(player => player.ChangeName(name));
        // Here a missing record may be passed on, and is then read. A refused name changes
        // nothing.
        if (answer.IsCompletedSuccessfully()) await DispatchUpdateEvent(answer.Result?.PlayerDataDto);
        return answer;
    }

    public Task SaveAvatarCustomization(CosmeticType type, string itemId) => SaveAvatarCustomization([(type, itemId)]);

    public async Task SaveAvatarCustomization(List<(CosmeticType, string)> customization) =>
        await DispatchUpdateEvent(await Ask(player => player.SaveAvatarCustomization(customization)));

    /// <summary>
    /// Travels as whole thousandths, the rest cut off: 5.5 is sent as 5500, and an answer of 5500
    /// gives 5.5.
    /// </summary>
    public async Task<float> GetTimeZoneOffest(float clientTimeOffset) =>
        await Send(player => player.GetTimeZoneOffest((int)(clientTimeOffset * 1000))) / 1000f;

    public async Task<float> SetTimeZoneOffest(float clientTimeOffset) =>
        await Send(player => player.SetTimeZoneOffest((int)(clientTimeOffset * 1000))) / 1000f;
}
