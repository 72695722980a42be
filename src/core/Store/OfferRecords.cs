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

/// <summary>A timed offer of the store.</summary>
public sealed class OfferResponseDto
{
    /// <summary>The id of the listing without its prefix.</summary>
    public string offerId = "";

    /// <summary>Ticks.</summary>
    public long startTime;

    /// <summary>Hours.</summary>
    public int duration;
    public int OfferpurchaseLimit;
    public int purchaseAmount;
    public StoreOfferState storeOfferState;
    public OfferType offerType;
    public int SlotIndex;
    public string StoreImage = "";
    public string PopupImage = "";
}

/// <summary>A promotion that opens as a popup.</summary>
public sealed class PromotionalResponseDto
{
    public string offerId = "";

    /// <summary>Ticks.</summary>
    public long startTime;

    /// <summary>Hours.</summary>
    public int duration;
    public OfferType offerType;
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
public sealed class StoreOfferStateDto
{
    public string offerId = "";

    /// <summary>Ticks.</summary>
    public long startTime;

    /// <summary>Hours.</summary>
    public int duration;
    public int purchaseLimit;
    public StoreOfferState storeofferState;
    public string refreshKey = "";
    public OfferType offerType;

    /// <summary>The offer that has led to this one; only smart offers have one.</summary>
    public string ParentOfferId = "";
    public string ChildOfferId = "";
}

/// <summary>The client's own timed offers, kept as the statistic "OFFERS_INFO".</summary>
public sealed class OffersDataDto
{
    public List<OfferStateDto> m_OfferList = [];
}

/// <summary>A timed offer that the client keeps, such as the starter pack. Times are seconds.</summary>
public sealed class OfferStateDto
{
    public string OfferName = "";

    /// <summary>Unix seconds; below 1 while it hasn't started.</summary>
    public long StartTime;
    public long Duration;
    public int PurchaseLimit;
    public bool IsActive = true;
}
