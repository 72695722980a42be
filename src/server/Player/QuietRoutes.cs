using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>
/// Quests, season pass and offers before there are any: what is asked for is empty, and whoever claims something is refused.
/// Each subject moves into a class of its own with its rules.
/// </summary>
[Microservice("PlayerMicroService")]
sealed class QuietRoutes(Call call)
{
    public BackendResponse<QuestsDataResponse> GetQuestDataForType(int journalTypeInt) => new QuestsDataResponse();
    public BackendResponse<QuestsDataResponse> RefreshQuestDataForType(int journalTypeInt, string questIdToRefresh) => throw NoSuchQuest();
    public BackendResponse<QuestsDataResponse> RefreshQuestDataForTypeV2(int journalTypeInt, string questIdToRefresh, bool withAds) => throw NoSuchQuest();
    public bool SetPlayerQuestsProgress(int journalTypeInt, string questsProgress) => false;
    public BackendResponse<QuestsProgress> SetPlayerQuestsProgressWithStreak(int journalTypeInt, string questsProgress) => new QuestsProgress();
    public BackendResponse<NotificationListDto> ClaimQuestReward(int journalTypeInt, string questId) => throw NoSuchQuest();
    public BackendResponse<ProgressionSystemResponseDto> ClaimQuestRewardNew(int journalTypeInt, string questId) => throw NoSuchQuest();
    public BackendResponse<NotificationListDto> ClaimQuestsLastUnclaimedReward(int journalTypeInt) => Badges.Of(call.Player);
    public BackendResponse<ProgressionSystemResponseDto> ClaimQuestsLastUnclaimedRewardNew(int journalTypeInt) => Rewards.AddXp(call, 0);
    public bool ResetQuestStreakNotification(int journalTypeInt) => false;
    public bool ResetQuestRefreshAttempts(int journalTypeInt) => false;
    public bool ClearQuestRefreshList(int journalTypeInt) => false;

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

    public BackendResponse<List<OfferResponseDto>> GetPlayerStoreOffers() => new List<OfferResponseDto>();
    public BackendResponse<List<OfferResponseDto>> GetPlayerStoreOffersV2() => new List<OfferResponseDto>();
    public BackendResponse<List<PromotionalResponseDto>> GetPlayerPromotionalItems() => new List<PromotionalResponseDto>();

    /// <summary>Gear rises by merging alone.</summary>
    public void LevelUpItem(string itemContentId, long itemInstanceId) => throw new BackendException("Gear is improved by merging", ResponseStatusType.Invalid_Operation);
    public BackendResponse<List<string>> ToggleLockableFeature(string featureId) => throw new BackendException("Features open with the player's level", ResponseStatusType.Forbidden);

    static BackendException NoSuchQuest() => new("There is no such quest", ResponseStatusType.Not_Found);
    static BackendException NoSeason() => new("There is no season", ResponseStatusType.BattlePass_NoActiveSeason);
}
