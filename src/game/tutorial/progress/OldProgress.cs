using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>What has to change in a player's progress.</summary>
/// <param name="Uncompleted">these are to be played, or are no more</param>
/// <param name="Completed">these count as played, in this order</param>
public sealed record ProgressChange(IReadOnlyList<string> Uncompleted, IReadOnlyList<string> Completed)
{
    /// <summary>Whether the player steers the rod as well; null to leave it as it is.</summary>
    public bool? IsExpert { get; init; }
}

/// <summary>Who began with older lessons goes on in those of today, and what a power cut has torn apart fits together again.</summary>
static class OldProgress
{
    const string AnyStart = "Started FTUE", First = AnyStart, Second = "Started FTUE V2", Third = "Started FTUE V3", Fourth = "Started FTUE V4", OldFinish = "FinishFtue";

    static readonly string[] Contextual = [TutorialScript.Quests, TutorialScript.Fishpedia, TutorialScript.Shop, TutorialScript.AdvancedMode];

    /// <summary>Was in the middle of lessons that nobody can go on with.</summary>
    public static bool IsLost(IReadOnlyList<string> completed) =>
        !IsCurrent(completed) && !completed.Contains(Third) && !completed.Contains(Fourth) && !HasFinishedOld(completed)
            && (completed.Contains(First) || completed.Contains(Second));

    /// <summary>Null if everything is as it should be.</summary>
    /// <param name="sections">all that there are today</param>
    public static ProgressChange? Migrate(IReadOnlyList<string> completed, IReadOnlyList<string> sections)
    {
        if (IsCurrent(completed)) return null;
        bool isThird = completed.Contains(Third), isFourth = completed.Contains(Fourth);
        if (isThird && !isFourth && !completed.Contains(TutorialScript.LevelUp)) return new([.. completed], []);
        if (isThird || isFourth) return Upgrade(completed);
        if (!HasFinishedOld(completed)) return null;
        var played = sections.Except(Contextual.Except(completed)).ToList();
        return new([.. completed.Except(played)], played) { IsExpert = played.Contains(TutorialScript.AdvancedMode) };
    }

    static bool IsCurrent(IReadOnlyList<string> completed) => completed.Contains(TutorialScript.Started);

    static bool HasFinishedOld(IReadOnlyList<string> completed) =>
        completed.Contains(First) && completed.Contains(OldFinish) || completed.Contains(Second) && completed.Contains(TutorialScript.Finish);

    /// <summary>The same lessons with new ones between them. The fish that was on the line is caught once more.</summary>
    static ProgressChange Upgrade(IReadOnlyList<string> completed)
    {
        bool repeatsFish = !completed.Contains(TutorialScript.Finish) && completed.Contains(TutorialScript.SecondFish);
        string fish = completed.Contains(TutorialScript.FourthFish) ? "Trip2_FourthFishing" : completed.Contains(TutorialScript.ThirdFish) ? "Trip2_ThirdFishing"
            : "Trip2_SecondFishing";
        string[] travelling = completed.Contains(TutorialScript.Travelling) ? [TutorialScript.TravellingForcePlay, TutorialScript.TravellingPlay] : [];
        return new(
            [.. completed.Where(name => name.StartsWith(AnyStart, StringComparison.Ordinal) || repeatsFish && name.StartsWith(fish, StringComparison.Ordinal))],
            [TutorialScript.Started, .. travelling]);
    }

    /// <summary>Lessons about things that have happened already, or can't happen any more.</summary>
    public static IEnumerable<string> Repair(IReadOnlyCollection<string> completed, GearBoxSlots boxes)
    {
        bool Has(string name) => completed.Contains(name);
        int free = boxes.GetFreeSlotCount(), all = boxes.Slots.Count;
        if (!Has(TutorialScript.BoxOpened) && Has(TutorialScript.BoxGiven) && free == all) yield return TutorialScript.BoxOpened;
        if (!Has(TutorialScript.BoxGiven) && Has(TutorialScript.LevelUp) && free < all) yield return TutorialScript.BoxGiven;
        if (!Has(TutorialScript.LiveWell) && Has(TutorialScript.ThirdFish)) yield return TutorialScript.LiveWell;
    }
}
