using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Boxes;

/// <summary>
/// Shows what a gear box has given, wherever it came from: <c>await boxes.OpenView("ID_Gearbox_TackleBox", content)</c>. The server has handed it over before.
/// </summary>
public sealed class GearboxViewController(ScreenServices services, GearBoxManager boxes, SlotViews rewards, SessionData session, LiveOpsContext context)
    : ScreenController<GearboxView, GearboxViewData>(services, ViewType.View, ViewPresetType.Overlay)
{
    /// <summary>What is on the screen. If the game ends over it, it is shown again, and is still the same opening.</summary>
    readonly Pending<string> shown = new(services.Game.Store, "ShownGearBox");

    static readonly string[] Categories = ["Lure", "Line", "Reel", "Rod", "Skin", "Consumable", "Soft"];

    /// <param name="known">the items that the player had before, by their ids: everything else is marked as new. Without it, that is what he has only from this box</param>
    /// <param name="onSeen">the player has seen everything</param>
    /// <returns>ends when the player has closed it</returns>
    public async Task OpenView(string gearBoxId, RewardDto content, IReadOnlySet<string>? known = null, Action? onSeen = null)
    {
        var box = boxes.LoadContent(gearBoxId);
        var groups = new List<IReadOnlyList<Reward>>();
        foreach (var group in Sort(content)) groups.Add(await GetRewards(group, known ?? KnownBefore(content)));
        var sequence = Game.Scenes.Lasting.Add(new GearboxSequence(box.ArtId));
        await Game.Scenes.LoadArt(sequence);
        var data = new GearboxViewData(box.Id, groups)
        {
            Box = new PictureOf(sequence), ReceivedGearbox = new RewardDto { RewardList = [gearBoxId] }.GetReceivedGearBoxed()[0], OnSound = Sounds.PlayAudioClip,
            OnShake = sequence.Shake, OnOpen = sequence.Open, OnNext = sequence.OpenAgain,
            OnClose = () =>
            {
                onSeen?.Invoke();
                CloseView();
            },
        };
        string opening = $"{session.PlayerData.Id} {gearBoxId} {WireJson.Write(content)}";
        var screen = Open(() => data, _ =>
        {
            if (shown.Value != opening) Events.Dispatch(EventType.GearBox_Opening, data);
            shown.Value = opening;
        }, sequence);
        Navigation.Follow(nameof(GearboxViewController), screen);
        await screen.HasClosed();
        shown.Value = null;
        context.Receipts.ForgetSeen(gearBoxId);
        Events.Dispatch(EventType.GearBox_Closing);
    }

    /// <summary>Kind by kind, money last. Experience shows itself elsewhere.</summary>
    public static IEnumerable<IReadOnlyList<IRewardItem>> Sort(RewardDto content) => content.GetRewardItems().Where(item => item is not XPRewardData)
        .GroupBy(item => Array.IndexOf(Categories, CategoryOf(item))).Where(group => group.Key >= 0).OrderBy(group => group.Key).Select(group => group.ToList());

    static string CategoryOf(IRewardItem item) => item is CurrencyRewardData ? "Soft" : item.Type is "CostumeSkin" or "RaceSkin" ? "Skin" : item.Type;

    /// <summary>The ids of all that the player owns: what a box gives beside them is new.</summary>
    public static HashSet<string> ItemsOf(PlayerInventory inventory) => [.. AllOf(inventory)];

    static IEnumerable<string> AllOf(PlayerInventory inventory) =>
        [.. inventory.AllGear.Select(gear => gear.Id), .. inventory.Consumables.Select(helper => helper.Id), .. inventory.Cosmetics.Select(look => look.Id)];

    HashSet<string> KnownBefore(RewardDto content)
    {
        var received = content.GetRewardItems().OfType<EquipamentRewardData>().ToDictionary(item => item.Id, item => item.Amount);
        return [.. AllOf(session.PlayerData.Inventory).CountBy(id => id).Where(item => item.Value > received.GetValueOrDefault(item.Key)).Select(item => item.Key)];
    }

    /// <summary>The precious things first; what is equally precious stays as it was.</summary>
    async Task<IReadOnlyList<Reward>> GetRewards(IReadOnlyList<IRewardItem> items, IReadOnlySet<string> known)
    {
        var group = new List<Reward>();
        foreach (var item in items) group.Add(await GetReward(item) with { IsNew = item is EquipamentRewardData && !known.Contains(item.Id) });
        return [.. group.OrderByDescending(reward => reward.Rarity)];
    }

    /// <summary>What can't be read now comes as a parcel: the player owns it all the same, and the box opens.</summary>
    async Task<Reward> GetReward(IRewardItem item)
    {
        try
        {
            return await rewards.GetReward(item);
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            return new("gift", item.Amount, Name: Texts.GetTranslation(item.Id));
        }
    }
}
