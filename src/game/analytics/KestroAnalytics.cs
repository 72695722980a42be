using System.Runtime.InteropServices;
using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Analytics;

/// <summary>Counts what players do, and says to which test group this one belongs.</summary>
public interface IAnalytics
{
    bool HasInitialized { get; }

    /// <summary>Null as long as nobody knows; empty for a player who is in no test.</summary>
    string? TestGroup { get; }

    /// <summary>Ends when the service is there and has asked for the player's test group.</summary>
    Task Initialize(string userId);
}

/// <summary>
/// Hears the bus and sends what the catalogues make of it through the gate. It only reads: whatever goes wrong here costs an event, never the game.
/// </summary>
public sealed class KestroAnalytics(
    GameLoop game, SessionData session, EventGate gate, IEventSystem events, IEnumerable<IEventCatalogue> catalogues, Belongings things, GameplayTime played,
    LiveOpsTrialUtility trials)
    : IAnalytics, IBegins, IDisposable
{
    /// <summary>Where things and money come from, and go.</summary>
    public static class ItemSource
    {
        public const string Lootbox = "Lootbox", LevelUp = "LevelUp", TierReward = "TierReward", BattlePassReward = "BattlePassReward", ItemEnhance = "ItemEnhance",
            CastPhase = "CastPhase", Inventory = "Inventory", Purchased = "Purchased", DailyLogin = "DailyLogin", IAP = "IAP", TripStart = "TripStart",
            TripStart_FF = "TripStart_FF",
            QuestReward = "QuestReward", QuestRefresh = "QuestRefresh", InitBalance = "InitBalance", FTUEOpenGearbox = "FTUEOpenGearbox", Inbox = "Inbox",
            FF_Milestone = "FF_Milestone";
    }

    const string ToImplement = "to implement";

    double begun;

    void IBegins.Begin()
    {
        foreach (var (type, make) in catalogues.SelectMany(catalogue => catalogue.Events)) events.AddListener(type, news => Send(type, make, news));
        gate.Agreed += () =>
        {
            if (HasInitialized) BeginSession();
        };
        game.FocusChanged += Look;
    }

    void Look(bool hasFocus)
    {
        if (!HasInitialized) return;
        if (hasFocus) GameStarted();
        else GameEnded();
    }

    /// <summary>The window closes, or another player begins: the session ends, though nobody has looked away.</summary>
    public void Dispose()
    {
        game.FocusChanged -= Look;
        if (HasInitialized && game.HasFocus) GameEnded();
    }

    public bool HasInitialized { get; private set; }

    public string? TestGroup { get; private set; }

    public async Task Initialize(string userId)
    {
        HasInitialized = true;
        BeginSession();
        try
        {
            TestGroup = await trials.GetTestGroup();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            game.Log.Warn($"The player's test group isn't known, and the statistics keep the last one: {failure.Message}");
        }
        session.IsABTestCheckDone = true;
    }

    void Send(EventType type, Count make, EventData news)
    {
        try
        {
            foreach (var made in make(news)) gate.Send(made);
        }
        catch (Exception failure)
        {
            game.Log.Warn($"{type} isn't counted: {failure.Message}");
        }
    }

    // ---- a session, from one look at the game to the end of it

    void BeginSession()
    {
        if (gate.IsOpen) game.App.Run(LearnNames);
        ClientInfo();
        GameStarted();
    }

    async Task LearnNames()
    {
        try
        {
            await things.Learn();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            game.Log.Warn($"Some things are counted without a name: {failure.Message}");
        }
    }

    /// <summary>The identifier is a number that this installation has drawn for itself. What a computer hasn't got says so.</summary>
    void ClientInfo() => gate.Send(new("clientDevice")
    {
        ["operational_system"] = Device.OperatingSystem, ["graphics_config"] = ToImplement,
        ["sound_config"] = game.Store.Has(PlayerPrefsIdFinder.PP_SoundMute) ? 1 : 0, ["music_config"] = game.Store.Has(PlayerPrefsIdFinder.PP_MusicMute) ? 1 : 0,
        ["voice_over_config"] = 0,
        ["hardware_info"] = RuntimeInformation.ProcessArchitecture, ["network_type"] = game.Platform.HasNetwork ? "LAN" : "",
        ["device_name"] = Device.OperatingSystem, ["device_resolution"] = $"{game.Platform.Width}x{game.Platform.Height}", ["push_enabled"] = false, ["location_enabled"] = false,
        ["unique_identifier"] = game.Store.DeviceId, ["clientVersion"] = BuildInfo.Version,
        ["login_type"] = game.Store.Has(PlayerPrefsIdFinder.AUTOLOGIN_PLATFORM_KEY) ? (AuthThirdParty)game.Store.Get(PlayerPrefsIdFinder.AUTOLOGIN_PLATFORM_KEY, 0) : "Guest",
    });

    void GameStarted()
    {
        begun = game.Clock.Seconds;
        played.Begin();
        gate.Send(new("gameStarted") { ["androidRegistrationID"] = ToImplement, ["pushNotificationToken"] = ToImplement, ["clientVersion"] = BuildInfo.Version });
    }

    void GameEnded()
    {
        played.End();
        gate.Send(new("gameEnded") { ["session_length"] = (int)(game.Clock.Seconds - begun) });
    }
}
