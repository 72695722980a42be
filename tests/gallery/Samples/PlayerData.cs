/*
 * Builds the data for what the player owns and is: gear sets, upgrading, the bag of helpers, the
 * profile, the looks and a new level. Small makers such as Gear, Helper, Look and Choice turn a
 * kind and a number into an item with its picture. The readonly fields are filled in the order
 * they are written, so AllSets has to stay above Profile, Materials above Enhance and Admiral
 * above Looks.
 */
using Kestro.Ui;

namespace Kestro.Gallery.Samples;

static partial class Sample
{
    /// <summary>
    /// Kind and number make both the id and the picture: "rod" and 8 give rod8. The overload that
    /// takes only a count builds the lure list instead.
    /// </summary>
    static ItemData Gear(string kind, int art, string name, Rarity rarity, int level) => new($"{kind}{art}", name, level, rarity)
    {
        Picture = Art.Gear(kind, art),
    };

    /// <summary>
    /// Needs the lure tables filled when it runs, as it calls Lures. The first set takes lure3,
    /// which Lures marks as new, so the mark is removed; the second takes lure0, Golden Koi.
    /// </summary>
    static readonly GearSet[] AllSets =
    [
        new(Gear("rod", 8, "Dragon Koi", Rarity.Legendary, 8), Gear("reel", 5, "Red Breaker", Rarity.Rare, 11),
            Gear("line", 3, "Ember Braid", Rarity.Epic, 6), Lures(1, 3)[0] with { IsNew = false })
        {
            Fish = [Fish("Peacock Bass", "24"), Fish("Yellow Perch", "18"), Fish("Smallmouth Bass", "9", FishState.Seen), Fish("Hogfish", "6"),
                Fish("Pacu", "", FishState.Unknown)],
        },
        new(Gear("rod", 7, "Abyss Boat Rod", Rarity.Epic, 5), Gear("reel", 7, "Abyss Drum", Rarity.Epic, 4),
            Gear("line", 4, "Moon Thread", Rarity.Legendary, 2), Lures(1, 0)[0])
        {
            Fish = [Fish("White Shark", "12", FishState.Seen), Fish("Tarpon", "21"), Fish("Scorpionfish", "16"), Fish("Red Drum", "14")],
        },
    ];

    /// <summary>
    /// One more set is counted than exists, 3 for two. Index 2 therefore finds no gear,
    /// ElementAtOrDefault gives null instead of throwing, and the name falls to "Set #3".
    /// </summary>
    public static InventoryDashboardViewData Sets(int shown) => new(shown, AllSets.Length + 1, AllSets.ElementAtOrDefault(shown))
    {
        IsEquipped = shown == 1, NameOfSet = shown switch { 0 => "Pond hunter", 1 => "Deep sea", _ => "Set #3" }, PriceOfSet = new("coin", 200), HasSpot = true,
        LureStats = [new("heart-fill", "GA_ENDURANCE", 5, 0) { IsFilled = true }, new("waves-bold", "GA_RADIALWAVE", 12, 0), new("crosshair-bold", "GA_DIRECTIONALWAVE", 4, 0)],
        Totals = [new("barbell-fill", "GA_STRENGTH", 1842, 0), new("gauge-fill", "GA_SPEED", 28, 0), new("shield-fill", "GA_GRIP", 36, 0),
            new("lightning-fill", "GA_RECOVERY", 28, 0), new("star-fill", "IV_SET_SCORE", 1934, 0)],
    };

    /// <summary>
    /// Lures 6 to 19, so Materials[1] is lure7, Koi Spoon, and Materials[4] is lure10, Pond Frog.
    /// The last two repeat the names of lure0 and lure1 under their own ids.
    /// </summary>
    static readonly IReadOnlyList<ItemData> Materials = [.. Lures(14, 6)
        .Select(item => item with { IsNew = false, IsFavorite = false, IsEquipped = false })];

    /// <summary>
    /// The rod is at level 8, and the 9 in the description and the one after it are the level it
    /// would reach.
    /// </summary>
    public static readonly InventoryUpgradeViewData Enhance = new(Gear("rod", 8, "Dragon Koi", Rarity.Legendary, 8), new("ID_Rod_DragonKoi", Rarity.Legendary)
    {
        Level = 9,
        Stats = [new("barbell-fill", "GA_STRENGTH", 42, 4), new("gauge-fill", "GA_SPEED", 28, 0), new("shield-fill", "GA_GRIP", 36, 2),
            new("lightning-fill", "GA_RECOVERY", 28, 3)],
    }, 9)
    {
        // The new points, 1,860, pass the goal of 1,800 by 60, which fits IsUpgrading.
        Points = 1_340, NewPoints = 1_860, From = 1_280, Goal = 1_800, IsUpgrading = true,
        Chosen = [Materials[1], Materials[4], null, null], Slot = 2, Cost = 2_200, Money = [("coin", 128_450), ("platinum", 1_260)],
        Materials = [.. Materials.Select((item, i) => item with { IsSelected = i is 1 or 4 })], Warning = new("IUV_MELTS_DEAR", (Term)"IUV_IMPROVED", Materials[4].Name),
    };

