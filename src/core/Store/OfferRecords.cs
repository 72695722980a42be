namespace Kestro.Core;

public enum OfferType
{
    FeaturedPack = 0,
    DestinationPack = 1,
}

public enum StoreOfferState
{
    None = 0,
    Active = 1,
    Expired = 2,
    Purchased = 3,
    InvalidCohort = 4,
    InvalidSmart = 5,
}

/// <summary>An offer that lasts for some hours.</summary>
public abstract class TimedOffer
{
    /// <summary>The id of the listing without its prefix.</summary>
    public string offerId = "";

    /// <summary>Ticks; below 1 while it hasn't started.</summary>
    public long startTime;

    /// <summary>Hours.</summary>
    public int duration;
    public OfferType offerType;

    /// <summary>Whole seconds since the start, at a time in ticks.</summary>
    public long GetTimeHasPassed(long currentTimeTicks) => startTime < 1 ? 0 : (currentTimeTicks - startTime) / TimeSpan.TicksPerSecond;

    /// <summary>Seconds to the end, at a time in ticks. An offer that hasn't started has all its time left.</summary>
    public long GetRemainingTime(long currentTimeTicks) => Math.Max(0, duration * 3600L - GetTimeHasPassed(currentTimeTicks));
}

/// <summary>A timed offer in the store.</summary>
public sealed class OfferResponseDto : TimedOffer
{
    public int OfferpurchaseLimit;
    public int purchaseAmount;
    public StoreOfferState storeOfferState;
    public int SlotIndex;
    public string StoreImage = "";
    public string PopupImage = "";
}

/// <summary>A promotion that opens as a popup.</summary>
public sealed class PromotionalResponseDto : TimedOffer
{
    public string PopupImage = "";
}

/// <summary>The offer that belongs to a newly opened destination; without a destination there is none.</summary>
public sealed class DestinationPackResponseDto
{
    public PromotionalResponseDto promotion = new();
    public string destination = "";
}

/// <summary>The player's timed offers.</summary>
public sealed class StoreOfferDto : MongoDocumentBase
{
    public List<StoreOfferStateDto> offerStateList = [];
}

/// <summary>A timed offer as the server keeps it for a player.</summary>
public sealed class StoreOfferStateDto : TimedOffer
{
    public int purchaseLimit;
    public StoreOfferState storeofferState;
    public string refreshKey = "";

    /// <summary>The offer that has led to this one; only smart offers have one.</summary>
    public string ParentOfferId = "";
    public string ChildOfferId = "";

    public bool IsSmartOffer => ParentOfferId != "";
    public bool IsChildAssgined => ChildOfferId != "";

    /// <summary>An offer that isn't running any more, or not yet, leads nowhere.</summary>
    public void ValidChildOffer()
    {
        if (storeofferState is StoreOfferState.None or StoreOfferState.Expired) ParentOfferId = ChildOfferId = "";
    }
}

/// <summary>The client's own timed offers, kept as the statistic "OFFERS_INFO".</summary>
public sealed class OffersDataDto
{
    public List<OfferStateDto> m_OfferList = [];
}

/// <summary>A timed offer that the client keeps, such as the starter pack. Times are seconds.</summary>
public sealed class OfferStateDto
{
    /// <summary>The starter pack's name among them, and the pack that it sells.</summary>
    public const string StarterPack = "StarterPack1", StarterPackId = "ID_bundle_pack_1";

    public string OfferName = "";

    /// <summary>Unix seconds; below 1 while it hasn't started.</summary>
    public long StartTime;
    public long Duration;
    public int PurchaseLimit;
    public bool IsActive = true;

    public long GetTimeHasPassed(double currentTime) => StartTime < 1 ? 0 : (long)currentTime - StartTime;

    public long GetRemainingTime(double currentTime) => Math.Max(0, Duration - GetTimeHasPassed(currentTime));
}
