using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Travel;

/// <param name="At">its place on the map's picture, as a fraction of its size</param>
/// <param name="Label">the side of the pin on which the name stands</param>
public sealed record MapDestination(string Id, Term Name, SKPoint At, Alignment Label, DestinationStatusType Status)
{
    public SKImage? Picture { get; init; }
    public int RecommendedGear { get; init; }
    public IReadOnlyList<FishCardData> Fishes { get; init; } = [];
    public double ReopensIn { get; init; }
    /// <summary>How much of its rest is still to come, from 1 to 0.</summary>
    public float Cooldown { get; init; }
    /// <summary>Why nobody can go there yet.</summary>
    public Term? LockText { get; init; }
    public bool HasLiveEvent { get; init; }
    public bool CanFish => Status is DestinationStatusType.Open or DestinationStatusType.Fishing;

    public static MapDestination Of(DestinationMapDto place, SKImage picture) => new(
        place.DestinationID, LocalizationTexts.GetDestinationName(place.DestinationID),
        new(place.Position.X / FullSize.Width, 1 - place.Position.Y / FullSize.Height), place.Alignment, place.DestinationStatusType)
    {
        Picture = picture, RecommendedGear = (int)place.RecommendedGear,
        LockText = place.FishingSpots is [var first, ..] ? new(first.LockTextBase, [.. first.TextVariables]) : null,
    };

    /// <summary>In what destinations tell their places, from the lower left corner.</summary>
    static readonly SKSize FullSize = new(8120, 5000);
}

/// <param name="CurrentDestination">the position of the chosen one</param>
/// <param name="PlayerPower">the gear score</param>
public sealed record WorldMapViewData(SKImage Map, IReadOnlyList<MapDestination> Destinations, int CurrentDestination, int PlayerPower)
{
    public Purse Money { get; init; } = Purse.Empty;

    public MapDestination Current => Destinations[CurrentDestination];

    /// <summary>Where the player's trip is, if that keeps him from the chosen destination: it has to end first.</summary>
    public MapDestination? TripElsewhere => Current.Status is DestinationStatusType.Fishing or DestinationStatusType.Locked ? null
        : Destinations.FirstOrDefault(place => place.Status == DestinationStatusType.Fishing);

    /// <summary>
    /// The position of the place to which the player is led from one where he can't fish: that of his trip, or else the nearest open one, or else the one that opens
    /// first. -1 if he is where he should be, or if there is none.
    /// </summary>
    public int NextWater
    {
        get
        {
            if (Current.CanFish) return -1;
            var next = Destinations.Where(place => place.Status != DestinationStatusType.Locked)
                .OrderByDescending(place => place.Status == DestinationStatusType.Fishing).ThenByDescending(place => place.CanFish)
                .ThenBy(place => place.CanFish ? SKPoint.Distance(place.At, Current.At) : place.ReopensIn).FirstOrDefault();
            return next == null || next == Current ? -1 : Destinations.Index().First(place => place.Item == next).Index;
        }
    }

    public Term SideButtonText => Current.Status switch
    {
        DestinationStatusType.Fishing => "WMV_CONTINUE_TRIP",
        DestinationStatusType.Locked => Current.LockText ?? "WMV_DESTINATION_LOCKED",
        _ => "WMV_ENTER_SPOT",
    };

    public bool SideButtonEnabled => Current.Status != DestinationStatusType.Locked && TripElsewhere == null;
}
