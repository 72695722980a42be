namespace Kestro.Core;

/// <summary>
/// What no name may contain, in plain lower-case letters. Names are searched for it anywhere, so nothing is listed that stands inside an angler's everyday
/// words (Bass, Peacock, Crappie, Porgy, Torpedo).
/// </summary>
static class OffensiveWords
{
    public static readonly string[] All =
    [
        "fuck", "fvck", "phuck", "shit", "asshole", "arsehole", "jackass", "dumbass", "fatass", "asswipe", "asshat", "arsewipe", "asslick", "bitch", "biatch",
        "cunt", "bastard", "bollock", "wanker", "piss", "dickhead", "dickface", "cocksuck", "knobhead", "bellend", "douche", "scumbag", "motherf", "jerkoff",
        "jackoff", "blowjob", "handjob", "rimjob", "footjob", "dildo", "buttplug", "butthole", "buttsex", "penis", "vagina", "vulva", "clitoris", "scrotum",
        "testicle", "boobs", "titties", "nipple", "cumshot", "jizz", "orgasm", "erection", "masturbat", "ejaculat", "porn", "hentai", "bukkake", "gangbang",
        "incest", "pedophil", "paedophil", "molest", "bestiality", "zoophil", "necrophil", "whore", "slut", "skank", "hoebag", "prostitut", "milf",
        "cameltoe", "upskirt", "deepthroat", "creampie", "felch", "fellatio", "cunniling", "analsex", "nutsack", "ballsack", "teabagging", "tosspot",
        "numbnuts", "libtard", "moron", "idiot", "imbecile", "retard", "spastic", "mongoloid", "nigger", "nigga", "niglet", "negroid", "kike", "gook",
        "chink", "wetback", "spick", "beaner", "towelhead", "raghead", "tranny", "shemale", "fag", "lesbo", "poofter", "nazi", "hitler", "siegheil",
        "swastika", "gestapo", "himmler", "goebbels", "mengele", "kkk", "holocaust", "genocide", "skinhead", "terrorist", "taliban", "jihad", "alqaeda",
        "binladen", "suicide", "ku klux klan", "white power", "kill yourself", "gas chamber",
    ];
}
