/*
 * Builds the keys under which the game's texts are looked up: constants for the fixed ones, and
 * functions that join a prefix with an id, a number or the name of an enumeration's value. What
 * comes out is a key, not yet words; ILocalizationService.GetTranslation turns it into text and
 * gives the key itself back when no term is found, so a wrong key shows on the screen instead of
 * throwing. Enumeration names go through Upper, which ties them to the terms: renaming a value
 * changes its key. Nothing here keeps state, so calls need no order.
 */
using Kestro.Core;

namespace Kestro.Runtime.Services;

/// <summary>The keys of the game's texts, and how keys are made from ids and enumerations.</summary>
public static class LocalizationTexts
{
    // Another try
    public const string TA_LINE_BROKEN = nameof(TA_LINE_BROKEN);
    /// <summary>
    /// With nameof the constant's name is also its value. Renaming one therefore changes the key
    /// that is looked up, and the sheet of terms has to change with it.
    /// </summary>
    public const string TA_FISH_ESCAPED = nameof(TA_FISH_ESCAPED);
    public const string TA_LINE_BROKEN_DESCRIPTION = nameof(TA_LINE_BROKEN_DESCRIPTION);
    public const string TA_FISH_ESCAPED_DESCRIPTION = nameof(TA_FISH_ESCAPED_DESCRIPTION);
    // Alerts of the fight
    public const string RP_ALERT_TENSION = nameof(RP_ALERT_TENSION);
    public const string RP_ALERT_DISTANCE = nameof(RP_ALERT_DISTANCE);

    // Everywhere
    public const string UI_GENERIC_OK_TEXT = nameof(UI_GENERIC_OK_TEXT);
    /// <summary>
    /// Constants are copied into the assemblies that use them, so after a changed value those must
    /// be built again as well, or they go on asking for the old key.
    /// </summary>
    public const string UI_CONFIRM = nameof(UI_CONFIRM);
    public const string UI_CAST_PHASE = nameof(UI_CAST_PHASE);
    public const string UI_LOSE = nameof(UI_LOSE);
    public const string UI_WIN = nameof(UI_WIN);
    public const string UI_GEAR_SET = nameof(UI_GEAR_SET);
    public const string UI_PLAY = nameof(UI_PLAY);
    public const string UI_MISSIONS = nameof(UI_MISSIONS);
    public const string UI_TIPS = nameof(UI_TIPS);
    public const string UI_CONTINUE = nameof(UI_CONTINUE);
    public const string UI_GDPR_TEXT = nameof(UI_GDPR_TEXT);
    public const string UI_GDPR_TITLE = nameof(UI_GDPR_TITLE);
    public const string UI_CLOSED_STORE_TITLE = nameof(UI_CLOSED_STORE_TITLE);
    public const string UI_CLOSED_STORE_MESSAGE = nameof(UI_CLOSED_STORE_MESSAGE);
    public const string UI_GENERIC_CANCEL_TEXT = nameof(UI_GENERIC_CANCEL_TEXT);
    public const string UI_YES = nameof(UI_YES);
    public const string UI_NO = nameof(UI_NO);
    public const string UI_ACCOUNT_DELETION_TITLE = nameof(UI_ACCOUNT_DELETION_TITLE);
    public const string UI_ACCOUNT_DELETION_1_DESC = nameof(UI_ACCOUNT_DELETION_1_DESC);
    public const string UI_ACCOUNT_DELETION_2_DESC = nameof(UI_ACCOUNT_DELETION_2_DESC);
    public const string UI_ACCOUNT_DELETION_NO_LOGIN_TITLE = nameof(UI_ACCOUNT_DELETION_NO_LOGIN_TITLE);
    public const string UI_ACCOUNT_DELETION_NO_LOGIN_DESC = nameof(UI_ACCOUNT_DELETION_NO_LOGIN_DESC);
    public const string UI_COPIED_TEXT = nameof(UI_COPIED_TEXT);
    public const string UI_GAME_MAINTENANCE_TITLE = nameof(UI_GAME_MAINTENANCE_TITLE);
    public const string UI_GAME_MAINTENANCE_DESC = nameof(UI_GAME_MAINTENANCE_DESC);
    public const string UI_GAME_VERSION_TITLE = nameof(UI_GAME_VERSION_TITLE);
    public const string UI_GAME_VERSION_DESC = nameof(UI_GAME_VERSION_DESC);
    public const string UI_GAME_QUIT_TITLE = nameof(UI_GAME_QUIT_TITLE);
    public const string UI_GAME_QUIT_DESC = nameof(UI_GAME_QUIT_DESC);
    public const string UI_QUIT = nameof(UI_QUIT);
    public const string UI_BACK_KEY_INACTIVE = nameof(UI_BACK_KEY_INACTIVE);