    /// <summary>
    /// The name is the id and also the end of the term key: CorkGuard reads
    /// ID_Consumable_CorkGuard.
    /// </summary>
    static ItemData Helper(int art, string name, Rarity rarity, int count) => new(name, Terms("ID_Consumable_" + name), 0, rarity)
    {
        Picture = Art.Get($"helpers/{art}.png"), Count = count,
    };

    public static InventoryConsumablesViewData Bag
    {
        get
        {
            // Held in variables because each is used twice: guard and snack in the list and in the
            // slots, story in the list and as the selected one. What is equipped here must be what
            // fills the slots.
            ItemData guard = Helper(3, "BlowfishGuard", Rarity.Epic, 3) with { IsEquipped = true },
                snack = Helper(8, "RocketSnack", Rarity.Legendary, 1) with { IsEquipped = true },
                story = Helper(10, "CaptainStory", Rarity.Rare, 4) with { IsSelected = true };
            return new([guard, snack, story, Helper(1, "CorkGuard", Rarity.Common, 12), Helper(6, "MinnowSnack", Rarity.Rare, 2) with { IsNew = true }],
                [new(guard), new(snack), new(null), new(null, IsLocked: true), new(null, IsLocked: true), new(null, IsLocked: true)])
            {
                SelectedConsumable = story, Effect = new("CE_DOUBLEXP", 3), HasSpot = true,
            };
        }
    }

    /// <summary>
    /// The worn gear is that of the first set, so a change there shows in the profile too.
    /// </summary>
    public static readonly ProfileData Profile = new("Marlow", "48 201 977", 12, 2_100, 3_400)
    {
        NextLevel = new("LU_NEXT", 13, "Bridge Shadows"),
        Records =
        [
            new("PP_BEST_SCORE", "Hogfish", Art.Fish("Hogfish"), Rarity.Legendary, "3,480"),
            new("PP_BEST_TIME", "Green Sunfish", Art.Fish("Green Sunfish"), Rarity.Common, "00'22"),
            new("PP_BEST_WEIGHT", "Tarpon", Art.Fish("Tarpon"), Rarity.Rare, "38.2 kg"),
        ],
        FavoritePlace = "Reed Bay", FavoritePicture = Scenery.Lake(300, 220), Trips = 34,
        EquippedGear = [AllSets[0].Rod, AllSets[0].Reel, AllSets[0].Lure, AllSets[0].Line],
    };

    static ItemData Look(string kind, int art, string name, Rarity rarity, bool isOwned = true) =>
        new($"{kind}{art}", name, 0, rarity) { Picture = Art.Gear(kind, art), IsLocked = !isOwned };

    /// <summary>
    /// Here kind is the folder's name, in the plural: "skins" and 1 give the id skins1 and
    /// angler/thumbs/skins/1.png.
    /// </summary>
    static CustomizeSlotViewData Choice(string kind, int number) => new($"{kind}{number}", number, Core.Rarity.None, Art.Get($"angler/thumbs/{kind}/{number}.png"));

    /// <summary>
    /// Choice loads its own picture first, so each build needs two files, one in builds and one
    /// named build-marlow.
    /// </summary>
    static CustomizeSlotViewData Build(int number) => Choice("builds", number) with { SlotIcon = Art.Get($"build-marlow-{number}.png") };

    /// <summary>
    /// One item for both the list and the selection in Looks, so the two can't differ.
    /// </summary>
    static readonly ItemData Admiral = Look("outfit", 8, "Admiral", Rarity.Legendary) with { IsSelected = true };

    public static readonly LooksData Looks = new("outfit",
    [
        Look("outfit", 5, "Pocket vest", Rarity.Rare) with { IsEquipped = true }, Admiral, Look("outfit", 1, "First shirt", Rarity.Common),
        Look("outfit", 4, "Sailor", Rarity.Rare),
        Look("outfit", 7, "Polar parka", Rarity.Epic, false), Look("outfit", 3, "Rain jacket", Rarity.Common, false),
        Look("outfit", 6, "Waders", Rarity.Rare, false), Look("outfit", 2, "Beach shirt", Rarity.Common, false),
    ], Admiral)
    {
        // Build and Skin name their choice by the id that Choice makes, kind and number together,
        // so they must match an entry in the lists.
        Builds = [Build(0), Build(1)], Build = "builds0", Skins = [Choice("skins", 0), Choice("skins", 1), Choice("skins", 2)], Skin = "skins1",
    };

    /// <summary>
    /// Level 13 is the one after the 12 in Profile.
    /// </summary>
    public static readonly LevelUpViewData LevelUp = new(13,
        [new("coin", 2_500, Rarity.Common, "Coins"), new("platinum", 25, Rarity.Rare, "Platinum"),
            new("tackle-box", 1, Rarity.Rare, "Captain's Chest") { Picture = Art.Box(2) }])
    {
        // A function, not a finished element: this data is shared, and each call makes a new
        // figure, while Art keeps the picture.
        Figure = () => new AvatarStage(new Image(Art.Person("win-marlow")) { Margin = new(0, 50, 0, 22) }),
        Unlocks = [new("LU_NEW_PLACE", "Palm Lagoon", ["Sunset Reef", "Wreck Point"]) { Picture = Scenery.Lake(400, 300, "dusk") }],
    };
}
