/*
 * Builds made-up game data for the hub, the lure and rod lists, the filter and a question. Lures
 * makes numbered lures from two tables, Gear puts them into a list with one selected, and
 * UselessLure and NoLure are altered copies of that; Rods and FewRods get their description from
 * RodInfo. The properties build their data anew at each read, while the readonly fields are made
 * once and shared. The alias settles which of two types the bare name Rarity means.
 */
using Kestro.Core;
using Kestro.Ui;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Gallery.Samples;

/// <summary>What the screens show in the gallery.</summary>
static partial class Sample
{
    /// <summary>
    /// Art.Fish looks for a thumbnail whose file name ends in this name without its spaces, and
    /// throws when there is none.
    /// </summary>
    static FishCardData Fish(string name, string note = "", FishState state = FishState.Caught, bool bad = false) =>
        new(name, Art.Fish(name), state) { Note = note, NoteIsBad = bad };

    /// <summary>With a store behind it.</summary>
    public static Purse Money => new([("coin", 128_450), ("platinum", 1_260), ("admission-tickets", 12)]) { OnBuy = () => { } };

    /// <summary>
    /// Seven digits in each amount. As in Money, the buy handler is set but empty, so calling it
    /// changes nothing.
    /// </summary>
    public static Purse Millions => new([("coin", 1_284_507), ("platinum", 1_034_960), ("admission-tickets", 1_000_012)]) { OnBuy = () => { } };

    /// <summary>
    /// FirstTrip is a changed copy of this: it takes Trip to be set and finds the DailyLogin and
    /// Inventory doors by their button, so dropping one of these alters or breaks that screen too.
    /// </summary>
    public static MainMenuViewData Hub => new("Marlow", 12, 768, 1_200, Art.Face("marlow"))
    {
        Money = Money,
        Trip = new("Reed Bay", "North Pier", "Casts: 03", IsUselessLureToSpot: true)
        {
            SpotInfo = SpotInfo, Score = new(1170, 2, IsTierReached: true, Goal: 1500), Casts = new(12, 3, HasJustCast: false),
        },
        Boxes = new(
        [
            new(0, GearboxSlotStatus.Ready) { Rarity = Rarity.Rare, GearboxSprite = Art.Box(2) },
            new(1, GearboxSlotStatus.Opening) { Rarity = Rarity.Legendary, GearboxSprite = Art.Box(3), RemainingTime = 5_040, PricePerMinute = 0.25 },
            new(2, GearboxSlotStatus.Locked) { GearboxSprite = Art.Box(1), RemainingTime = 10_800 }, new(3),
        ]),
        Doors =
        [
            new(MainMenuButton.DailyLogin, "!"), new(MainMenuButton.Journal, "2"), new(MainMenuButton.Inbox, "1"), new(MainMenuButton.Settings),
            new(MainMenuButton.Offer, "", 61_200), new(MainMenuButton.Event, "", 187_200, "LE_ENDS_IN"),
            new(MainMenuButton.SeasonLeaderboard, "", 1_036_800, "LE_ENDS_IN"),
            new(MainMenuButton.Store), new(MainMenuButton.Inventory, "4"), new(MainMenuButton.BattlePass), new(MainMenuButton.WorldMap),
        ],
    };

    /// <summary>The first trip has just begun, and a better rod waits in the tackle box.</summary>
    public static MainMenuViewData FirstTrip => Hub with
    {
        Player = "John Doe", Level = 2, Money = new([("coin", 640), ("platinum", 25), ("admission-tickets", 3)]) { OnBuy = () => { } },
        Boxes = new([new(0), new(1), new(2), new(3)]),
        Trip = Hub.Trip! with { IsUselessLureToSpot = false, Score = new(0, 1, IsTierReached: false, Goal: 430) { FirstPrize = new("coin", 160) } },
        Doors =
        [
            .. Hub.Doors.Select(door => door.Button == MainMenuButton.DailyLogin ? new(MainMenuButton.DailyLogin, "", 53_900, new("DL_NEXT_GIFT", "admission-tickets"))
                : door with { HasBetter = door.Button == MainMenuButton.Inventory }),
        ],
    };

