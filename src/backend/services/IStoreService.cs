using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Backend.Services;

/// <summary>The screen from which something was bought.</summary>
public enum PurchaseScreenType
{
    HomeScreen = 0,
    StoreScreen = 1,
    GearScreen = 2,
    SpotScreen = 3,
    BattlePassScreen = 4,
    QuestScreen = 5,
}

/// <summary>Why nothing was bought.</summary>
/// <param name="Code"><see cref="NoAnswer"/>, <see cref="NotActive"/>, or the <see cref="ResponseStatusType"/> of the backend's refusal.</param>
public sealed record StoreError(int Code, string Error, string Message = "")
{
    public const int NoAnswer = 1001, NotActive = 1002;
}

/// <summary>The stores: what is on sale, and buying it for the game's currencies.</summary>
public interface IStoreService
{
    /// <summary>The products by store. A store is missing until it has been read.</summary>
    IReadOnlyDictionary<string, List<StoreProduct>> StoreData { get; }

    /// <summary>Every store has been read.</summary>
    bool IsShopReady { get; }

    /// <summary>Told of each store that has been read anew, with its products.</summary>
    Action<IReadOnlyDictionary<string, List<StoreProduct>>>? OnChangeStoreViewData { get; set; }

    /// <summary>Told of each bought gear box that has been opened.</summary>
    Action<BackendResponse<OpenStoreGearBoxResponse>>? OnStoreGearBoxOpened { get; set; }

    /// <summary>Tries again with bought gear boxes that couldn't be opened.</summary>
    Task OpenWaitingGearBoxes();

    /// <summary>The products of all stores.</summary>
    List<StoreProduct> GetStoreProducts();

    /// <summary>Reads what hasn't been read yet. Fails if a store is still missing then.</summary>
    Task Initialize();

    /// <summary>Reads all stores anew: something in them has ended or begun. Fails if one is missing then.</summary>
    /// <returns>false if one couldn't be read, and is as it was</returns>
    Task<bool> RefreshStoreData();

    /// <summary>
    /// Buys. Answers null when the shop has accepted the purchase; by then player, inventory and stores have been read anew. It never throws, and shows no
    /// dialog about a failed purchase: that is the caller's.
    /// </summary>
    Task<StoreError?> Purchase(StoreProduct product, PurchaseScreenType purchaseScreenType, bool payWithHardCurrency);
}
