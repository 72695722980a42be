/*
 * Checks a filled-in form and sends it as one message with rewards to one player. OpenView shows
 * the popup over the form held here; its buttons run Submit or Search through Do, each after a
 * pause of one second. Submit stops at the first problem and returns it as text, so nothing is
 * sent until all checks have passed. Search only looks up whether the player id exists.
 */
using System.Globalization;
using System.Text.Json;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Ui;
using SkiaSharp;

namespace Kestro.Developer;

/// <summary>What a developer has written into the form.</summary>
public sealed class InboxToolForm
{
    public string PlayerId = "", MessageId = "", ExpireAfter = "", Title = "", Message = "", MessageParams = "";
    public string HardCurrency = "", SoftCurrency = "", Tickets = "", Xp = "", RewardItems = "";
    public string Tag = "", TagBgColor = "", ImageName = "", UrlText = "", Url = "";
}

/// <summary>
/// Writes one message, with rewards, to one player. Whether the signed-in account may send anything is the server's decision.
/// </summary>
public sealed class InboxTool(ScreenServices services, IPlayerService players) : ToolController<InboxToolView, InboxToolData>(services), ICommands
{
    const int FewestDigits = 15;
    /// <summary>
    /// Goes with messages that have no tag; the colour field is then not even read.
    /// </summary>
    static readonly ColorDto Yellow = new() { r = 1, g = 235 / 255f, b = 4 / 255f, a = 1 };

    /// <summary>
    /// Lives as long as the tool, so what was written is still there when the window is opened
    /// again.
    /// </summary>
    readonly InboxToolForm form = new();

    [Command("writes a message, with gifts, into a player's inbox")]
    public void WriteMessage() => OpenView();

    /// <summary>
    /// The return value lets a caller wait until the window has closed, as MessageToolStep does
    /// before it quits the game.
    /// </summary>
    public UIOpenResponseView OpenView() =>
        Open(() => new(Status, IsBusy)
        {
            Form = form, OnSubmit = () => Do("Submitting...", () => AfterPause(Submit)), OnSearch = () => Do("Searching...", () => AfterPause(Search)), OnClose = CloseView,
        });

    /// <summary>So that one can read what it does.</summary>
    static async Task<string> AfterPause(Func<Task<string>> work)
    {
        await Wait.RealSeconds(1);
        return await work();
    }

    async Task<string> Submit()
    {
        long player = Number64(form.PlayerId);
        if (!IsPlayerId(player)) return "Enter Valid PlayerId";
        // TryParse turns text that isn't a number into this message instead of an exception. The
        // parsed number is what gets sent, so "007" goes out as "7".
        if (!int.TryParse(form.MessageId, CultureInfo.InvariantCulture, out int id) || id < 1) return "Message Id should be postive int value";
        int days = Number(form.ExpireAfter);
        if (days < 1) return "Expiry days should be postive int value";
        if (form.Title == "" || form.Message == "") return "Enter Title & Message";

        var rewards = new RewardDto { HC = Amount(form.HardCurrency), SC = Amount(form.SoftCurrency), Tickets = Amount(form.Tickets), XP = Amount(form.Xp) };
        try
        {
            // Expects a JSON array of strings, such as ["ID_Lure_RiverSpoon"]; when the field is
            // empty, RewardList keeps its default.
            if (form.RewardItems != "") rewards.RewardList = WireJson.Read<string[]>(form.RewardItems);
        }
        catch (JsonException failure)
        {
            return "Error in RewardItem: " + failure.Message;
        }
        var color = Yellow;
        if (form.Tag != "")
        {
            if (!SKColor.TryParse(form.TagBgColor, out var read)) return "Invalid Tag BG Color";
            // Brings bytes into the range 0 to 1: #F4692C gives r = 244/255, about 0.957, g 0.412,
            // b 0.173 and a = 1.
            color = new() { r = read.Red / 255f, g = read.Green / 255f, b = read.Blue / 255f, a = read.Alpha / 255f };
        }
        // Read once, so that sending, last update and expiry count from the same moment. Ticks are
        // 100 ns, so 7 days add 6,048,000,000,000.
        long now = Game.Clock.Now.UtcTicks;
        return await players.AddMessagePersonalWithObject(player, new()
        {
            Id = $"{id}", TagText = form.Tag, TagBgColor = color, Title = form.Title, Message = form.Message,
            MessageParams = form.MessageParams == "" ? [] : [.. form.MessageParams.Split(',')],
            ImageName = form.ImageName, UrlText = form.UrlText, Url = form.Url, Rewards = rewards, SentTime = now, LastUpdateTime = now,
            ExpiryTime = now + TimeSpan.FromDays(days).Ticks,
        });
    }

    async Task<string> Search()
    {
        long player = Number64(form.PlayerId);
        if (!IsPlayerId(player)) return "Enter Valid PlayerId";
        // An answer counts only if it carries the id asked for; null or another player is reported
        // as not found.
        return await players.GetPlayerDataTest(player) is { } found && found.Id == player
            ? $"User Found... Name:{found.Name}, Level:{found.Level}"
            : $"User Not Found for PlayerId:{player}";
    }

    /// <summary>
    /// The smallest id that passes is 100000000000000, with 15 digits.
    /// </summary>
    static bool IsPlayerId(long id) => id >= 1 && $"{id}".Length >= FewestDigits;

    /// <summary>
    /// Throws on empty text, so a missing player id ends the step with an exception, not with the
    /// message about valid ids.
    /// </summary>
    static long Number64(string text) => long.Parse(text, CultureInfo.InvariantCulture);

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// An empty reward field means none; anything else must be a whole number.
    /// </summary>
    static int Amount(string text) => text == "" ? 0 : Number(text);
}
