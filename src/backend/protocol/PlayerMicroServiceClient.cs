/*
 * Turns calls about the player's account, gear, rewards, purchases and messages into requests to
 * one backend service. The base class takes the route from the calling method's name and the
 * arguments from the members of an anonymous object, so names, spelling and casing here belong to
 * the protocol. Routes read through Ask answer in an envelope that can carry a refusal; those read
 * through Send give the bare type, or a plain Task where the content doesn't matter. Some method
 * names also stand as strings in Receipts, which decides by them which requests get a receipt:
 * rename one and it must change there too.
 */
using Kestro.Core;

namespace Kestro.Backend.Protocol;

/// <summary>The routes of the player: account, gear, gear boxes, season pass, quests, offers, inbox and tutorial.</summary>
public sealed class PlayerMicroServiceClient(IRequestSender sender) : MicroServiceClient(sender)
{
    /// <summary>
    /// A literal, so renaming the class leaves the requests alone. With BackendWire.Microservice
    /// before it, it becomes the service name that Receipts compares when it looks for an earlier
    /// attempt.
    /// </summary>
    public override string ServiceName => "PlayerMicroService";

    /// <summary>
    /// The answer may be null, as with GetPlayerData, so check before use. The device's details go
    /// as one argument named deviceInfo, not spread out into several.
    /// </summary>
    public Task<PlayerDataDto?> Login(DeviceInfo deviceInfo) => Send<PlayerDataDto?>(new { deviceInfo });
    public Task<PlayerDataDto?> GetPlayerData(long playerId) => Send<PlayerDataDto?>(new { playerId });
    public Task<bool> SavePlayerData(string jsonData) => Send<bool>(new { jsonData });
    public Task<Dictionary<string, string>> GetPlayerPrivateStats(string[] keys) => Send<Dictionary<string, string>>(new { keys });
    public Task<int> GetTimeZoneOffest(int clientTimeOffset) => Send<int>(new { clientTimeOffset });
    public Task<int> SetTimeZoneOffest(int clientTimeOffset) => Send<int>(new { clientTimeOffset });
    public Task<BackendResponse<ChangePlayerNameResponse>> ChangeName(string newName) => Ask<ChangePlayerNameResponse>(new { newName });
    /// <summary>
    /// A tuple's parts have no names of their own at run time, only Item1 and Item2: position alone
    /// tells the cosmetic type from the string beside it.
    /// </summary>
    public Task<BackendResponse<PlayerDataDto>> SaveAvatarCustomization(List<(CosmeticType, string)> customization) =>
        Ask<PlayerDataDto>(new { customization });

    public Task<ForgetAccountResponse> ForgetUserAccountWithThirdParty(string authCode, string thirdPartyType) =>
        Send<ForgetAccountResponse>(new { authCode, thirdPartyType });
    public Task<ForgetAccountResponse> ForgetUserAccount(string authCode) => Send<ForgetAccountResponse>(new { authCode });
    public Task<DeleteAppleTokenResponse> DeleteAppleToken(string authCode) => Send<DeleteAppleTokenResponse>(new { authCode });
    public Task<bool> RemoveThirdPartyAssociationOnServer(long playerId, string thirdPartyType) => Send<bool>(new { playerId, thirdPartyType });
    /// <summary>
    /// Both ids are long, so the compiler doesn't notice when they are swapped: the target comes
    /// first, the source second.
    /// </summary>
    public Task TransferThirdPartyAssociation(long targetPlayerId, long sourcePlayerId, string thirdParty) =>
        Send<object>(new { targetPlayerId, sourcePlayerId, thirdParty });

    public Task RefreshInventoryUpdate() => Send<object>();
    public Task<BackendResponse<PlayerDataDto>> EquipGears(List<EquipGearRequest> itemRequests) => Ask<PlayerDataDto>(new { itemRequests });
    public Task<PlayerDataDto> SelectCustomSet(int customSetIndex) => Send<PlayerDataDto>(new { customSetIndex });
    /// <summary>
    /// Without arguments, one purchase has the same body as the next. Receipts.Begin tells a retry
    /// from a second purchase by whether the first is still in hand: if so, the new call gets a
    /// receipt and request id of its own; if it was left without an answer, the old ones are used
    /// again.
    /// </summary>
    public Task<PlayerDataDto> BuyCustomSet() => Send<PlayerDataDto>();
    public Task<PlayerDataDto> RenameCustomSet(int customSetIndex, string newName) => Send<PlayerDataDto>(new { customSetIndex, newName });
    public Task<PlayerDataDto> EquipConsumable(List<string> consumableIds) => Send<PlayerDataDto>(new { consumableIds });
    public Task<PlayerDataDto> EquipConsumableV2(List<string> consumableIds) => Send<PlayerDataDto>(new { consumableIds });
    public Task<PlayerDataDto> UnequipConsumable(string consumableId) => Send<PlayerDataDto>(new { consumableId });
    public Task<PlayerDataDto> UnequipConsumableSlot(int slotIndex) => Send<PlayerDataDto>(new { slotIndex });
    public Task<BackendResponse<NotificationListDto>> MergeItems((string, long) upgradeItem, List<(string, long)> mergeItems) =>
        Ask<NotificationListDto>(new { upgradeItem, mergeItems });
    public Task LevelUpItem(string itemContentId, long itemInstanceId) => Send<object>(new { itemContentId, itemInstanceId });

