/*
 * Two independent pages of widgets for reference: WidgetSheet for bars, buttons, cards and chips,
 * ControlSheet for lettering, rich text and settings. Each builds its whole tree in Build and
 * gives the widgets fixed values, so the pages look the same each time apart from what the widgets
 * animate themselves. No button gets an action here. Only the lures come from Sample; the other
 * values are written in place.
 */
using Kestro.Gallery.Samples;
using Kestro.Ui;

namespace Kestro.Gallery.Sheets;

/// <summary>Every widget once, as a reference for choosing.</summary>
sealed class WidgetSheet : View
{
    /// <summary>
    /// Neighbours differ on purpose, so that one row shows a widget's states. The stat rows have a
    /// change of 6, one of -2 and none; the fish cards go from known with a note through Seen to
    /// Unknown. The first lure is a selected copy, which leaves the sample alone. The two times are
    /// on either side of a day: 5,400 seconds are an hour and a half, 90,000 are 25 hours. The
    /// sheet in the middle grows into the height left below the level bar.
    /// </summary>
    protected override Element Build() => new Column
    {
        Padding = 16, Gap = 14, Skin = new Skin { Fill = (Theme.Deep, Theme.Night) },
        Children =
        [
            new Row
            {
                // The spacer takes the free width, which keeps the avatar at the left edge and the
                // money at the right. The avatar's values go in through Set inside Bind, while the
                // currency bar takes its own as a property.
                Children =
                [
                    new AvatarChip().Bind(chip => chip.Set("Marlow", 12, 720, 1_200, Art.Face("marlow"))), new Spacer(),
                    new CurrencyBar { Money = [("coin", 12_450), ("platinum", 60)] },
                ],
            },
            new LevelBar().Bind(bar => bar.Set(12, 2_100, 3_400)),
            new Column
            {
                Skin = Theme.Sheet, Padding = 16, Gap = 14, Grow = 1,
                Children =
                [
                    new TabStrip(new("new", "New"), new("all", "All items"), new("old", "Favourites")),
                    new Row { Gap = 10, Children = [new PrimaryButton("Primary") { Grow = 1 }, new SecondaryButton("Other way") { Grow = 1 }] },
                    new Row
                    {
                        Gap = 10,
                        Children =
                        [
                            new QuietButton("Later") { Grow = 1 },
                            new DangerButton("Sell") { Grow = 1 },
                            new PriceButton(new("coin", 2_400)) { Grow = 1 },
                        ],
                    },
                    new SectionHeader("Cards"),
                    new Row
                    {
                        Gap = 10, AlignItems = Align.TopLeft,
                        Children =
                        [
                            new ItemCard { Width = 112, Height = 136, Data = Sample.Lures(1)[0] with { IsSelected = true } },
                            new ItemCard { Width = 112, Height = 136, Data = Sample.Lures(1, 3)[0] },
                            new RewardTile { Data = new("coin", 500, Rarity.Rare, "Coins") },
                            new RewardTile { Data = new("tackle-box", 1, Rarity.Legendary, "Gear box") },
                        ],
                    },
                    new Row
                    {
                        Gap = 14, AlignItems = Align.TopLeft,
                        Children =
                        [
                            new FishCard { Data = new("Yellow Perch", Art.Fish("Yellow Perch")) { Note = "24" } },
                            new FishCard { Data = new("Yellow Walleye", Art.Fish("Yellow Walleye"), FishState.Seen) },
                            new FishCard { Data = new("Northern Pike", Art.Fish("Northern Pike"), FishState.Unknown) },
                            new Column
                            {
                                Grow = 1, Gap = 6,
                                Children =
                                [
                                    new StatRow("barbell-fill", "Power", 24, 6),
                                    new StatRow("waves-bold", "Range", 18, -2),
                                    new StatRow("shield-fill", "Life", 10),
                                ],
                            },
                        ],
                    },
                    new Row
                    {
                        Gap = 12,
                        Children =
                        [
                            new RoundButton("arrow-left-bold"),
                            new RoundButton("x-bold", skin: Theme.RedButton),
                            new RoundButton("info-bold", skin: Theme.WhiteButton),
                            new Badge("3"), new Chip("fish-fill", "12 caught"), new CountdownChip { SecondsLeft = 5_400 },
                        ],
                    },
                    new Row
                    {
                        Gap = 12, AlignItems = Align.Center,
                        Children =
                        [
                            new TitlePlate("Title"),
                            new MenuButton("trophy", "Event") { SecondsLeft = 90_000, Badge = "!" },
                            new IconPlate("compass", 80, Theme.Well),
                        ],
                    },
                ],
            },
        ],
    };
}

