using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>
/// The catalogue while it is being read: what has been made so far, and what each row counts on.
/// References are followed at the end, so that tables can name each other in any order.
/// </summary>
sealed class Draft(string folder, Mistakes mistakes)
{
    readonly List<(Table.Row Row, string ContentId)> references = [];
    readonly List<(Table.Row Row, string Term)> terms = [];
    readonly List<(Table.Row Row, string Picture)> pictures = [];
    readonly Dictionary<string, string> places = [];
    readonly List<Table> tables = [];

    public Catalogue Catalogue { get; } = new();
    public Mistakes Mistakes => mistakes;

    public IEnumerable<Table.Row> Rows(string name)
    {
        var table = new Table(folder, name, mistakes);
        tables.Add(table);
        return table.Rows;
    }

    /// <summary>Puts a record into the catalogue. The row is where it comes from.</summary>
    public T Add<T>(Table.Row row, string contentId, T content) where T : LiveOpsContents.Content
    {
        if (!places.TryAdd(contentId, row.Place)) row.Wrong($"'{contentId}' stands in {places[contentId]} already");
        else Add(contentId, content);
        return content;
    }

    /// <summary>Puts a whole table into the catalogue, as one record.</summary>
    public void Add(string contentId, LiveOpsContents.Content content)
    {
        content.ContentId = contentId;
        Catalogue.Add(content);
    }

    /// <summary>The row needs this record.</summary>
    public void Refer(Table.Row row, string contentId) => references.Add((row, contentId));

    /// <summary>The row's thing is shown under this term.</summary>
    public void Say(Table.Row row, string term) => terms.Add((row, term));

    /// <summary>The row's thing is shown with this file of the assets folder.</summary>
    public void Show(Table.Row row, string picture) => pictures.Add((row, picture));

    /// <summary>Reports what the rows counted on and nobody made. Pictures only if the assets are at hand.</summary>
    public void Check(TermSheet sheet, string? assets)
    {
        foreach (var table in tables) table.ReportUnread();
        foreach (var (row, id) in references)
            if (Catalogue.Find<LiveOpsContents.Content>(id) == null) row.Wrong($"there is no '{id}'");
        foreach (var (row, term) in terms)
            if (!sheet.Has(term)) row.Wrong($"{TermSheet.File} has no term '{term}'");
        if (assets == null) return;
        foreach (var (row, picture) in pictures)
            if (!File.Exists(Path.Combine(assets, picture))) row.Wrong($"there is no picture '{picture}'");
    }
}
