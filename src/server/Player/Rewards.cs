using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>Hands over what a reward holds. Gear boxes in it are opened at once.</summary>
static class Rewards
{
    /// <summary>Gives currencies, items with their badges, and what is unlocked; experience goes through <see cref="AddXp"/>. Answers what the gear boxes held.</summary>
    public static List<GearBoxRewardDto> Give(Call call, RewardDto reward)
    {
        var purse = call.Player.Inventory;
        purse.Earn(KestroCurrency.Soft, reward.SC);
        purse.Earn(KestroCurrency.Hard, reward.HC);
        purse.Earn(KestroCurrency.BookingTickets, reward.Tickets);
        var boxes = reward.GetGearboxIdsFromRewards();
        var things = (reward.RewardList ?? []).Where(id => !string.IsNullOrEmpty(id) && !boxes.Contains(id));
        foreach (var item in purse.Give(things.Select(id => (Items.ContentId(id), (Dictionary<string, string>?)null)))) Badges.Add(call.Player, item);
        if (reward.UnlockList is { Length: > 0 } unlocks)
        {
            var player = call.Rules();
            foreach (string feature in unlocks.Where(feature => !string.IsNullOrEmpty(feature))) player.AddUnlockedFeature(feature);
            var bag = player.ConsumableSlots;
            bag.AvailableSlots = Math.Min(bag.MaxSlots, bag.AvailableSlots + unlocks.Count(feature => feature == nameof(UnlockableFeatureType.ConsumableSlot)));
            int more = Math.Min(unlocks.Count(feature => feature == nameof(UnlockableFeatureType.TimedGearBoxSlot)), GearBoxSlots.MaxSize - player.GearBoxSlots.Slots.Count);
            for (int slot = 0; slot < more; slot++) player.GearBoxSlots.Slots.Add(new());
        }
        return [.. boxes.Select(id => OpenBox(call, id))];
    }

    /// <summary>Draws what a gear box holds and gives it. A cosmetic box holds nothing that the player owns: what it can't give any more is paid in coins.</summary>
    public static GearBoxRewardDto OpenBox(Call call, string boxId)
    {
        var box = call.Catalogue.Find<GearBoxContent>(Items.ContentId(boxId)) ?? throw new BackendException($"There is no gear box {boxId}", ResponseStatusType.Not_Found);
        var content = new RewardDto
        {
            SC = box.SoftCurrencyPrize, Tickets = box.TicketPrize,
            RewardList = [.. box.DrawItems(OwnedCosmetics(call), call.Random, id => call.Catalogue.Find<ItemContent>(Items.ContentId(id)), call.Rules().Level)],
        };
        content.SC += call.Content.Pass.CoinsForOwnedLook.Of(box.Rarity) * (box.Rewards.Sum(group => group.AmountToDraw) - content.RewardList.Length);
        Give(call, content);
        call.Player.Get<Deeds>().Boxes++;
        return new() { GearBoxId = boxId, RewardDto = content, NotificationListDto = Badges.Of(call.Player) };
    }

    public static HashSet<string> OwnedCosmetics(Call call) =>
        [.. call.Player.Inventory.Items().Select(item => call.Catalogue.Find<CosmeticContent>(item.ContentId)?.Id).OfType<string>()];

    /// <summary>Whether an item has nothing to give to who owns these cosmetics: it is one of them, or a box of nothing else.</summary>
    /// <param name="promised">how many cosmetics the player's unopened boxes will give</param>
    public static bool IsNoNews(ItemContent item, HashSet<string> ownedCosmetics, int promised = 0) => item switch
    {
        CosmeticContent cosmetic => ownedCosmetics.Contains(cosmetic.Id),
        GearBoxContent { IsCosmetic: true } box => !box.GearboxHasAvailableCosmetics(ownedCosmetics, promised),
        _ => false,
    };

    /// <summary>How many cosmetics the player's unopened boxes will give.</summary>
    public static int PromisedCosmetics(Call call) => call.Player.Inventory.Items()
        .Sum(item => call.Catalogue.Find<GearBoxContent>(item.ContentId) is { IsCosmetic: true } box ? box.FindAmountGiven(GearBoxRewardGroup.Items) : 0);

    /// <summary>Adds experience, and gives what each level reached by it holds.</summary>
    public static ProgressionSystemResponseDto AddXp(Call call, int amount)
    {
        var player = call.Rules();
        var answer = new ProgressionSystemResponseDto { PlayerWon = amount > 0, AmountXpEarned = amount };
        for (bool levelUp = player.AddXp(amount); levelUp; levelUp = player.AddXp(0))
        {
            answer.LevelChanged = true;
            var gift = player.PlayerLevelProgression.Progression[player.Level - 1].Rewards;
            answer.Rewards.MergeReward(gift);
            foreach (string feature in gift.UnlockList ?? []) answer.DestinationPack = new Offers(call).OpenSpot(feature) ?? answer.DestinationPack;
            foreach (var box in Give(call, gift)) answer.GearboxReward.MergeReward(box.RewardDto);
            Badges.AddUsable(call, player.Level);
        }
        call.Player.PublicStatistics[StatsKeys.PlayerLevel] = player.Level.ToString();
        answer.Xp = player.Xp;
        answer.Level = player.Level;
        answer.NormalizedXp = player.GetNormalizedXp();
        answer.XpNeededToNextLevel = player.GetRequiredXpForCurrentLevel();
        answer.NotificationListDto = Badges.Of(call.Player);
        (answer.NotificationDtos, answer.NotificationDtosShop) = (answer.NotificationListDto.Items, answer.NotificationListDto.ShopItems);
        return answer;
    }
}
