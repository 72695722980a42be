using Kestro.Ui;

namespace Kestro.Gallery.Samples;

static partial class Sample
{
    static readonly Reward[] PassRewards =
    [
        new("coin", 500, Rarity.Common, "Coins"), new("lure", 3, Rarity.Rare, "Candy Crank") { Picture = Art.Lure(8) },
        new("gem-stone", 20, Rarity.Rare, "Gems"), new("toolbox", 1, Rarity.Common, "Tackle Box") { Picture = Art.Box(1) },
        new("outfit", 1, Rarity.Epic, "Polar parka") { Picture = Art.Gear("outfit", 7) }, new("coin", 1_500, Rarity.Common, "Coins"),
        new("magnet", 2, Rarity.Rare, "Fish magnet"), new("rod", 1, Rarity.Epic, "Storm Caller") { Picture = Art.Gear("rod", 6) },
        new("gem-stone", 50, Rarity.Rare, "Gems"), new("toolbox", 1, Rarity.Legendary, "Tide Vault") { Picture = Art.Box(3) },
    ];

    static PassLevel Level(int number)
    {
        bool free = number % 3 != 2;
        return new PassLevel(number, PassRewards[(number - 1) % PassRewards.Length], free,
            number < 4 ? PassState.Collected : number < 8 ? PassState.Ready : PassState.Ahead,
            number < 8 ? 1 : number == 8 ? 0.6f : 0) { IsLocked = !free };
    }

    public static readonly SeasonPassData Pass = new("Coral Tide", Scenery.Lake(520, 200, "dusk"), Art.Person("captain-large"), 1_036_800, 7, 640,
        1_000)
    {
        Levels = [.. Enumerable.Range(1, 30).Select(Level)], Coins = 128_450, Gems = 1_260,
    };

    public static readonly GearBoxData GearBox = new("Tide Vault", Art.Box(3, open: true),
    [
        new("Lures",
        [
            new("lure", 1, Rarity.Legendary, "Golden Koi") { Picture = Art.Lure(9) },
            new("lure", 3, Rarity.Rare, "Candy Crank") { Picture = Art.Lure(8) },
            new("lure", 2, Rarity.Common, "Berry Jig") { Picture = Art.Lure(5) },
            new("lure", 4, Rarity.Common, "River Spoon") { Picture = Art.Lure(1) },
        ]),
        new("Rods and reels", [new("reel", 1, Rarity.Epic, "Storm Coil") { Picture = Art.Gear("reel", 6) },
            new("rod", 1, Rarity.Rare, "Coral Caster") { Picture = Art.Gear("rod", 5) }]),
        new("Boosts", [new("magnet", 2, Rarity.Rare, "Fish magnet")]),
        new("Money", [new("coin", 900, Rarity.Common, "Coins"), new("admission-tickets", 2, Rarity.Common, "Tickets")]),
    ]);
}
