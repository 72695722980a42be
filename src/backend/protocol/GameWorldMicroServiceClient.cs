/*
 * Turns calls into requests to the game world service: a method packs its parameters into an
 * anonymous object and gives it to Send or Ask of the base class, which adds service and route and
 * passes all on to the sender. The method's name travels as the route and the parameters' names as
 * argument names, so renaming either changes the request. Ask reads the answer from a
 * BackendResponse envelope, Send reads the bare type. No state is kept here; the order of calls is
 * the caller's business.
 */
using Kestro.Core;

namespace Kestro.Backend.Protocol;

/// <summary>The routes of the game world: trips, the map, records, quest journals, events and seasons.</summary>
public sealed class GameWorldMicroServiceClient(IRequestSender sender) : MicroServiceClient(sender)
{
    public override string ServiceName => "GameWorldMicroService";

    public Task<long> GetServerTime() => Send<long>();

    public Task<BackendResponse<PlayerTripStatusResponse>> GetPlayerTripStatus() => Ask<PlayerTripStatusResponse>();
    /// <summary>
    /// Either wish may be null. Members lists the properties without looking at their values, so
    /// the sender gets four arguments in any case.
    /// </summary>
    public Task<BackendResponse<DestinationStatusDto>> CreateGame(string destinationId, int spotIndex, int? desiredTimeOfDay, int? desiredWeatherCondition) =>
        Ask<DestinationStatusDto>(new { destinationId, spotIndex, desiredTimeOfDay, desiredWeatherCondition });
    public Task<BackendResponse<DestinationStatusDto>> DoPlayerCast(List<string> usedConsumable) => Ask<DestinationStatusDto>(new { usedConsumable });
    public Task<BackendResponse<TryAgainResponse>> DoTryAgain() => Ask<TryAgainResponse>();
    /// <summary>
    /// Of this and DoTryAgain, Receipts lists only this name among its deals, so a retry after a
    /// lost answer can be given the first attempt's request id. WithAds reaches the sender with its
    /// capital, as spelled here.
    /// </summary>
    public Task<BackendResponse<TryAgainResponse>> DoTryAgainV2(bool WithAds) => Ask<TryAgainResponse>(new { WithAds });
    public Task<BackendResponse<FinishFishingResponse>> FinishFishing(string fishId, int timeSpent, List<string> usedConsumable, List<string> removedFishes) =>
        Ask<FinishFishingResponse>(new { fishId, timeSpent, usedConsumable, removedFishes });
    /// <summary>
    /// An overload of FinishFishing couldn't do this: CallerMemberName yields the bare method name,
    /// so both would go to the same route.
    /// </summary>
    public Task<BackendResponse<FinishFishingResponse>> FinishFishingNew(
        string fishId, int timeSpent, List<string> usedConsumable, List<string> removedFishes, List<string> knownFishes) =>
        Ask<FinishFishingResponse>(new { fishId, timeSpent, usedConsumable, removedFishes, knownFishes });
    public Task<BackendResponse<FinishFishingResponse>> FinishFishingWithKnownFishes(
        string fishId, int timeSpent, List<string> usedConsumable, List<string> removedFishes, List<int> knownFisheFamilies) =>
        Ask<FinishFishingResponse>(new { fishId, timeSpent, usedConsumable, removedFishes, knownFisheFamilies });
    public Task<List<FishSpawnDataDto>> ReplaceFish(string fishID) => Send<List<FishSpawnDataDto>>(new { fishID });
    public Task<BackendResponse<DestinationCooldownResponse>> PutDestinationOnCooldown() => Ask<DestinationCooldownResponse>();
    public Task<GearboxWonDto> AddGearbox(string gearBoxId) => Send<GearboxWonDto>(new { gearBoxId });

    public Task<List<DestinationMapDto>> GetWorldMapDestinationsInformation() => Send<List<DestinationMapDto>>();
    public Task<BackendResponse<PlayerRecordsDto>> GetPlayerRecords() => Ask<PlayerRecordsDto>();
    public Task<BackendResponse<PlayerProfileResponse>> GetPlayerProfile(long playerId) => Ask<PlayerProfileResponse>(new { playerId });
    public Task<bool> SetFishpediaState(int fishFamily, int fishpediaPoints) => Send<bool>(new { fishFamily, fishpediaPoints });
    /// <summary>
    /// The list is wrapped because Members reads properties: given bare, it would be taken apart
    /// into List's own, such as Count.
    /// </summary>
    public Task<bool> ResetFishpediaModifiedFlag(List<int> fishFamilyList) => Send<bool>(new { fishFamilyList });

    public Task<BackendResponse<QuestJournalDto>> GetQuestJournal(string journalId) => Ask<QuestJournalDto>(new { journalId });
    public Task<BackendResponse<QuestJournalDto>> GetQuestJournalForType(int journalTypeInt) => Ask<QuestJournalDto>(new { journalTypeInt });
    public Task<BackendResponse<QuestJournalQP>> GetPlayerQuestProgress(int journalTypeInt) => Ask<QuestJournalQP>(new { journalTypeInt });
    public Task<bool> SetPlayerQuestProgress(int journalTypeInt, string journalProgress) => Send<bool>(new { journalTypeInt, journalProgress });
    public Task<BackendResponse<NotificationListDto>> ClaimQuestLastUnclaimedReward(int journalTypeInt) => Ask<NotificationListDto>(new { journalTypeInt });
    public Task GenerateNextQuestsFromClient(int journalTypeInt) => Send<object>(new { journalTypeInt });
    public Task GenerateNextQuestDaily() => Send<object>();
    public Task GenerateNextQuestWeekly() => Send<object>();
    public Task StopScheduler(string jobId) => Send<object>(new { jobId });
    public Task<object> AdminCall_GenerateNextQuestDaily() => Send<object>();
    public Task<object> AdminCall_GenerateNextQuest(int journalTypeInt) => Send<object>(new { journalTypeInt });

    public Task<BackendResponse<EventResponse>> GetLiveEvents() => Ask<EventResponse>();
    /// <summary>
    /// Receipts knows a repeated attempt by service, route and body. Milestones 0 and 1 of an
    /// event, claimed without an answer and claimed again, go under the same request id; 0, 1 and 2
    /// make another body, and so a new request.
    /// </summary>
    public Task<BackendResponse<MilestoneRewardClaimResponse>> ClaimMilestoneReward(long eventId, List<int> milestoneIndexList) =>
        Ask<MilestoneRewardClaimResponse>(new { eventId, milestoneIndexList });
    /// <summary>
    /// Nothing typed comes back, but the envelope still lets a refusal arrive as an answer.
    /// </summary>
    public Task<BackendResponse<object>> SetLiveEventPostExipryState(List<long> eventIdList) => Ask<object>(new { eventIdList });
    public Task<BackendResponse<EventScoreResponseItem>> SetLiveEventScoreCheat(long score) => Ask<EventScoreResponseItem>(new { score });
    public Task<BackendResponse<LESeasonResponse>> GetLESeasons() => Ask<LESeasonResponse>();
    public Task<BackendResponse<object>> SetLESeasonPostExipryState(List<long> seasonIdList) => Ask<object>(new { seasonIdList });
    public Task<string> SetBotScore(string leaderboardId, int botCount, long minScore, long maxScore, string leaderboradType) =>
        Send<string>(new { leaderboardId, botCount, minScore, maxScore, leaderboradType });
}