/// <summary>Letters, rich text and the controls of the settings screen.</summary>
sealed class ControlSheet : View
{
    /// <summary>
    /// One text with each kind of tag used on this page: bold, colour, size, sprite and link. The
    /// sprite has no closing tag, as it stands for a picture and encloses nothing. The link lies
    /// inside its colour and so has to be closed first; "help" is its id and "links" the word that
    /// is seen. The text is long enough to need more than one line, so its label must have Wrap
    /// set.
    /// </summary>
    const string Tags = "Body 18 wraps when asked to. <b>Bold</b>, <color=#F4692C>coloured</color> and <size=80%>small</size> letters, "
        + "icons like <sprite name=coin> and <color=#1FA3EC><link=help>links</link></color> are tags in the text.";

    /// <summary>
    /// The long label below the small one has no Wrap, unlike the one with the tags, because it is
    /// there to show how a single line shrinks and is cut. Enabled is false on the row around the
    /// last two buttons and not on the buttons themselves, so this is also the example for
    /// switching off a whole group. The bottom row grows into the remaining height; there the
    /// loader takes the width that the empty state's 320 leave.
    /// </summary>
    protected override Element Build() => new Column
    {
        Padding = 16, Gap = 16, Skin = new Skin { Fill = (Theme.Deep, Theme.Night) },
        Children =
        [
            new Label("Display 48", Theme.Display),
            new Label("On pictures 22", Theme.OnPicture),
            new Column
            {
                Skin = Theme.Sheet, Padding = 20, Gap = 14,
                Children =
                [
                    new Label("Heading 24", Theme.Heading),
                    new Label(Tags, Theme.Body) { Wrap = true },
                    new Label("Small 15, for what explains", Theme.Small),
                    new Label("One line shrinks a little, and then it ends like this because there is no more room", Theme.Body),
                    new TextField { Placeholder = "Your name" },
                    Setting("Vibration", new Toggle { IsOn = true }),
                    Setting("Expert mode", new Toggle()),
                    Setting("Loading", new ProgressBar { Value = 0.45f, Width = 220 }),
                    new Row
                    {
                        Gap = 10, Enabled = false,
                        Children = [new PrimaryButton("Not now") { Grow = 1 }, new PriceButton(new("platinum", 90)) { Grow = 1 }],
                    },
                ],
            },
            new Row
            {
                Grow = 1, AlignItems = Align.Fill,
                Children =
                [
                    new Panel { Grow = 1, Child = new Loader("Loading") },
                    new Panel
                    {
                        Width = 320, Skin = Theme.Sheet, Child = new EmptyState("perch", "No fish yet", "Your first catch will be here.") { IsSmall = true, Scale = 0.6f },
                    },
                ],
            },
        ],
    };

    /// <summary>
    /// The label grows and pushes the control to the right edge, so controls of different widths
    /// end in one line. The control isn't stretched, which is why the progress bar brings a width
    /// of its own. The fixed height of 44 keeps the rows even, whatever control they hold.
    /// </summary>
    static Row Setting(string name, Element control) => new() { Height = 44, Children = [new Label(name, Theme.Strong) { Grow = 1 }, control] };
}
