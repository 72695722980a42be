/*
 * Lets a developer fill, list and rewrite a leaderboard from a popup. BotView writes into the
 * BotForm, and each button runs one step through Do, which is given a progress text and the work.
 * The steps parse the form, call BotSystem and put the page they get into rows, from which the
 * view draws its lines. The form and the rows belong to the controller, so the view only reads and
 * writes what it is handed.
 */
using System.Globalization;
using Kestro.Backend.Protocol;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Developer;

/// <summary>What a developer has written into the form.</summary>
public sealed class BotForm
{
    /// <summary>
    /// Kept as text because fields edit text; the numbers are parsed only when a step starts, so a
    /// half-written number does no harm while typing.
    /// </summary>
    public string Board = "", MinScore = "100", MaxScore = "10000", Rows = "20";
}

/// <summary>The form for <see cref="BotSystem"/>.</summary>
public sealed class BotController(ScreenServices services, LiveOpsContext context) : ToolController<BotView, BotData>(services), ICommands
{
    readonly BotSystem bots = new(context, services.Game.Random, services.Game.Log.Info);
    readonly BotForm form = new();
    IReadOnlyList<BotRow> rows = [];

    [Command("fills a leaderboard with players who don't exist")]
    public void ShowBots() => Open(() => new(form, rows, Status, IsBusy)
    {
        OnFill = () => Do("Filling...", Fill), OnList = () => Do("Reading...", List), OnRewrite = () => Do("Writing...", Rewrite), OnClose = CloseView,
    });

    /// <summary>
    /// Brings the board to 20 rows with scores from 100 to 9,999, independent of what the form
    /// says.
    /// </summary>
    [Command("fills the leaderboard Test1, and reports on it")]
    public Task<string> PopulateLeaderboardWithMockData() => MockDataCreator.PopulateLeaderboardWithMockData(context, 20, 100, 10_000, Game.Random);

    int Rows => Number(form.Rows);

    async Task<string> Fill()
    {
        // Rows is the wanted total, not the number to add: with 12 rows there and 20 asked for, 8
        // players come.
        int came = await bots.Populate(form.Board, Number(form.MinScore), Number(form.MaxScore), Rows);
        // Reads the board again so that the newcomers show in the list; the text it returns is
        // dropped in favour of the one below.
        await List();
        return $"{came} players have come.";
    }

    async Task<string> List()
    {
        Show(await bots.List(form.Board, Rows));
        // At most Rows entries are asked for, so a board of 300 with 20 asked for reports 20,
        // hence "or more".
        return $"The board has {rows.Count} rows, or more.";
    }

    async Task<string> Rewrite()
    {
        Show(await bots.Rewrite(form.Board, Number(form.MinScore), Number(form.MaxScore), Rows));
        return "Your score is another one.";
    }

    /// <summary>
    /// The name comes from the "Name" statistic stored with the score; an entry without it gets an
    /// empty name instead of failing.
    /// </summary>
    void Show(List<Core.RankEntry> page) => rows = [.. page.Select(row => new BotRow(row.Rank, row.Stats.Find(stat => stat.Name == "Name")?.Value ?? "", row.Score))];

    /// <summary>
    /// Empty text or "1.5" throws a FormatException, and a number beyond int an OverflowException,
    /// so the step ends before its call to the backend.
    /// </summary>
    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}

public sealed record BotRow(long Rank, string Name, double Score);

public sealed record BotData(BotForm Form, IReadOnlyList<BotRow> Rows, string Status, bool IsBusy)
{
    public required Action OnFill { get; init; }
    public required Action OnList { get; init; }
    public required Action OnRewrite { get; init; }
    public required Action OnClose { get; init; }
}

public sealed class BotView : PopupView<BotData>
{
    public override void OnBackKey() => Data.OnClose();

    protected override Element Build() => new PopupFrame("Board bots", OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.S,
            Children =
            [
                ToolForm.Field("board", "Leaderboard", Data.Form.Board, text => Data.Form.Board = text, longest: 100),
                ToolForm.Pair(
                    ToolForm.Field("min", "Scores from", Data.Form.MinScore, text => Data.Form.MinScore = text),
                    ToolForm.Pair(ToolForm.Field("max", "to below", Data.Form.MaxScore, text => Data.Form.MaxScore = text),
                        ToolForm.Field("rows", "Rows", Data.Form.Rows, text => Data.Form.Rows = text))),
                new ScrollView
                {
                    Height = 340, Margin = new(0, 8, 0, 0),
                    Content = new Column { Id = "list", Gap = 4 }.Each(() => Data.Rows, Line),
                },
                ToolForm.Status(() => Data.Status),
            ],
        },
        Buttons =
        [
            Button<SecondaryButton>("list-rows", new("List", () => Data.OnList())), Button<SecondaryButton>("rewrite", new("Rewrite", () => Data.OnRewrite())),
            Button<PrimaryButton>("fill", new("Fill", () => Data.OnFill())),
        ],
    };

    /// <summary>
    /// Markup is off because names come from players and must appear exactly as written.
    /// </summary>
    static Row Line(BotRow row) => new()
    {
        Gap = Theme.Space.S,
        Children =
        [
            new Label($"{row.Rank}.", Theme.Small) { Width = 34 }, new Label(row.Name, Theme.Body.Sized(16)) { Markup = false, Grow = 1 },
            new Label($"{row.Score:N0}", Theme.Strong.Sized(16)),
        ],
    };

    /// <summary>
    /// Gives the three buttons the same size and locks them together while a step runs. It returns
    /// T, so each keeps its own kind.
    /// </summary>
    T Button<T>(string id, T button) where T : ActionButton
    {
        (button.Id, button.TextSize, button.MinWidth) = (id, 22, 90);
        return button.Bind(bound => bound.Enabled = !Data.IsBusy);
    }
}
