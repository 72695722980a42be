using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Home;

/// <summary>Which doors the main menu has now. In the lessons it grows with what the player knows.</summary>
public sealed class MainMenuDoors(
    Lazy<IReadOnlyList<IMainMenuDoor>> doors, ToggleableSystem features, FtueGeneralModule tutorial, FishingTripManager trip, ZKServerTime time)
{
    /// <summary>What can be switched off as a whole, with its door.</summary>
    static readonly Dictionary<MainMenuButton, FeatureType> Switches = new()
    {
        [MainMenuButton.Inventory] = FeatureType.Inventory, [MainMenuButton.Store] = FeatureType.Store, [MainMenuButton.Event] = FeatureType.Event,
    };

    /// <summary>What the offer button leads to; null while there is no offer, and no button.</summary>
    public OfferStateDto? Offer { get; set; }

    /// <summary>Those with a button of their own. The map has one only during a trip: without one, the play button leads there.</summary>
    public IReadOnlyList<MainMenuDoorData> Shown =>
    [
        .. from door in doors.Value
           where IsOpen(door) && door.Button != MainMenuButton.Cast && (door.Button != MainMenuButton.WorldMap || trip.IsOnTrip && tutorial.FtueFinished)
           select new MainMenuDoorData(door.Button, door.Badge, SecondsLeft(door), door.UntilText, door.OpensAt) { HasBetter = door.HasBetter },
    ];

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
