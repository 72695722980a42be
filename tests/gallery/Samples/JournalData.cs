/*
 * Builds the data for the journal: its tabs, daily and weekly quests, the login gifts and the fish
 * book. Quest and Families make the parts of the quest lists, Entry and Spot those of the fish
 * book, and GrownStreak is a changed copy of DailyQuests. Texts come partly from term keys put
 * together from ids, partly as plain words, and pictures come by file name through Art, so an id
 * or enum name used here has to match a term or a file.
 */
using Kestro.Core;
using Kestro.Ui;

namespace Kestro.Gallery.Samples;

static partial class Sample
{
    /// <summary>
    /// On the quest tab only the collection has a count, 3; on any other tab only the quests have
    /// one, 2.
    /// </summary>
    public static JournalViewData Journal(JournalViewType tab) => new(tab)
    {
        QuestCount = tab == JournalViewType.Quest ? 0 : 2, CollectionCount = tab == JournalViewType.Quest ? 3 : 0,
        Money = [("coin", 12_840), ("platinum", 126), ("admission-tickets", 4)],
    };

    /// <summary>
    /// The type's enum name is also the picture's file name: CatchFish reads quests/CatchFish.png.
    /// The end time and the 3 refreshes are defaults that a caller overrides using with.
    /// </summary>
    static QuestItemData Quest(string id, ObjectiveType type, string text, int count, int target, QuestState state, params QuestItemReward[] rewards) =>
        new(id, Art.Get($"quests/{type}.png"), Terms($"ID_Quest_{id}"), text, count, target, state) { Rewards = rewards, EndsIn = 30_540, RefreshesLeft = 3 };

    /// <summary>
    /// The first names, as many as caught says, are marked as caught, so these must come first:
    /// with 2 and three names the third is still missing. Keep caught equal to the quest's count
    /// and the names to its target, as in MereTrio with 2 of 3.
    /// </summary>
    static IReadOnlyList<QuestItemFish> Families(int caught, params string[] names) => [.. names.Select((name, place) => new QuestItemFish(Art.Fish(name), place < caught))];

    public static QuestViewData DailyQuests => new(QuestJournalType.Daily,
    [
        Quest("PerchParade", ObjectiveType.CatchFishSpecificFamily, "Catch 3 × Yellow Perch", 3, 3, QuestState.Completed, new("coin", 90), new("star", 135)),
        Quest("SteadyHands", ObjectiveType.HitPerfectHooks, "Set 3 perfect hooks", 1, 3, QuestState.Ongoing, new("coin", 108), new("star", 162)) with { RefreshesLeft = 2 },
        Quest("MereTrio", ObjectiveType.CatchEachFamily, "Catch each of these fish", 2, 3, QuestState.Ongoing, new("coin", 108), new("star", 162)) with
        {
            Fishes = Families(2, "Yellow Perch", "White Crappie", "Black Crappie"),
        },
    ])
    {
        Streak = 5, Bonus = 50, DayEndsIn = 30_540, Elsewhere = 1, SpawnInfo = new("QUEST_INFO_DESC_2", 24, 7, 7), StreakInfo = new("QUEST_INFO_DESC_4", 2),
    };

    /// <summary>
    /// In each reward the third number is half the second, in step with the bonus of 50. Together
    /// they make 72 + 36 = 108 coins and 108 + 54 = 162 stars, the rewards SteadyHands has in
    /// DailyQuests.
    /// </summary>
    public static QuestViewData GrownStreak => DailyQuests with
    {
        Streak = 5, StreakChange = 1,
        Quests = [.. DailyQuests.Quests.Select(quest => quest with { Rewards = [new("coin", 72, 36), new("star", 108, 54)] })],
    };

    /// <summary>
    /// One quest for each of three states: Ongoing at 4 of 6, Done at 60 of 60, Failed at 2 of 3.
    /// Completed, also with a full count, is shown in DailyQuests.
    /// </summary>
    public static QuestViewData WeeklyQuests => new(QuestJournalType.Weekly,
    [
        Quest("MereReunion", ObjectiveType.CatchEachFamily, "Catch each of these fish", 4, 6, QuestState.Ongoing, new("coin", 264), new("star", 264), new("platinum", 5),
            new("admission-tickets", 1)) with
        {
            EndsIn = 290_000, RefreshesLeft = 0, Fishes = Families(4, "Yellow Perch", "Green Sunfish", "White Crappie", "Black Crappie", "White Bass", "Spotted Bass"),
        },
        Quest("HundredSplashes", ObjectiveType.CatchFish, "Catch 60 fish", 60, 60, QuestState.Done, new("coin", 220), new("star", 220), new("platinum", 5)),
        Quest("WorkshopWeek", ObjectiveType.UpgradeAmountGear, "Improve your gear (3×)", 2, 3, QuestState.Failed, new("coin", 220), new("star", 220), new("platinum", 5)),
    ]) { Streak = 1, Bonus = 10, DayEndsIn = 30_540 };