    /// <summary>As a new player finds it, before the first trip.</summary>
    public static readonly MainMenuViewData NewHub = new("John Doe", 1, 0, 70, Art.Face("marlow"))
    {
        Money = [("coin", 500), ("platinum", 25), ("admission-tickets", 3)],
        Boxes = new([new(0), new(1), new(2), new(3)]),
        Doors =
        [
            new(MainMenuButton.Inventory), new(MainMenuButton.Event, "", 50_340, "LE_STARTS_IN", OpensAt: 4),
            new(MainMenuButton.SeasonLeaderboard, "", 1_036_800, "LE_ENDS_IN", OpensAt: 6),
        ],
    };

    /// <summary>
    /// The 3 casts and Reed Bay are written out to agree with the trip in Hub; change them
    /// together.
    /// </summary>
    public static readonly GenericPopupViewData Question = new(GenericPopupType.ConfirmWarning, "Finish trip?",
        "You have <b>3 casts</b> left at Reed Bay. Finish now and take the reward of <color=#F4692C><b>Tier 2</b></color>?")
    {
        PopupSprite = "sailboat", MainButtonText = "Finish", SecondaryButtonText = "Keep fishing",
    };

    /// <summary>
    /// A lure's place in this table plus one is the number of its picture: River Spoon is 1, Golden
    /// Koi 9. A row put in between shifts the names after it to other pictures.
    /// </summary>
    static readonly (string Name, Rarity Rarity)[] LureKinds =
    [
        ("River Spoon", Rarity.Common), ("Koi Spoon", Rarity.Rare), ("Brook Spinner", Rarity.Common), ("Peacock Spinner", Rarity.Epic),
        ("Berry Jig", Rarity.Common), ("Volcano Jig", Rarity.Epic), ("Perch Crank", Rarity.Common), ("Candy Crank", Rarity.Rare),
        ("Golden Koi", Rarity.Legendary), ("Garden Worm", Rarity.Common), ("Neon Worm", Rarity.Epic), ("Bubble Popper", Rarity.Rare),
        ("Galaxy Popper", Rarity.Epic), ("Pond Frog", Rarity.Rare), ("Frog Prince", Rarity.Legendary), ("Meadow Fly", Rarity.Common),
        ("Ruby Fly", Rarity.Rare), ("Moon Moth", Rarity.Legendary),
    ];

    /// <summary>The best first.</summary>
    static readonly int[] LureOrder = [9, 15, 18, 13, 4, 6, 11, 2, 8, 12, 14, 17, 1, 3, 5, 7, 10, 16];

    /// <summary>
    /// Makes the lures numbered first to first + count - 1, so calls whose ranges don't overlap
    /// share no id. The number settles the rest: 1 is art 15, Frog Prince, at level 1 + 7 % 19 = 8,
    /// and there are three of it. Levels stay within 1 to 19. Number 2 is equipped, 3 is new, 2 and
    /// 5 are favorites.
    /// </summary>
    public static IReadOnlyList<ItemData> Lures(int count, int first = 0) =>
    [
        .. Enumerable.Range(first, count).Select(i =>
        {
            // Starts over after the 18 entries, so lure18 has the name and picture of lure0 but
            // its own id and level.
            int art = LureOrder[i % LureOrder.Length];
            return new ItemData($"lure{i}", LureKinds[art - 1].Name, 1 + i * 7 % 19, LureKinds[art - 1].Rarity)
            {
                Picture = Art.Lure(art), Count = i % 4 == 1 ? 3 : 1, IsEquipped = i == 2, IsNew = i == 3, IsFavorite = i is 2 or 5,
            };
        }),
    ];

    /// <summary>
    /// Gives count usable lures and nine unusable ones, numbered on from count: for 7 these are
    /// lure0 to lure6 and lure7 to lure15. It needs a count of at least 2, because the second lure
    /// is the selected one.
    /// </summary>
    public static InventoryGearListViewData Gear(int count)
    {
        // ToList runs the query once, so the indexed reads below don't build the lures again.
        var usable = Lures(count).Select(item => item with { IsSelected = item.Id == "lure1" }).ToList();
        return new(usable, [.. Lures(9, count).Select(item => item with { IsUsable = false })], usable[1])
        {
            HasSpot = true, Info =
                LureInfo(usable[1], Fish("Yellow Perch", "24"), Fish("Smallmouth Bass", "18"), Fish("Black Crappie", "09"), Fish("White Bass", "06") with { IsElsewhere = true }),
        };
    }

