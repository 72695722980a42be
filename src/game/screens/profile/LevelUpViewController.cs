using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Screens;

/// <summary>Shows what a new level has brought: its rewards, then, page by page, what it opens.</summary>
public sealed class LevelUpViewController(
    UIManager uiManager, GameLoop game, SlotViews rewards, ILocalizationService texts, IEventSystem events, NavigationRecorder navigation, ISoundController sounds)
    : BaseViewController(uiManager)
{
    /// <summary>What is worth a page, with its icon. Everything else shows itself where it is used.</summary>
    static readonly Dictionary<UnlockableFeatureType, string> Features = new()
    {
        [UnlockableFeatureType.FishingSlot] = "tropical-fish", [UnlockableFeatureType.ConsumableSlot] = "backpack", [UnlockableFeatureType.TimedGearBoxSlot] = "toolbox",
    };

    /// <summary>Tells everyone of the level; ends when the player has seen what it has brought, at once if that is nothing.</summary>
    public async Task ProgressionSystemOnOnLevelUpEvent(ProgressionSystemResponseDto answer)
    {
        var reward = answer.Rewards;
        events.Dispatch(EventType.OnPlayerLevelUp, answer.Level, reward.Tickets, reward.SC, reward.HC);
        if (!reward.HasAnyReward()) return;
        var data = new LevelUpViewData(answer.Level, await rewards.GetRewards(reward))
        {
            Unlocks = [.. reward.GetUnlockedItems().Select(item => GetUnlock(item.Key, item.Value)).OfType<Unlock>()],
            OnChangePage = () => sounds.PlayAudioClip(UISfxType.SND_SFX_REWARDS),
        };
        var closed = new TaskCompletionSource();
        navigation.Record(nameof(LevelUpViewController));
        UIManager.OpenAdditiveView<LevelUpView>(ViewType.View, ViewPresetType.Overlay).RegisterOnLoadViewScene(view =>
        {
            view.UpdateData(data with
            {
                OnClose = () =>
                {
                    events.Dispatch(EventType.LevelUpView_Closing);
                    UIManager.CloseView(view);
                    closed.TrySetResult();
                },
            });
            events.Dispatch(EventType.LevelUpView_Opening);
        }).OnFailed += _ => closed.TrySetResult(); // the rewards are the player's all the same
        await Wait.For(closed.Task);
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