    // World map
    public const string WMV_CONTINUE_TRIP = nameof(WMV_CONTINUE_TRIP);
    public const string WMV_ENTER_SPOT = nameof(WMV_ENTER_SPOT);
    public const string WMV_DESTINATION_REOPEN = nameof(WMV_DESTINATION_REOPEN);
    public const string WMV_FINISH_TRIP_TITLE = nameof(WMV_FINISH_TRIP_TITLE);
    public const string WMV_FINISH_TRIP_DESC = nameof(WMV_FINISH_TRIP_DESC);
    public const string WMV_FINISH_TRIP_BUTTON = nameof(WMV_FINISH_TRIP_BUTTON);
    public const string WMV_RECOMMENDED_GEAR = nameof(WMV_RECOMMENDED_GEAR);

    // Choice of the spot, and the casts left
    public const string FSS_FREE_TRAVEL_TEXT = nameof(FSS_FREE_TRAVEL_TEXT);
    public const string FSS_ON_TRIP_TEXT = nameof(FSS_ON_TRIP_TEXT);
    public const string FSS_ON_TRIP_SAME_SPOT = nameof(FSS_ON_TRIP_SAME_SPOT);
    public const string FSS_PAID_TRAVEL_TEXT = nameof(FSS_PAID_TRAVEL_TEXT);
    public const string FSS_NO_TICKETS = nameof(FSS_NO_TICKETS);
    public const string FSS_DESTINATION_COOLDOWN = nameof(FSS_DESTINATION_COOLDOWN);
    /// <summary>
    /// The prefix differs from its neighbours', but it is part of the key: making it match them
    /// would look for another term.
    /// </summary>
    public const string UI_AVAILABLE_CAST = nameof(UI_AVAILABLE_CAST);

    // Gear boxes
    public const string GBV_LOCKED = nameof(GBV_LOCKED);
    public const string GBV_TAP_TO_UNLOCK = nameof(GBV_TAP_TO_UNLOCK);
    public const string GBV_UNLOCKING = nameof(GBV_UNLOCKING);

    // Signing in
    public const string SL_SWITCH_USER_TITLE = nameof(SL_SWITCH_USER_TITLE);
    public const string SL_SWITCH_USER_MESSAGE = nameof(SL_SWITCH_USER_MESSAGE);
    public const string SL_SWITCH_GUEST_MESSAGE = nameof(SL_SWITCH_GUEST_MESSAGE);
    public const string SL_REVOKED_TOKEN_TITLE = nameof(SL_REVOKED_TOKEN_TITLE);
    public const string SL_REVOKED_TOKEN_MESSAGE = nameof(SL_REVOKED_TOKEN_MESSAGE);
    public const string SL_LOGIN_GOOGLE = nameof(SL_LOGIN_GOOGLE);
    public const string SL_LOGIN_APPLE = nameof(SL_LOGIN_APPLE);
    public const string SL_NOSYNC_GOOGLE = nameof(SL_NOSYNC_GOOGLE);
    public const string SL_NOSYNC_APPLE = nameof(SL_NOSYNC_APPLE);
    public const string SL_LOGOUT_CONFIRM_TITLE = nameof(SL_LOGOUT_CONFIRM_TITLE);
    public const string SL_LOGOUT_CONFIRM_MESSAGE = nameof(SL_LOGOUT_CONFIRM_MESSAGE);

