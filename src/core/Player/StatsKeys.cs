/*
 * Gives each player statistic one fixed string key, and gathers in AllStats the keys that count as
 * progress. The list is written by hand, so a new constant stays out of it until it is added there
 * too. Code that goes through AllStats does not meet BuildVersion, AdsState, ABTestGroup, Location
 * or Platform.
 */
namespace Kestro.Core;

/// <summary>The names of the player's statistics.</summary>
public static class StatsKeys
{
    /// <summary>
    /// A const is copied into each assembly that uses it, so a changed value reaches the others
    /// only once they are built again.
    /// </summary>
    public const string PlayerLevel = "PLAYER_LEVEL";
    public const string PlayerTutorial = "PLAYER_TUTORIAL";
    public const string NewEntities = "NEW_ENTITIES";
    public const string FtueQuests = "FTUE_QUESTS";
    public const string TryAgainCount = "TRY_AGAIN_COUNT";
    /// <summary>
    /// These two values are lower case with hyphens; string equality in C# minds case, so the
    /// spelling must stay exact.
    /// </summary>
    public const string Catch3FishesFtueQuest = "catch-3-fishes";
    public const string Catch5FishesFtueQuest = "catch-5-fishes";
    public const string OffersInfo = "OFFERS_INFO";
    /// <summary>
    /// The word Progress is only in the constant's name: DailyQuestProgress gives "DAILY_QUEST",
    /// while the used and refreshed keys carry their word in the value.
    /// </summary>
    public const string DailyQuestProgress = "DAILY_QUEST";
    public const string WeeklyQuestProgress = "WEEKLY_QUEST";
    public const string StoryQuestProgress = "STORY_QUEST";
    public const string DailyUsedQuest = "DAILY_USED_QUEST";
    public const string WeeklyUsedQuest = "WEEKLY_USED_QUEST";
    public const string StoryUsedQuest = "STORY_USED_QUEST";
    public const string DailyRefreshedQuest = "DAILY_REFRESHED_QUEST";
    public const string WeeklyRefreshedQuest = "WEEKLY_REFRESHED_QUEST";
    public const string StoryRefreshedQuest = "STORY_REFRESHED_QUEST";
    public const string TimeZone = "TIME_ZONE";
    public const string HighestSpend = "HIGHEST_SPEND";
    public const string TotalSpend = "TOTAL_SPEND";
    /// <summary>
    /// The value has the plural, SESSIONS, unlike the constant's name.
    /// </summary>
    public const string SessionTotal = "SESSIONS_TOTAL";
    public const string DaysSinceInstall = "DAYS_SINCE_INSTALL";
    public const string SmartOfferKeys = "SMART_OFFER_KEYS";
    public const string BuildVersion = "BUILD_VERSION";
    public const string ExpertModeActive = "EXPERT_MODE_ACTIVE";
    public const string AdsState = "ADS_STATE";
    public const string ABTestGroup = "AB_TEST_GROUP";
    public const string CompletedTrips = "COMPLETED_TRIPS";
    public const string Location = "location";
    /// <summary>
    /// The value has a prefix that the constant's name lacks, so it can't be derived from the name.
    /// </summary>
    public const string Platform = "PELLMAR_GAME_PLATFORM";

    /// <summary>The statistics that make up a player's progress; the others describe the device and the installation.</summary>
    public static readonly IReadOnlyList<string> AllStats =
    [
        PlayerTutorial, NewEntities, FtueQuests, TryAgainCount, PlayerLevel, Catch3FishesFtueQuest, Catch5FishesFtueQuest, OffersInfo,
        DailyQuestProgress, WeeklyQuestProgress, StoryQuestProgress, DailyUsedQuest, WeeklyUsedQuest, StoryUsedQuest,
        DailyRefreshedQuest, WeeklyRefreshedQuest, StoryRefreshedQuest, TimeZone, HighestSpend, TotalSpend, SessionTotal, DaysSinceInstall,
        SmartOfferKeys, ExpertModeActive, CompletedTrips,
    ];
}
