/*
 * Draws the player's inbox from InboxViewData: the list of messages, and the opened one as a sheet
 * of paper with pictures, season places, gifts and a button. Build chooses between Letters, a
 * loader and an empty state; Letters joins News, List and Open, and Open hands the current
 * InboxLetter to Letter. List entry and letter are separate records, so a message can be open in
 * the list while its letter is still null. Each InboxMessageItem counts down on the clock that the
 * view passes on and reports its end through OnExpire. Actions go out as message ids, and the view
 * itself only remembers which message it has last scrolled to.
 */
using Kestro.Runtime.Home;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Account;

/// <summary>A message in the list.</summary>
public sealed record InboxItem(string Id, string Title, DateTime Expiry)
{
    /// <summary>A word such as "Event"; may be empty.</summary>
    public string Tag { get; init; } = "";
    public SKColor TagColor { get; init; } = Theme.Amber;
    /// <summary>An envelope, sealed or open.</summary>
    public SKImage? State { get; init; }
    public bool IsRead { get; init; }
    /// <summary>
    /// Set by whoever makes the data, not worked out from IsClaimed: the gift and the check mark in
    /// the row each follow their own flag.
    /// </summary>
    public bool HasGift { get; init; }
    public bool IsClaimed { get; init; }
    /// <summary>
    /// Updated and the row's skin go by this flag; the paper shows Letter, so both have to be set
    /// for the same message.
    /// </summary>
    public bool IsOpen { get; init; }
}

/// <summary>The opened message.</summary>
public sealed record InboxLetter(string Id, string Title, string Text)
{
    /// <summary>
    /// Its shape decides its place: a wide one becomes a postcard above the text, any other a small
    /// stamp beside the title.
    /// </summary>
    public SKImage? Picture { get; init; }
    public IReadOnlyList<Reward> Rewards { get; init; } = [];
    /// <summary>The player's places in a season.</summary>
    public IReadOnlyList<InboxRank> Ranks { get; init; } = [];
    /// <summary>
    /// Governs the claim button and, with IsClaimed, the delete button. The tiles go by Rewards
    /// instead, so the two have to be filled to match.
    /// </summary>
    public bool IsRewarded { get; init; }
    public bool IsClaimed { get; init; }
    /// <summary>The caption of a link; empty when there is none.</summary>
    public string LinkText { get; init; } = "";
}

/// <summary>
/// Rank picks a medal or is written as a number, while Place and Rewards are shown as the finished
/// texts they are.
/// </summary>
public sealed record InboxRank(string Place, long Rank, string Rewards, SKImage? Picture = null);

/// <summary>
/// A null Letter beside a list with messages shows a loader on the paper, not an empty sheet.
/// </summary>
public sealed record InboxViewData(IReadOnlyList<InboxItem> Messages, InboxLetter? Letter)
{
    /// <summary>
    /// Matters only while there are no messages: a list that is already there stays in sight during
    /// a new request.
    /// </summary>
    public bool IsLoading { get; init; }
    /// <summary>Stands for letters that aren't there.</summary>
    public SKImage? Envelope { get; init; }
    public Purse Money { get; init; } = Purse.Empty;
    /// <summary>What time it is for the messages.</summary>
    public Func<DateTime> Clock { get; init; } = () => default;
}

/// <summary>Letters with gifts in them: the list above, the opened one below.</summary>
public sealed class InboxView : HomeScreenView<InboxViewData>
{
    /// <summary>
    /// The first two are heights of the paper, without and with season places. WidePicture is width
    /// divided by height. Edge is both the height of the striped band and the margin that keeps the
    /// letter below it, so the two move together.
    /// </summary>
    const float LetterHeight = 460, LetterWithRanks = 520, WidePicture = 1.4f, Edge = 10, SmallestGift = 64;

    static readonly Skin Paper = Theme.Card with { Fill = (new SKColor(255, 255, 251), new SKColor(250, 244, 228)), Border = new SKColor(226, 214, 186) };

    static readonly Skin Stamp = new() { Fill = (Theme.White, new SKColor(226, 240, 250)), Radius = 8, Border = Theme.Mist, BorderWidth = 2, Shadow = Theme.Card.Shadow };

