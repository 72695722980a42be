/*
 * Lets a developer send an inbox message to a player or look a player up by id. The view's buttons
 * start Submit or Search through Do, which admits one job at a time and turns its returned text
 * into the status line. Both jobs check the typed text before they call the player service. The
 * form, status and busy flag belong to the controller, so they outlast a closed popup.
 */
using System.Globalization;
using System.Text.Json;
using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Developer;

/// <summary>What a developer has written into the form.</summary>
public sealed class InboxToolForm
{
    /// <summary>
    /// Everything stays as typed until Submit or Search parses it; an empty string means not filled
    /// in.
    /// </summary>
    public string PlayerId = "", MessageId = "", ExpireAfter = "", Title = "", Message = "", MessageParams = "";
    public string HardCurrency = "", SoftCurrency = "", Tickets = "", Xp = "", RewardItems = "";
    public string Tag = "", TagBgColor = "", ImageName = "", UrlText = "", Url = "";
}

/// <summary>
/// Writes one message, with rewards, to one player. Whether the signed-in account may send anything is the server's decision.
/// </summary>
public sealed class InboxTool(UIManager uiManager, GameLoop game, IPlayerService players) : ScreenController<InboxToolView, InboxToolData>(uiManager, ViewType.PopUp)
{
    const int FewestDigits = 15;
    /// <summary>
    /// The colour sent when no tag is given. Channels run from 0 to 1, so 235 of 255 becomes about
    /// 0.92.
    /// </summary>
    static readonly ColorDto Yellow = new() { r = 1, g = 235 / 255f, b = 4 / 255f, a = 1 };

    readonly InboxToolForm form = new();
    string status = "";
    bool isBusy;

    public UIOpenResponseView OpenView() => Open(() => new(status, isBusy) { Form = form, OnSubmit = () => Do("Submitting...", Submit), OnSearch = () => Do("Searching...", Search), OnClose = CloseView });

    /// <summary>One thing at a time. Whatever goes wrong stands in the status line.</summary>
    void Do(string doing, Func<Task<string>> work)
    {
        // Show sets the flag before the work starts, so a second click during the wait or the
        // request does nothing.
        if (isBusy) return;
        Show(doing, busy: true);
        UIManager.Run(async () =>
        {
            await Wait.RealSeconds(1);
            string result;
            try
            {
                result = await work();
            }
            catch (Exception failure) when (failure is FormatException or OverflowException || failure.IsFailedRequest())
            {
                // Unreadable or too large numbers from the parsers below end here too, which is
                // why Submit and Search can parse without a catch of their own.
                game.Log.Warn($"The inbox tool has failed: {failure.Message}");
                result = failure.Message;
            }
            Show(result, busy: false);
        });
    }

    void Show(string text, bool busy)
    {
        (status, isBusy) = (text, busy);
        Refresh();
    }

    async Task<string> Submit()
    {
        long player = Number64(form.PlayerId);
        if (!IsPlayerId(player)) return "Enter Valid PlayerId";
        if (!int.TryParse(form.MessageId, CultureInfo.InvariantCulture, out int id) || id < 1) return "Message Id should be postive int value";
        int days = Number(form.ExpireAfter);
        if (days < 1) return "Expiry days should be postive int value";
        if (form.Title == "" || form.Message == "") return "Enter Title & Message";

        var rewards = new RewardDto { HC = Amount(form.HardCurrency), SC = Amount(form.SoftCurrency), Tickets = Amount(form.Tickets), XP = Amount(form.Xp) };
        try
        {
            // Expects a JSON array of strings, such as ["a","b"].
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
            // Bytes become shares of 1: 128 gives about 0.5.
            color = new() { r = read.Red / 255f, g = read.Green / 255f, b = read.Blue / 255f, a = read.Alpha / 255f };
        }
        // Read once, so that the message expires exactly the given number of days after its sent
        // time. All three times are UTC ticks.
        long now = game.Clock.Now.UtcTicks;
        // Splitting "" would give one empty parameter, hence the separate case; "a,b" gives two,
        // and spaces around a comma are kept.
        return await players.AddMessagePersonalWithObject(player, new()
        {
            Id = $"{id}", TagText = form.Tag, TagBgColor = color, Title = form.Title, Message = form.Message, MessageParams = form.MessageParams == "" ? [] : [.. form.MessageParams.Split(',')],
            ImageName = form.ImageName, UrlText = form.UrlText, Url = form.Url, Rewards = rewards, SentTime = now, LastUpdateTime = now,
            ExpiryTime = now + TimeSpan.FromDays(days).Ticks,
        });
    }

    async Task<string> Search()
    {
        long player = Number64(form.PlayerId);
        if (!IsPlayerId(player)) return "Enter Valid PlayerId";
        // A reply that carries another id counts as not found.
        return await players.GetPlayerDataTest(player) is { } found && found.Id == player
            ? $"User Found... Name:{found.Name}, Level:{found.Level}"
            : $"User Not Found for PlayerId:{player}";
    }

    /// <summary>
    /// The lower bound also keeps out negative ids, whose minus sign would count as a digit:
    /// -12345678901234 is 15 characters long.
    /// </summary>
    static bool IsPlayerId(long id) => id >= 1 && $"{id}".Length >= FewestDigits;

    static long Number64(string text) => long.Parse(text, CultureInfo.InvariantCulture);

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// An amount left empty is 0, whereas an empty player id or expiry throws.
    /// </summary>
    static int Amount(string text) => text == "" ? 0 : Number(text);
}
