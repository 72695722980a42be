using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>Money and presents that a game asks for. It gets what the server knows to be due, and nothing else.</summary>
[Microservice("PlayerMicroService")]
sealed class MoneyRoutes(Call call)
{
    const int SoftForOneHard = 10;
    const string PurseLesson = "HARD_CURRENCY_200", UpgradeLesson = "UpgradeLineTutorial";

    /// <summary>The converter sells soft currency only.</summary>
    public void PurchaseCurrency(int currencyTypeInt, int hardSpend)
    {
        if ((KestroCurrency)currencyTypeInt != KestroCurrency.Soft || hardSpend <= 0)
            throw new BackendException("This can't be bought", ResponseStatusType.Invalid_Operation);
        call.Player.Inventory.Pay(KestroCurrency.Hard, hardSpend);
        call.Player.Inventory.Earn(KestroCurrency.Soft, (long)hardSpend * SoftForOneHard);
    }

    /// <summary>Two lessons pay, each once, and the store's gifts can be had again for an advertisement. Whatever else a game asks for, it doesn't get.</summary>
    public void AddPlayerCurrencies(long soft, long hard, long tickets)
    {
        if (!call.IsDeveloper && !IsGiftForAd(soft, hard, tickets))
        {
            PresentsTaken.Take(call, LessonThatPays(soft, hard, tickets), PurseLesson, UpgradeLesson);
            hard = Math.Max(0, hard); // a purse that is fuller stays as it is
        }
        if (soft < 0 || hard < 0 || tickets < 0) throw new BackendException("This would take money away", ResponseStatusType.Bad_Request);
        call.Player.Inventory.Earn(KestroCurrency.Soft, soft);
        call.Player.Inventory.Earn(KestroCurrency.Hard, hard);
        call.Player.Inventory.Earn(KestroCurrency.BookingTickets, tickets);
    }

    /// <summary>Exactly what is in one of the gifts, for an advertisement that was watched for it.</summary>
    bool IsGiftForAd(long soft, long hard, long tickets)
    {
        var asked = new[] { (KestroCurrency.Soft, soft), (KestroCurrency.Hard, hard), (KestroCurrency.BookingTickets, tickets) }
            .Where(money => money.Item2 != 0).Select(money => (ContentIdFinder.Currency(money.Item1), money.Item2)).ToHashSet();
        var gift = call.Content.Stores.SelectMany(store => store.Listings).FirstOrDefault(listing =>
            listing is { Active: true, Offer: { Price.Amount: 0, ObtainItems: [], ObtainCurrencies.Count: > 0 } offer }
                && asked.SetEquals(offer.ObtainCurrencies.Select(money => (money.Symbol, (long)money.Amount))));
        if (gift == null) return false;
        var placement = gift.Offer.ObtainCurrencies[0].Symbol == ContentIdFinder.Currency(KestroCurrency.BookingTickets) ? AdsPlacementType.STORE_TICKETS
            : AdsPlacementType.STORE_SC;
        if (!AdRewards.IsDue(call, placement)) return false;
        AdRewards.Take(call, placement);
        return true;
    }

    /// <summary>One fills the purse up to its mark, one pays for the first upgrade of who is short of coins. Empty if it's neither.</summary>
    string LessonThatPays(long soft, long hard, long tickets)
    {
        const int mark = 164;
        if (tickets != 0) return "";
        if (soft == 0) return call.Player.Inventory.Balance(KestroCurrency.Hard) + hard == mark ? PurseLesson : "";
        return soft > 0 && soft <= DearestUpgrade() && hard == 0 && !Tutorial.SectionsOf(call).Exists(done => done.Section == UpgradeLesson) ? UpgradeLesson : "";
    }

    /// <summary>What it would cost to merge everything owned into one piece of it.</summary>
    int DearestUpgrade()
    {
        var gear = call.Rules().Inventory.AllGear;
        var costs = call.Catalogue.Get<GearUpgradeCostContent>(ContentIdFinder.GearUpgradeCost()).UpgradeCost;
        var gifts = call.Catalogue.Get<GearMergePointsContent>(ContentIdFinder.GearMergePoints()).MergePointsGiven;
        return gear.Select(target => LiveOpsGearMergeUtility.CalculateMergeCost(
            target, LiveOpsGearMergeUtility.CalculateMergePointsGiven(target, gear.Where(other => other != target), gifts), costs)).DefaultIfEmpty().Max();
    }

    /// <summary>A lure that a lesson hands over, once.</summary>
    public BackendResponse<NotificationListDto> GrantItemToPlayer(string itemContentId)
    {
        var lures = call.Config<GlobalConfigsDto>("GlobalConfigs").InitialItemsSystem;
        PresentsTaken.Take(call, ContentIdFinder.InverseEquipment(itemContentId), lures.FtueLure, lures.AfterFtueLure, lures.FtueLure2, lures.AfterFtueLure2);
        Badges.Add(call.Player, call.Player.Inventory.Give(itemContentId));
        return Badges.Of(call.Player);
    }

    [DevelopersOnly]
    public BackendResponse<NotificationListDto> GrantConsumableToPlayer(string itemContentId) => GrantItemToPlayer(itemContentId);
}

/// <summary>What lessons have handed over.</summary>
sealed class PresentsTaken
{
    public List<string> Ids = [];

    /// <summary>Refuses what the lessons don't give or have given already. A developer gets it all the same.</summary>
    public static void Take(Call call, string id, params string[] lessons)
    {
        var taken = call.Player.Get<PresentsTaken>().Ids;
        bool isDue = lessons.Contains(id) && !taken.Contains(id) && !Tutorial.IsFinished(call);
        if (!isDue && !call.IsDeveloper) throw new BackendException("Nothing is due", ResponseStatusType.Forbidden);
        taken.Add(id);
    }
}
