using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>
/// Shows what a new level has brought: its rewards, then, page by page, what it opens. That is after the results of the catch, or else in the main menu: a
/// catch can be reported late, and the game can end before.
/// </summary>
public sealed class LevelUpViewController : ScreenController<LevelUpView, LevelUpViewData>, ILaunchPopup
{
    /// <summary>What is worth a page, with its icon. Everything else shows itself where it is used.</summary>
    static readonly Dictionary<UnlockableFeatureType, string> Features = new()
    {
        [UnlockableFeatureType.FishingSlot] = "tropical-fish", [UnlockableFeatureType.ConsumableSlot] = "backpack", [UnlockableFeatureType.TimedGearBoxSlot] = "toolbox",
    };

    readonly GameLoop game;
    readonly SlotViews rewards;
    readonly ILocalizationService texts;
    readonly IEventSystem events;
    readonly NavigationRecorder navigation;
    readonly ISoundController sounds;
    readonly IProgressionSystem progression;
    readonly Pending<UnseenLevels> unseen;

    public LevelUpViewController(UIManager uiManager, GameLoop game, SlotViews rewards, ILocalizationService texts, IEventSystem events,
        NavigationRecorder navigation, ISoundController sounds, IProgressionSystem progression) : base(uiManager, ViewType.View, ViewPresetType.Overlay)
    {
        (this.game, this.rewards, this.texts, this.events, this.navigation, this.sounds, this.progression) = (game, rewards, texts, events, navigation, sounds, progression);
        unseen = new(game.Store, "UnseenLevels");
        progression.OnLevelUpEvent += ProgressionSystemOnOnLevelUpEvent;
    }

    /// <summary>Tells everyone of the level, and keeps what it has brought until the player has seen it.</summary>
    void ProgressionSystemOnOnLevelUpEvent(ProgressionSystemResponseDto answer)
    {
        var reward = answer.Rewards;
        events.Dispatch(EventType.OnPlayerLevelUp, answer.Level, reward.Tickets, reward.SC, reward.HC);
        if (reward.HasAnyReward())
            unseen.Value = new() { PlayerId = progression.PlayerData.Id, Levels = [.. Unseen, new() { Level = answer.Level, Rewards = reward }] };
    }

    List<NewLevel> Unseen => unseen.Value is { } levels && levels.PlayerId == progression.PlayerData.Id ? levels.Levels : [];

    public LaunchPopup Turn => LaunchPopup.LevelUp;

    public Task Show(MainMenuViewController menu) => ShowUnseen();

    /// <summary>Ends when the player has seen all that new levels have brought, at once if that is nothing.</summary>
    public async Task ShowUnseen()
    {
        foreach (var level in Unseen) await Show(level);
    }

    async Task Show(NewLevel level)
    {
        var reward = level.Rewards;
        var data = new LevelUpViewData(level.Level, await rewards.GetRewards(reward))
        {
            Unlocks = [.. reward.GetUnlockedItems().Select(item => GetUnlock(item.Key, item.Value)).OfType<Unlock>()],
            OnChangePage = () => sounds.PlayAudioClip(UISfxType.SND_SFX_REWARDS),
            OnClose = () =>
            {
                unseen.Value = Unseen is [_, .. { Count: > 0 } others] ? new() { PlayerId = progression.PlayerData.Id, Levels = others } : null;
                events.Dispatch(EventType.LevelUpView_Closing);
                CloseView();
            },
        };
        navigation.Record(nameof(LevelUpViewController));
        await Open(() => data, _ => events.Dispatch(EventType.LevelUpView_Opening)).HasClosed();
    }

    Unlock? GetUnlock(string id, IUnlockableFeature feature) => feature switch
    {
        SpotRewardData place => new("LU_NEW_PLACE", LocalizationTexts.GetDestinationName(id),
            [.. place.SpotsIds.Select(spot => texts.GetTranslation(LocalizationTexts.GetSpotName(id, $"{spot}")))])
        {
            Picture = game.Art.Spot(id, place.SpotsIds[0]),
        },
        _ when Features.TryGetValue(feature.FeatureType, out string? icon) => new("LU_NEW", $"LU_{id.ToUpperInvariant()}", []) { Icon = icon },
        _ => null,
    };
}

/// <summary>What new levels have brought to a player who hasn't seen it yet, the lowest first.</summary>
public sealed class UnseenLevels
{
    public long PlayerId;
    public List<NewLevel> Levels = [];
}

public sealed class NewLevel
{
    public int Level;
    public RewardDto Rewards = new();
}