    /// <summary>
    /// A deal in Receipts, not a gift: a success or a final refusal ends its receipt at once. A
    /// status that can succeed later only takes it out of hand, so that the next attempt for this
    /// slot finds it.
    /// </summary>
    public Task<BackendResponse<PlayerDataDto>> StartGearboxTimer(int slotIndex) => Ask<PlayerDataDto>(new { slotIndex });
    public Task<BackendResponse<PlayerDataDto>> ReduceGearBoxTimer(int slotIndex) => Ask<PlayerDataDto>(new { slotIndex });
    public Task<BackendResponse<OpenGearboxResponse>> OpenGearboxSlot(int slotIndex) => Ask<OpenGearboxResponse>(new { slotIndex });
    public Task<bool> CleanAllGearboxSlots() => Send<bool>();
    public Task<BackendResponse<GearBoxRewardDto>> OpenStoreGearBox(string gearBoxId) => Ask<GearBoxRewardDto>(new { gearBoxId });
    /// <summary>
    /// Receipts.BoxRoute holds this very name. After an answer with a reward the receipt stays
    /// until ForgetSeen is called with the box's id, which is searched for in the request's body,
    /// so gearBoxId must stay among the arguments. ForgetSeen without an id passes over this route.
    /// </summary>
    public Task<BackendResponse<OpenStoreGearBoxResponse>> OpenStoreGearBox_V2(string gearBoxId) => Ask<OpenStoreGearBoxResponse>(new { gearBoxId });

    public Task<BackendResponse<NotificationListDto>> LoadNewEntities() => Ask<NotificationListDto>();
    public Task<BackendResponse<NotificationListDto>> ViewNewEntities(NotificationListDto itemsViewed) => Ask<NotificationListDto>(new { itemsViewed });
    public Task<NotificationListDto> SaveNewEntities(List<NotificationDto> newEntities) => Send<NotificationListDto>(new { newEntities });
    public Task<NotificationListDto> SaveNewEntitiesV2(List<NotificationDto> newEntities, List<NotificationDto>? newEntitiesShop) =>
        Send<NotificationListDto>(new { newEntities, newEntitiesShop });

    public Task<BackendResponse<DailyLoginResponse>> DailyLogin() => Ask<DailyLoginResponse>();
    /// <summary>
    /// A gift route: GiftOf looks in the answer, inside Result if there is one, for Reward, Rewards
    /// or RewardDto. If that holds something, the receipt stays until ForgetSeen, so that a reward
    /// not yet shown isn't lost.
    /// </summary>
    public Task<BackendResponse<CollectDailyLoginRewardsResponse>> CollectDailyLoginRewards() => Ask<CollectDailyLoginRewardsResponse>();
    public Task<BackendResponse<CollectDailyLoginRewardsResponse>> CollectLastWeekDailyLoginRewards() => Ask<CollectDailyLoginRewardsResponse>();
    public Task PlayerDailyLoginRemoveHours(int hours) => Send<object>(new { hours });
    public Task PlayerDailyLoginResetWeek() => Send<object>();

