/*
 * Builds the data for the map and spot screens from the game's content folder instead of invented
 * values. Content and texts are read once, on first use, and shared by all that follows. Place
 * turns a catalogue entry into a destination; Map calls it through OnMap for five places, while
 * Spots takes a finished destination and adds cards, offer and pictures. The lure defined here
 * decides the power figures on the fish cards in both.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Gallery.Samples;

/// <summary>The game's own places and texts, so that a picture shows what players will see.</summary>
static partial class Sample
{
    /// <summary>
    /// Loaded at the first read of Value. A failed load is remembered too: later reads throw the
    /// same exception and don't try again.
    /// </summary>
    static readonly Lazy<GameContent> Content = new(() => GameContent.Load(Assets.FolderAbove("content")));

    /// <summary>
    /// Skips the heading row, then takes the first column as key and the fourth as text. A key that
    /// occurs twice makes ToDictionary throw.
    /// </summary>
    static readonly Lazy<Dictionary<string, string>> Texts = new(() =>
        Csv.Read(File.ReadAllText(Path.Combine(Assets.FolderAbove("content"), "terms.csv"))).Skip(1).ToDictionary(row => row.Cells[0], row => row.Cells[3]));

    /// <summary>
    /// An unknown key comes back as it is, so a missing text shows up on the picture instead of
    /// stopping it.
    /// </summary>
    public static string Terms(string key) => Texts.Value.GetValueOrDefault(key, key);

    /// <summary>Good for perch and bass, and nothing for others.</summary>
    public static readonly Lure Lure = new()
    {
        ArtID = 13, Rarity = Core.Rarity.Epic, FishFamilies = ["Smallmouth Bass", "Yellow Perch", "Snook"],
        Stats = new()
        {
            PowerByFishFamily = new()
            {
                ["smallmouthbass"] = Power(24), ["yellowperch"] = Power(18), ["walleye"] = Power(9),
                ["snook"] = Power(21), ["channelcatfish"] = Power(7),
            },
        },
    };

    static LurePower Power(float radial) => new() { Radial = radial };

    /// <summary>
    /// Gear score, position, alignment and spots come from the catalogue, but the status is the
    /// caller's alone. Time and weather are fixed at day and clear.
    /// </summary>
    public static DestinationMapDto Place(string id, DestinationStatusType status = DestinationStatusType.Open)
    {
        var content = Content.Value.Catalogue.Get<FishingDestinationContent>(ContentIdFinder.FishingDestination(id));
        return new()
        {
            DestinationID = id, RecommendedGear = content.RecommendedGearScore, Position = content.WorldMapPosition, Alignment = content.WorldMapAlignment,
            FishingSpots = content.Spots, TimeOfDay = TimeOfDay.Day, WeatherCondition = WeatherCondition.Clear, DestinationStatusType = status,
        };
    }

    static SKImage FamilyPicture(FishFamilyType family) => Art.Fish(family.ToString());

    /// <param name="resting">the digits of all places that rest</param>
    public static WorldMapViewData Map(string current, string? trip, string? resting)
    {
        string[] ids = ["0", "1", "2", "3", "4"];
        // The first match wins: the trip's place, then resting places, then the locked ones. Place
        // 0 is locked even when it is current, place 1 only when it isn't. With current "2", no
        // trip and resting "34", places 0 and 1 are locked, 2 is open, 3 and 4 are closed.
        DestinationStatusType StatusOf(string id) => id == trip ? DestinationStatusType.Fishing : resting?.Contains(id) == true ? DestinationStatusType.Closed
            : id == "0" || id == "1" && id != current ? DestinationStatusType.Locked : DestinationStatusType.Open;
        return new(Art.Get("places/world-map.jpg"), [.. ids.Select(id => OnMap(id, StatusOf(id)))], Array.IndexOf(ids, current), 3_840)
        {
            Money = Money,
        };
    }

    static MapDestination OnMap(string id, DestinationStatusType status)
    {
        var place = Place(id, status);
        // Every spot needs at least two FishChance entries, because the families are read from the
        // second. Distinct gives each family one card however many spots have it. A power of 24 is
        // noted as "24", a power of 0 as "X" and marked bad.
        return MapDestination.Of(place, Art.Get($"places/cards/{id}.jpg")) with
        {
            ReopensIn = status == DestinationStatusType.Closed ? 2_500 : 0, Cooldown = 0.7f, HasLiveEvent = id == "3",
            Fishes =
            [
                .. from family in place.FishingSpots.SelectMany(spot => spot.FishChance[1].FishFrequency).Select(fish => fish.FishFamilyId).Distinct()
                   let power = SpotCards.PowerOver(family, Lure)
                   select new FishCardData(Terms(family.ToString()), FamilyPicture(family)) { Note = power > 0 ? $"{power}" : "X", NoteIsBad = power == 0 },
            ],
        };
    }

    /// <summary>
    /// Built anew at each read. The -1 matches no spot index, so none is locked.
    /// </summary>
    static MenuSpotInfoData SpotInfo =>
        new(TimeOfDay.Dusk, WeatherCondition.Cloudy, Spots(Place("2", DestinationStatusType.Fishing), 1, TimeOfDay.Dusk, 0, -1).Spot);

    /// <summary>
    /// The locked parameter is the index of the one spot to leave out, or -1 for none.
    /// </summary>
    public static FishingSpotSelectorViewData Spots(DestinationMapDto place, int spot, TimeOfDay time, int tickets, int locked)
    {
        string id = place.DestinationID;
        // Only indices 0 to 2 can get into this list. For place "2" with spot 1 locked it holds
        // FishingDestination.2_Spot.0 and FishingDestination.2_Spot.2.
        var unlocked = Enumerable.Range(0, 3).Where(index => index != locked).Select(index => $"FishingDestination.{id}_Spot.{index}").ToList();
        // The offer gets a running trip only if this very place has the status Fishing; otherwise
        // it gets null.
        var trip = place.DestinationStatusType == DestinationStatusType.Fishing ? new DestinationStatusDto { DestinationId = id } : null;
        return new(place, [.. Enumerable.Range(0, place.FishingSpots.Count).Select(Card)], spot,
            TravelOffer.For(place, spot, time, WeatherCondition.Clear, tickets, trip))
        {
            SelectedTimeOfDay = time, SelectedWeatherCondition = WeatherCondition.Clear, Tickets = tickets, Money =
            [
                ("coin", 1_840), ("platinum", 25), ("admission-tickets", tickets),
            ],
            DestinationPicture = Art.Get($"places/cards/{id}.jpg"), ReopensIn = 2_500, SpotGearData = new(Art.Lure(Lure.ArtID), Ui.Rarity.Epic, 3),
        };

        SpotInfoCardData Card(int index)
        {
            var card = SpotCards.Of(id, place.FishingSpots, index, time, WeatherCondition.Clear, Lure, unlocked);
            // SpotCards works out the card's contents; the pictures of the spot and its fish are
            // put into copies afterwards.
            return card with
            {
                Picture = Art.Get($"places/cards/{id}-{index}.jpg"),
                FishCards = [.. card.FishCards.Select(fish => fish with { Picture = FamilyPicture(fish.FishFamilyType) })],
            };
        }
    }
}
