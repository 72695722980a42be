/*
 * Builds the fixed data for a gallery's event and season leaderboards, their prizes and the popup
 * at an event's end. Ranks makes a table around a chosen player rank, and Event, SeasonRanks and
 * EventEnd call it with different ranks. Prizes is built anew at every read. Static fields
 * initialise in the order they are written, so Anglers, Platinum and Ticket must stay above Event,
 * and Event above SeasonRanks, which takes its Money.
 */
using Kestro.Ui;

namespace Kestro.Gallery.Samples;

static partial class Sample
{
    static readonly (string Name, string Face)[] Anglers =
    [
        ("Pearl", "admiral"), ("Old Finn", "captain"), ("Skipper Lou", "sailor"), ("Ines", "ginger"), ("Bo", "parka"), ("Sunny", "beach"),
        ("Kofi", "curls"), ("Milo", "rain"), ("Tara", "tousled"),
    ];

    /// <summary>
    /// The score falls as the rank number grows: rank 1 gets 48200 - 1730 - 3 = 46467 and rank 12
    /// gets 27008. An ownRank outside 1 to 24 yields a table with no player row.
    /// </summary>
    public static IReadOnlyList<RankData> Ranks(int ownRank) =>
    [
        .. Enumerable.Range(1, 24).Select(rank =>
        {
            var (name, face) = rank == ownRank ? ("Marlow", "marlow") : Anglers[(rank - 1) % Anglers.Length];
            return new RankData(rank, name, 48_200 - rank * 1_730 - rank * rank * 3)
            {
                Face = Art.Face(face), IsPlayer = rank == ownRank, Change = rank == ownRank ? 4 : 0,
                Rewards = rank <= 3 ? [new("tackle-box", 1, Rarity.Legendary) { Picture = Art.Box(3) }] : rank <= 10
                    ? [new("platinum", 50, Rarity.Rare)] : [],
            };
        }),
    ];

    static readonly Reward Platinum = new("platinum", 15, Rarity.Common), Ticket = new("admission-tickets", 1);

    /// <summary>
    /// Score has to match the player's row in Ranks(12), which works out at 27008. The milestones
    /// follow from it: 20000 is passed and ready to claim, 36000 is still locked.
    /// </summary>
    public static readonly LiveEventViewData Event = new("ID_Event_BigSplashDays", LiveEventPanel.Event, Art.Get("events/peacock-splash.jpg"))
    {
        Description = "ID_Event_BigSplashDays_Descr", Place = "DESTINATION_1", Spot = "DESTINATION_1_0", SpotPicture = Art.Get("places/cards/1-0.jpg"),
        Money = [("coin", 128_400), ("platinum", 1_260)], SecondsLeft = 187_200, Score = 27_008, Ranks = Ranks(12), Prizes = Prizes.Prizes,
        Double = new("Peacock Bass", Art.Fish("Peacock Bass"), HasStarted: true, 11_400),
        Milestones =
        [
            new(0, 12_000, new("coin", 2_200), MilestoneState.Collected), new(1, 20_000, Ticket, MilestoneState.Ready),
            new(2, 36_000, new("coin", 6_600), MilestoneState.Locked), new(3, 70_000, Platinum with { Amount = 8 }, MilestoneState.Locked),
            new(4, 120_000, new("gift", 1, Rarity.Rare) { Picture = Art.Get("helpers/3.png") }, MilestoneState.Locked),
            new(5, 300_000, new("coin", 18_000), MilestoneState.Locked),
        ],
    };

    /// <summary>
    /// Zip pairs titles with places by position and stops at the shorter list, so a new title needs
    /// its own pair. The third title gets (3, 0), hence DESTINATION_3_0 and the picture 3-0.jpg.
    /// </summary>
    public static readonly LESeasonLeaderboardViewData SeasonRanks = new("ID_Season_LanternMoon", SeasonState.Running)
    {
        Money = Event.Money, SecondsLeft = 1_036_800, Spot = 1, Ranks = Ranks(7), Picture = Art.Get("seasons/summer.jpg"),
        Message = new("SLB_LEADERBOARD_UNLOCKS_AT", "24-12-2026 00:00:00"),
        Spots =
        [
            .. new[] { "Buttercup Mere-1", "Buttercup Mere-2", "Firwhisper Lake-1", "Firwhisper Lake-2", "Firwhisper Lake-3" }.Zip([(2, 0), (2, 1), (3, 0), (3, 1), (3, 2)],
                (title, at) => new DestinationTitledata(title, at.Item1, at.Item2)
                {
                    Name = $"DESTINATION_{at.Item1}_{at.Item2}", Picture = Art.Get($"places/cards/{at.Item1}-{at.Item2}.jpg"),
                }),
        ],
        Prizes = Prizes.Prizes,
    };

    public static PrizePopupData Prizes => new(
    [
        new(1, new("LE_RANK_NUMBER", 1), [Platinum with { Amount = 40 }]), new(2, new("LE_RANK_NUMBER", 2), [Platinum with { Amount = 30 }]),
        new(3, new("LE_RANK_NUMBER", 3), [Platinum with { Amount = 25 }]), new(10, new("LE_TOP_NUMBER", 10), [Platinum]),
        new(20, new("LE_TOP_NUMBER", 20), [Platinum with { Amount = 10 }]),
        new(50, "LE_PARTICIPATION_REWARDS", [Ticket]),
    ]);

    /// <summary>
    /// Index 4 is rank 5, the player's own row. Its 50 platinum from Ranks is replaced by Platinum,
    /// which is 15.
    /// </summary>
    public static readonly EventEndPopupData EventEnd =
        new(new("SLB_END_POPUP_TITLE", "Big Splash Days"), [.. Ranks(5).Take(3)], Ranks(5)[4] with { Rewards = [Platinum] }) { OnClaim = () => { } };
}