    public Task<BackendResponse<GetCurrentSeasonResponse>> GetCurrentSeason() => Ask<GetCurrentSeasonResponse>();
    public Task<BackendResponse<GetBattlePassSeasonResponse>> GetBattlePassSeason(string seasonId) => Ask<GetBattlePassSeasonResponse>(new { seasonId });
    /// <summary>
    /// The level tells one claim from another. Level 3, left without an answer and asked for again,
    /// goes under its old request id; level 4 has another body and gets a new one.
    /// </summary>
    public Task<BackendResponse<CollectBattlePassRewardResponse>> CollectBattlePassReward(int level) => Ask<CollectBattlePassRewardResponse>(new { level });
    public Task<BackendResponse<CollectBattlePassRewardResponse>> CollectAllBattlePassReward() => Ask<CollectBattlePassRewardResponse>();
    public Task<BackendResponse<CollectBattlePassRewardResponse>> CollectBattlePassPreviousSeasonRewards() => Ask<CollectBattlePassRewardResponse>();
    public Task<BackendResponse<BuyBattlePassPremiumResponse>> BuyBattlePassPremium() => Ask<BuyBattlePassPremiumResponse>();
    public Task<BackendResponse<BuyBattlePassEliteResponse>> BuyBattlePassElite() => Ask<BuyBattlePassEliteResponse>();
    public Task<BackendResponse<PlayerSeasonDto>> BattlePassAddXp(int xpAmount, string seasonId) => Ask<PlayerSeasonDto>(new { xpAmount, seasonId });

    public Task<BackendResponse<ProgressionSystemResponseDto>> AddRandomXp() => Ask<ProgressionSystemResponseDto>();
    public Task<BackendResponse<ProgressionSystemResponseDto>> AddXpOnUpgradeGear() => Ask<ProgressionSystemResponseDto>();
    public Task<BackendResponse<ProgressionSystemResponseDto>> AddXpOnCompleteQuests() => Ask<ProgressionSystemResponseDto>();
    public Task<BackendResponse<ProgressionSystemResponseDto>> AddXp(int amount) => Ask<ProgressionSystemResponseDto>(new { amount });
    public Task<BackendResponse<ProgressionSystemResponseDto>> ChangeLevel(int newLevel, int levelXp) =>
        Ask<ProgressionSystemResponseDto>(new { newLevel, levelXp });
    public Task<BackendResponse<ProgressionSystemResponseDto>> ResetXpAndLevel() => Ask<ProgressionSystemResponseDto>();
    public Task<BackendResponse<List<string>>> ToggleLockableFeature(string featureId) => Ask<List<string>>(new { featureId });

    public Task<BackendResponse<QuestsDataResponse>> GetQuestDataForType(int journalTypeInt) => Ask<QuestsDataResponse>(new { journalTypeInt });
    public Task<BackendResponse<QuestsDataResponse>> RefreshQuestDataForType(int journalTypeInt, string questIdToRefresh) =>
        Ask<QuestsDataResponse>(new { journalTypeInt, questIdToRefresh });
    /// <summary>
    /// withAds is part of the body, so refreshing the same quest with it and without it makes two
    /// different requests to Receipts.
    /// </summary>
    public Task<BackendResponse<QuestsDataResponse>> RefreshQuestDataForTypeV2(int journalTypeInt, string questIdToRefresh, bool withAds) =>
        Ask<QuestsDataResponse>(new { journalTypeInt, questIdToRefresh, withAds });
    public Task<bool> SetPlayerQuestsProgress(int journalTypeInt, string questsProgress) => Send<bool>(new { journalTypeInt, questsProgress });
    public Task<BackendResponse<QuestsProgress>> SetPlayerQuestsProgressWithStreak(int journalTypeInt, string questsProgress) =>
        Ask<QuestsProgress>(new { journalTypeInt, questsProgress });
    public Task<BackendResponse<NotificationListDto>> ClaimQuestReward(int journalTypeInt, string questId) =>
        Ask<NotificationListDto>(new { journalTypeInt, questId });
    /// <summary>
    /// Receipts knows this name but not ClaimQuestReward. It is a deal, so GiftOf returns null
    /// whatever the answer holds, and the receipt isn't kept for showing the reward.
    /// </summary>
    public Task<BackendResponse<ProgressionSystemResponseDto>> ClaimQuestRewardNew(int journalTypeInt, string questId) =>
        Ask<ProgressionSystemResponseDto>(new { journalTypeInt, questId });
    public Task<BackendResponse<NotificationListDto>> ClaimQuestsLastUnclaimedReward(int journalTypeInt) => Ask<NotificationListDto>(new { journalTypeInt });
    public Task<BackendResponse<ProgressionSystemResponseDto>> ClaimQuestsLastUnclaimedRewardNew(int journalTypeInt) =>
        Ask<ProgressionSystemResponseDto>(new { journalTypeInt });
    public Task<bool> ResetQuestStreakNotification(int journalTypeInt) => Send<bool>(new { journalTypeInt });
    public Task<bool> ResetQuestRefreshAttempts(int journalTypeInt) => Send<bool>(new { journalTypeInt });
    public Task<bool> ClearQuestRefreshList(int journalTypeInt) => Send<bool>(new { journalTypeInt });

