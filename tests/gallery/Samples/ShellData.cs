/*
 * Holds the fixed data for the screens around the game: settings, inbox, achievements, dialogue,
 * loading and login. AllSettings and SeasonLetter are copies of Settings and Inbox with some
 * members replaced, so they must stay below them. Today and SignIns come before the fields that
 * read them for the same reason: static fields initialise in written order.
 */
using Kestro.Ui;

namespace Kestro.Gallery.Samples;

static partial class Sample
{
    static readonly IReadOnlyList<SignIn> SignIns = [new("account", "Account", "user-fill", false), new("games", "Games", "trophy-fill", false)];

    /// <summary>
    /// The callbacks ignore the new value, so flipping a switch leaves this data as it was. Both
    /// objects are shared by several settings.
    /// </summary>
    static readonly Setting On = new(true, _ => { }), Off = new(false, _ => { });

    public static readonly SettingsData Settings = new(Music: On, Sound: On, Expert: Off)
    {
        FullScreen = Off, Statistics = On, ExpertIsNew = true, Links = ["credits"], PlayerId = "4198288110828900", Version = "1.0.3",
    };

    /// <summary>
    /// Links replaces the list from Settings and doesn't add to it, which is why credits is named
    /// again.
    /// </summary>
    public static readonly SettingsData AllSettings = Settings with
    {
        Vibration = On, Languages = ["English", "Deutsch"], SignIns = SignIns,
        Links = ["achievements", "support", "credits", "terms", "privacy", "delete"],
    };

    /// <summary>
    /// A fixed day, used by Mail for its times and by Inbox for its clock, keeps the time between
    /// them the same on each run.
    /// </summary>
    static readonly DateTime Today = new(2026, 5, 1);

    /// <summary>
    /// days may be a fraction: 0.09 is a little over two hours after Today. The state picture is
    /// chosen here from isRead, so setting IsRead later through with would leave the old picture.
    /// </summary>
    static InboxItem Mail(string id, string title, double days, bool isRead = false) =>
        new(id, title, Today.AddDays(days)) { IsRead = isRead, State = Art.Get(isRead ? "inbox/read.png" : "inbox/unread.png") };

    public static readonly InboxViewData Inbox = new(
    [
        Mail("7_L", "The results are in!", 6) with { Tag = "Event", TagColor = Theme.Coral, HasGift = true, IsOpen = true },
        Mail("gift", "Welcome to the harbour!", 2.2) with { HasGift = true },
        Mail("news", "Palm Lagoon is open", 0.09, isRead: true) with { Tag = "News", TagColor = Theme.Green },
        Mail("old", "You left these behind", 0.02, isRead: true) with { IsClaimed = true },
    ], new("7_L", "The results are in!",
        "Stripes and Spots is over, and you came in at number 12. The harbour is still clapping! Your prize is in here. Don't let the gulls see it.\n\nFelix")
    {
        Picture = Art.Get("inbox/event.png"), IsRewarded = true,
        Rewards = [new("coin", 4_000), new("platinum", 20), new("admission-tickets", 3), new("gift", 1, Rarity.Epic) { Picture = Art.Get("helpers/3.png") }],
    }) { Clock = () => Today };

    /// <summary>
    /// The new message goes first and the older ones are closed, so one message is open and its id,
    /// 7_S_L, matches the letter.
    /// </summary>
    public static readonly InboxViewData SeasonLetter = Inbox with
    {
        Messages = [Mail("7_S_L", "Spring Season is over", 29) with
        {
            Tag = "Season", TagColor = Theme.Sky, HasGift = true, IsOpen = true,
        }, .. Inbox.Messages.Select(item => item with { IsOpen = false })],
        Letter = new("7_S_L", "Spring Season is over", "What a season! The boards of Spring Season are closed, and your name is on them:")
        {
            Picture = Art.Get("inbox/season.png"), IsRewarded = true, Rewards = [new("platinum", 70), new("admission-tickets", 2)],
            Ranks = [new("Reed Mere - Old Jetty", 2, "x40 Platinum", Art.Get("places/cards/2-0.jpg")),
                new("Reed Mere - Lily Bay", 14, "x20 Platinum, x2 Tickets", Art.Get("places/cards/2-1.jpg")),
                new("Pine Lake - North Shore", 131, "x10 Platinum", Art.Get("places/cards/3-0.jpg"))],
        },
    };

    /// <summary>
    /// The enum member's name makes the id, the text keys and the picture path, so renaming it
    /// changes them. Catch_Fish gives ACH_CATCH_FISH, but the picture keeps its case. 10 of 10
    /// counts as reached, 6 of 10 doesn't.
    /// </summary>
    static AchievementItem Medal(Achivementtype type, int amount, int target) =>
        new($"{type}", $"ACH_{type}".ToUpperInvariant(), $"ACH_{type}_DESC".ToUpperInvariant(), Art.Get($"achievements/{type}.png"), amount, target, amount >= target);

    public static readonly IReadOnlyList<AchievementItem> Medals =
    [
        Medal(Achivementtype.Tutorial_Complete, 1, 1), Medal(Achivementtype.Catch_Fish, 10, 10), Medal(Achivementtype.Any_Gear_Upgrade, 6, 10),
        Medal(Achivementtype.Unlock_All_FirstSpot, 2, 5), Medal(Achivementtype.Recive_LegendaryGear, 0, 1),
    ];

    public static readonly DialogueViewData Phrase = new("Captain Barnaby", Art.Get("angler/thumbs/people/captain-friendly.png"),
        "There you are! The <b>perch</b> are jumping at Reed Bay today. Take the <color=#F4692C><b>Perch Crank</b></color>, they can't resist it.");

    /// <summary>
    /// WidePicture is a function, so that picture is requested when it is called and not while this
    /// field initialises.
    /// </summary>
    public static readonly BootLoadingViewData Boot = new(Art.Title, Art.Fish("Royal Peacock Bass"), "1.0.3")
    {
        WidePicture = () => Art.Get("places/title-wide.jpg"), Progress = 0.64f, Description = "Untangling the lines",
    };

    public static readonly LoginViewData Login = new("SL_LOGIN_GOOGLE", Art.Get("angler/thumbs/people/captain-friendly.png"),
        [new("account", "SL_WAY_ACCOUNT", "user-fill", false), new("games", "SL_WAY_GAMES", "trophy-fill", false)]);
}