    /// <summary>
    /// Name, rarity and level follow the lure; the three stats are the same whichever lure is
    /// given.
    /// </summary>
    public static InventoryGearInfoViewData LureInfo(ItemData lure, params FishCardData[] fish) => new(lure.Name, lure.Rarity)
    {
        Level = lure.Level, Fishes = fish,
        Stats = [new("heart-fill", "GA_ENDURANCE", 5, 1) { IsFilled = true }, new("waves-bold", "GA_RADIALWAVE", 14, 3), new("crosshair-bold", "GA_DIRECTIONALWAVE", 6, -1)],
    };

    public static InventoryGearListViewData UselessLure
    {
        get
        {
            // Kept in a variable, since a second call of Gear would build all its lures again.
            var data = Gear(7);
            return data with
            {
                Info = LureInfo(data.SelectedGear, Fish("Tarpon", "24") with { IsElsewhere = true },
                    Fish("Hogfish", "18") with { IsElsewhere = true }) with { IsUselessLure = true },
            };
        }
    }

    /// <summary>None of the player's lures is for this spot.</summary>
    public static InventoryGearListViewData NoLure => UselessLure with
    {
        AvailableGears = [], UnavailableGears = [.. UselessLure.AvailableGears.Take(3).Select(item => item with { IsUsable = false })], Kind = "Lures",
    };

    /// <summary>
    /// Core.Rarity is written out because the bare name means the other type here. The chosen
    /// family, YellowPerch, is among the three on offer.
    /// </summary>
    public static InventoryFilterViewData Filter => new(
        new() { LevelOrder = true, CurrentRarityFilter = [Core.Rarity.Epic, Core.Rarity.Legendary], CurrentFishFamilyFilter = [FishFamilyType.YellowPerch] },
        [(FishFamilyType.YellowPerch, Fish("Yellow Perch")), (FishFamilyType.BlackCrappie, Fish("Black Crappie")), (FishFamilyType.WhiteBass, Fish("White Bass"))]);

    /// <summary>
    /// GearScore is the sum of the three scores, 1,932 + 640 + 588 = 3,160, and has to be changed
    /// with them. Level 8 counts as the highest: Dragon Koi has reached it, Willow Stick at 3
    /// hasn't.
    /// </summary>
    public static InventoryGearInfoViewData RodInfo(ItemData rod) => new(rod.Name, rod.Rarity)
    {
        Level = rod.Level, IsMaxLevel = rod.Level == 8,
        Stats =
        [
            new("barbell-fill", "GA_STRENGTH", 1_840, 620), new("gauge-fill", "GA_SPEED", 28, -4), new("shield-fill", "GA_GRIP", 36, 12),
            new("arrows-clockwise-bold", "GA_RECOVERY", 28, 0),
        ],
        Scores = [new("tackle-fishing-pole", 1_932, true), new("tackle-film-spool", 640, false), new("tackle-rope-coil", 588, false)], GearScore = 3_160,
    };

    /// <summary>A beginner's.</summary>
    public static InventoryGearListViewData FewRods
    {
        get
        {
            // Willow Stick, still equipped as in Rods and now selected too.
            var rod = Rods.AvailableGears[0] with { IsSelected = true };
            return new([rod], [], rod) { Info = RodInfo(rod) };
        }
    }

    public static InventoryGearListViewData Rods
    {
        get
        {
            ItemData Rod(int art, string name, Rarity rarity, int level) => new($"rod{art}", name, level, rarity) { Picture = Art.Gear("rod", art) };
            // Selected though not usable, so it belongs in the second list. Its level 8 makes
            // RodInfo report the maximum, in step with IsMaxLevel below.
            var best = Rod(8, "Dragon Koi", Rarity.Legendary, 8) with { IsSelected = true, IsUsable = false };
            return new([Rod(1, "Willow Stick", Rarity.Common, 3) with { IsEquipped = true }, Rod(4, "River Runner", Rarity.Rare, 2)],
                [best, Rod(7, "Abyss Boat Rod", Rarity.Epic, 5) with { IsUsable = false }], best)
            {
                RequiredLevel = 14, HasSpot = true, IsMaxLevel = true,
                Info = RodInfo(best),
            };
        }
    }
}