    /// <summary>
    /// The time is written out to match the 30,540 seconds that Quest sets: 8 × 3,600 + 29 × 60.
    /// </summary>
    public static RefreshPopupData Swap =>
        new(Art.Get("quests/HitPerfectHooks.png"), new("Q_REFRESH_CONFIRM_DESC", "8h 29m"), new("QUEST_REFRESH_DESC", 1, 3), "coin", 150) { CanPay = true };

    public static QuestNotificationPopViewData QuestDone =>
        new(Terms("ID_Quest_PerchParade")) { Picture = Art.Get("quests/CatchFishSpecificFamily.png"), Text = "Catch 3 Yellow Perch" };

    /// <summary>The first week of the game, as far as somebody has come in it.</summary>
    public static DailyLoginViewData DailyLogin(int streak, params int[] collected)
    {
        (string Picture, string Name, int Amount, (string, int)[] Extras)[] week =
        [
            ("daily/1.png", "", 150, []), ("daily/2.png", "", 1, []), ("daily/3.png", "", 250, []), ("daily/4.png", "", 5, []),
            ("angler/thumbs/lures/9.png", Terms("ID_Lure_BerryJig"), 1, []), ("daily/3.png", "", 400, [("admission-tickets", 1)]),
            ("angler/thumbs/chests/1.png", Terms("ID_Gearbox_OdetteTackleBox"), 1, [("platinum", 20)]),
        ];
        // Days count from 0 here but from 1 in collected, hence the + 1. Being collected goes
        // before the streak: for a streak of 3 with 1 and 2 collected, the first two cards are
        // Collected, the third is ToCollect, and the rest, though still to come, are Skipped.
        return new([.. week.Select((gift, day) =>
            new DailyCardData(day, collected.Contains(day + 1) ? CardStateEnum.Collected : day < streak ? CardStateEnum.ToCollect : CardStateEnum.Skipped,
            new Reward("coin", gift.Amount, Name: gift.Name) { Picture = Art.Get(gift.Picture) })
            {
                // Today is the last day of the streak. The card after it is next only once today's
                // gift is collected; with a streak of 7 there is no such card.
                IsToday = day == streak - 1, IsNext = day == streak && collected.Contains(streak), Extras = gift.Extras,
            })], streak, 1, 2)
        {
            StreakMsg = new("DL_STREAK_MSG", Terms($"DL_STREAK_{streak}")),
        };
    }

    /// <summary>
    /// Ui.Rarity is written out because both imported namespaces have a Rarity. Fish that aren't
    /// caught leave weight, time and score empty.
    /// </summary>
    static FishpediaFish Entry(string name, FishState state, Ui.Rarity rarity = Ui.Rarity.Common, string weight = "", string time = "", string score = "", bool isNew = false) =>
        new(Fish(name, state: state) with { IsNew = isNew }) { Rarity = rarity, Weight = weight, Time = time, Score = score };

    /// <summary>
    /// Place and spot make up both the term and the picture: "3" and 0 give DESTINATION_3_0 and
    /// places/cards/3-0.jpg.
    /// </summary>
    static DropDownOption Spot(string place, int spot, string badge = "", bool isOpen = true) => new($"DESTINATION_{place}_{spot}")
    {
        Note = $"DESTINATION_{place}", Picture = Art.Get($"places/cards/{place}-{spot}.jpg"), Badge = badge, IsEnabled = isOpen,
    };

    /// <summary>
    /// The numbers agree by hand. The badges 1 and 2 add up to NewFish = 3, and the 2 on spot 3-0,
    /// whose picture is shown, equals the two entries marked as new.
    /// </summary>
    public static FishpediaViewData FishBook => new(
        [Spot("2", 0, "1"), Spot("2", 1), Spot("3", 0, "2"), Spot("3", 1), Spot("3", 2, isOpen: false), Spot("4", 0, isOpen: false), Spot("4", 1, isOpen: false),
            Spot("4", 2, isOpen: false), Spot("0", 0, isOpen: false)], 2,
        [
            Entry("Yellow Perch", FishState.Caught, Ui.Rarity.Common, "0.24 KG", "0'31", "318"),
            Entry("Smallmouth Bass", FishState.Caught, Ui.Rarity.Rare, "1.82 KG", "1'12", "1,240"),
            Entry("Walleye", FishState.Caught, Ui.Rarity.Epic, "2.61 KG", "0'58", "1,905", isNew: true), Entry("Northern Pike", FishState.Seen, isNew: true),
            Entry("Yellow Walleye", FishState.Seen), Entry("White Bass", FishState.Caught, Ui.Rarity.Common, "0.71 KG", "0'40", "402"),
            Entry("Spotted Muskellunge", FishState.Unknown),
            Entry("Largemouth Bass", FishState.Unknown),
        ], 2) { Picture = Art.Get("places/cards/3-0.jpg"), NewFish = 3 };
}
