/*
 * Turns the bus's news of a match into events for the gate. The catalogue picks the match and the
 * lines to make of it; a fresh MatchLines then fills them from the match's own record, from the
 * moment (place, gear, player) and from the translations. The moment is read when the news comes,
 * not when the match began. The one state kept between calls is the id of a match whose lure is
 * lost, so the loss has to be heard before the report of the same match for that report to be
 * passed over.
 */
using System.Globalization;
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Analytics;

/// <summary>What is counted of a match, from the aim to its end.</summary>
public sealed class FishingEvents(Moment now, FishingData current, ILocalizationService texts) : IEventCatalogue
{
    /// <summary>The match whose lure is lost: its end is told already, and its report tells of it again. That of a lesson has no id.</summary>
    string? lost;

    /// <summary>
    /// Built anew at each read, but the handlers share this object and so the lost id. They look at
    /// the current match when news comes, not when the dictionary is made.
    /// </summary>
    public IReadOnlyDictionary<EventType, Count> Events => new Dictionary<EventType, Count>
    {
        [EventType.Gameplay_StartGame] = _ => [About(current).Start()],
        [EventType.Gameplay_OnReleaseHookedFish] = _ => [About(current).Release()],
        [EventType.Gameplay_TryAgain] = _ => [About(current).TryAgain()],
        [EventType.Gameplay_OnLureLoseAllEndurance] = _ => LoseLure(),
        [EventType.Gameplay_FishingEnd] = news => End(news.ParseData<MatchResult>()),
    };

    MatchLines About(FishingData match) => new(now, match, texts);

    /// <summary>
    /// No report is there yet, so a blank result takes its place: experience and score are its
    /// defaults, and without a trip id in it the match's own is used.
    /// </summary>
    IEnumerable<AnalyticsEventData> LoseLure()
    {
        lost = current.MatchData.MatchGuid;
        return Describe(current, new());
    }

    IEnumerable<AnalyticsEventData> End(MatchResult result)
    {
        // A report may bring its own match, which then goes before the current one.
        var match = result.Match ?? current;
        // After a lure lost in match "a1", the report of "a1" yields nothing and clears the id. A
        // report of "b2" would be told as usual and leave "a1" waiting.
        if (lost != match.MatchData.MatchGuid) return Describe(match, result);
        lost = null;
        return [];
    }

    /// <summary>
    /// Both lines are made before either is sent, so a failure in one costs both. They share
    /// fishing_uuid, by which they can be joined.
    /// </summary>
    IEnumerable<AnalyticsEventData> Describe(FishingData match, MatchResult result) => [About(match).EndMain(result), About(match).EndExtraInfo(result)];
}

/// <summary>The lines about one match. Its own record says most of what is in them.</summary>
sealed class MatchLines(Moment now, FishingData fishing, ILocalizationService texts)
{
    MatchData Match => fishing.MatchData;
    /// <summary>
    /// Null and empty ids both become "FTUE", so lines without an id share that one value.
    /// </summary>
    string Guid => Match.MatchGuid is { Length: > 0 } id ? id : "FTUE";
    string Trip => Match.TripId is { Length: > 0 } id ? id : "FTUE";
    /// <summary>The captain's casts don't know their trip, but their report does.</summary>
    string TripOf(MatchResult result) => result.TripId is { Length: > 0 } id ? id : Trip;

    /// <summary>The player has yet to choose a shoal: it is that of the cast before.</summary>
    public AnalyticsEventData Start() => new("fishingStart")
    {
        ["destination_id"] = now.Destination, ["spot_shoal_info"] = now.SpotAndShoal, ["fishing_uuid"] = Guid,
        ["rod_skin_id"] = now.NameOf(GearType.Rod), ["reel_skin_id"] = now.NameOf(GearType.Reel), ["lure_skin_id"] = now.NameOf(GearType.Lure),
        ["body_id"] = Look(CosmeticType.BodyType), ["body_skin_id"] = Look(CosmeticType.Ethnicity),
        ["hear_id"] = Look(CosmeticType.OutfitSkin), ["cap_id"] = Look(CosmeticType.HeadSkin),
        ["time_weather_info"] = now.TimeAndWeather, ["trip_uuid"] = Trip, ["ff_event_id"] = now.LiveEvent, ["level_player"] = now.Level,
    };

