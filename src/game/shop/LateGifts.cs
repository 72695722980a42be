using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Pass;

namespace Kestro.Runtime.Shop;

/// <summary>Ends a purchase or a claim that was answered late as it would have ended at once.</summary>
sealed class LateGifts(StoreRewardViewController rewards, GearboxViewController boxes, SeasonRewards season, NewClothes clothes)
{
    /// <summary>Ends when the player has seen everything.</summary>
    public async Task Show(Receipt receipt, string answer)
    {
        if (Receipts.GiftOf(receipt, answer) is not { } gift) return;
        if (receipt.Route == Receipts.BoxRoute)
        {
            var box = WireJson.Read<BackendResponse<OpenStoreGearBoxResponse>>(answer).Result!.Reward;
            await boxes.OpenView(box.GearBoxId, box.RewardDto);
        }
        else if (receipt.Route.Contains("BattlePass")) await season.Show(WireJson.Read<BackendResponse<CollectBattlePassRewardResponse>>(answer).Result!);
        else
        {
            if (receipt.Body.Contains($"\"{ContentIdFinder.Store(StoreType.CosmeticStore)}\"")) await clothes.PutOn(gift);
            await rewards.Show(gift);
        }
    }
}
