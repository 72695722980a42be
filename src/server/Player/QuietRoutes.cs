using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>
/// The season pass before there is any: what is asked for is empty, and whoever claims something is refused.
/// Each subject moves into a class of its own with its rules.
/// </summary>
[Microservice("PlayerMicroService")]
sealed class QuietRoutes(Call call)
{
    public BackendResponse<GetCurrentSeasonResponse> GetCurrentSeason() => new GetCurrentSeasonResponse();
    public BackendResponse<GetBattlePassSeasonResponse> GetBattlePassSeason(string seasonId) =>
        throw new BackendException($"There is no season {seasonId}", ResponseStatusType.BattlePass_SeasonNotFond);
    public BackendResponse<CollectBattlePassRewardResponse> CollectBattlePassPreviousSeasonRewards() =>
        new CollectBattlePassRewardResponse { Player = call.Rules().ToDto(), NotificationListDto = Badges.Of(call.Player) };
    public BackendResponse<CollectBattlePassRewardResponse> CollectBattlePassReward(int level) => throw NoSeason();
    public BackendResponse<CollectBattlePassRewardResponse> CollectAllBattlePassReward() => throw NoSeason();
    public BackendResponse<BuyBattlePassPremiumResponse> BuyBattlePassPremium() => throw NoSeason();
    public BackendResponse<BuyBattlePassEliteResponse> BuyBattlePassElite() => throw NoSeason();
    public BackendResponse<PlayerSeasonDto> BattlePassAddXp(int xpAmount, string seasonId) => throw NoSeason();

    /// <summary>Gear rises by merging alone.</summary>
    public void LevelUpItem(string itemContentId, long itemInstanceId) => throw new BackendException("Gear is improved by merging", ResponseStatusType.Invalid_Operation);
    public BackendResponse<List<string>> ToggleLockableFeature(string featureId) => throw new BackendException("Features open with the player's level", ResponseStatusType.Forbidden);

    static BackendException NoSeason() => new("There is no season", ResponseStatusType.BattlePass_NoActiveSeason);
}
