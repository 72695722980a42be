/*
 * Reads and changes what the backend holds besides the trip, through the Send, Ask and Direct
 * methods inherited from MicroService. How a refusal ends differs by method: Ask throws it,
 * Accepted turns it into null without a log, IsAccepted logs it and gives false, and
 * GetPlayerRecords leaves it in the envelope. The state kept here is the map, which has to be read
 * once before GetWorldMapDestinationsInformationCached can be used.
 */
using Kestro.Core;

namespace Kestro.Backend.Services;

// The map, what the player knows of it, quest journals, live events and seasons.
public sealed partial class GameWorldService
{
    /// <summary>
    /// Null until a read has succeeded. A read that fails throws before the assignment, so the
    /// former map stays usable.
    /// </summary>
    List<DestinationMapDto>? destinations;

    public async Task CacheDestinationsInformation() => destinations = await Send(world => world.GetWorldMapDestinationsInformation());

    public async Task<List<DestinationMapDto>> GetWorldMapDestinationsInformation(IReadOnlyDictionary<string, LurePower> lurePowers)
    {
        await CacheDestinationsInformation();
        return GetWorldMapDestinationsInformationCached(lurePowers);
    }

    /// <summary>
    /// Sends nothing, but writes Fishes into the cached objects. The returned list is new while its
    /// elements are shared, so a call with other lure powers also changes what earlier callers
    /// hold.
    /// </summary>
    public List<DestinationMapDto> GetWorldMapDestinationsInformationCached(IReadOnlyDictionary<string, LurePower> lurePowers)
    {
        if (destinations == null) throw new InvalidOperationException("The map has not been read yet.");
        foreach (var destination in destinations)
        {
            // Distinct works across the spots here: with families 3 and 5 at one spot and 5 and 8
            // at another, the destination gets three entries, not four.
            destination.Fishes =
            [
                .. from family in destination.FishingSpots.SelectMany(GetAllFamiliesFromSpot).Distinct()
                   select new WorldMapFishData { FamilyType = family, LurePower = LureStats.PowerOver($"{family}", lurePowers).Radial },
            ];
        }
        return [.. destinations];
    }

    /// <summary>
    /// A family found under several entries of FishChance comes once. The query is lazy and runs
    /// anew whenever it is enumerated.
    /// </summary>
    public IEnumerable<FishFamilyType> GetAllFamiliesFromSpot(FishingSpot spot) =>
        spot.FishChance.SelectMany(time => time.FishFrequency).Select(fish => fish.FishFamilyId).Distinct();

    /// <summary>
    /// The quiet way is a single attempt without dialog or resend, whose failure goes straight to
    /// the caller. Both ways return the envelope unopened, so the caller has to check its status.
    /// </summary>
    public async Task<BackendResponse<PlayerRecordsDto>> GetPlayerRecords(bool quietly = false) =>
        quietly ? await (await Direct()).GetPlayerRecords() : await Send(world => world.GetPlayerRecords());

    public Task<bool> SetFishpediaState(FishFamilyType fishFamily, FishpediaStateEnum fishpediaState) =>
        Send(world => world.SetFishpediaState((int)fishFamily, (int)fishpediaState));

    public Task<bool> ResetFishpediaModifiedFlag(List<FishFamilyType> fishFamilies) =>
        Send(world => world.ResetFishpediaModifiedFlag(Numbers(fishFamilies)), quietly: true);

    public async Task<PlayerProfileResponse?> GetPlayerProfile(long playerId) => Accepted(await Send(world => world.GetPlayerProfile(playerId)));

    public Task<QuestJournalDto> GetQuestJournal(string journalId) => Ask(world => world.GetQuestJournal(journalId));

    /// <summary>
    /// Unlike the overload that takes an id, this one logs a refusal and goes on, so the caller
    /// must be ready for null.
    /// </summary>
    public async Task<QuestJournalDto?> GetQuestJournal(QuestJournalType journalType)
    {
        var answer = await Send(world => world.GetQuestJournalForType((int)journalType));
        if (!answer.IsCompletedSuccessfully()) Host.LogError($"GetQuestJournal>>{journalType}>>{answer.ExceptionMsg}");
        return answer.Result;
    }

