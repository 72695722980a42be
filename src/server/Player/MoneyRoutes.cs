using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>Money and presents that a game asks for. It gets what the server knows to be due, and nothing else.</summary>
[Microservice("PlayerMicroService")]
sealed class MoneyRoutes(Call call)
{
    const int SoftForOneHard = 10;

    /// <summary>The converter sells soft currency only.</summary>
    public void PurchaseCurrency(int currencyTypeInt, int hardSpend)
    {
        if ((KestroCurrency)currencyTypeInt != KestroCurrency.Soft || hardSpend <= 0)
            throw new BackendException("This can't be bought", ResponseStatusType.Invalid_Operation);
        call.Player.Inventory.Pay(KestroCurrency.Hard, hardSpend);
        call.Player.Inventory.Earn(KestroCurrency.Soft, (long)hardSpend * SoftForOneHard);
    }

    /// <summary>For lessons that pay, of which there are none yet.</summary>
    public void AddPlayerCurrencies(long soft, long hard, long tickets)
    {
        if (!call.IsDeveloper || soft < 0 || hard < 0 || tickets < 0) throw new BackendException("Nothing is due", ResponseStatusType.Forbidden);
        call.Player.Inventory.Earn(KestroCurrency.Soft, soft);
        call.Player.Inventory.Earn(KestroCurrency.Hard, hard);
        call.Player.Inventory.Earn(KestroCurrency.BookingTickets, tickets);
    }

    /// <summary>A lure that a lesson hands over, once.</summary>
    public BackendResponse<NotificationListDto> GrantItemToPlayer(string itemContentId)
    {
        var lures = call.Config<GlobalConfigsDto>("GlobalConfigs").InitialItemsSystem;
        string[] lessons = [lures.FtueLure, lures.AfterFtueLure, lures.FtueLure2, lures.AfterFtueLure2];
        var taken = call.Player.Get<PresentsTaken>().Ids;
        string id = ContentIdFinder.InverseEquipment(itemContentId);
        bool isDue = lessons.Contains(id) && !taken.Contains(id) && !Tutorial.IsFinished(call);
        if (!isDue && !call.IsDeveloper) throw new BackendException("Nothing is due", ResponseStatusType.Forbidden);
        taken.Add(id);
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
}
