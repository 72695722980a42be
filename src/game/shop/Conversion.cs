using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Shop;

/// <summary>How platinum makes good what is missing of another currency.</summary>
/// <param name="Missing">what the player is short of</param>
/// <param name="Price">in platinum</param>
/// <param name="Gives">what he gets for it</param>
public sealed record Conversion(KestroCurrency Currency, int Missing, int Price, int Gives)
{
    const int CoinsForOne = 10;

    /// <summary>Tickets are sold in packs.</summary>
    public StoreProduct? Pack { get; init; }

    /// <summary>Always a little more than is missing, in whole tens.</summary>
    public static Conversion ToCoins(int shortAmount)
    {
        int missing = Math.Abs(shortAmount), price = missing / CoinsForOne + 1;
        return new(KestroCurrency.Soft, missing, price, price * CoinsForOne);
    }

    /// <summary>The cheapest pack that is enough, or else the largest; null if none is on sale.</summary>
    public static Conversion? ToTickets(int shortAmount, IEnumerable<StoreProduct> products)
    {
        int missing = Math.Abs(shortAmount);
        var packs = products.Where(product => product is { IsActive: true, ProductType: StoreProductType.BookingTickets, IsFree: false })
            .Select(pack => (Pack: pack, Price: pack.GetPrice(KestroCurrency.Hard)?.Amount ?? 0, Gives: pack.ToRewardDto().Tickets))
            .Where(pack => pack is { Price: > 0, Gives: > 0 }).ToList();
        if (packs.Count == 0) return null;
        var enough = packs.Where(pack => pack.Gives >= missing).ToList();
        var (chosen, price, gives) = enough.Count > 0 ? enough.MinBy(pack => pack.Price) : packs.MaxBy(pack => pack.Gives);
        return new(KestroCurrency.BookingTickets, missing, price, gives) { Pack = chosen };
    }
}
