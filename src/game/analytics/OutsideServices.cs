using System.Text.Json;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Analytics;

// What phones bring along and a desktop lacks. Each has its place in the game and nobody behind it: what they are told goes where all goes that is counted.

/// <summary>Messages that the makers send to a device.</summary>
public sealed class KestroMessaging
{
    public Task Initialize() => Task.CompletedTask;
}

/// <summary>Is told things before it has started, and before the player was asked: they wait in memory for its start. Then the gate decides on them, and on all others.</summary>
public abstract class OutsideService(EventGate gate)
{
    List<AnalyticsEventData>? waiting = [];

    protected void Open()
    {
        foreach (var news in waiting ?? []) gate.Send(news);
        waiting = null;
    }

    public void SendEvent(AnalyticsEventData news)
    {
        if (waiting == null) gate.Send(news);
        else waiting.Add(news);
    }
}

/// <summary>Finds out what has brought a player here. Nobody is told who he is.</summary>
public sealed class KestroAttribution(EventGate gate, AppSettings settings, GameLoop game) : OutsideService(gate), IDisposable
{
    /// <summary>What the player has agreed to.</summary>
    public sealed record ConfigData(bool IsGDPRApplicable, bool HasConsentForDataUsage, bool HasConsentForAdsPersonalization);

    public void Initialize(ConfigData consent)
    {
        SendEvent(new AnalyticsEventData("consent")
        {
            Channel = Channel.Attribution, ["gdpr_applicable"] = consent.IsGDPRApplicable, ["data_usage"] = consent.HasConsentForDataUsage,
            ["ads_personalization"] = consent.HasConsentForAdsPersonalization,
        });
        Open();
        settings.Advertiser?.ImpressionSeen += LogImpression;
    }

    public void Dispose() => settings.Advertiser?.ImpressionSeen -= LogImpression;

    void LogImpression(string json)
    {
        try
        {
            LogMediatedAdRevenue(AdsImpressionData.FromJson(json));
        }
        catch (JsonException failure)
        {
            game.Log.Warn($"What an advertisement has earned isn't counted: {failure.Message}");
        }
    }

    public void LogMediatedAdRevenue(AdsImpressionData seen) => SendEvent(new AnalyticsEventData("ad_revenue")
    {
        Channel = Channel.Attribution, ["monetization_network"] = settings.Advertiser?.Name.ToLowerInvariant(), ["mediation_network"] = seen.AdNetwork, ["currency"] = "USD",
        ["revenue"] = seen.Revenue, ["country"] = seen.Country,
        ["ad_unit"] = seen.InstanceId, ["ad_type"] = seen.AdUnit, ["placement"] = seen.Placement,
    });

    public void SendLoginEvent() => SendEvent("af_login");

    public void SendCompleteRegistrationEvent(string thirdParty) => SendEvent("af_complete_registration", ("af_registration_method", thirdParty));

    public void SendLevelAchievedEvent(int level, int score) => SendEvent("af_level_achieved", ("af_level", $"{level}"), ("af_score", $"{score}"));

    public void SendTutorialCompletionEvent(string tutorial, bool success) => SendEvent("af_tutorial_completion", ("af_param_2", tutorial), ("af_success", $"{success}"));

    public void SendEvent(string name, params (string Key, string Value)[] values) =>
        SendEvent(new AnalyticsEventData(name, values.Select(value => KeyValuePair.Create(value.Key, (object?)value.Value))) { Channel = Channel.Attribution });
}

/// <summary>Tells a social network what its players do here.</summary>
public sealed class SocialEventsManager(EventGate gate, ILocalizationService texts) : OutsideService(gate)
{
    public Task Initialize()
    {
        Open();
        return Task.CompletedTask;
    }

    public void LogCompletedTutorialEvent(string contentId, bool success) =>
        SendEvent(new("fb_mobile_tutorial_completion") { Channel = Channel.Social, ["fb_content_id"] = contentId, ["fb_success"] = success ? 1 : 0 });

    public void LogCompletedRegistrationEvent(string registrationMethod) =>
        SendEvent(new("fb_mobile_complete_registration") { Channel = Channel.Social, ["fb_registration_method"] = registrationMethod });

    public void LogAchievedLevelEvent(int level) => SendEvent(new("fb_mobile_level_achieved") { Channel = Channel.Social, ["fb_level"] = level });

    /// <summary>Only the first spot of a destination opens it: "FishingDestination.5_Spot.0".</summary>
    public void LogDestinationUnlockedEvent(string spotId)
    {
        if (spotId.Split('.') is not [_, var place, "0", ..] || place.Split('_')[0] is not { Length: > 0 } destination) return;
        SendEvent(new("DestinationUnlocked") { Channel = Channel.Social, ["destination_id"] = texts.GetTranslation(LocalizationTexts.GetDestinationName(destination)) });
    }
}

/// <summary>Tells both how far the player has come: <c>milestones.Registered("Guest")</c>.</summary>
public sealed class PlayerMilestones(KestroAttribution attribution, SocialEventsManager social, IProgressionSystem progression, IEventSystem events) : IBegins
{
    void IBegins.Begin()
    {
        progression.OnLevelUpEvent += Rise;
        events.AddListener(EventType.TutorialSectionFinished, news => Learn(news.ParseData<TutorialEventData>().SectionName));
    }

    public void LoggedIn() => attribution.SendLoginEvent();

    /// <param name="method">"Guest", or what he has signed in with</param>
    public void Registered(string method)
    {
        attribution.SendCompleteRegistrationEvent(method);
        social.LogCompletedRegistrationEvent(method);
    }

    void Rise(ProgressionSystemResponseDto answer)
    {
        if (!answer.LevelChanged) return;
        attribution.SendLevelAchievedEvent(answer.Level, progression.PlayerData.PlayerLevelProgression.TotalXpForLevel(answer.Level) + answer.Xp);
        social.LogAchievedLevelEvent(answer.Level);
        if (answer.Rewards.UnlockList?.FirstOrDefault(unlocked => unlocked.StartsWith("FishingDestination.", StringComparison.Ordinal)) is { } spot)
            social.LogDestinationUnlockedEvent(spot);
    }

    void Learn(string section)
    {
        if (section is TutorialScript.Finish or TutorialScript.Started) attribution.SendTutorialCompletionEvent(section, success: true);
        social.LogCompletedTutorialEvent(section, success: true);
    }
}