    public Task<BackendResponse<List<OfferResponseDto>>> GetPlayerStoreOffers() => Ask<List<OfferResponseDto>>();
    public Task<BackendResponse<List<OfferResponseDto>>> GetPlayerStoreOffersV2() => Ask<List<OfferResponseDto>>();
    public Task<BackendResponse<List<PromotionalResponseDto>>> GetPlayerPromotionalItems() => Ask<List<PromotionalResponseDto>>();
    public Task<bool> HandInAdReceipt(string receipt) => Send<bool>(new { receipt });
    /// <summary>
    /// Even without a typed envelope, Receipts.StatusOf judges the answer: text that doesn't begin
    /// with a brace, such as null, counts as success and ends the receipt.
    /// </summary>
    public Task PurchaseCurrency(int currencyTypeInt, int hardSpend) => Send<object>(new { currencyTypeInt, hardSpend });

    public Task<BackendResponse<InboxMessagesResponse>> GetAllPlayerMessage() => Ask<InboxMessagesResponse>();
    /// <summary>
    /// Either list may be null. Though this is a gift route, an answer without a reward, as when
    /// messages are only marked as read, ends the receipt at once. The order of ids counts in a
    /// retry: m1, m2 and m2, m1 are different bodies.
    /// </summary>
    public Task<BackendResponse<InboxMessagesUpdateResponse>> UpdateMessagesState(List<string>? messageIdListToRead, List<string>? messageIdListToClaim) =>
        Ask<InboxMessagesUpdateResponse>(new { messageIdListToRead, messageIdListToClaim });
    public Task<BackendResponse<InboxMessagesUpdateResponse>> DeleteMessagesState(List<string>? messageIdListToDelete) =>
        Ask<InboxMessagesUpdateResponse>(new { messageIdListToDelete });
    /// <summary>
    /// The order within the anonymous object is the order in which the eleven arguments reach the
    /// sender, since Members sorts by declaration and not by name.
    /// </summary>
    public Task<string> AddMessagePersonal(
        long playerId, int messageId, string tagText, ColorDto tagColor, string title, string message, string imageName,
        string urlText, string urlValue, RewardDto personalRewards, int offsetInDays) =>
        Send<string>(new { playerId, messageId, tagText, tagColor, title, message, imageName, urlText, urlValue, personalRewards, offsetInDays });
    public Task<string> AddMessagePersonalWithObject(long playerId, InboxMessageInfoDto messageItem) => Send<string>(new { playerId, messageItem });

    public Task<BackendResponse<List<TutorialStateDto>>> GetPlayerTutorialState() => Ask<List<TutorialStateDto>>();
    public Task<BackendResponse<CompletePlayerTutorialResponse>> CompletePlayerTutorialStatus(List<string> completedSections) =>
        Ask<CompletePlayerTutorialResponse>(new { completedSections });
    public Task UncompletePlayerTutorialStatus(List<string> uncompletedSections) => Send<object>(new { uncompletedSections });
    /// <summary>
    /// Receipts.TaskRoute holds this name, because the reward has another form: it is read as
    /// FtueRewardDto and converted by ToReward, where other gift routes are read as RewardDto
    /// directly.
    /// </summary>
    public Task<BackendResponse<CompleteTutorialQuestResponse>> CompleteTutorialQuest(string questId) => Ask<CompleteTutorialQuestResponse>(new { questId });
    public Task UpdateFtueQuestStatus(string key, string value) => Send<object>(new { key, value });
    public Task<Dictionary<string, string>> GetFtueQuestStatus() => Send<Dictionary<string, string>>();

    public Task<BackendResponse<NotificationListDto>> GrantItemToPlayer(string itemContentId) => Ask<NotificationListDto>(new { itemContentId });
    public Task<BackendResponse<NotificationListDto>> GrantConsumableToPlayer(string itemContentId) => Ask<NotificationListDto>(new { itemContentId });
    public Task<BackendResponse<object>> GrantAllItemsToPlayer() => Ask<object>();
    public Task<BackendResponse<object>> SetGearItemLevel(string itemId, int Level) => Ask<object>(new { itemId, Level });
    /// <summary>
    /// Repeating this would pay again, hence its place among the deals. The amounts are in the
    /// body: 100, 0, 0 sent again after a lost answer is the same request, 100, 0, 1 is a new one.
    /// </summary>
    public Task AddPlayerCurrencies(long soft, long hard, long tickets) => Send<object>(new { soft, hard, tickets });
    public Task ClearPlayerInventory() => Send<object>();
}
