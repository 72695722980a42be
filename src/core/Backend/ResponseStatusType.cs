/*
 * Names the ways a request can end and turns bare numbers back into those names. BackendException
 * stores a status as its HResult and reads it back through GetResponseStatusType, so a number
 * without a member here loses its meaning on the way. CanSucceedLater picks out the statuses after
 * which the same request may work.
 */
namespace Kestro.Core;

/// <summary>How a request ended: the web's status codes and the game's own.</summary>
public enum ResponseStatusType
{
    Success = 200,
    Bad_Request = 400,
    Unauthorized = 401,
    Forbidden = 403,
    Not_Found = 404,
    Request_Timeout = 408,
    Internal_Server_Error = 500,
    Not_Implemented = 501,
    Bad_Gateway = 502,
    Service_Unavailable = 503,
    /// <summary>
    /// In HTTP 504 is the gateway's timeout; CanSucceedLater accepts it just like 408.
    /// </summary>
    Client_Timeout = 504,
    No_Currency = 1000,
    Trip_Not_Found = 1001,
    No_Cast_Available = 1002,
    Destination_On_Cooldown = 1003,
    Consumable_Not_Inventory = 1004,
    Consumable_Not_Equipped = 1005,
    Duplicated_Consumable = 1006,
    Another_Gearbox_Running = 1007,
    Invalid_Operation = 1008,
    Gear_Not_Enough_Level = 1009,
    Cosmetic_Not_Inventory = 1010,
    Cosmetic_Invalid = 1011,
    PlayerChangeName_Empty = 2001,
    PlayerChangeName_MinLength = 2002,
    PlayerChangeName_MaxLength = 2003,
    PlayerChangeName_InvalidChars = 2004,
    PlayerChangeName_BadWords = 2005,
    PlayerChangeName_AlreadyExist = 2006,
    BattlePass_NoActiveSeason = 2500,
    BattlePass_SeasonNotFond = 2501,
    BattlePass_CollectReward_NotAvailable = 2510,
    BattlePass_CollectReward_AlreadyCollected = 2511,
    BattlePass_BuyPremium_AlreadyBought = 2520,
    BattlePass_BuyPremium_NotEnoughCurrency = 2521,

    /// <summary>The client's own: no answer came at all.</summary>
    Generic_NoConnection = 3000,
}

/// <summary>
/// A cast to an enum accepts any int, hence the IsDefined check: an exception made without a status
/// carries .NET's default HResult, which matches no member and so reads as 500.
/// </summary>
public static class ResponseStatusUtility
{
    /// <summary>The status with this number; <see cref="ResponseStatusType.Internal_Server_Error"/> if there is none.</summary>
    public static ResponseStatusType GetResponseStatusType(int code) =>
        Enum.IsDefined((ResponseStatusType)code) ? (ResponseStatusType)code : ResponseStatusType.Internal_Server_Error;
}
