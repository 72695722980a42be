using Kestro.Ui;

namespace Kestro.Gallery.Samples;

static partial class Sample
{
    public static readonly QuestBoardData Quests = new("daily", 5, 1.5f,
    [
        new("perch", "fish", "Perch Party", "Catch 3 Yellow Perch", 3, 3, QuestState.Ready)
        {
            Rewards = [new("coin", 600, 300), new("star", 80, 40), new("gem-stone", 5, 2)],
        },
        new("perfect", "bullseye", "Steady Hand", "Hook 5 fish perfectly", 3, 5, QuestState.Running)
        {
            Rewards = [new("coin", 400, 200), new("star", 60, 30)], EndsIn = 30_600, SwapsLeft = 2,
        },
        new("heavy", "balance-scale", "Big Appetite", "Land 10 kg of fish in one trip", 4, 10, QuestState.Running)
        {
            Rewards = [new("admission-tickets", 1), new("star", 120, 60)], EndsIn = 30_600, SwapsLeft = 2,
        },
        new("trip", "sailboat", "Off We Go", "Finish a trip at Reed Bay", 1, 1, QuestState.Done) { Rewards = [new("coin", 300)] },
    ]) { NextIn = 30_600, NewWeekly = 1 };

    public static readonly DailyGiftData DailyGift = new(
    [
        new(1, new("coin", 500), DayState.Collected), new(2, new("gem-stone", 10), DayState.Collected),
        new(3, new("magnet", 2, Rarity.Rare, "×2"), DayState.Ready) { IsToday = true, Extras = ["coin"] },
        new(4, new("coin", 1_500), DayState.Ahead), new(5, new("lure", 1, Rarity.Epic, "×3") { Picture = Art.Lure(8) }, DayState.Ahead),
        new(6, new("gem-stone", 25), DayState.Ahead),
        new(7, new("toolbox", 1, Rarity.Legendary, "Captain's Chest") { Picture = Art.Box(2) }, DayState.Ahead)
        {
            Extras = ["gem-stone", "admission-tickets"],
        },
    ], 3, 1, 2);

    static FishEntry Entry(string name, FishState state, Rarity rarity = Rarity.Common, string weight = "", string time = "", int caught = 0,
        bool isNew = false) =>
        new(Fish(name, state: state) with { IsNew = isNew }) { Rarity = rarity, BestWeight = weight, BestTime = time, Caught = caught };

    public static readonly FishBookData FishBook = new("Reed Bay", "North Pier", Scenery.Lake(520, 260),
    [
        Entry("Yellow Perch", FishState.Caught, Rarity.Common, "0.74 kg", "0:31", 24),
        Entry("Tarpon", FishState.Caught, Rarity.Rare, "38.2 kg", "1:12", 6),
        Entry("Peacock Bass", FishState.Caught, Rarity.Epic, "5.10 kg", "0:58", 3, isNew: true),
        Entry("Hogfish", FishState.Caught, Rarity.Legendary, "4.82 kg", "1:24", 1),
        Entry("Green Sunfish", FishState.Caught, Rarity.Common, "0.31 kg", "0:22", 11),
        Entry("Largemouth Bass", FishState.Caught, Rarity.Rare, "3.66 kg", "0:49", 8),
        Entry("Yellow Walleye", FishState.Seen), Entry("Northern Pike", FishState.Seen, isNew: true), Entry("Scorpionfish", FishState.Unknown),
        Entry("Pacu", FishState.Unknown), Entry("White Bass", FishState.Unknown), Entry("White Shark", FishState.Unknown),
    ], 2) { Pages = 12, NewElsewhere = 2 };
}