    public override bool FillsWindow => true;

    /// <summary>
    /// Looked up when the tap comes, as are the callbacks after it, so they can be set or changed
    /// after Build.
    /// </summary>
    public Action<string>? OnOpen { get; set; }
    public Action<string>? OnClaim { get; set; }
    /// <summary>
    /// Gets an empty string, because no single message is meant.
    /// </summary>
    public Action<string>? OnClaimAll { get; set; }
    public Action<string>? OnLink { get; set; }
    public Action<string>? OnDelete { get; set; }
    /// <summary>A message's time has run out.</summary>
    public Action<string>? OnExpire { get; set; }

    /// <summary>
    /// Made by List whenever Letters is built, and null before that. Updated touches it only if a
    /// message is open, which takes a list that has messages.
    /// </summary>
    ListView<InboxItem, InboxMessageItem> list = null!;
    /// <summary>
    /// Id of the open message at the last update, null if none was open.
    /// </summary>
    string? shown;

    /// <summary>The opened message is in sight.</summary>
    protected override void Updated()
    {
        // Takes the first message marked open; the flag is expected on one at most.
        string? open = Data.Messages.FirstOrDefault(message => message.IsOpen)?.Id;
        // Without this, every new set of data would pull the list back to the open message while
        // the player scrolls elsewhere.
        if (open == shown) return;
        // Null is remembered too, so closing a message and opening the same one again scrolls to
        // it once more.
        shown = open;
        // The animation does nothing but pass the time before the scrolling. The index is the
        // number of rows before the open one, counted only after the wait: if the third row is
        // open, two come before it and row 2 is revealed.
        if (open != null) list.Animate("reveal", Theme.Time.Fast, _ => { }).Then(() => list.Reveal(list.Items.TakeWhile(message => !message.IsOpen).Count()));
    }

    /// <summary>
    /// Messages are asked about first, then loading: the loader appears only for an empty list that
    /// is still loading, and Nothing only for one that isn't.
    /// </summary>
    protected override Element Build() => new ScreenFrame("MM_INBOX", OnBack, OnHomeButton)
    {
        Content =
        [
            new Panel { Grow = 1 }.Switch(() => (Data.IsLoading, IsEmpty: Data.Messages.Count == 0), state =>
                !state.IsEmpty ? Letters() : state.IsLoading ? new Loader() : Nothing()),
        ],
    }.Bind(frame => frame.Money = Data.Money);

    EmptyState Nothing() => new(new Image(Data.Envelope), "INB_EMPTY_TITLE", "INB_EMPTY") { Host = "captain-friendly" };

    Spread Letters() => new(new Column { Grow = 1, Gap = Theme.Space.M, Children = [News(), List()] }, Open());

    /// <summary>
    /// Both texts count over the whole list, whichever message is open. Two unread messages give
    /// INB_NEW with 2, none gives INB_ALL_READ.
    /// </summary>
    Row News() => new()
    {
        Height = 54,
        Children =
        [
            new Label(Theme.Strong) { Id = "news", Grow = 1, Color = Theme.InkSoft }
                .Bind(label => label.Term = Data.Messages.Count(message => !message.IsRead) is > 0 and var count ? new Term("INB_NEW", count) : "INB_ALL_READ"),
            new SecondaryButton("", () => OnClaimAll?.Invoke("")) { Id = "claimAll", Height = 54, TextSize = 20, Icon = "gift" }.Bind(button =>
            {
                // No gift hides the button, one gives the plain INB_CLAIM, and three give
                // INB_CLAIM_ALL with 3.
                int gifts = Data.Messages.Count(message => message.HasGift);
                (button.Term, button.Visible) = (gifts > 1 ? new Term("INB_CLAIM_ALL", gifts) : "INB_CLAIM", gifts > 0);
            }),
        ],
    };

