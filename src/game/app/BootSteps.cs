/*
 * Holds the steps of the start as data and registers their classes. Boot works through Pre, Main
 * and Post in the order written here, so moving a line changes what a step finds ready. A class
 * may stand in two lists, as the loading view and the sound controller do; it must then implement
 * the interface of both, because Boot casts it to the one that the list calls for.
 */
using Autofac;
using Kestro.Runtime.App.Steps;

namespace Kestro.Runtime.App;

/// <summary>What is done from the first frame to the shore, in this order.</summary>
static class BootSteps
{
    /// <summary>
    /// Counts for each step by itself. If none of the eight steps that have it came to an end, they
    /// would hold up the start for 80 seconds together.
    /// </summary>
    const double OutsidersPatience = 10;

    /// <summary>
    /// These have no terms, because Boot announces a step's term only for the main list.
    /// </summary>
    public static readonly IReadOnlyList<BootStep> Pre =
    [
        new(typeof(LoadingStatusBootStep)),
        new(typeof(LoadingViewBootStep)) { IsNeeded = true },
        new(typeof(SoundControllerBootStep)) { Patience = OutsidersPatience },
    ];

    /// <summary>What every program needs that shows anything.</summary>
    public static readonly IReadOnlyList<BootStep> Ground =
    [
        new(typeof(LiveOpsInitBootStep), "BOOT_BACKEND") { IsNeeded = true },
        new(typeof(LocalizationBootStep), "BOOT_WORDS"),
    ];

    /// <summary>
    /// Must stand below Ground: static fields are set in the order of the text, and Ground would
    /// still be null here.
    /// </summary>
    public static readonly IReadOnlyList<BootStep> Main =
    [
        .. Ground,
        new(typeof(LiveOpsLoginBootStep), "BOOT_LOGIN") { IsNeeded = true },
        new(typeof(AutoLoginBootStep), "BOOT_SIGN_IN") { Patience = OutsidersPatience },
        new(typeof(SocialLoginBootStep), "BOOT_WELCOME"),
        new(typeof(GDPRComplianceBootStep), "BOOT_CONSENT"),
        new(typeof(GetGameStatusStep), "BOOT_STATUS"),
        new(typeof(AdsInitialization), "BOOT_ADS") { Patience = OutsidersPatience },
        new(typeof(SocialEventsInitialization), "BOOT_SOCIAL") { Patience = OutsidersPatience },
        new(typeof(AnalyticsBootStep), "BOOT_ANALYTICS") { Patience = OutsidersPatience },
        new(typeof(MessagingBootStep), "BOOT_MESSAGING") { Patience = OutsidersPatience },
        new(typeof(LoadInitialContentBootStep), "BOOT_CONTENT") { IsNeeded = true },
        new(typeof(TutorialManagerBootStep), "BOOT_TUTORIAL") { IsNeeded = true },
        new(typeof(NewsBootStep), "BOOT_NEWS"),
        new(typeof(LiveOpsStatsBootStep), "BOOT_STATISTICS"),
        new(typeof(AchievementBootStep), "BOOT_ACHIEVEMENTS"),
        new(typeof(GetActualSeasonStep), "BOOT_SEASON"),
        // Before whoever has something to remind of: what comes earlier than the system's permission is lost.
        new(typeof(PushNotificationSystemStep), "BOOT_REMINDERS") { Patience = OutsidersPatience },
        new(typeof(PromotionalBootStep), "BOOT_PROMOTIONS"),
        new(typeof(StoreInitializationBootStep), "BOOT_STORE"),
        new(typeof(InboxBootStep), "BOOT_INBOX"),
        new(typeof(LiveEventBootStep), "BOOT_EVENTS"),
        new(typeof(DailyQuestBootStep), "BOOT_QUESTS"),
        new(typeof(WeeklyQuestBootStep), "BOOT_QUESTS"),
        new(typeof(FishBookBootStep), "BOOT_QUESTS"),
        new(typeof(SoundControllerBootStep), "BOOT_SOUND") { Patience = OutsidersPatience },
        new(typeof(FishingTripInitializationBootStep), "BOOT_TRIP"),
        new(typeof(HomeBootStep), "BOOT_HOME") { IsNeeded = true },
        new(typeof(BubblesTransitionBootStep), "BOOT_BUBBLES"),
    ];

    public static readonly IReadOnlyList<BootStep> Post =
    [
        new(typeof(ProgressionSystemBootStep)) { IsNeeded = true },
        new(typeof(CachedPlayerStatsBootStep)),
        new(typeof(FtueInitializationBootStep)) { IsNeeded = true },
        new(typeof(LoadingViewBootStep)),
        new(typeof(LoadingStatusBootStep)),
        new(typeof(PreviousSeasonBootStep)),
    ];

    /// <summary>Each step by its name, so that another one can be put in its place.</summary>
    public static void Register(ContainerBuilder builder)
    {
        // A class in two lists is registered once and as a single instance, so the loading view
        // that Post calls is the object that Pre has used. The name is the class name without its
        // namespace, so two step classes mustn't share one. They are registered as object because
        // the lists need different interfaces.
        foreach (var step in Pre.Concat(Main).Concat(Post).DistinctBy(step => step.Step)) builder.RegisterType(step.Step).Named<object>(step.Name).SingleInstance();
    }
}
