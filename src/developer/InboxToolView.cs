/*
 * Shows a popup in which one message to a player can be written, then searched for or submitted.
 * InboxToolData carries the form, the status text, the busy flag and the actions behind the
 * buttons. Each field starts with the form's text and writes every change straight back into it,
 * so the owner of the form reads the current text without asking the view. The view checks nothing
 * itself: problems come back to it as the status.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Developer;

/// <param name="Status">progress, what is wrong with the form, or the server's answer</param>
/// <param name="IsBusy">neither button answers</param>
public sealed record InboxToolData(string Status, bool IsBusy)
{
    /// <summary>
    /// The same object the fields write into, so whoever opens the view must pass the form it will
    /// read later.
    /// </summary>
    public required InboxToolForm Form { get; init; }
    /// <summary>
    /// The actions may be left null; a tap then does nothing.
    /// </summary>
    public Action? OnSubmit { get; init; }
    public Action? OnSearch { get; init; }
    public Action? OnClose { get; init; }
}

/// <summary>The form with which developers write a message. It speaks English, as they do.</summary>
public sealed class InboxToolView : UIPrefabView<InboxToolData>
{
    /// <summary>
    /// Counts in characters and holds for every field here, because Field sets it.
    /// </summary>
    const int LongestText = 2000;

    public InboxToolView() => (Modal, Transition) = (true, Transition.Pop);

    /// <summary>
    /// Looked up through Data at each use, so the lambdas in Build write into the form of the data
    /// that is current when somebody types.
    /// </summary>
    InboxToolForm Form => Data.Form;

    public override void OnBackKey() => Data.OnClose?.Invoke();

    /// <summary>
    /// The texts of the fields are read once as the tree is built, while the status and the
    /// buttons' Enabled are bound to Data. The button actions go through Data at the tap rather
    /// than being captured here.
    /// </summary>
    protected override Element Build() => new PopupFrame("Message tool", OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.M,
            Children =
            [
                new ScrollView
                {
                    // Only the fields scroll within this height; status and buttons lie outside
                    // the ScrollView and stay in sight.
                    Height = 560,
                    Content = new Column
                    {
                        Gap = Theme.Space.S,
                        Children =
                        [
                            Field("playerId", "Player id", Form.PlayerId, text => Form.PlayerId = text),
                            Pair(Field("messageId", "Message id", Form.MessageId, text => Form.MessageId = text), Field("days", "Days to live", Form.ExpireAfter, text => Form.ExpireAfter = text)),
                            Field("title", "Title (key or text)", Form.Title, text => Form.Title = text),
                            Field("message", "Message (key or text)", Form.Message, text => Form.Message = text),
                            Field("params", "Parameters, with commas", Form.MessageParams, text => Form.MessageParams = text),
                            Pair(Field("hard", "Platinum", Form.HardCurrency, text => Form.HardCurrency = text), Field("soft", "Coins", Form.SoftCurrency, text => Form.SoftCurrency = text)),
                            Pair(Field("tickets", "Tickets", Form.Tickets, text => Form.Tickets = text), Field("xp", "Experience", Form.Xp, text => Form.Xp = text)),
                            Field("items", "Things: [\"ID_Lure_RiverSpoon\"]", Form.RewardItems, text => Form.RewardItems = text),
                            Pair(Field("tag", "Tag", Form.Tag, text => Form.Tag = text), Field("color", "Its colour: #F4692C", Form.TagBgColor, text => Form.TagBgColor = text)),
                            Field("image", "Picture: gift.png", Form.ImageName, text => Form.ImageName = text),
                            Pair(Field("urlText", "Link's caption", Form.UrlText, text => Form.UrlText = text), Field("url", "Link: https://", Form.Url, text => Form.Url = text)),
                        ],
                    },
                },
                new Label(Theme.Strong) { Id = "status", Wrap = true, MinHeight = 26 }.Bind(label => label.Text = Data.Status),
            ],
        },
        Buttons =
        [
            new SecondaryButton("Search", () => Data.OnSearch?.Invoke()) { Id = "search" }.Bind(button => button.Enabled = !Data.IsBusy),
            new PrimaryButton("Submit", () => Data.OnSubmit?.Invoke()) { Id = "submit" }.Bind(button => button.Enabled = !Data.IsBusy),
        ],
    };

    /// <summary>Its name stays above it when something is written in it.</summary>
    static Column Field(string name, string hint, string text, Action<string> onChange) => new()
    {
        Grow = 1, Gap = 2,
        Children =
        [
            new Label(hint, Theme.Tiny) { Margin = new(12, 0, 0, 0) },
            new TextField { Id = name, Height = 44, MaxLength = LongestText, Text = text, OnChange = onChange },
        ],
    };

    /// <summary>
    /// Both sides come from Field, whose Grow = 1 lets them share the width.
    /// </summary>
    static Row Pair(Element left, Element right) => new() { Gap = Theme.Space.S, Children = [left, right] };
}