    /// <summary>
    /// The rows get small functions instead of the callbacks themselves, so that a callback set
    /// later, or the Clock of newer data, is still found. Clock has to reach a row before its
    /// countdown starts.
    /// </summary>
    ListView<InboxItem, InboxMessageItem> List() => list = new ListView<InboxItem, InboxMessageItem>
    {
        Id = "messages", Grow = 1, RowHeight = 80, Padding = new(7, 9, 4, 6),
        Prepare = row => (row.MessageClickAction, row.OnExpire, row.Clock) = (id => OnOpen?.Invoke(id), id => OnExpire?.Invoke(id), () => Data.Clock()),
    }.Bind(list => list.Items = Data.Messages);

    /// <summary>
    /// The stripes lie under the letter and let touches through. With wide room the height is NaN
    /// instead of a fixed number; otherwise it is 520 with season places and 460 without, also
    /// while Letter is null, because comparing null with 0 gives false.
    /// </summary>
    Panel Open() => new Panel
    {
        Id = "letter", Skin = Paper,
        Children =
        [
            new Panel { Margin = 2, Clip = true, Skin = new Skin { Radius = Theme.Radius.Card - 2 }, Child = new Drawing(AirMail) { Touchable = false } },
            new Panel { Margin = new(0, Edge, 0, 0) }.Switch(() => Data.Letter, letter => letter == null ? new Loader() : Letter(letter)),
        ],
    }.Bind(paper => paper.Height = HasWideRoom ? float.NaN : Data.Letter?.Ranks.Count > 0 ? LetterWithRanks : LetterHeight);

    /// <summary>
    /// Title, gifts and button keep their place while picture, text and season places scroll
    /// between them. A link takes the place of the claim button, also in a letter with rewards;
    /// without either there is no button.
    /// </summary>
    Column Letter(InboxLetter letter) => new()
    {
        Padding = 16, Gap = Theme.Space.M,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.M,
                Children =
                [
                    letter.Picture is { } sign && !IsWide(sign) ? new Panel { Width = 78, Height = 78, Skin = Stamp, Rotation = -5, Child = new Image(sign) { Margin = 7 } } : null,
                    new Label(letter.Title, Theme.Heading.Sized(25)) { Id = "title", Grow = 1, Wrap = true, MaxLines = 2 },
                    new RoundButton("trash-fill", () => OnDelete?.Invoke(letter.Id), 46, Theme.WhiteButton)
                    {
                        Id = "delete", Tint = Theme.InkSoft, Visible = !letter.IsRewarded || letter.IsClaimed, // no gift is thrown away
                    },
                ],
            },
            new ScrollView
            {
                Grow = 1,
                Content = new Column
                {
                    Gap = Theme.Space.M,
                    Children =
                    [
                        letter.Picture is { } picture && IsWide(picture) ? Postcard(picture) : null,
                        new Magnifier { Child = new Label(letter.Text, Theme.Body) { Id = "text", Wrap = true } },
                        .. letter.Ranks.Select(rank => new InboxGridRewardItem(rank)),
                    ],
                },
            },
            letter.Rewards.Count == 0 ? null : new Magnifier { Most = 1.4f, Child = Gifts(letter) },
            letter.LinkText != "" ? new SecondaryButton(letter.LinkText, () => OnLink?.Invoke(letter.Id)) { Id = "link", IsMain = true }
                : !letter.IsRewarded ? null
                : new PrimaryButton(letter.IsClaimed ? "INB_CLAIMED" : "INB_CLAIM", () => OnClaim?.Invoke(letter.Id)) { Id = "claim", Enabled = !letter.IsClaimed },
        ],
    };

    /// <summary>Those that have no room side by side can be moved.</summary>
    static Element Gifts(InboxLetter letter)
    {
        // Shares a width of 440 among the gifts, less one gap each, and stops at 78. Seven gifts
        // would get less than 63 each, which is below SmallestGift.
        float side = MathF.Min(78, 440f / letter.Rewards.Count - Theme.Space.S);
        // A tile is never drawn smaller than SmallestGift; the row grows wider than its room
        // instead.
        var row = new Row
        {
            Id = "rewards", Gap = Theme.Space.S, AlignItems = Align.Center,
            Children = [.. letter.Rewards.Select(reward => Tile(reward, MathF.Max(side, SmallestGift), letter.IsClaimed))],
        };
        // Tests the side before it was raised to the minimum, since only that tells whether the
        // tiles fit. The scrolling row needs a height of its own, 64 and 6 more.
        return side < SmallestGift ? new ScrollView { Horizontal = true, Height = SmallestGift + 6, Content = row } : row;
    }

    /// <summary>The striped upper edge of a letter that has come a long way.</summary>
    static void AirMail(SKCanvas canvas, SKSize size)
    {
        // Width of one stripe and of the gap after it.
        const float stripe = 22;
        // Starts one stripe left of the edge, because the stripes lean to the right and the corner
        // would stay bare. At a width of 100, i runs from -1 to 5.
        for (int i = -1; i * stripe < size.Width + stripe; i++)
        {
            // Even places are the gaps. For -1 the remainder is -1, not 0, so that stripe is
            // drawn.
            if (i % 2 == 0) continue;
            // A slanted box: for i = 1 the text is "M22 10 l10 -10 h22 l-10 10 Z". The invariant
            // form keeps signs and decimal points as path data needs them, whatever the player's
            // language.
            using var path = SKPath.ParseSvgPathData(FormattableString.Invariant($"M{i * stripe} {Edge} l{Edge} {-Edge} h{stripe} l{-Edge} {Edge} Z"))!;
            // Only odd places get here, so the last two bits are 1 or 3 and the colours take
            // turns: 1 red, 3 sky, 5 red. For -1 they are 3, which keeps the turn to the left of
            // zero.
            canvas.DrawPath(path, Brush.Of((i & 3) == 1 ? Theme.Red : Theme.Sky));
        }
    }

    /// <summary>
    /// A picture of 300 by 200 is wide, a square one isn't. Letter asks this for both places, so a
    /// picture appears in exactly one of them.
    /// </summary>
    static bool IsWide(SKImage picture) => picture.Width > picture.Height * WidePicture;

    static Panel Postcard(SKImage picture) => new()
    {
        Height = 172, Margin = new(10, 8, 10, 8), Rotation = -1.5f, Skin = Stamp, Child = new Image(picture) { Margin = 7, Fit = Fit.Cover, Radius = 5 },
    };

    /// <summary>
    /// The name is emptied in a copy, so the reward in the data keeps its own. The check mark is
    /// the second child and lies over the faded tile.
    /// </summary>
    static Panel Tile(Reward reward, float side, bool isClaimed) => new()
    {
        Children =
        [
            new RewardTile(reward with { Name = "" }) { Side = side, Alpha = isClaimed ? 0.45f : 1 },
            isClaimed ? new Image("check-bold", 40) { Tint = Theme.Green, Outline = Theme.White, Align = Align.Center } : null,
        ],
    };
}

