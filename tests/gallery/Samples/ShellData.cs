using Kestro.Ui;

namespace Kestro.Gallery.Samples;

static partial class Sample
{
    static readonly IReadOnlyList<SignIn> SignIns = [new("account", "Account", "user-fill", false), new("games", "Games", "trophy-fill", false)];

    public static readonly SettingsData Settings = new(true, true, false, false)
    {
        ExpertIsNew = true, SignIns = SignIns, PlayerId = "48 201 977", Version = "1.0.3",
    };

    public static readonly InboxData Inbox = new(
    [
        new("rush", "Perch Rush is over", "You came in <b>12th</b> of 4,310 anglers at Reed Bay. What a race! Here is your prize.", 518_400)
        {
            Icon = "trophy", Tag = "Event",
            Rewards = [new("toolbox", 1, Rarity.Common) { Picture = Art.Box(1) }, new("coin", 4_000), new("gem-stone", 20, Rarity.Rare)],
        },
        new("gift", "A gift from the harbour", "Thank you for playing!", 172_800)
        {
            Icon = "wrapped-gift", Rewards = [new("gem-stone", 15, Rarity.Rare)],
        },
        new("news", "Palm Lagoon is open", "New waters, new fish.", 864_000)
        {
            Icon = "desert-island", Tag = "News", IsRead = true, LinkText = "Read more", Picture = Scenery.Lake(520, 260, "dusk"),
        },
        new("old", "Welcome aboard", "Nice to have you here.", 1_900_000)
        {
            Icon = "sailboat", IsRead = true, IsCollected = true, Rewards = [new("coin", 500)],
        },
    ], "rush");

    public static readonly Phrase Phrase = new("Captain Jo", Art.Person("captain-large"),
        "There you are! The <b>perch</b> are jumping at Reed Bay today. Take the <color=#F4692C><b>Perch Crank</b></color>, they can't resist it.");

    public static readonly TutorialStep Tutorial = new(["play"], "The water is calm. Press <b>Fish!</b> and throw your first line.",
        Art.Face("captain"));

    public static readonly BootLoadingViewData Boot = new(Art.Title, Art.Fish("Royal Peacock Bass"), "1.0.3")
    {
        Progress = 0.64f, Description = "Untangling the lines",
    };

    public static readonly LoginViewData Login = new("Sign in, and your catches follow you to every device.", Art.Get("angler/thumbs/people/captain-friendly.png"),
        [new("account", "Sign in", "user-fill", false), new("games", "Games service", "trophy-fill", false)]);
}
