using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Home;
using Kestro.Runtime.Shop;

namespace Kestro.Runtime.Pass;

/// <summary>Shows what the season pass has given. The server has handed it over before.</summary>
public sealed class SeasonRewards(
    StoreRewardViewController rewards, GearboxViewController boxes, GearBoxManager contents, IEventSystem events, LiveOpsContext context) : ILaunchPopup
{
    CollectBattlePassRewardResponse? left;

    public LaunchPopup Turn => LaunchPopup.LastSeasonRewards;

    /// <summary>What a season that is over has left for the player waits until he is in the main menu.</summary>
    public void ShowInMenu(CollectBattlePassRewardResponse collected) => left = collected;

    public async Task Show(MainMenuViewController menu)
    {
        if (left is not { } collected) return;
        left = null;
        await ShowLeft(collected);
    }

    /// <summary>What a season that is over has kept for the player.</summary>
    public Task ShowLeft(CollectBattlePassRewardResponse collected) => Show(collected, text: "BPV_LAST_SEASON");

    /// <summary>First all that lies open, then one gear box after the other. Ends when the player has seen everything.</summary>
    /// <param name="known">the items that the player had before, by their ids</param>
    public async Task Show(CollectBattlePassRewardResponse collected, IReadOnlySet<string>? known = null, string text = "BPV_TITLE")
    {
        if (collected.Reward.GetRewardItems().Count > 0) await rewards.Show(collected.Reward, text);
        foreach (var box in collected.GearBoxes)
        {
            string category = contents.LoadContent(box.GearBoxId).Name;
            events.Dispatch(EventType.OnLootBoxReceived, box.GearBoxId, "BattlePass", collected.PlayerSeason.Id, "Instant", category);
            events.Dispatch(EventType.OnLootBoxOpen, new LootBoxOpenEventData(box.GearBoxId, box.RewardDto) { BoxType = "Instant", BoxCategory = category });
            await boxes.OpenView(box.GearBoxId, box.RewardDto, known);
        }
        context.Receipts.ForgetSeen(); // all of it: what comes in boxes alone, too
    }
}
