using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Backend.Services;

/// <summary>
/// All that the player can do and have at the backend. Operations that change the player end after <see cref="EventType.Player_UpdateData"/> has told
/// everyone; balances and items follow by themselves (<see cref="AddInventoryUpdateListenerAsync"/>). A refusal is a <see cref="BackendException"/>,
/// except where the whole answer is given back.
/// </summary>
public interface IPlayerService : IPlayerProgressionEvents
{
    /// <summary>Signs in and reads the player with everything owned. A lost connection is tried again after 1 s, 2 s ...</summary>
    Task<PlayerData?> Login(int retryCount);

    /// <summary>Deletes the account for ever. The token of the sign-in provider proves whose it is.</summary>
    Task<ForgetAccountResponse> DeleteAccount(AuthThirdParty provider, string refreshToken);

    /// <summary>Moves an outside identity from one of the player's accounts to another. Answers whether it has worked.</summary>
    Task<bool> TransferThirdPartyAssociation(long targetPlayerId, long sourcePlayerId, string thirdParty);

    /// <summary>Statistics that only the server writes. Those that can't be had are missing.</summary>
    Task<Dictionary<string, string>> GetPlayerPrivateStats(string[] keys);
    Task<bool> SavePlayerData(PlayerData playerData);

    /// <summary>Reads the player anew and tells everyone.</summary>
    Task<PlayerDataDto?> GetPlayerData(long id);

    /// <summary>Reads any player, for developers.</summary>
    Task<PlayerDataDto?> GetPlayerDataTest(long id);

    /// <summary>What the player owns. If a later read has been faster, its answer.</summary>
    Task<PlayerInventory> GetInventory();

    /// <summary>From now on calls the listener with the new inventory after every change of items or balances, whoever caused it.</summary>
    Task AddInventoryUpdateListenerAsync(Action<PlayerInventory> listener);

    /// <summary>Makes the player anew and tells everyone. Answers null, and tells nobody, if there is no such player.</summary>
    /// <param name="playerDto">Null to have it read.</param>
    /// <param name="forceUpdateInventory">Reads the inventory, too; otherwise the player keeps the last one.</param>
    /// <param name="quietly">read without a dialog: nobody waits for it</param>
    Task<PlayerData?> DispatchUpdateEvent(PlayerDataDto? playerDto, bool forceUpdateInventory = false, bool quietly = false);

    /// <summary>The answer says what is wrong with the name, if it was refused.</summary>
    Task<BackendResponse<ChangePlayerNameResponse>> ChangeName(string name);
    Task SaveAvatarCustomization(CosmeticType type, string itemId);
    Task SaveAvatarCustomization(List<(CosmeticType, string)> customization);
    Task<float> GetTimeZoneOffest(float clientTimeOffset);
    Task<float> SetTimeZoneOffest(float clientTimeOffset);

    // Gear and consumables

    Task EquipGear(string gearId, long gearInstanceId);
    Task EquipGears(List<EquipGearRequest> gearsToEquip);
    Task SelectCustomSet(int customSetIndex);
    Task BuyCustomSet();
    Task RenameCustomSet(int customSetIndex, string newName);
    Task EquipConsumable(List<string> consumableIds);
    Task UnequipConsumable(string consumableId);
    Task UnequipConsumableSlot(int slotIndex);

    /// <summary>Uses up gear to improve another. Answers the player with the improved gear, or null if it can't be read yet.</summary>
    Task<PlayerData?> MergeItems(GearBase upgradeGear, List<GearBase> mergeItems);

    /// <summary>An inventory that nobody owns, to show gear with its statistics.</summary>
    Task<PlayerInventory> CreatePlayerInventoryWithSpecificContents(List<(ItemContent, int)> contentsToAdd);

    /// <summary>Gives a new player the starter pieces of which nothing is owned.</summary>
    Task RefreshInventoryUpdate();

    // Gear boxes and badges of new items

    Task<PlayerData?> StartGearBox(int slotIndex);
    Task<PlayerData?> ReduceGearBoxTime(int slotIndex);
    Task<OpenGearboxResponse> OpenGearBox(int slotIndex, string? requestId = null);

    /// <summary>Opens a box that the player has bought.</summary>
    Task<BackendResponse<OpenStoreGearBoxResponse>> OpenStoreGearBox(string gearBoxId);
    Task<NotificationListDto> GetNewEntities();
    Task<NotificationListDto> ViewNewEntities(NotificationListDto itemsViewed);

    /// <summary>Marks what a reward gave as new.</summary>
    Task<NotificationListDto> SaveNewEntities(List<string> rewardsContentId);

    // Daily login, season pass

    Task<DailyLoginResponse> DailyLogin();
    Task<CollectDailyLoginRewardsResponse> CollectDailyLoginRewards();
    Task<CollectDailyLoginRewardsResponse> CollectLastWeekDailyLoginRewards();
    /// <param name="quietly">without a dialog: nobody waits for it</param>
    Task<GetCurrentSeasonResponse> GetCurrentSeason(bool quietly = false);
    Task<GetBattlePassSeasonResponse> GetBattlePassSeason(string seasonId);
    Task<CollectBattlePassRewardResponse> CollectBattlePassPreviousSeasonRewards();
    Task<CollectBattlePassRewardResponse> CollectBattlePassReward(int level);
    Task<CollectBattlePassRewardResponse> CollectAllBattlePassReward();
    Task<BuyBattlePassPremiumResponse> BuyBattlePassPremium();
    Task<BuyBattlePassEliteResponse> BuyBattlePassElite();

