/*
 * Numbered kinds, rarities and phases that gear, consumables, cosmetics and currencies are sorted
 * by; a field that is never set reads as the member numbered 0.
 */
namespace Kestro.Core;

/// <summary>
/// Rod, Reel, Line and Lure set theirs in the constructor; a new gear class that doesn't would
/// count as a Rod.
/// </summary>
public enum GearType
{
    Rod = 0,
    Line = 1,
    Lure = 2,
    Reel = 3,
    Consumable = 4,
}

/// <summary>
/// None is -1, so an unset rarity is Common. A line of None starts with durability 0, and
/// LoseDurability throws on it.
/// </summary>
public enum Rarity
{
    None = -1,
    Common = 0,
    Rare = 1,
    Epic = 2,
    Legendary = 3,
}

public enum LineType
{
    Line = 0,
    Wire = 1,
}

public enum RodType
{
    Casting = 0,
    Spinning = 1,
}

/// <summary>
/// Spinning is 0 here but 1 in RodType, so a cast from a spinning rod's type would give
/// Baitcasting.
/// </summary>
public enum ReelType
{
    Spinning = 0,
    Baitcasting = 1,
}

public enum LureType
{
    Crankbaits = 0,
    Jerkbaits = 1,
    Jigs = 2,
    LiplessCrankbaits = 3,
    SaltwaterLures = 4,
    TopwaterLures = 5,
}

public enum ConsumableType
{
    Shield = 0,
    SpeedUp = 1,
    DoubleXP = 2,
    MergePointsPack = 3,
    AttractFish = 4,
    IncreaseResistance = 5,
    DontBreak = 6,
}

/// <summary>When a consumable applies.</summary>
public enum ConsumableUsage
{
    CastPhase = 0,
    LurePhase = 1,
    HookPhase = 2,
    ReelPhase = 3,
    ResultScreen = 4,
    Inventory = 5,
}

public enum CosmeticType
{
    BodyType = 0,
    OutfitSkin = 1,
    HeadSkin = 2,
    Ethnicity = 3,
}

/// <summary>What the game can be paid in.</summary>
public enum KestroCurrency
{
    Soft = 0,
    Hard = 1,
    FishingPoints = 2,
    BookingTickets = 3,
}
