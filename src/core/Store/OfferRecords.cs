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

    /// <summary>Seconds, at a time in ticks.</summary>
    public long GetRemainingTime(long currentTimeTicks) => OfferTimes.Remaining(startTime, duration, currentTimeTicks);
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

    /// <summary>Seconds, at a time in ticks.</summary>
    public long GetRemainingTime(long currentTimeTicks) => OfferTimes.Remaining(startTime, duration, currentTimeTicks);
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

    public bool IsSmartOffer => ParentOfferId != "";
    public bool IsChildAssgined => ChildOfferId != "";

    /// <summary>Seconds since the start, at a time in ticks.</summary>
    public long GetTimeHasPassed(long currentTimeTicks) => OfferTimes.Passed(startTime, currentTimeTicks);

    /// <summary>Seconds, at a time in ticks.</summary>
    public long GetRemainingTime(long currentTimeTicks) => OfferTimes.Remaining(startTime, duration, currentTimeTicks);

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
    public string OfferName = "";

    /// <summary>Unix seconds; below 1 while it hasn't started.</summary>
    public long StartTime;
    public long Duration;
    public int PurchaseLimit;
    public bool IsActive = true;

    public long GetTimeHasPassed(double currentTime) => StartTime < 1 ? 0 : (long)currentTime - StartTime;

    public long GetRemainingTime(double currentTime) => Math.Max(0, Duration - GetTimeHasPassed(currentTime));
}

/// <summary>The time of offers that start at a tick and last for hours. One that hasn't started has all its time left.</summary>
static class OfferTimes
{
    public static long Passed(long startTicks, long now) => startTicks < 1 ? 0 : (now - startTicks) / TimeSpan.TicksPerSecond;

    public static long Remaining(long startTicks, int hours, long now) => Math.Max(0, hours * 3600L - Passed(startTicks, now));
}