    public AnalyticsEventData EndMain(MatchResult result)
    {
        // With no fish on the hook, id and rarity are empty texts and the weight is 0. Release and
        // TryAgain give null for the first two instead, which EventFile leaves out, while it keeps
        // an empty text.
        var (fish, player) = (fishing.HookedFish, now.Player);
        var end = new AnalyticsEventData("fishingEndMain")
        {
            ["fishing_result"] = Match.FishingResults, ["fishing_uuid"] = Guid, ["destination_id"] = now.Destination, ["spot_shoal_info"] = now.SpotAndShoal,
            ["fish_id"] = fish?.DisplayName ?? "", ["fish_weight"] = WeightOf(fish), ["fish_rarity"] = fish == null ? "" : $"{fish.FishRarity}",
            ["rod_info"] = now.Describe(GearType.Rod), ["reel_info"] = now.Describe(GearType.Reel), ["line_info"] = now.Describe(GearType.Line),
            ["lure_info"] = now.Describe(GearType.Lure),
            ["player_attributes"] = $"{MathF.Round(player.Grip)}|{MathF.Round(player.Strength)}|{player.RecoveryGain}|{MathF.Round(player.Speed)}",
            ["time_in_seconds"] = MathF.Round(Match.CastPhaseTime + Match.TotalTime), ["earned_xp"] = result.Xp,
            ["time_weather_info"] = now.TimeAndWeather, ["score"] = result.Score, ["trip_uuid"] = TripOf(result),
        };
        // The key is missing, not empty, when nothing was used.
        if (Match.UsedConsumables.Count > 0) end["used_consumable"] = string.Join('|', Match.UsedConsumables.Select(NameOf));
        return end;
    }

    /// <summary>
    /// An empty slot keeps its place as an empty text: two of A, an empty slot and one of B give
    /// "A|2||B|1".
    /// </summary>
    public AnalyticsEventData EndExtraInfo(MatchResult result) => new("fishingEndExtraInfo")
    {
        ["fishing_uuid"] = Guid, ["lure_phase_info"] = LurePhase, ["catch_phase_info"] = CatchPhase(GradeOf(Match.CatchPhaseGrade)), ["reel_phase_info"] = ReelPhase,
        ["performance_fps"] = Performance, ["cast_phase_time"] = Up(Match.CastPhaseTime),
        ["consumables_slots"] = string.Join('|', Match.ConsumableSlots.Select(slot => slot is { Id: "" } or { Count: 0 } ? "" : $"{NameOf(slot.Id)}|{slot.Count}")),
        ["trip_uuid"] = TripOf(result), ["ff_event_id"] = now.LiveEvent, ["level_player"] = now.Level, ["spot_id"] = now.Spot,
    };

    /// <summary>
    /// The catch phase ends in "Released" where the end of a match puts a grade, and the reel phase
    /// isn't told.
    /// </summary>
    public AnalyticsEventData Release() => new("fishReleasedV2")
    {
        ["fishing_uuid"] = Guid, ["destination_id"] = now.Destination, ["spot_shoal_info"] = now.SpotAndShoal,
        ["fish_id"] = fishing.HookedFish?.DisplayName, ["fish_weight"] = WeightOf(fishing.HookedFish), ["fish_rarity"] = fishing.HookedFish?.FishRarity,
        ["lure_info"] = now.Describe(GearType.Lure), ["rod_info"] = now.Describe(GearType.Rod), ["reel_info"] = now.Describe(GearType.Reel),
        ["line_info"] = now.Describe(GearType.Line),
        ["lure_phase_info"] = LurePhase, ["catch_phase_info"] = CatchPhase("Released"),
        ["time_weather_info"] = now.TimeAndWeather, ["trip_uuid"] = Trip, ["ff_event_id"] = now.LiveEvent, ["level_player"] = now.Level, ["spot_id"] = now.Spot,
    };

