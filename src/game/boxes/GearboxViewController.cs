using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Boxes;

/// <summary>Shows what a gear box has given. The server has handed it over before.</summary>
public sealed class GearboxViewController(
    UIManager uiManager, GameLoop game, GearBoxManager boxes, SlotViews rewards, IEventSystem events, ISoundController sounds, NavigationRecorder navigation)
    : ScreenController<GearboxView, GearboxViewData>(uiManager, ViewType.View, ViewPresetType.Overlay)
{
    static readonly string[] Categories = ["Lure", "Line", "Reel", "Rod", "Skin", "Consumable", "Soft"];

    /// <param name="known">the items that the player had before, by their ids: everything else is marked as new</param>
    /// <param name="onSeen">the player has seen everything</param>
    /// <returns>ends when the player has closed it</returns>
    public async Task OpenView(string gearBoxId, RewardDto content, IReadOnlySet<string> known, Action? onSeen = null)
    {
        var box = boxes.LoadContent(gearBoxId);
        var groups = new List<IReadOnlyList<Reward>>();
        foreach (var group in Sort(content)) groups.Add(await GetRewards(group, known));
        var sequence = game.Scenes.Lasting.Add(new GearboxSequence(box.ArtId));
        await game.Scenes.LoadArt(sequence);
        var data = new GearboxViewData(box.Id, groups)
        {
            Box = new PictureOf(sequence), ReceivedGearbox = new RewardDto { RewardList = [box.Id] }.GetReceivedGearBoxed()[0], OnSound = sounds.PlayAudioClip,
            OnShake = sequence.Shake, OnOpen = sequence.Open, OnNext = sequence.OpenAgain,
            OnClose = () =>
            {
                onSeen?.Invoke();
                CloseView();
            },
        };
        navigation.Record(nameof(GearboxViewController));
        await Open(() => data, _ => events.Dispatch(EventType.GearBox_Opening, data), sequence).HasClosed();
        events.Dispatch(EventType.GearBox_Closing);
    }

    /// <summary>Kind by kind, money last. Experience shows itself elsewhere.</summary>
    public static IEnumerable<IReadOnlyList<IRewardItem>> Sort(RewardDto content) => content.GetRewardItems().Where(item => item is not XPRewardData)
        .GroupBy(item => Array.IndexOf(Categories, CategoryOf(item))).OrderBy(group => group.Key).Select(group => group.ToList());

    static string CategoryOf(IRewardItem item) => item is CurrencyRewardData ? "Soft" : item.Type is "CostumeSkin" or "RaceSkin" ? "Skin" : item.Type;

    /// <summary>The precious things first; what is equally precious stays as it was.</summary>
    async Task<IReadOnlyList<Reward>> GetRewards(IReadOnlyList<IRewardItem> items, IReadOnlySet<string> known)
    {
        var group = new List<Reward>();
        foreach (var item in items) group.Add(await rewards.GetReward(item) with { IsNew = item is EquipamentRewardData && !known.Contains(item.Id) });
        return [.. group.OrderByDescending(reward => reward.Rarity)];
    }
}
