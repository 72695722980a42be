using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>
/// Season pass, offers and inbox before there are any: what is asked for is empty, and whoever claims something is refused.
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

    public BackendResponse<List<OfferResponseDto>> GetPlayerStoreOffers() => new List<OfferResponseDto>();
    public BackendResponse<List<OfferResponseDto>> GetPlayerStoreOffersV2() => new List<OfferResponseDto>();
    public BackendResponse<List<PromotionalResponseDto>> GetPlayerPromotionalItems() => new List<PromotionalResponseDto>();

    public BackendResponse<InboxMessagesResponse> GetAllPlayerMessage() => new InboxMessagesResponse();
    public BackendResponse<InboxMessagesUpdateResponse> UpdateMessagesState(List<string>? messageIdListToRead, List<string>? messageIdListToClaim) =>
        NoneOf([.. messageIdListToRead ?? [], .. messageIdListToClaim ?? []]);
    public BackendResponse<InboxMessagesUpdateResponse> DeleteMessagesState(List<string>? messageIdListToDelete) => NoneOf(messageIdListToDelete ?? []);

    [DevelopersOnly]
    public string AddMessagePersonal(long playerId, int messageId, string tagText, ColorDto tagColor, string title, string message, string imageName,
        string urlText, string urlValue, RewardDto personalRewards, int offsetInDays) => throw NotYet("The inbox");
    [DevelopersOnly]
    public string AddMessagePersonalWithObject(long playerId, InboxMessageInfoDto messageItem) => throw NotYet("The inbox");

    /// <summary>Gear rises by merging alone.</summary>
    public void LevelUpItem(string itemContentId, long itemInstanceId) => throw new BackendException("Gear is improved by merging", ResponseStatusType.Invalid_Operation);
    public BackendResponse<List<string>> ToggleLockableFeature(string featureId) => throw new BackendException("Features open with the player's level", ResponseStatusType.Forbidden);

    InboxMessagesUpdateResponse NoneOf(List<string> messages) => messages.Count == 0
        ? new() { NotificationListDto = Badges.Of(call.Player) }
        : throw new BackendException("There is no such message", ResponseStatusType.Not_Found);

    static BackendException NoSeason() => new("There is no season", ResponseStatusType.BattlePass_NoActiveSeason);
    static BackendException NotYet(string what) => new($"{what} isn't open yet", ResponseStatusType.Not_Implemented);
}
