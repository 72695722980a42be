using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>
/// Advertisements that a player has watched. Each is proved by a receipt, once, and then pays for one thing of the kind for which it was offered:
/// <code>AdRewards.Take(call, AdsPlacementType.LOOTBOX_SPEEDUP); // refuses if none is due</code>
/// </summary>
public sealed class AdRewards
{
    const int Remembered = 1000;

    /// <summary>Those that were used, the latest last, each with what it was for and the day.</summary>
    public List<(string Id, AdsPlacementType Type, int Day)> Receipts = [];
    /// <summary>Watched and not paid out yet.</summary>
    public List<AdsPlacementType> Due = [];

    public void Add(string receipt, AdsPlacement placement, int today)
    {
        var type = placement.PlacementTypeEnum;
        if (Receipts.Exists(used => used.Id == receipt)) throw new BackendException("This receipt was used before", ResponseStatusType.Forbidden);
        if (Receipts.Count(used => used.Type == type && used.Day == today) >= placement.DailyLimit)
            throw new BackendException("That was all for today", ResponseStatusType.Forbidden);
        Receipts.Add((receipt, type, today));
        if (Receipts.Count > Remembered) Receipts.RemoveAt(0);
        Due.Add(type);
    }

    public static bool IsDue(Call call, AdsPlacementType type) => call.Player.Get<AdRewards>().Due.Contains(type);

    /// <summary>Refuses with 403 if no advertisement of this kind was watched.</summary>
    public static AdsPlacement Take(Call call, AdsPlacementType type) =>
        call.Player.Get<AdRewards>().Due.Remove(type) && Find(call, placement => placement.PlacementTypeEnum == type) is { } found
            ? found : throw new BackendException("No advertisement was watched for this", ResponseStatusType.Forbidden);

    public static AdsPlacement? Find(Call call, Predicate<AdsPlacement> isWanted) => call.Config<AdsConfigDto>("AdsConfig").AdsPlacementList.Find(isWanted);
}

/// <summary>Takes the proof that an advertisement was watched.</summary>
[Microservice("PlayerMicroService")]
sealed class AdRoutes(Call call)
{
    /// <summary>What it was watched for can be asked for next.</summary>
    public bool HandInAdReceipt(string receipt)
    {
        if (call.ReceiptOf(receipt) is not { } watched || watched.PlayerId != call.Player.Id) throw new BackendException("This proves nothing", ResponseStatusType.Forbidden);
        if (AdRewards.Find(call, placement => placement.PlacementId == watched.PlacementId) is not { IsActive: true } placement)
            throw new BackendException("Nothing is given for this", ResponseStatusType.Forbidden);
        call.Player.Get<AdRewards>().Add(watched.Id, placement, DateOnly.FromDateTime(call.Now).DayNumber);
        return true;
    }
}