    /// <summary>
    /// Has the reel phase, but neither the lure phase nor the catch phase.
    /// </summary>
    public AnalyticsEventData TryAgain() => new("fishTryAgainV2")
    {
        ["fishing_result"] = Match.FishingResults, ["fishing_uuid"] = Guid, ["destination_id"] = now.Destination, ["spot_shoal_info"] = now.SpotAndShoal,
        ["fish_id"] = fishing.HookedFish?.DisplayName, ["fish_weight"] = WeightOf(fishing.HookedFish), ["fish_rarity"] = fishing.HookedFish?.FishRarity,
        ["lure_info"] = now.Describe(GearType.Lure), ["rod_info"] = now.Describe(GearType.Rod), ["reel_info"] = now.Describe(GearType.Reel),
        ["line_info"] = now.Describe(GearType.Line),
        ["reel_phase_info"] = ReelPhase, ["time_weather_info"] = now.TimeAndWeather, ["trip_uuid"] = Trip, ["ff_event_id"] = now.LiveEvent, ["level_player"] = now.Level,
    };

    // ---- several values in one text

    string LurePhase => string.Create(CultureInfo.InvariantCulture, $"{Up(Match.LurePhaseTime)}|{Match.LurePhaseRadialCount}|{Match.LurePhaseDirectionalCount}|"
        + $"{Match.LurePhaseTimeBeforeEmitFirstWave:0.00}|{Match.LurePhaseTimeMovingCamera:0.00}|{Match.LurePhaseTimeEmittingWaves:0.00}");

    /// <summary>
    /// The last field is a grade or "Released". 12.3 seconds, 4 hits, 1 shield and "Great" give
    /// "13|4|1|Great"; whoever splits the text relies on this order.
    /// </summary>
    string CatchPhase(string end) => $"{Up(Match.CatchPhaseTime)}|{Match.CatchPhaseHits}|{Match.CatchPhaseShieldsAmount}|{end}";

    /// <summary>
    /// The invariant culture keeps the point in the decimals: 0.5 is "0.50" even where the player's
    /// system writes a comma. Times are whole seconds, rounded up.
    /// </summary>
    string ReelPhase =>
        string.Create(CultureInfo.InvariantCulture,
            $"{Up(Match.ReelPhaseTime)}|{Match.ReelPhaseAccumulatedCombo}|{Match.ReelPhaseMaxTension:0.00}|{Match.ReelPhaseAverageTension:0.00}|"
        + $"{Up(Match.ReelPhaseFishOnTargetTime)}|{Up(Match.ReelPhaseReelingTime)}|{Match.ReelPhaseDistanceLeftToCatch:0.00}");

    /// <summary>
    /// The mean of the three phases' averages, rounded down, then that of their medians. A phase
    /// that stands at 0 still counts as a third: 60, 57 and 0 give 39.
    /// </summary>
    string Performance => string.Create(CultureInfo.InvariantCulture, $"{MathF.Floor((Match.LurePhaseAverageFPS + Match.CatchPhaseAverageFPS + Match.ReelPhaseAverageFPS) / 3)}|"
        + $"{(Match.LurePhaseMedianFPS + Match.CatchPhaseMedianFPS + Match.ReelPhaseMedianFPS) / 3}");

    /// <summary>
    /// Whatever lies outside 0 to 2, negative numbers too, is "Failed".
    /// </summary>
    static string GradeOf(int grade) => grade switch { 0 => "Good", 1 => "Great", 2 => "Perfect", _ => "Failed" };

    /// <summary>
    /// A second that has begun counts whole: 12.1 is 13, while 12 stays 12 and 0 stays 0.
    /// </summary>
    static int Up(float seconds) => (int)MathF.Ceiling(seconds);

    /// <summary>
    /// Takes the weight in grams and tells it in pounds; 0 means that there is no fish.
    /// </summary>
    static float WeightOf(FishData? fish) => fish == null ? 0 : ConverterUtility.GramsToLbs(fish.Weight);

    /// <summary>
    /// Null if the avatar has no entry of this type; EventFile then leaves the key out.
    /// </summary>
    string? Look(CosmeticType type) => now.Player.AvatarCustomization.GetValueOrDefault(type);

    /// <summary>
    /// The name is the translated one, so the same consumable can be told differently in another
    /// language.
    /// </summary>
    string NameOf(string consumable) => texts.GetTranslation(LocalizationTexts.GetConsumableLocalizationKey(consumable));
}
