using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>A bundle that was offered to a player. Its <see cref="TimedOffer.offerId"/> is the pack's.</summary>
public sealed class MadeOffer : TimedOffer
{
    /// <summary>How often it can be bought in its time; below 0 for any number.</summary>
    public int Limit = 1;
    public int Bought;
    /// <summary>Its place among the store's offers, each of which holds one; -1 for what came otherwise.</summary>
    public int Slot = -1;
    public string StoreImage = "", PopupImage = "";

    public bool IsSoldOut => Limit >= 0 && Bought >= Limit;
    public DateTime End => new DateTime(startTime, DateTimeKind.Utc).AddHours(duration);
}

/// <summary>All that was ever offered to a player, the latest of each pack.</summary>
public sealed class OffersMade
{
    public List<MadeOffer> Offers = [];
    /// <summary>Days on which promotions have greeted him.</summary>
    public DaysTaken Promoted = new();
    /// <summary>Days on which he has bought each pack: on none of them it is offered anew, however the clock is turned.</summary>
    public Dictionary<string, DaysTaken> Bought = [];
}

/// <summary>
/// Chooses bundles for a player, by his level and by what he is short of, and ends them. A bundle is sold only while it is offered to him, whichever way it
/// was: as one of the store's offers, by a promotion, with a new place, or as the starter pack. One that is over rests until the next day.
/// </summary>
public sealed class Offers(Call call)
{
    const string StarterPack = OfferStateDto.StarterPackId;
    const int StarterPackHours = 72;

    readonly OffersMade made = call.Player.Get<OffersMade>();
    readonly Dictionary<string, int> needs = [];
    bool isUpToDate;

    int Level => call.Player.Get<PlayerDataDto>().Level;
    int Day => DateOnly.FromDateTime(call.Now).DayNumber;

    /// <summary>What there is today, with what has been bought or is over.</summary>
    public List<MadeOffer> Today()
    {
        if (!isUpToDate) FillSlots();
        isUpToDate = true;
        return [.. made.Offers.Where(offer => IsOfToday(offer) && Need(offer.offerId) >= 0)];
    }

    void FillSlots()
    {
        foreach (var offer in made.Offers) Waits.Since(ref offer.startTime, call.Now.Ticks);
        foreach (var slot in call.Config<OfferMetaListDto>("StoreOffers").OffersList.GroupBy(offer => offer.SlotIndex))
        {
            if (made.Offers.Exists(offer => offer.Slot == slot.Key && IsOfToday(offer))) continue;
            var next = slot.Where(offer => Suits(offer) && IsOpen(offer.StartTime, offer.Duration) && CanBegin(offer.OfferId)).MaxBy(offer => Need(offer.OfferId));
            if (next == null) continue;
            var offer = Begin(next.OfferId, next.StartTime, next.Duration, next.PurchaseLimit);
            (offer.Slot, offer.StoreImage, offer.PopupImage) = (slot.Key, next.StoreImage, next.PopupImage);
        }
    }

    public void Buy(MadeOffer offer)
    {
        offer.Bought++;
        if (!made.Bought.TryGetValue(offer.offerId, out var days)) made.Bought[offer.offerId] = days = new();
        days.Take(Day);
    }

    /// <summary>Null if it isn't offered to the player, or not any more.</summary>
    public MadeOffer? Find(string pack) => Today().Find(offer => offer.offerId == pack && IsRunning(offer));

    public StoreOfferState StateOf(MadeOffer offer) =>
        offer.IsSoldOut ? StoreOfferState.Purchased : IsRunning(offer) ? StoreOfferState.Active : StoreOfferState.Expired;

    /// <summary>Three days from the first time that the game shows it, once in a player's life.</summary>
    public void BeginStarterPack()
    {
        if (!made.Offers.Exists(offer => offer.offerId == StarterPack)) Begin(StarterPack, 0, StarterPackHours, 1);
    }

