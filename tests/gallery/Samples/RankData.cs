using Kestro.Ui;

namespace Kestro.Gallery.Samples;

static partial class Sample
{
    static readonly (string Name, string Face)[] Anglers =
    [
        ("Pearl", "admiral"), ("Old Finn", "captain"), ("Skipper Lou", "sailor"), ("Ines", "ginger"), ("Bo", "parka"), ("Sunny", "beach"),
        ("Kofi", "curls"), ("Milo", "rain"), ("Tara", "tousled"),
    ];

    public static IReadOnlyList<RankData> Ranks(int ownRank) =>
    [
        .. Enumerable.Range(1, 24).Select(rank =>
        {
            var (name, face) = rank == ownRank ? ("Marlow", "marlow") : Anglers[(rank - 1) % Anglers.Length];
            return new RankData(rank, name, 48_200 - rank * 1_730 - rank * rank * 3)
            {
                Face = Art.Face(face), IsPlayer = rank == ownRank, Change = rank == ownRank ? 4 : 0,
                Rewards = rank <= 3 ? [new("toolbox", 1, Rarity.Legendary) { Picture = Art.Box(3) }] : rank <= 10
                    ? [new("gem-stone", 50, Rarity.Rare)] : [],
            };
        }),
    ];

    public static readonly LiveEventData Event = new("Perch Rush", "Reed Bay", "North Pier", Scenery.Lake(520, 260), 187_200, 27_008)
    {
        Milestones =
        [
            new(2_000, new("coin", 500), MilestoneState.Collected), new(8_000, new("gem-stone", 10, Rarity.Rare), MilestoneState.Collected),
            new(20_000, new("lure", 3, Rarity.Epic) { Picture = Art.Lure(11) }, MilestoneState.Ready),
            new(40_000, new("toolbox", 1, Rarity.Rare) { Picture = Art.Box(2) }, MilestoneState.Locked),
            new(70_000, new("gem-stone", 60, Rarity.Rare), MilestoneState.Locked),
            new(120_000, new("head", 1, Rarity.Legendary) { Picture = Art.Gear("head", 10) }, MilestoneState.Locked),
        ],
        Ranks = Ranks(12), Double = new("Peacock Bass", Art.Fish("Peacock Bass"), HasStarted: true, 11_400),
    };

    public static readonly SeasonRanksData SeasonRanks = new("Summer Tour", SeasonState.Running, 1_036_800,
        ["Reed Bay 1", "Reed Bay 2", "Green Cove 1", "Green Cove 2", "Palm Lagoon 1", "Frost Sound 1"], 1) { Ranks = Ranks(7),
            Picture = Scenery.Lake(520, 340, "dawn") };

    public static readonly IReadOnlyList<Prize> Prizes =
    [
        new(1, 1, [new("toolbox", 3, Rarity.Legendary) { Picture = Art.Box(3) }, new("gem-stone", 500, Rarity.Rare), new("coin", 50_000)]),
        new(2, 2, [new("toolbox", 2, Rarity.Legendary) { Picture = Art.Box(3) }, new("gem-stone", 300, Rarity.Rare), new("coin", 30_000)]),
        new(3, 3, [new("toolbox", 1, Rarity.Legendary) { Picture = Art.Box(3) }, new("gem-stone", 200, Rarity.Rare), new("coin", 20_000)]),
        new(4, 10, [new("toolbox", 1, Rarity.Rare) { Picture = Art.Box(2) }, new("gem-stone", 50, Rarity.Rare)]),
        new(11, 50, [new("toolbox", 1, Rarity.Common) { Picture = Art.Box(1) }, new("coin", 4_000)]), new(51, 200, [new("coin", 1_500)]),
    ];
}
