using Kestro.Backend;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Home;

/// <summary>
/// Greets the player in the main menu: tells the server that he is here today, then shows one popup after the other. The menu is free when those that
/// concern him most are done, or have failed: none of them can keep him from fishing.
/// </summary>
public sealed class LaunchSequence(
    DailyVisit visit, SessionData session, IEventSystem events, IEnumerable<ILaunchPopup> popups, IBackendHost host, FishingTripManager trip,
    GearBoxManager boxes, FtueGeneralModule tutorial, Winnings winnings, LessonRecords records) : IBegins
{
    readonly IReadOnlyList<ILaunchPopup> popups = [.. popups.OrderBy(popup => popup.Turn)];

    bool isGameFullLoadComplete;

    /// <summary>The player's own day: with a new one he is greeted again.</summary>
    public DateTime Today => visit.Today;

    void IBegins.Begin() => events.AddListener(EventType.GameFullLoadComplete, _ => isGameFullLoadComplete = true);

    public async Task CheckLaunchPopups(MainMenuViewController menu)
    {
        await Wait.Until(() => isGameFullLoadComplete);
        if (!tutorial.FtueFinished)
        {
            await CelebrateInLessons(menu); // apart from new levels, lessons greet in their own way
            await Try("What the lessons have brought", records.RefreshDataOnFTUEFinish);
        }
        await Try("The daily login", visit.Tell);
        await Wait.Until(() => !trip.HasUnseenEnd && !boxes.HaveNewGearBox); // a trip's end comes first, and its box has to land
        foreach (var popup in popups.Where(popup => popup.Turn < LaunchPopup.Name)) await Show(popup, menu);
        if (session.PlayerData.UnlockedFeatures.Contains(nameof(UnlockableFeatureType.LiveEvent)))
            events.Dispatch(EventType.TutorialChangeName); // who takes part in events shall have a name
        foreach (var popup in popups.Where(popup => popup.Turn >= LaunchPopup.Name)) await Show(popup, menu);
    }

    public bool HasNews => popups.Any(popup => popup.HasNews);

    public async Task ShowNews(MainMenuViewController menu)
    {
        foreach (var popup in popups.Where(popup => popup.HasNews)) await Show(popup, menu);
    }

    /// <summary>Ends with the lessons.</summary>
    async Task CelebrateInLessons(MainMenuViewController menu)
    {
        while (true)
        {
            await Wait.Until(() => tutorial.FtueFinished || HasNews && menu.IsCalm);
            if (tutorial.FtueFinished) return;
            await ShowNews(menu);
            await Wait.Frame(); // a celebration that fails is tried again, but doesn't hold up the game
        }
    }

    /// <summary>When a popup has led the player elsewhere, the others wait for him in the menu.</summary>
    async Task Show(ILaunchPopup popup, MainMenuViewController menu)
    {
        await Wait.Until(() => winnings.HaveLanded); // or coins would fly over it, to a purse that it covers
        if (menu.IsViewOpen()) await Try($"{popup.Turn}", () => popup.Show(menu));
    }

    async Task Try(string what, Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.LogError($"{what} is passed over", failure);
        }
    }
}
