/*
 * Draws the message form as a popup: scrolling fields, a status line and two buttons. The view
 * keeps no state of its own, as typing goes directly into the InboxToolForm from its data, and
 * taps call the actions given there. ToolForm supplies the fields, pairs and status line, so their
 * look and limits are decided in that helper. Results come back only through Status and IsBusy,
 * which the bindings read.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Developer;

/// <param name="Status">progress, what is wrong with the form, or the server's answer</param>
/// <param name="IsBusy">neither button answers</param>
public sealed record InboxToolData(string Status, bool IsBusy)
{
    /// <summary>
    /// Required, because Build reads its texts at once; it must be the very object that the
    /// submitting code reads.
    /// </summary>
    public required InboxToolForm Form { get; init; }
    /// <summary>
    /// This and the other actions are optional, and the view calls them with ?. so that a missing
    /// one is simply ignored.
    /// </summary>
    public Action? OnSubmit { get; init; }
    public Action? OnSearch { get; init; }
    public Action? OnClose { get; init; }
}

/// <summary>The form with which developers write a message. It speaks English, as they do.</summary>
public sealed class InboxToolView : PopupView<InboxToolData>
{
    /// <summary>
    /// Not stored, so typing lands in the form that Data holds at that moment.
    /// </summary>
    InboxToolForm Form => Data.Form;

    /// <summary>
    /// Also handed to PopupFrame in Build, so the frame and the back key share one way of closing.
    /// </summary>
    public override void OnBackKey() => Data.OnClose?.Invoke();

    /// <summary>
    /// Initial texts are taken from the form once, here. Later changes to the form from elsewhere
    /// don't reach the fields, whereas status and Enabled are read again through their functions.
    /// The ids name the fields and buttons and should stay unique within the popup.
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
                    // Keeps the long list of fields from pushing the status line and the buttons
                    // out of the popup.
                    Height = 560,
                    Content = new Column
                    {
                        Gap = Theme.Space.S,
                        Children =
                        [
                            ToolForm.Field("playerId", "Player id", Form.PlayerId, text => Form.PlayerId = text),
                            ToolForm.Pair(ToolForm.Field("messageId", "Message id", Form.MessageId, text => Form.MessageId = text),
                                ToolForm.Field("days", "Days to live", Form.ExpireAfter, text => Form.ExpireAfter = text)),
                            ToolForm.Field("title", "Title (key or text)", Form.Title, text => Form.Title = text),
                            ToolForm.Field("message", "Message (key or text)", Form.Message, text => Form.Message = text),
                            ToolForm.Field("params", "Parameters, with commas", Form.MessageParams, text => Form.MessageParams = text),
                            ToolForm.Pair(ToolForm.Field("hard", "Platinum", Form.HardCurrency, text => Form.HardCurrency = text),
                                ToolForm.Field("soft", "Coins", Form.SoftCurrency, text => Form.SoftCurrency = text)),
                            ToolForm.Pair(ToolForm.Field("tickets", "Tickets", Form.Tickets, text => Form.Tickets = text),
                                ToolForm.Field("xp", "Experience", Form.Xp, text => Form.Xp = text)),
                            ToolForm.Field("items", "Things: [\"ID_Lure_RiverSpoon\"]", Form.RewardItems, text => Form.RewardItems = text),
                            ToolForm.Pair(ToolForm.Field("tag", "Tag", Form.Tag, text => Form.Tag = text),
                                ToolForm.Field("color", "Its colour: #F4692C", Form.TagBgColor, text => Form.TagBgColor = text)),
                            ToolForm.Field("image", "Picture: gift.png", Form.ImageName, text => Form.ImageName = text),
                            ToolForm.Pair(ToolForm.Field("urlText", "Link's caption", Form.UrlText, text => Form.UrlText = text),
                                ToolForm.Field("url", "Link: https://", Form.Url, text => Form.Url = text)),
                        ],
                    },
                },
                ToolForm.Status(() => Data.Status),
            ],
        },
        Buttons =
        [
            new SecondaryButton("Search", () => Data.OnSearch?.Invoke()) { Id = "search" }.Bind(button => button.Enabled = !Data.IsBusy),
            new PrimaryButton("Submit", () => Data.OnSubmit?.Invoke()) { Id = "submit" }.Bind(button => button.Enabled = !Data.IsBusy),
        ],
    };
}
