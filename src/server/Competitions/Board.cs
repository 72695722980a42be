/*
 * Makes the ids of leaderboards and finds out from an id when its board runs, at which spot and
 * for which level. No list of boards is kept: Find takes the id apart and looks for the event or
 * season in the content's plan, so the methods that make ids and Find have to change together.
 */
using System.Globalization;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;

namespace Kestro.Server.Competitions;

/// <summary>The leaderboard of an event or of a season's spot. Its id says all about it.</summary>
/// <param name="Level">of the anglers that one meets there</param>
public sealed record Board(string Id, DateTime Start, DateTime End, string SpotId, int Level)
{
    public static string OfEvent(long eventId, string subEventId) => $"E{eventId}_{subEventId}";

    public static string PrefixOfSeason(long seasonId) => $"S{seasonId}";

    /// <summary>
    /// The destination's id must not contain an underscore, because Find wants exactly two parts
    /// after the number.
    /// </summary>
    public static string OfSeason(long seasonId, string destinationId, int spot) => $"{PrefixOfSeason(seasonId)}_{destinationId}_{spot}";

    /// <summary>Null for a board that no event and no season has.</summary>
    public static Board? Find(GameContent content, string id)
    {
        var plan = content.Plan;
        // "S4_Lake_0" gives the number 4 and the rest "Lake" and "0". The number may have digits
        // only, no sign and no space.
        if (id.Length < 2 || id[1..].Split('_') is not [var first, .. var rest] || !long.TryParse(first, NumberStyles.None, CultureInfo.InvariantCulture, out long number))
            return null;
        // Levels are compared as text, so "03" doesn't find level 3.
        if (id[0] == 'E' && rest is [var level] && plan.Events.Count > 0 && Calendar.Find(plan.EventDays(), number) is { } turn)
            return plan.Parts(turn).Find(part => $"{part.Level}" == level) is { } part ? new(id, turn.Start, turn.End, part.SpotId, part.Level) : null;
        if (id[0] == 'S' && rest is [var destination, var spot] && plan.Seasons.Count > 0 && Calendar.Find(plan.SeasonDays(), number) is { } season)
        {
            string spotId = $"{ContentIdFinder.FishingDestination(destination)}_Spot.{spot}";
            return Spot(content, spotId) == null ? null : new(id, season.Start, season.End, spotId, OpeningLevel(content, spotId));
        }
        return null;
    }

    /// <summary>
    /// Spots are counted from 0, and an index outside the list gives null.
    /// </summary>
    public static FishingSpot? Spot(GameContent content, string spotId) => spotId.Split("_Spot.") is [var destination, var spot] && int.TryParse(spot, out int index)
        ? content.Catalogue.Find<FishingDestinationContent>(destination)?.Spots.ElementAtOrDefault(index)
        : null;

    /// <summary>
    /// Takes the first level in the progression whose rewards unlock the spot, or 1 if none does.
    /// </summary>
    static int OpeningLevel(GameContent content, string spotId) =>
        content.Catalogue.Get<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression()).Progression
            .FirstOrDefault(level => level.Rewards.UnlockList?.Contains(spotId) == true)?.Level ?? 1;
}