    public async Task<QuestJournalQP?> GetQuestJournalProgress(QuestJournalType journalType)
    {
        var answer = await Send(world => world.GetPlayerQuestProgress((int)journalType));
        if (!answer.IsCompletedSuccessfully()) Host.LogError(answer.ExceptionMsg ?? "");
        return answer.Result;
    }

    public async Task<bool> SetQuestJournalProgress(QuestJournalType journalType, QuestJournalQP journalQP)
    {
        string progress = WireJson.Write(journalQP);
        // The answer is a bare bool without an envelope, so there is no message to log on false,
        // only the journal's type.
        bool accepted = await Send(world => world.SetPlayerQuestProgress((int)journalType, progress));
        if (!accepted) Host.LogError($"SetQuestJournalProgress Error>>{journalType}");
        return accepted;
    }

    /// <summary>
    /// The requests go one after the other: if the daily one throws, the weekly one isn't sent.
    /// </summary>
    public async Task ScheduleQuestJournalRefresh()
    {
        await Send(world => world.GenerateNextQuestDaily());
        await Send(world => world.GenerateNextQuestWeekly());
    }

    public async Task ForceQuestJournalRefresh()
    {
        await Send(world => world.GenerateNextQuestsFromClient((int)QuestJournalType.Daily));
        await Send(world => world.GenerateNextQuestsFromClient((int)QuestJournalType.Weekly));
    }

    public async Task StopScheduler()
    {
        await Send(world => world.StopScheduler("DailyQuest"));
        await Send(world => world.StopScheduler("WeeklyQuest"));
    }

    public async Task<EventResponse?> GetLiveEvents() => Accepted(await Send(world => world.GetLiveEvents(), quietly: true));

    public async Task<MilestoneRewardClaimResponse?> ClaimMilestoneReward(long eventId, List<int> milestoneIndexList)
    {
        var claimed = Accepted(await Send(world => world.ClaimMilestoneReward(eventId, milestoneIndexList)));
        if (claimed == null) return null;
        // A missing player, or one whose Id is 0, skips the update but not the badges below.
        // Otherwise the update is awaited first, so listeners for badges run after it.
        if (claimed.Player is { Id: > 0 }) await playerService.DispatchUpdateEvent(claimed.Player);
        DispatchNewEntities(claimed.NotificationListDto);
        return claimed;
    }

    public async Task<bool> SetEventPostExpiryState(List<long> EventIDs) =>
        IsAccepted(await Send(world => world.SetLiveEventPostExipryState(EventIDs)), "EventPostExpiryState>>");

    public async Task<EventScoreResponseItem?> SetLiveEventScore(long score)
    {
        var answer = await Send(world => world.SetLiveEventScoreCheat(score));
        return IsAccepted(answer, "Error>>") ? answer.Result : null;
    }

    public async Task<LESeasonResponse?> GetLESeasons() => Accepted(await Send(world => world.GetLESeasons(), quietly: true));

    public async Task<bool> SetLESeasonPostExipryState(List<long> SeasonIDs) =>
        IsAccepted(await Send(world => world.SetLESeasonPostExipryState(SeasonIDs)), "LE SeasonPostExpiryState>>");

    public Task<string> SetBotScore(string lbId, int botCount, long minScore, long maxScore) =>
        Send(world => world.SetBotScore(lbId, botCount, minScore, maxScore, ""));

    /// <summary>
    /// The refusal's message is dropped here; IsAccepted is the one that logs it.
    /// </summary>
    static T? Accepted<T>(BackendResponse<T> answer) where T : class => answer.IsCompletedSuccessfully() ? answer.Result : null;

    /// <summary>
    /// The prefix is joined to the message as it is, so it has to bring its own separator, such as
    /// the "&gt;&gt;" in "Error&gt;&gt;".
    /// </summary>
    bool IsAccepted<T>(BackendResponse<T> answer, string prefix)
    {
        if (!answer.IsCompletedSuccessfully()) Host.LogError(prefix + answer.ExceptionMsg);
        return answer.IsCompletedSuccessfully();
    }
}
