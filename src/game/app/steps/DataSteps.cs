using Kestro.Backend.Adapters;
using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Account;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Events;
using Kestro.Runtime.Pass;
using Kestro.Runtime.Player;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.App.Steps;

/// <summary>The player has been asked by now, and about statistics alone. Whoever shows advertisements asks for himself.</summary>
sealed class AdsInitialization(KestroAttribution attribution, EventGate gate, AdsController ads) : IMainBootStep
{
    public Task MainInitialization()
    {
        attribution.Initialize(new(IsGDPRApplicable: true, HasConsentForDataUsage: gate.HasConsent, HasConsentForAdsPersonalization: false));
        return ads.Initialize();
    }
}

sealed class SocialEventsInitialization(SocialEventsManager social) : IMainBootStep
{
    public Task MainInitialization() => social.Initialize();
}

/// <summary>Waits for the player's test group, because the numbers that are loaded next can depend on it.</summary>
sealed class AnalyticsBootStep(IAnalytics analytics, LiveOpsContext context, SessionData session, ToggleableSystem features) : IMainBootStep
{
    public async Task MainInitialization()
    {
        if (features.GetFeature(FeatureType.Analytics)) await analytics.Initialize($"{context.PlayerId}");
        else session.IsABTestCheckDone = true;
        await Wait.Until(() => session.IsABTestCheckDone);
    }
}

sealed class MessagingBootStep(KestroMessaging messaging) : IMainBootStep
{
    public Task MainInitialization() => messaging.Initialize();
}

/// <summary>The numbers of the game, the player's trip, and the fish.</summary>
sealed class LoadInitialContentBootStep(IBackend backend, IGameRemoteData numbers, SessionData session, FishingTripManager trip) : IMainBootStep
{
    public async Task MainInitialization()
    {
        await numbers.UpdateGameRemoteData();
        await trip.InitializeManager();
        await session.LoadAllFishes(backend);
    }
}

/// <summary>What is new to the player, what can be in a gear box, and what the days of a week give: the main menu shows them at once, and does without any.</summary>
sealed class NewsBootStep(IBackend backend, INotificationSystem badges) : IMainBootStep
{
    public async Task MainInitialization()
    {
        await badges.LoadData();
        await backend.ContentService.FilterContent("items.GearBox", ContentIdFinder.DailyLoginRewards());
    }
}

sealed class LiveOpsStatsBootStep(LiveOpsStatsUtility statistics, IPlayerService players, IAnalytics analytics) : IMainBootStep
{
    public async Task MainInitialization()
    {
        await statistics.LoadPlayerStat();
        await statistics.LoadPlayerStatPrivate(players);
        var news = new Dictionary<string, string> { [StatsKeys.BuildVersion] = BuildInfo.Version };
        if (analytics.TestGroup is { } group) news[StatsKeys.ABTestGroup] = group;
        await statistics.UpdatePlayerStat(news);
    }
}

sealed class AchievementBootStep(AchivementsController achievements) : IMainBootStep
{
    public Task MainInitialization() => achievements.LoadAchievementState();
}

sealed class GetActualSeasonStep(IPlayerService players, SessionData session, ToggleableSystem features) : IMainBootStep
{
    public async Task MainInitialization()
    {
        if (features.GetFeature(FeatureType.BattlePass)) session.UpdateSeason(await players.GetCurrentSeason());
    }
}

/// <summary>What the player has reached in a season that is over is his, also if he didn't collect it.</summary>
sealed class PreviousSeasonBootStep(IPlayerService players, SeasonRewards rewards, ToggleableSystem features) : IPostBootStep
{
    public async Task PostInitialization()
    {
        if (features.GetFeature(FeatureType.BattlePass)) rewards.ShowInMenu(await players.CollectBattlePassPreviousSeasonRewards());
    }
}

sealed class PromotionalBootStep(IPlayerService players, SessionData session) : IMainBootStep
{
    public async Task MainInitialization() => session.PromotionalResponseDtos = await players.GetPlayerPromotionalItems() ?? [];
}

sealed class StoreInitializationBootStep(IStoreService store) : IMainBootStep
{
    public Task MainInitialization() => store.Initialize();
}

sealed class InboxBootStep(InboxController inbox) : IMainBootStep
{
    public Task MainInitialization() => inbox.InitializeManagerAsync();
}

sealed class LiveEventBootStep(LiveEventController events, LESeasonController seasons) : IMainBootStep
{
    public async Task MainInitialization()
    {
        await events.InitializeManagerAsync();
        await seasons.InitializeManagerAsync();
    }
}

sealed class DailyQuestBootStep(DailyQuestController quests) : IMainBootStep
{
    public Task MainInitialization() => quests.InitializeManager();
}

sealed class WeeklyQuestBootStep(WeeklyQuestController quests) : IMainBootStep
{
    public Task MainInitialization() => quests.InitializeManager();
}

/// <summary>The main menu counts the fish that are new in it.</summary>
sealed class FishBookBootStep(FishpediaController book) : IMainBootStep
{
    public Task MainInitialization() => book.LoadData();
}

sealed class PushNotificationSystemStep(IPushNotificationsSystem reminders) : IMainBootStep
{
    public Task MainInitialization() => reminders.Initialize();
}
