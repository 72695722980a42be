/*
 * Keys for the game's sounds, split into five enums by use: game effects, interface effects,
 * music, jingles and ambience. Each enum numbers its members from 0 without gaps, so a number says
 * nothing without its enum: 1 is SND_FX_LUREHITWATER, SND_BTN_CLICK, SND_MSC_LUREPHASE,
 * SND_JGL_DEFEAT or SND_AMB_UNDERWATER. The values are written out, so moving a member to another
 * line does not change its number.
 */
namespace Kestro.Runtime.Services;

// The names are those of the sound files and of their entries in the sound book.

/// <summary>Effects of the game itself.</summary>
public enum GameplaySfxType
{
    /// <summary>
    /// Being 0, this is also the enum's default: a field left unset reads as a real sound, since
    /// there is no member for silence. The same holds for the first member of the other enums.
    /// </summary>
    SND_FX_THROWLINE = 0,
    SND_FX_LUREHITWATER = 1,
    SND_FX_BUBBLEWATER = 2,
    SND_FX_LUREWAVE_PASSIVE = 3,
    SND_FX_LUREWAVE_RADIAL = 4,
    SND_FX_LUREWAVE_DIRECT = 5,
    SND_FX_FISHSWOSH = 6,
    SND_FX_FISHSWOSH_V01 = 7,
    SND_FX_FISHCATCHLURE = 8,
    SND_FX_ENDURANCESHIELD = 9,
    SND_FX_ENDURANCEHIT = 10,
    /// <summary>
    /// The prefix does not tell the enum: this and the next two begin with SND_BTN_ but count as
    /// game effects, while UISfxType holds many SND_FX_ names.
    /// </summary>
    SND_BTN_CATCHGOOD = 11,
    SND_BTN_CATCHGREAT = 12,
    SND_BTN_CATCHPERFECT = 13,
    SND_FX_FISHLEFTLURE = 14,
    SND_NTF_ALERTESCAPE = 15,
    SND_NTF_LINETENSION = 16,
    SND_NTF_HIGHTENSION = 17,
    SND_NTF_NOTREELING = 18,
    SND_FX_REELING = 19,
    SND_FX_REELING_COMBO = 20,
    SND_FX_FISHOUT = 21,
    SND_FX_LINEBREAK = 22,
    SND_FX_FISHESCAPE = 23,
    SND_FX_PHOTOTRAIL = 24,
    SND_FX_PHOTO = 25,
    SND_FX_TRANSITION = 26,
    SND_FX_ENERGIZED = 27,
    SND_FX_TIRED = 28,
    SND_FX_ANGRY = 29,
    SND_FX_GODRAY = 30,
    SND_FX_GOOD_DISTANCE = 31,
    SND_FX_GREAT_DISTANCE = 32,
    SND_FX_PERFECT_DISTANCE = 33,
    SND_FX_CAMERA_MOVE = 34,
    SND_FX_ALERT = 35,
    SND_FX_SCORECOUNTER = 36,
    SND_FX_XPBAR = 37,
    /// <summary>
    /// A different key from JingleType.SND_JGL_LEVELUP, which is 2 in its own enum.
    /// </summary>
    SND_FX_LEVELUP = 38,
}

/// <summary>Buttons, cards and prizes.</summary>
public enum UISfxType
{
    SND_BTN_PLAY = 0,
    SND_BTN_CLICK = 1,
    SND_FX_NEWITEM = 2,
    SND_FX_TEXT_ENTER = 3,
    SND_FX_FISH_CARD_ENTER = 4,
    SND_FX_GEARBOX = 5,
    SND_BTN_SELECT = 6,
    SND_FX_SELECTROD = 7,
    SND_FX_SELECTREEL = 8,
    SND_FX_SELECTLURE = 9,
    SND_FX_SELECTLINE = 10,
    SND_SFX_REWARDS = 11,
    SND_BTN_APPLYCONS = 12,
    SND_BTN_SLOT = 13,
    SND_FX_NEW_DESTINATION = 14,
    SND_FX_GEARBOX_JUMP = 15,
    SND_FX_GEARBOX_ANIMATION = 16,
    SND_FX_USECONS = 17,
    SND_FX_HITGEAR = 18,
    SND_FX_NEWTIER = 19,
    SND_BTN_SHOP = 20,
    SND_FX_RODRADAR = 21,
    SND_FX_LOADING_SPOT = 22,
    SND_BTN_CLAIM = 23,
    SND_BTN_CLAIM_ALL = 24,
    SND_BTN_PREMIUMPASS = 25,
    SND_BTN_CLICK_V2 = 26,
    SND_BTN_TICKET = 27,
    SND_BTN_KPLATINUM = 28,
    SND_BTN_COIN = 29,
    SND_FINGER_TAP = 30,
}

/// <summary>Music: one piece at a time.</summary>
public enum MusicType
{
    SND_MSC_MAINMENU = 0,
    SND_MSC_LUREPHASE = 1,
    SND_MSC_REELPHASE = 2,
    SND_MSC_STOREPHASE = 3,
    SND_MSC_SEASON = 4,
    SND_MSC_GEARPHASE = 5,
}

/// <summary>Short pieces for great moments. Music makes room for them.</summary>
public enum JingleType
{
    SND_JGL_WINCOMMON = 0,
    SND_JGL_DEFEAT = 1,
    SND_JGL_LEVELUP = 2,
    SND_JGL_BANNER = 3,
}

/// <summary>What a place sounds like: one at a time.</summary>
public enum AmbienceType
{
    SND_AMB_OUTOFWATER = 0,
    SND_AMB_UNDERWATER = 1,
    SND_AMB_DEST_0_0_NIGHT = 2,
    SND_AMB_DEST_0_0_DAY = 3,
}
