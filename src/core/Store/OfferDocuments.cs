namespace Kestro.Core;

/// <summary>The document "StoreOffers": which players are offered what.</summary>
public sealed class OfferMetaListDto
{
    public List<OfferMetaDto> OffersList = [];
}

public sealed class OfferMetaDto : CohortRanges
{
    public string OfferId = "";
    public long StartTime;
    public int Duration;
    public int PriceGroup;
    public int PurchaseLimit;
    public int Discountoffer;
    public string RefreshKey = "";
    public int SlotIndex;
    public bool SmartActive;
    public string StoreImage = "";
    public string PopupImage = "";
}

/// <summary>The document "PromotionalConfigs": which players see which popups.</summary>
public sealed class PromotionalMetaListDto
{
    public List<PromotionalMetaDto> PromotionList = [];
}

public sealed class PromotionalMetaDto : CohortRanges
{
    public long StartTime;
    public int Duration;
    public bool MultiplePopup;
    public List<PromotionInfo> ItemList = [];
}

public sealed class PromotionInfo
{
    public string Id = "";
    public int Probability;
}

/// <summary>The document "DestinationPackConfigs": the offer that a newly opened destination brings.</summary>
public sealed class DestinationPackMetaListDto
{
    public List<DestinationPackMetaDto> DestinationPackList = [];
}

public sealed class DestinationPackMetaDto
{
    public string DestinationId = "";
    public string PackId = "";
    public int Duration;
    public int PurchaseLimit;
    public string StoreImage = "";
    public string PopupImage = "";
}

/// <summary>The document "SmartOfferConfig".</summary>
public sealed class SmartOfferGroupMetaListDto
{
    public List<SmartOfferGroupMetaDto> SmartOfferGroupMetaDtos = [];
}

public sealed class SmartOfferGroupMetaDto
{
    public int PriceGroup;
    public string RefreshKey = "";
}

/// <summary>The document "ContextualOfferConfig": what to offer a player who lacks currency.</summary>
public sealed class ContextualMetaListDto
{
    public List<ContextualMetaDto> ContextualMetaDtos = [];
}

/// <summary>Two products for a shortfall: one that covers it, and a larger one that saves more.</summary>
public sealed class ContextualMetaDto
{
    /// <summary>The smallest and the largest shortfall that it is for.</summary>
    public int CurrencyDiffMin;
    public int CurrencyDiffMax;
    public string JustEnoughID = "";
    public string BiggerSavingID = "";
    public string JustEnoughtImage = "";
    public string BiggerSavingsImage = "";
    public float[] TextPos = [];
}
