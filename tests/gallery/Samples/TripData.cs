/*
 * Holds fixed data for the screens during and after a trip: slots, results, tiers and rewards.
 * Static fields are initialised in the order they are written, so Catches and Tiers must stay
 * above the fields that use them, or those would get null. Across the files of a partial class
 * that order isn't defined, so these initialisers shouldn't read static fields from elsewhere in
 * Sample. Rarity here means the one of Kestro.Ui, as Kestro.Core has its own.
 */
using Kestro.Core;
using Kestro.Ui;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Gallery.Samples;

/// <summary>What the trip's screens show in the gallery.</summary>
static partial class Sample
{
    /// <summary>
    /// The name also picks the picture. Weight is in grams and time in seconds: the Hogfish's 4820
    /// and 84 appear as 4.82 KG and 01'24 in Catch.
    /// </summary>
    static FishSlotViewData Kept(string name, Rarity rarity, int score, int weight, int time) =>
        new() { Name = name, FishIcon = Art.Fish(name), Rarity = rarity, Score = score, Weight = weight, Time = time };

    static readonly FishSlotViewData[] Catches =
    [
        Kept("Yellow Perch", Rarity.Common, 620, 740, 41), Kept("Hogfish", Rarity.Legendary, 1480, 4820, 84), Kept("Peacock Bass", Rarity.Epic, 940, 2100, 66),
        Kept("Tarpon", Rarity.Rare, 550, 1360, 58), Kept("Yellow Walleye", Rarity.Rare, 490, 1020, 52),
    ];

    /// <summary>
    /// Rising scores, one for each of the six reward lists in TripScore. The five catches add up to
    /// 4,080, between the fifth and the sixth.
    /// </summary>
    static readonly int[] Tiers = [430, 880, 1500, 2400, 3700, 5700];

    public static readonly FishingSlotsReceiveRewardsViewData TripEnd = new("Firwhisper Lake", "Loon Landing", Tiers)
    {
        Picture = Art.Get("places/hours/0-0-Dusk-Clear.webp"), FishSlotViewDataList = Catches,
        Rewards =
        [
            new("coin", 520, Name: "Coins"), new("fishing-pole", 1, Rarity.Rare, "Blue Dart") { Picture = Art.Lure(3) },
            new("tackle-box", 1, Rarity.Epic, "Captain's Chest") { Picture = Art.Box(2) },
        ],
    };

    /// <summary>
    /// Repeats the Hogfish of Catches, so weight, time and score must be changed in both. The
    /// progress fits the gain: 660 of 3,400 is about 0.19, which takes the bar from 0.65 to 0.84
    /// within level 12.
    /// </summary>
    public static readonly ResultsViewData Catch = new("Great catch!", true, "Hogfish", Rarity.Legendary)
    {
        FishWeight = "4.82 KG", HasWeightRecord = true, FishTime = "01'24", FishScore = 1480, Gain = (1480, "RV_COUNTS"), SeasonXp = 50, NewSeasonLevel = 8,
        ProgressBefore = Progress(12, 0.65f, 3_400), Progress = Progress(12, 0.84f, 3_400, 660),
    };

    /// <summary>
    /// Has no score, gain or earlier progress, and no experience earned, as nothing was caught.
    /// </summary>
    public static readonly ResultsViewData Lost = new("The line broke!", false, "Hogfish", Rarity.Legendary) { FishWeight = "6.120 KG", Progress = Progress(12, 0.84f, 3_400) };

    static ProgressionSystemResponseDto Progress(int level, float part, int next, int earned = 0) =>
        new() { Level = level, NormalizedXp = part, XpNeededToNextLevel = next, AmountXpEarned = earned };

    /// <summary>
    /// The 2,100 is the kept perch's 620 plus the new Hogfish's 1,480. NewFishSlotIndex points to
    /// the second slot, which is still empty in the list.
    /// </summary>
    public static readonly FishingSlotsLiteViewData SlotsAfterCatch = new(
        [Catches[0], new(), new(), new(), new() { Locked = true }, new() { Locked = true }], 2100, Tiers) { NewFish = Catches[1], NewFishSlotIndex = 1 };

    static Reward Coins(int amount) => new("coin", amount, Name: "Coins");
    static Reward Some(string sign, string name) => new(sign, 1, Rarity.Common, name) { Picture = Assets.Icon(sign, 180, Theme.White) };
    static Reward Box(int number, string name, Rarity rarity, bool isLocked = false) => new("tackle-box", 1, rarity, name) { Picture = Art.Box(number), IsLocked = isLocked };

    /// <summary>
    /// Two fish are kept, two slots are free and two open at levels 6 and 9. The last tier holds a
    /// locked box, to show a reward there is no room for.
    /// </summary>
    public static readonly FishingSlotScaleViewData TripScore = new("Firwhisper Lake", Tiers, 0)
    {
        SpotName = "Loon Landing", Picture = Art.Get("places/hours/0-0-Dusk-Clear.webp"),
        FishSlotsData = [Catches[0], Catches[3], new(), new(), new() { Locked = true, UnlockAtLevel = 6 }, new() { Locked = true, UnlockAtLevel = 9 }],
        TierRewards =
        [
            [Coins(160)], [Coins(280), Some("tackle-rope-coil", "Common Line")], [Coins(400), Some("tackle-fishing-lure", "Common Lure")],
            [Box(1, "Tackle Box", Rarity.Common)], [Box(2, "Captain's Chest", Rarity.Rare)], [Coins(710), Box(3, "No room", Rarity.Epic, isLocked: true)],
        ],
    };
}