    // Store and inventory
    public const string STR_STORE = nameof(STR_STORE);
    public const string STR_NO_THANKS = nameof(STR_NO_THANKS);
    public const string STR_COLLECT = nameof(STR_COLLECT);
    public const string STR_COLLECTED = nameof(STR_COLLECTED);
    public const string STR_LOOKS_HEAD_TITLE = nameof(STR_LOOKS_HEAD_TITLE);
    public const string STR_LOOKS_OUTFIT_TITLE = nameof(STR_LOOKS_OUTFIT_TITLE);
    public const string STR_EQUIP_LINE_TITLE = nameof(STR_EQUIP_LINE_TITLE);
    public const string STR_EQUIP_REEL_TITLE = nameof(STR_EQUIP_REEL_TITLE);
    public const string STR_EQUIP_ROD_TITLE = nameof(STR_EQUIP_ROD_TITLE);
    public const string STR_NOT_ENOUGH_CURRENCY_POPUP_TITLE = nameof(STR_NOT_ENOUGH_CURRENCY_POPUP_TITLE);
    public const string STR_NOT_ENOUGH_CURRENCY_POPUP_TEXT = nameof(STR_NOT_ENOUGH_CURRENCY_POPUP_TEXT);
    public const string STR_NOT_ENOUGH_CURRENCY_POPUP_YOU_NEED = nameof(STR_NOT_ENOUGH_CURRENCY_POPUP_YOU_NEED);

    // What consumables do
    public const string CE_SHIELD_FORMAT = nameof(CE_SHIELD_FORMAT);
    public const string CE_SPEED_UP_FORMAT = nameof(CE_SPEED_UP_FORMAT);
    public const string CE_DOUBLE_XP_FORMAT = nameof(CE_DOUBLE_XP_FORMAT);
    public const string CE_MERGE_POINT_FORMAT = nameof(CE_MERGE_POINT_FORMAT);
    public const string CE_ATTRACT_FISH_FORMAT = nameof(CE_ATTRACT_FISH_FORMAT);
    public const string CE_INCREASE_RESISTANCE_FORMAT = nameof(CE_INCREASE_RESISTANCE_FORMAT);
    public const string CE_DONT_BRAKE_FORMAT = nameof(CE_DONT_BRAKE_FORMAT);

    // Season pass
    public const string BPV_END_TIME = nameof(BPV_END_TIME);
    public const string BPV_RANK = nameof(BPV_RANK);
    public const string BPV_PREMIUM_BTN = nameof(BPV_PREMIUM_BTN);
    public const string BPV_PREMIUM_DESC = nameof(BPV_PREMIUM_DESC);
    public const string BPV_ELITE_BTN = nameof(BPV_ELITE_BTN);
    public const string BPV_ELITE_DESC = nameof(BPV_ELITE_DESC);
    public const string BPV_POPUP_PREMIUM_TITLE = nameof(BPV_POPUP_PREMIUM_TITLE);
    public const string BPV_POPUP_ELITE_TITLE = nameof(BPV_POPUP_ELITE_TITLE);
    public const string BPV_POPUP_PREMIUM_DESC = nameof(BPV_POPUP_PREMIUM_DESC);
    public const string BPV_POPUP_ELITE_DESC = nameof(BPV_POPUP_ELITE_DESC);

    // Buttons on items
    public const string IUV_UNLOCK = nameof(IUV_UNLOCK);
    public const string IUV_EQUIP = nameof(IUV_EQUIP);
    public const string IUV_EQUIPPED = nameof(IUV_EQUIPPED);
    public const string IUV_SAME_TYPE_EQUIPPED = nameof(IUV_SAME_TYPE_EQUIPPED);

    // Daily login
    public const string DL_COLLECT = nameof(DL_COLLECT);
    public const string DL_COLLECTED = nameof(DL_COLLECTED);
    public const string DL_DAY = nameof(DL_DAY);
    public const string DL_STREAK_MSG = nameof(DL_STREAK_MSG);
    public const string DL_POPUP_TITLE = nameof(DL_POPUP_TITLE);
    public const string DL_POPUP_DESCR = nameof(DL_POPUP_DESCR);
    public const string DL_POPUP_BUTTON_NAME = nameof(DL_POPUP_BUTTON_NAME);