/// <summary>A message in the list. It counts down to its end by itself.</summary>
public sealed class InboxMessageItem : View<InboxItem>
{
    /// <summary>
    /// A field, because ShowTime writes to it as time passes, apart from the Bind functions that
    /// follow the data.
    /// </summary>
    readonly Label timer = new(Theme.Small) { Grow = 1 };

    public Action<string>? MessageClickAction { get; set; }
    public Action<string>? OnExpire { get; set; }
    /// <summary>
    /// Until the list sets it, this gives the first day of the year 1, and a countdown begun then
    /// would start with some two thousand years.
    /// </summary>
    public Func<DateTime> Clock { get; set; } = () => default;

    /// <summary>
    /// The id is read from Data at the tap and again in Bind, so a row that is given another
    /// message answers for that one.
    /// </summary>
    protected override Element Build() => new Button(() => MessageClickAction?.Invoke(Data.Id))
    {
        Children =
        [
            new Row
            {
                Gap = Theme.Space.M, Padding = new(10, 0, 14, 4),
                Children =
                [
                    new Panel { Width = 58, Height = 58, Skin = Theme.Well with { Radius = 16 }, Child = new Image { Margin = 3 }.Bind(state => state.Source = Data.State) },
                    new Column
                    {
                        Grow = 1, Gap = 2,
                        Children =
                        [
                            new Label(Theme.Heading.Sized(19)).Bind(label => (label.Text, label.Color) = (Data.Title, Data.IsRead ? Theme.InkSoft : Theme.Ink)),
                            new Row { Gap = Theme.Space.S, Children = [Tag(), timer] },
                        ],
                    },
                    new Image("gift", 36).Bind(gift => gift.Visible = Data.HasGift),
                    new Image("check-bold", 26) { Tint = Theme.Green }.Bind(check => check.Visible = Data.IsClaimed),
                ],
            },
            new Badge { Term = "LU_NEW", Align = Align.TopLeft, Margin = new(-6, -8, 0, 0) }.Bind(badge => badge.Visible = !Data.IsRead),
        ],
    }.Bind(card => (card.Id, card.Skin) = ($"message-{Data.Id}", Data.IsOpen ? Theme.ChosenCard : Theme.CardButton));

