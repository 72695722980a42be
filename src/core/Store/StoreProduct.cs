/*
 * Gives each kind of store product its own bit, so that masks can group them, and numbers popup
 * layouts.
 */
namespace Kestro.Core;

[Flags]
public enum StoreProductType
{
    None = 1,
    Rod = 2,
    Line = 4,
    Lure = 8,
    Reel = 16,
    GearBox = 32,
    Consumable = 64,
    SoftCurrency = 128,
    HardCurrency = 256,
    BookingTickets = 512,
    HeadSkin = 1024,
    OutfitSkin = 2048,
    Bundle = 4096,

    /// <summary>
    /// 2 | 4 | 16 = 22, without Lure (8).
    /// </summary>
    Equipments = Rod | Line | Reel,
    Currencies = SoftCurrency | HardCurrency | BookingTickets,
    Skins = HeadSkin | OutfitSkin,
}

public enum PromotionalPopupLayoutType
{
    Generic = 0,
    OldLayout = 1,
    Custom1 = 2,
}