    // Quests
    public const string Q_UNCLAIM_POPUP_TITLE = nameof(Q_UNCLAIM_POPUP_TITLE);
    public const string Q_UNCLAIM_POPUP_DESCR = nameof(Q_UNCLAIM_POPUP_DESCR);
    /// <summary>
    /// Written out because the key lacks the POPUP of the constant's name; nameof would ask for
    /// Q_UNCLAIM_POPUP_BUTTON_NAME instead.
    /// </summary>
    public const string Q_UNCLAIM_POPUP_BUTTON_NAME = "Q_UNCLAIM_BUTTON_NAME";

    // Reminders
    public const string NOTIFICATIONS_TITLE = "NOTIFICATIONS_{0}_TITLE";
    /// <summary>
    /// A pattern, not a finished key: GetNotificationKeys puts the upper-case name of the type in
    /// place of {0}. Looked up as it stands, it would be searched for with its braces.
    /// </summary>
    public const string NOTIFICATIONS_DESC = "NOTIFICATIONS_{0}_DESC";

    // Hints under water
    public const string REINFORCEMENT_EMITRADIAL = nameof(REINFORCEMENT_EMITRADIAL);
    public const string REINFORCEMENT_EMITDIRECTIONAL = nameof(REINFORCEMENT_EMITDIRECTIONAL);
    public const string REINFORCEMENT_TENSION = nameof(REINFORCEMENT_TENSION);
    public const string REINFORCEMENT_DISTANCE = nameof(REINFORCEMENT_DISTANCE);

    // Advertisements
    public const string AD_NO_ADS_AVAILABLE_TITLE = "UI_NO_ADS_AVAILABLE_TITLE";
    /// <summary>
    /// The key begins with UI_ and the constant with AD_, so nameof can't be used here.
    /// </summary>
    public const string AD_NO_ADS_AVAILABLE_DESC = "UI_NO_ADS_AVAILABLE_DESC";

    // Settings
    public const string SETTINGS_APP_VERSION = nameof(SETTINGS_APP_VERSION);

    // Live events
    public const string LE_TRAVEL_WARNING_TITLE = nameof(LE_TRAVEL_WARNING_TITLE);
    public const string LE_TRAVEL_WARNING_BODY = nameof(LE_TRAVEL_WARNING_BODY);
    public const string LE_STARTS_IN = nameof(LE_STARTS_IN);
    public const string LE_ENDS_IN = nameof(LE_ENDS_IN);
    public const string LE_ACTIVE_FOR = nameof(LE_ACTIVE_FOR);
    public const string LE_END_TRIP_POPUP_BUTTON = nameof(LE_END_TRIP_POPUP_BUTTON);

    /// <summary>
    /// Gives the key of the name, not the name. The id goes in as it is, so "0" gives
    /// DESTINATION_0; terms are found by exact spelling, and an id in other letter case misses its
    /// text.
    /// </summary>
    public static string GetDestinationName(string destinationId) => "DESTINATION_" + destinationId;

    /// <summary>
    /// Built upon the destination's key, so a new prefix there reaches the spots too. Destination
    /// "0" with spot "2" gives DESTINATION_0_2.
    /// </summary>
    public static string GetSpotName(string destinationId, string spotId) => $"{GetDestinationName(destinationId)}_{spotId}";

    /// <summary>
    /// Upper works without regard to the computer's language. With Turkish rules an i would become
    /// a dotted capital, and the key would no longer match the sheet.
    /// </summary>
    public static string GetDestinationStatusText(DestinationStatusType status) => "WMV_DESTINATION_" + Upper(status);

    /// <summary>
    /// A status without a name in the enumeration doesn't throw: the number 42 would give
    /// ERROR_42_TITLE.
    /// </summary>
    public static string ErrorTitle(ResponseStatusType status) => $"ERROR_{Upper(status)}_TITLE";