    /// <summary>
    /// The label is made outside the panel so that one Bind can set text, colour and visibility
    /// together; an empty Tag hides the whole chip.
    /// </summary>
    Panel Tag()
    {
        var label = new Label(Theme.Tiny.OnDark) { Align = Align.Center };
        return new Panel { Height = 22, Padding = new(8, 0), Child = label }.Bind(tag =>
            (tag.Visible, label.Text, tag.Skin) = (Data.Tag != "", Data.Tag, new Skin { Fill = Data.TagColor, Radius = 11 }));
    }

    protected override void Updated()
    {
        // Counts from the time left at this update: an Expiry of 12:00:00 at 11:58:30 gives 90
        // seconds. Both times must be of the same zone, as subtracting dates doesn't convert them.
        // The id for OnExpire is read at the end of the countdown, not at its start.
        this.CountDown((Data.Expiry - Clock()).TotalSeconds, ShowTime, () => OnExpire?.Invoke(Data.Id));
    }

    /// <summary>
    /// Format cuts off fractions and picks the unit: 90 seconds become INB_MINUTES with 1 and 30,
    /// exactly 60 still INB_SECONDS with 60, and anything below zero shows 0.
    /// </summary>
    void ShowTime(double seconds) =>
        timer.Term = new("INB_TIME", new Term("INB_EXPIRES_IN"), Format(TimeSpan.FromSeconds(seconds)));

    /// <summary>The two largest units: 1D 3H, 2H 5M, 1M 1S. The last minute counts in seconds.</summary>
    public static Term Format(TimeSpan left) =>
        left.TotalDays >= 1 ? new("INB_DAYS", (int)left.TotalDays, left.Hours)
        : left.TotalMinutes >= 60 ? new("INB_HOURS", left.Hours, left.Minutes)
        : left.TotalSeconds > 60 ? new("INB_MINUTES", left.Minutes, left.Seconds)
        : new("INB_SECONDS", Math.Max(0, (int)left.TotalSeconds));
}

/// <summary>One of the player's places in a season, and what it pays.</summary>
public sealed class InboxGridRewardItem : Row
{
    /// <summary>
    /// In order of rank, the first place at index 0; the length also sets how many ranks get a
    /// medal.
    /// </summary>
    static readonly string[] Medals = ["1st-place-medal", "2nd-place-medal", "3rd-place-medal"];

    public InboxGridRewardItem(InboxRank rank)
    {
        Height = 66;
        Gap = Theme.Space.M;
        Padding = new(8, 6, 14, 6);
        Skin = Theme.Well;
        // Ranks up to 3 become a medal, rank 2 the one at index 1. Zero or less is raised to 1 and
        // gets the first medal, which keeps the index within the array. Rank 1234 is written as a
        // number with the separators of the current culture.
        Children =
        [
            new Image(rank.Picture) { Width = 74, Height = 54, Fit = Fit.Cover, Radius = 12 },
            new Column
            {
                Grow = 1, Children = [new Label(rank.Place, Theme.Strong.Sized(17)), new Label(rank.Rewards, Theme.Small)],
            },
            rank.Rank <= Medals.Length ? new Image(Medals[Math.Max(1, rank.Rank) - 1], 46) : new Label($"{rank.Rank:N0}", Theme.Heading.Sized(26)),
        ];
    }
}
