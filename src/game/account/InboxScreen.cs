/*
 * Draws an inbox from one InboxData value and keeps no state of its own beside its callbacks.
 * Build chooses between a loader, an empty state and Letters; Letters puts a list of MessageRow
 * above the letter that InboxData.Shown picks, and Letter lays that one out. Taps leave through
 * the callbacks, mostly with the Message they concern, and change nothing here: their effect is
 * seen when new data comes in.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Account;

/// <summary>
/// EndsIn is a time left, not a moment: MessageRow formats it as it stands, so what the row tells
/// is only as fresh as the data.
/// </summary>
public sealed record Message(string Id, string Title, string Text, double EndsIn)
{
    public string Icon { get; init; } = "envelope";
    /// <summary>A word such as "Event"; may be empty.</summary>
    public string Tag { get; init; } = "";
    public SKImage? Picture { get; init; }
    public IReadOnlyList<Reward> Rewards { get; init; } = [];
    public bool IsRead { get; init; }
    public bool IsCollected { get; init; }
    /// <summary>The caption of a link; empty when there is none.</summary>
    public string LinkText { get; init; } = "";

    /// <summary>
    /// A letter without rewards has no gift, even while IsCollected is false; one with two rewards
    /// has a gift until IsCollected is set.
    /// </summary>
    public bool HasGift => Rewards.Count > 0 && !IsCollected;
}

public sealed record InboxData(IReadOnlyList<Message> Messages, string Open)
{
    /// <summary>
    /// Goes before the letters in Build: those that are already there give way to the loader while
    /// this is true.
    /// </summary>
    public bool IsLoading { get; init; }
    /// <summary>
    /// Part of the key of the opened letter's panel, so that Letter is given the new value and its
    /// collect button turns busy or free.
    /// </summary>
    public bool IsCollecting { get; init; }

    /// <summary>
    /// An Open that matches no letter falls back to the first: with letters a and b, an Open of "x"
    /// shows a. Null comes only from an empty list.
    /// </summary>
    public Message? Shown => Messages.FirstOrDefault(message => message.Id == Open) ?? Messages.FirstOrDefault();
}

/// <summary>Letters with gifts in them: the list above, the opened one below.</summary>
public sealed class InboxScreen : View<InboxData>
{
    /// <summary>
    /// Handed to the frame by value when Build runs, so it has to be set before that. OnCollectAll
    /// is likewise taken when Letters runs.
    /// </summary>
    public Action? OnHome { get; set; }
    /// <summary>
    /// Copied into a row when the list prepares it, while OnCollect, OnLink and OnDelete are looked
    /// up at the moment of the tap.
    /// </summary>
    public Action<Message>? OnOpen { get; set; }
    public Action<Message>? OnCollect { get; set; }
    public Action? OnCollectAll { get; set; }
    public Action<Message>? OnLink { get; set; }
    public Action<Message>? OnDelete { get; set; }

    /// <summary>
    /// The key is two flags, so three letters becoming two leave it equal; such a change reaches
    /// the screen through the Bind and Switch functions inside Letters.
    /// </summary>
    protected override Element Build() => new ScreenFrame("Inbox", OnBack, OnHome)
    {
        Content =
        [
            new Panel { Grow = 1 }.Switch(() => (Data.IsLoading, IsEmpty: Data.Messages.Count == 0), state =>
                state.IsLoading ? new Loader() : state.IsEmpty ? new EmptyState("envelope", "No letters", "Gifts and news will arrive here.")
                    : Letters()),
        ],
    };

    /// <summary>
    /// Chosen only when there are messages. The Shown! below rests on that, since Shown finds a
    /// letter in every list that isn't empty.
    /// </summary>
    Column Letters() => new()
    {
        Gap = Theme.Space.M,
        Children =
        [
            new Row
            {
                Height = 54,
                Children =
                [
                    new Label(Theme.Strong) { Grow = 1, Color = Theme.InkSoft }
                        .Bind(label => label.Text = Data.Messages.Count(message => !message.IsRead) is > 0 and var count ? $"{count} new"
                            : "All read"),
                    new SecondaryButton("", OnCollectAll) { Id = "collectAll", Height = 54, TextSize = 20, Icon = "wrapped-gift" }.Bind(button =>
                    {
                        // With one gift the button is hidden; with three it reads "Collect all 3".
                        int gifts = Data.Messages.Count(message => message.HasGift);
                        (button.Text, button.Visible) = ($"Collect all {gifts}", gifts > 1);
                    }),
                ],
            },
            new ListView<(Message, bool), MessageRow>
            {
                Id = "messages", Grow = 1, RowHeight = 78, Padding = new(7, 9, 4, 6), Prepare = row => row.OnTap = OnOpen,
            }
                .Bind(list => list.Items = [.. Data.Messages.Select(message => (message, message == Data.Shown))]),
            new Panel { Height = 388 }.Switch(() => (Data.Shown, Data.IsCollecting), state => Letter(state.Shown!, state.IsCollecting)),
        ],
    };

    /// <summary>
    /// The bottom holds one button at most: a link takes the place of Collect even if there are
    /// rewards, and without a link or rewards there is none. Collected rewards stay in sight at
    /// half strength, above a button that is off.
    /// </summary>
    Column Letter(Message message, bool isCollecting) => new()
    {
        Padding = 16, Gap = Theme.Space.M, Skin = Theme.Card,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.S,
                Children =
                [
                    new Label(message.Title, Theme.Heading.Sized(26)) { Grow = 1 },
                    new RoundButton("trash-fill", () => OnDelete?.Invoke(message), 46, Theme.WhiteButton) { Id = "delete", Tint = Theme.InkSoft },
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
                        message.Picture == null ? null : new Image(message.Picture) { Height = 110, Fit = Fit.Cover, Radius = Theme.Radius.Card },
                        new Label(message.Text, Theme.Body) { Wrap = true },
                    ],
                },
            },
            message.Rewards.Count == 0 ? null : new Row
            {
                Gap = Theme.Space.M, AlignItems = Align.Center, Alpha = message.IsCollected ? 0.5f : 1,
                Children = [.. message.Rewards.Select(reward => new RewardTile(reward with { Name = "" }) { Side = 82 })],
            },
            message.LinkText != "" ? new SecondaryButton(message.LinkText, () => OnLink?.Invoke(message)) { Id = "link" }
                : message.Rewards.Count == 0 ? null
                : new PrimaryButton(message.IsCollected ? "Collected" : "Collect", () => OnCollect?.Invoke(message))
                {
                    Id = "collect", Enabled = !message.IsCollected, IsBusy = isCollecting,
                },
        ],
    };
}

/// <summary>A letter in the list.</summary>
public sealed class MessageRow : View<(Message Message, bool IsOpen)>
{
    public Action<Message>? OnTap { get; set; }

    /// <summary>
    /// Read from Data at each use, so a row that is given another letter shows and taps the new
    /// one.
    /// </summary>
    Message Message => Data.Message;

    /// <summary>
    /// Tag and time left share one label: a Tag of "Event" is put before the time in bold with a
    /// dot between them, and an empty Tag leaves the time alone.
    /// </summary>
    protected override Element Build() => new Button(() => OnTap?.Invoke(Message))
    {
        Children =
        [
            new Row
            {
                Gap = Theme.Space.M, Padding = new(12, 0, 14, 4),
                Children =
                [
                    new IconPlate("envelope", 52, Theme.Well with { Radius = 16 }).Bind(plate => plate.Icon = Message.Icon),
                    new Column
                    {
                        Grow = 1,
                        Children =
                        [
                            new Label(Theme.Heading.Sized(19))
                                .Bind(label => (label.Text, label.Color) = (Message.Title, Message.IsRead ? Theme.InkSoft : Theme.Ink)),
                            new Label(Theme.Small)
                                .Bind(label => label.Text = (Message.Tag == "" ? ""
                                    : $"<color={Theme.Coral}><b>{Message.Tag}</b></color>  ·  ") + $"{CountdownChip.Format(Message.EndsIn)} left"),
                        ],
                    },
                    new Image("wrapped-gift", 34).Bind(gift => gift.Visible = Message.HasGift),
                    new Image("check-bold", 26) { Tint = Theme.Green }.Bind(check => check.Visible = Message.IsCollected),
                ],
            },
            new Badge { Term = "LU_NEW", Align = Align.TopLeft, Margin = new(-6, -8, 0, 0) }.Bind(badge => badge.Visible = !Message.IsRead),
        ],
    }.Bind(card => card.Skin = Data.IsOpen ? Theme.ChosenCard : Theme.CardButton);
}