    /// <summary>What greets the player today: asked for a second time, there is nothing more. The first days belong to the starter pack.</summary>
    public List<PromotionalResponseDto> Promote()
    {
        if (!Tutorial.IsFinished(call) || made.Promoted.IsTaken(Day)) return [];
        var running = Today();
        if (made.Offers.Exists(offer => offer.offerId == StarterPack && IsRunning(offer))) return [];
        int most = call.Config<GlobalConfigsDto>("GlobalConfigs").PromotialSystem.MaxPromotions;
        List<MadeOffer> chosen = [];
        foreach (var promotion in call.Config<PromotionalMetaListDto>("PromotionalConfigs").PromotionList.Where(promotion => Suits(promotion)
            && IsOpen(promotion.StartTime, promotion.Duration)))
        {
            var packs = promotion.ItemList.Where(pack => running.Exists(offer => offer.offerId == pack.Id) ? Find(pack.Id) is { IsSoldOut: false } : CanBegin(pack.Id)).ToList();
            if (packs.Count == 0) continue;
            var ids = promotion.MultiplePopup ? packs.Select(pack => pack.Id)
                : [PlayerDailyLogin.GetRandomReward(packs.Select(pack => (pack.Id, Math.Max(1, pack.Probability))), call.Random)];
            foreach (string id in ids.Except(chosen.Select(offer => offer.offerId)).Take(most - chosen.Count).ToList())
                chosen.Add(Find(id) ?? Begin(id, promotion.StartTime, promotion.Duration, 1));
        }
        if (chosen.Count > 0) made.Promoted.Take(Day);
        return [.. chosen.Select(ToPromotion)];
    }

    /// <summary>The pack that belongs to a place, with the first of its spots that opens.</summary>
    /// <param name="spot">as a reward names it: "FishingDestination.3_Spot.0"</param>
    public DestinationPackResponseDto? OpenSpot(string spot)
    {
        var pack = call.Config<DestinationPackMetaListDto>("DestinationPackConfigs").DestinationPackList
            .Find(pack => spot.StartsWith(ContentIdFinder.FishingDestination(pack.DestinationId) + "_", StringComparison.Ordinal));
        if (pack == null || made.Offers.Exists(offer => offer.offerId == pack.PackId)) return null;
        var offer = Begin(pack.PackId, 0, pack.Duration, pack.PurchaseLimit);
        (offer.offerType, offer.StoreImage, offer.PopupImage) = (OfferType.DestinationPack, pack.StoreImage, pack.PopupImage);
        return new() { destination = spot, promotion = ToPromotion(offer) };
    }

    static PromotionalResponseDto ToPromotion(MadeOffer offer) => new()
    {
        offerId = offer.offerId, startTime = offer.startTime, duration = offer.duration, offerType = offer.offerType, PopupImage = offer.PopupImage,
    };

    MadeOffer Begin(string pack, long start, int hours, int limit)
    {
        made.Offers.RemoveAll(offer => offer.offerId == pack);
        var offer = new MadeOffer { offerId = pack, startTime = start > 0 ? start : call.Now.Ticks, duration = hours, Limit = limit };
        made.Offers.Add(offer);
        return offer;
    }

    bool Suits(CohortRanges players) => Level >= players.LevelMin && (players.LevelMax == 0 || Level <= players.LevelMax);

    /// <summary>Some wait for a date, and end with it for everybody.</summary>
    bool IsOpen(long start, int hours) => start <= 0 || (start <= call.Now.Ticks && call.Now.Ticks < start + hours * TimeSpan.TicksPerHour);

    bool IsRunning(MadeOffer offer) => offer.GetRemainingTime(call.Now.Ticks) > 0;

    bool IsOfToday(MadeOffer offer) => offer.End.Date >= call.Now.Date;

    bool CanBegin(string pack) =>
        Need(pack) >= 0 && !made.Offers.Exists(offer => offer.offerId == pack && IsOfToday(offer)) && made.Bought.GetValueOrDefault(pack)?.IsTaken(Day) != true;

    /// <summary>How much of a pack the player has nothing of; below 0 if he would pay for something that brings him nothing.</summary>
    int Need(string pack)
    {
        if (!needs.TryGetValue(pack, out int need)) needs[pack] = need = Weigh(pack);
        return need;
    }

    int Weigh(string pack)
    {
        if (call.Content.Stores.SelectMany(store => store.Listings).FirstOrDefault(listing => listing.Offer.Titles.Contains(pack))?.Offer is not { } offer) return -1;
        var cosmetics = Rewards.OwnedCosmetics(call);
        int promised = Rewards.PromisedCosmetics(call);
        if (offer.ObtainItems.Exists(id => call.Catalogue.Find<ItemContent>(id) is { } item && Rewards.IsNoNews(item, cosmetics, promised))) return -1;
        var missing = Enum.GetValues<KestroCurrency>().Where(currency => call.Player.Inventory.Balance(currency) == 0).Select(ContentIdFinder.Currency).ToHashSet();
        var owned = call.Player.Inventory.Items().Select(item => item.ContentId).ToHashSet();
        return offer.ObtainItems.Count(id => !owned.Contains(id)) + offer.ObtainCurrencies.Count(money => missing.Contains(money.Symbol));
    }
}