    /// <summary>
    /// Has the same middle as ErrorTitle, so a status needs both terms, or one half of the pair
    /// shows its bare key.
    /// </summary>
    public static string ErrorMessage(ResponseStatusType status) => $"ERROR_{Upper(status)}_MESSAGE";

    /// <summary>
    /// Upper puts no underscore between the words of a name: NotInitialized gives
    /// SL_ERROR_NOTINITIALIZED_TITLE.
    /// </summary>
    public static string SocialErrorTitle(SocialLoginErrorType error) => $"SL_ERROR_{Upper(error)}_TITLE";

    /// <summary>
    /// The partner of SocialErrorTitle: LoginNotCompleted gives SL_ERROR_LOGINNOTCOMPLETED_MESSAGE.
    /// </summary>
    public static string SocialErrorMessage(SocialLoginErrorType error) => $"SL_ERROR_{Upper(error)}_MESSAGE";

    public static string CurrencyKey(KestroCurrency currency) => "CURRENCY_" + Upper(currency);

    /// <summary>
    /// The id is the key, without any prefix, so the sheet must list consumables by their bare ids.
    /// Null becomes an empty string because the lookup in the dictionary of terms would throw on a
    /// null key.
    /// </summary>
    public static string GetConsumableLocalizationKey(string? consumableId) => consumableId ?? "";

    /// <summary>
    /// The number is neither padded nor grouped: 3 gives SEASON_3 and 1234 gives SEASON_1234,
    /// whatever separators the chosen language writes.
    /// </summary>
    public static string GetSeasonKey(int number) => $"SEASON_{number}";

    public static string GetRarityKey(Rarity rarity) => "R_" + Upper(rarity);

    /// <summary>
    /// Title and description get the same way, so they belong together. The way counts from 1 up to
    /// WaysToSay(type) and isn't checked: a higher one gives a key all the same.
    /// </summary>
    public static (string Title, string Description) GetNotificationKeys(NotificationType type, int way = 1)
    {
        // Only types with several wordings carry a number in their keys. For the others the way is
        // ignored, so their terms must stand in the sheet without an ending.
        string end = WaysToSay(type) > 1 ? $"_{way}" : "";
        // The ending follows the whole pattern: QuestStreakReset in its second way gives
        // NOTIFICATIONS_QUESTSTREAKRESET_TITLE_2 and NOTIFICATIONS_QUESTSTREAKRESET_DESC_2.
        return (string.Format(NOTIFICATIONS_TITLE, Upper(type)) + end, string.Format(NOTIFICATIONS_DESC, Upper(type)) + end);
    }

    /// <summary>Who is reminded of his streak again and again hears it in other words.</summary>
    public static int WaysToSay(NotificationType type) =>
        type is NotificationType.QuestStreakReduced1 or NotificationType.QuestStreakReduced2 or NotificationType.QuestStreakReset ? 3 : 1;

    public static string FishpediaStateKey(FishpediaStateEnum state) => "FISH_STATE_" + Upper(state);

    /// <summary>
    /// TimeOfDay.Dark gives FSS_TIMEOFDAY_DARK; a value added to the enumeration needs a term of
    /// its own under this prefix.
    /// </summary>
    public static string GetTimeOfDayKey(TimeOfDay time) => "FSS_TIMEOFDAY_" + Upper(time);

    public static string GetWeatherKey(WeatherCondition weather) => "FSS_WEATHER_" + Upper(weather);

    /// <summary>A value without a name gives its number.</summary>
    static string Upper<T>(T value) where T : struct, Enum => value.ToString().ToUpperInvariant();
}

/// <summary>Why a sign-in with a platform's account came to nothing.</summary>
public enum SocialLoginErrorType
{
    /// <summary>
    /// Zero is also what an unset value holds, so a default one reads as this reason.
    /// </summary>
    NotInitialized = 0,
    /// <summary>
    /// The keys are made from the name and not from the number: renaming this needs new terms,
    /// renumbering doesn't.
    /// </summary>
    LoginNotCompleted = 1,
}
