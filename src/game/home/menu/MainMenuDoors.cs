using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Home;

/// <summary>Which doors the main menu has now. In the lessons it grows with what the player knows.</summary>
public sealed class MainMenuDoors(
    Lazy<IReadOnlyList<IMainMenuDoor>> doors, ToggleableSystem features, FtueGeneralModule tutorial, FishingTripManager trip, ZKServerTime time, SessionData session)
{
    /// <summary>What can be switched off as a whole, with its door.</summary>
    static readonly Dictionary<MainMenuButton, FeatureType> Switches = new()
    {
        [MainMenuButton.Inventory] = FeatureType.Inventory, [MainMenuButton.Store] = FeatureType.Store, [MainMenuButton.Event] = FeatureType.Event,
    };

    /// <summary>What comes with the lessons' section of that name: a newcomer gets one button after the other. From a level on everybody has it.</summary>
    static readonly Dictionary<MainMenuButton, (string Section, int Level)> Later = new()
    {
        [MainMenuButton.BattlePass] = (TutorialScript.TourDoor, 3), [MainMenuButton.Journal] = (TutorialScript.JournalDoor, 3),
        [MainMenuButton.Inbox] = (TutorialScript.InboxDoor, 3),
        [MainMenuButton.Film] = (TutorialScript.TourDoor, 3), [MainMenuButton.Event] = (TutorialScript.EventDoor, 3),
        [MainMenuButton.SeasonLeaderboard] = (TutorialScript.SeasonDoor, 5),
    };

    HashSet<MainMenuButton>? seen;

    /// <summary>What the offer button leads to; null while there is no offer, and no button.</summary>
    public OfferStateDto? Offer { get; set; }

    /// <summary>
    /// Those with a button of their own; one that the player hasn't seen before is new. The map has one only during a trip: without one, the play button leads
    /// there.
    /// </summary>
    public IReadOnlyList<MainMenuDoorData> Show()
    {
        List<MainMenuDoorData> shown =
        [
            .. from door in doors.Value
               where IsOpen(door) && HasCome(door.Button) && door.Button != MainMenuButton.Cast
                   && (door.Button != MainMenuButton.WorldMap || trip.IsOnTrip && tutorial.FtueFinished)
               select new MainMenuDoorData(door.Button, door.Badge, SecondsLeft(door), door.UntilText, door.OpensAt)
               {
                   HasBetter = door.HasBetter, IsNew = seen?.Contains(door.Button) == false, Gain = door.TakeGain(),
               },
        ];
        (seen ??= []).UnionWith(shown.Select(door => door.Button));
        return shown;
    }

    bool HasCome(MainMenuButton button) => !Later.TryGetValue(button, out var comes) || session.PlayerData.Level >= comes.Level || tutorial.HasBrought(comes.Section);

    /// <summary>Null while nothing is behind the button.</summary>
    public IMainMenuDoor? Find(MainMenuButton button) => doors.Value.FirstOrDefault(door => door.Button == button && IsOpen(door));

    bool IsKnown(MainMenuButton button) => tutorial.FtueFinished
        || button is MainMenuButton.Cast or MainMenuButton.WorldMap or MainMenuButton.Settings || button == MainMenuButton.Inventory && tutorial.RaceSectionComplete;

    bool IsOpen(IMainMenuDoor door) => door.IsOpen && IsKnown(door.Button) && (!Switches.TryGetValue(door.Button, out var feature) || features.GetFeature(feature))
        && (door.Button != MainMenuButton.Offer || Offer is { IsActive: true });

    double SecondsLeft(IMainMenuDoor door) => door switch
    {
        { Button: MainMenuButton.Offer } => Offer!.GetRemainingTime(time.ServerTimeInSeconds),
        { Until: { } moment } => Math.Max(0, (moment - time.ServerTimeNow).TotalSeconds),
        _ => 0,
    };
}