    // Quests

    /// <param name="quietly">without a dialog: nobody waits for it</param>
    Task<QuestsDataResponse?> GetQuestDataForType(QuestJournalType journalType, bool quietly = false);
    Task<BackendResponse<QuestsDataResponse>> RefreshQuestDataForType(QuestJournalType journalType, string questId, bool withads);
    Task<BackendResponse<ProgressionSystemResponseDto>> ClaimQuestReward(QuestJournalType journalType, string questId);
    Task<BackendResponse<ProgressionSystemResponseDto>> ClaimQuestsLastUnclaimedReward(QuestJournalType journalType);

    /// <summary>Answers the progress as the server has it, or the given one if it wasn't accepted.</summary>
    /// <param name="quietly">without a dialog: nobody waits for it</param>
    Task<QuestsProgress> SetPlayerQuestsProgress(QuestJournalType journalType, QuestsProgress questProgress, bool quietly = false);
    Task<bool> SetPlayerQuestsProgressOld(QuestJournalType journalType, QuestsProgress questProgress);
    Task<bool> ResetQuestRefreshAttempts(QuestJournalType journalType);
    Task<bool> ResetQuestStreakNotification(QuestJournalType journalType);
    Task<bool> ClearQuestRefreshList(QuestJournalType journalType);

    // Offers, money, inbox

    Task<List<OfferResponseDto>?> GetPlayerStoreOffers();

    /// <summary>Whether the server has counted the purchase of an offer. It does so by itself, at the price for which it has sold it.</summary>
    Task<bool> UpdateStoreOfferOnPurchase(string purchasedOfferId, int priceGroup);
    Task<List<PromotionalResponseDto>?> GetPlayerPromotionalItems();

    /// <summary>Proves that the player has watched an advertisement: then the server gives what it was watched for.</summary>
    Task HandInAdReceipt(string receipt);

    /// <summary>Turns hard currency into another one. When it ends, the player's new balance is known.</summary>
    Task PurchaseCurrency(KestroCurrency currency, int hardSpend);
    /// <param name="quietly">without a dialog: nobody waits for it</param>
    Task<List<InboxMessage>?> GetInboxMessages(bool quietly = false);
    Task<InboxMessagesUpdateResponse?> UpdateInboxMessageState(List<InboxMessage>? inboxMessagesToRead, List<InboxMessage>? inboxMessagesToClaim);
    Task<InboxMessagesUpdateResponse?> DeleteInboxMessages(List<InboxMessage>? inboxMessagesToDelete);

    // Tutorial

    Task CompletePlayerSectionStatus(List<string> sectionNames);
    Task UncompletePlayerSectionStatus(List<string> sectionNames);
    Task<List<TutorialStateDto>> GetPlayerTutorialState();
    Task<CompleteTutorialQuestResponse> CompleteTutorialQuest(string quest);
    Task SaveQuestStatus(string key, string value);
    Task<Dictionary<string, string>> GetQuestStatus();

    /// <summary>Gives gear that the tutorial promises. Answers the inventory, which the gear reaches with the next change notice.</summary>
    Task<PlayerInventory> GrantGear(string gearId, GearType gearType);

    /// <summary>Gives currency that the tutorial or a first upgrade promises.</summary>
    Task AddPlayerCurrencies(long soft, long hard, long tickets);

    // For developers: the server refuses everyone else

    Task<PlayerInventory> GrantConsumable(string consumableId);
    Task<PlayerInventory> GrantCosmetic(CosmeticType cosmeticType, string cosmeticId);
    Task<bool> GrantAllItemsToPlayer();
    Task<bool> SetGearItemLevel(string itemId, int Level);
    Task<bool> ClearPlayerInventory();
    Task PlayerDailyLoginRemoveHours(int hours);
    Task PlayerDailyLoginResetWeek();
    Task<PlayerSeasonDto> BattlePassAddXp(int xpAmount, string seasonId);
    Task<string> AddMessagePersonal(long playerId, int messageId, string tagText, ColorDto tagColor, string title, string message, string imageUrl,
        string urlText, string urlValue, RewardDto personalRewards, int offsetindays);
    Task<string> AddMessagePersonalWithObject(long playerId, InboxMessageInfoDto messageItem);
}

/// <summary>What gives or takes experience. The answer says what it led to.</summary>
public interface IPlayerProgressionEvents
{
    Task<BackendResponse<ProgressionSystemResponseDto>> AddRandomXp();
    Task<BackendResponse<ProgressionSystemResponseDto>> AddXpOnUpgradeGear();
    Task<BackendResponse<ProgressionSystemResponseDto>> AddXpOnCompleteQuests();
    Task<BackendResponse<ProgressionSystemResponseDto>> ResetXpAndLevel();
}
