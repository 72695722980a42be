/*
 * Gathers names, fish, tier and rewards into the one record that the end of a trip is shown from.
 * Of looks up the destination, whose reward list decides the tier, then maps the slots through
 * Kept and the rewards through Gifts, which leaves anything but XP and currency to Item.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Screens;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>Turns the end of a trip, as the server tells it, into what the player is shown.</summary>
public sealed class TripSummary(ILiveOpsContentService contents, ILocalizationService texts, IIconMapProxy icons, Artwork art)
{
    public async Task<TierRewardData> Of(string destinationId, int spot, IEnumerable<FishingSlotDto> slots, FishingTripScoreRewardWonDto won)
    {
        var destination = await contents.GetContent<FishingDestinationContent>(ContentIdFinder.FishingDestination(destinationId));
        // TierOf counts the tiers whose needed score the won one covers: with tiers at 100, 200
        // and 300 and 200 won it counts two and gives index 1.
        return new(texts.GetTranslation(LocalizationTexts.GetDestinationName(destinationId)), texts.GetTranslation(LocalizationTexts.GetSpotName(destinationId, $"{spot}")),
            TierOf(won, destination.ScoreRewardList), destination.ScoreRewardList.Count)
        {
            // Slots without a positive score are left out.
            Fish = [.. slots.Where(slot => slot.Score > 0).Select(Kept)],
            Rewards = await Gifts(won.Reward),
        };
    }

    /// <summary>Counted from 0; -1 if the score reached none.</summary>
    public static int TierOf(FishingTripScoreRewardWonDto won, IReadOnlyCollection<DestinationScoreRewardItem> tiers) =>
        tiers.Count(tier => tier.NeededScore <= won.CompleteScoreReward.NeededScore) - 1;

    /// <summary>
    /// The picture's name holds the family's number in at least two digits, then its name, so
    /// family 7 starts with "07-".
    /// </summary>
    KeptFish Kept(FishingSlotDto slot) => new(texts.GetTranslation(slot.FishFamilyType.ToString()),
        art.Picture($"fish/thumbnails/{(int)slot.FishFamilyType:00}-{slot.FishFamilyType}"), icons.GetFishRarity(slot.FishRarity), slot.Score, ConverterUtility.GetCurrentCultureWeight(slot.Weight));

    async Task<List<Reward>> Gifts(RewardDto reward)
    {
        var gifts = new List<Reward>();
        // Items are awaited one by one, which keeps the order: reward items first, then the
        // received gear.
        foreach (var gift in reward.GetRewardItems().Concat(reward.GetReceivedGearBoxed()))
            gifts.Add(gift switch
            {
                XPRewardData => new(icons.GetXPIcon(), gift.Amount),
                CurrencyRewardData money => new(icons.GetCurrencyIcon(money.CurrencyType), gift.Amount),
                _ => await Item(gift),
            });
        return gifts;
    }

    async Task<Reward> Item(IRewardItem gift)
    {
        var item = await contents.GetContent(gift.ContentPath);
        // Content that can't be found still shows its amount, without rarity, name or picture.
        if (item == null) return new("wrapped-gift", gift.Amount);
        // The second dot-separated part of the id chooses the folder, so the id needs at least one
        // dot. Nothing is put between path and art id.
        string address = $"{ArtFinder.GetPath(item.ContentId.Split('.')[1])}{item.ArtId}.png";
        return new("wrapped-gift", gift.Amount, icons.GetItemRarity(item.Rarity), texts.GetTranslation(item.Id)) { Picture = await icons.GetSpriteAddressable(address) };
    }
}
