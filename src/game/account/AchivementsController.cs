/*
 * Turns game events and the player's belongings into counts, unlocked medals and banners.
 * Check_achivementCompletion counts single happenings, while CheckOnLaunch looks at the state of
 * the moment; both end in Unlock, which lets each type through once, stores it and queues its
 * banner. LoadAchievementState has to run first: until then happenings wait in a list and
 * CheckOnLaunch does nothing. ShowNews empties the queue, one banner after another.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Account;

/// <summary>
/// Counts what earns a medal, announces each once, and lists them. What can be seen from the player's belongings is looked at after every change; for the
/// rest, whoever knows of it tells <see cref="AchivementdataDelegate"/>.
/// </summary>
public sealed class AchivementsController(
    ScreenServices services, SessionData session, FtueGeneralModule tutorial, LiveOpsStatsUtility statistics, FishingData match)
    : ScreenController<AchievementsView, AchievementsViewData>(services, ViewType.PopUp), IBegins
{
    const string ProgressStat = "AchievementStats", UnlockedStat = "AchievementsUnlocked";
    const int Destinations = 5;
    /// <summary>
    /// One medal takes at least 3.7 seconds, so three won together need about 11.
    /// </summary>
    const double SecondsShown = 3.2, Pause = 0.5;

    /// <summary>
    /// The order is that of the popup's list. For gear the 10 is a level, not a number of upgrades;
    /// the first spots are measured against Destinations instead. A type missing here makes
    /// TargetOf throw.
    /// </summary>
    static readonly (Achivementtype Type, int Target)[] Targets =
    [
        (Achivementtype.Tutorial_Complete, 1), (Achivementtype.Catch_Fish, 10), (Achivementtype.Any_Gear_Upgrade, 10),
        (Achivementtype.Unlock_All_FirstSpot, 1), (Achivementtype.Recive_LegendaryGear, 1),
    ];

    readonly Queue<Achivementtype> news = [];
    readonly List<(Achivementtype, EventData?)> early = [];
    AchievementsDto progress = new();
    HashSet<Achivementtype> unlocked = [];
    bool isLoaded, isPlaying, isShowing;

    void IBegins.Begin()
    {
        // Here match is the event's data and hides the FishingData of the same name.
        Events.AddListener(EventType.Gameplay_FishingEnd, match => Check_achivementCompletion(Achivementtype.Catch_Fish, match));
        Events.AddListener(EventType.Player_UpdateData, _ => CheckOnLaunch());
        Events.AddListener(EventType.GameFullLoadComplete, _ =>
        {
            isPlaying = true;
            CheckOnLaunch();
        });
    }

    /// <summary>Tells that something has happened that counts.</summary>
    public Action<Achivementtype, EventData?> AchivementdataDelegate => Check_achivementCompletion;

    /// <summary>Reads what was counted so far. What has happened before is counted then: nothing is written over a state that nobody knows.</summary>
    public async Task LoadAchievementState()
    {
        if (statistics.StatsDict.Count == 0) await statistics.LoadPlayerStat();
        progress = statistics.GetStatObject(ProgressStat, progress);
        unlocked = [.. statistics.GetStatObject(UnlockedStat, new List<Achivementtype>())];
        isLoaded = true;
        if (!statistics.HasStatKey(ProgressStat)) Updateachievements();
        // isLoaded must be set by now: otherwise each call would add to this very list while the
        // loop walks it, which throws.
        foreach (var (type, data) in early) Check_achivementCompletion(type, data);
        early.Clear();
    }

    /// <summary>Unlocks what the player has earned by now. Somebody who has just begun has earned nothing.</summary>
    public void CheckOnLaunch()
    {
        if (!isLoaded || !isPlaying || session.PlayerData is { Level: 1, Xp: 0 }) return;
        var gear = session.PlayerData.Inventory.AllGear;
        if (tutorial.FtueFinished) Unlock(Achivementtype.Tutorial_Complete);
        if (FirstSpots == Destinations) Unlock(Achivementtype.Unlock_All_FirstSpot);
        if (gear.Exists(item => item.Rarity == Rarity.Legendary)) Unlock(Achivementtype.Recive_LegendaryGear);
        // These checks read the state and leave the counts alone, so they can be repeated after
        // every change.
        if (gear.Exists(item => item.Level >= TargetOf(Achivementtype.Any_Gear_Upgrade))) Unlock(Achivementtype.Any_Gear_Upgrade);
    }

    public void OpenView() => Open(() => new([.. Targets.Select(target => GetItem(target.Type))]) { OnClose = CloseView });

    /// <summary>
    /// Ids run from 0 to 4; for destination 3 the feature looked for is
    /// "FishingDestination.3_Spot.0".
    /// </summary>
    int FirstSpots => Enumerable.Range(0, Destinations).Count(id => session.PlayerData.UnlockedFeatures.Contains($"FishingDestination.{id}_Spot.0"));

    static int TargetOf(Achivementtype type) => Targets.First(target => target.Type == type).Target;

    void Check_achivementCompletion(Achivementtype type, EventData? data)
    {
        if (!isLoaded)
        {
            early.Add((type, data));
            return;
        }
        // Only a won match counts as a catch; an event without data is dropped as well.
        if (type == Achivementtype.Catch_Fish && data?.GetParam<EndGameStatus>(0) != EndGameStatus.Win) return;
        // The first parameter must be the word for legendary and the second a kind of gear other
        // than Consumable. Without data nothing is counted.
        if (type == Achivementtype.Recive_LegendaryGear
            && !(data?.GetParam(0, "") == $"{Rarity.Legendary}" && Enum.TryParse<GearType>(data.GetParam(1, ""), out var kind) && kind != GearType.Consumable)) return;
        var count = progress.Progress.Find(entry => entry.Type == type);
        if (count == null) progress.Progress.Add(count = new() { Type = type });
        count.Amount++;
        // Gear is judged by the number in the event: a first upgrade that reports 10 earns the
        // medal, ten that report 2 don't. The count goes up all the same.
        bool isEarned = type switch
        {
            Achivementtype.Any_Gear_Upgrade => data?.GetParam<int>(0) >= TargetOf(type),
            Achivementtype.Unlock_All_FirstSpot => FirstSpots == Destinations,
            _ => count.Amount >= TargetOf(type),
        };
        if (isEarned) Unlock(type);
        // The count has changed even if no medal was earned.
        Updateachievements();
    }

    void Unlock(Achivementtype type)
    {
        // The set is filled from the stored statistic, so a medal won in an earlier session isn't
        // announced again.
        if (!unlocked.Add(type)) return;
        Updateachievements();
        news.Enqueue(type);
        // A loop that is already running takes up the new entry itself; a second one would lay
        // banners over each other.
        if (!isShowing) Game.App.Run(ShowNews);
    }

    /// <summary>What can't be written now goes with the next change.</summary>
    void Updateachievements() => Game.App.Run(async () =>
    {
        try
        {
            // Both statistics are written whole, not as differences, which is why a later write
            // makes up for a failed one.
            await statistics.UpdatePlayerStat(new() { [ProgressStat] = WireJson.Write(progress), [UnlockedStat] = WireJson.Write(unlocked.ToList()) });
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            Game.Log.Warn($"The achievements aren't stored yet: {failure.Message}");
        }
    });

    async Task ShowNews()
    {
        isShowing = true;
        // The queue is asked again after each banner, so medals won meanwhile are shown too.
        while (news.TryDequeue(out var type))
        {
            await Wait.Until(() => match.EndGameStatus != EndGameStatus.Win); // a catch has its own moment, and its words where the medal would be
            var banner = new AchievementBanner { Data = GetItem(type) };
            Game.Stage.Show(banner);
            Sounds.PlayAudioClip(UISfxType.SND_SFX_REWARDS);
            await Wait.RealSeconds(SecondsShown);
            Game.Stage.Hide(banner);
            await Wait.RealSeconds(Pause);
        }
        isShowing = false;
    }

    AchievementItem GetItem(Achivementtype type)
    {
        // Gear shows the highest level owned. DefaultIfEmpty makes that 0 for a player without
        // gear, where Max alone would throw.
        var (amount, target) = type switch
        {
            Achivementtype.Any_Gear_Upgrade => (session.PlayerData.Inventory.AllGear.Select(gear => gear.Level).DefaultIfEmpty().Max(), TargetOf(type)),
            Achivementtype.Unlock_All_FirstSpot => (FirstSpots, Destinations),
            _ => (progress.Progress.Find(entry => entry.Type == type)?.Amount ?? 0, TargetOf(type)),
        };
        // Catch_Fish gives the keys ACH_CATCH_FISH and ACH_CATCH_FISH_DESC, while the picture's
        // path keeps the name as it is written.
        string term = $"ACH_{type}".ToUpperInvariant();
        return new($"{type}", term, term + "_DESC", Game.Art.Picture($"achievements/{type}"), amount, target, unlocked.Contains(type));
    }
}
