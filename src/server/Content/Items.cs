namespace Kestro.Server.Content;

/// <summary>Items that rows give away. Their ids say what they are: "ID_Rod_MoonTide" is a rod.</summary>
static class Items
{
    public static string ContentId(string id) => id.Split('_') is ["ID", var kind, _, ..] ? $"items.{Type(kind)}.{id}" : id;

    /// <summary>The second word of an id: "Rod", "HeadSkin".</summary>
    public static string Kind(string id) => id.Split('_').ElementAtOrDefault(1) ?? "";

    static string Type(string kind) => kind switch
    {
        "OutfitSkin" or "HeadSkin" => "CostumeSkin",
        "Race" => "RaceSkin",
        "Gearbox" => "GearBox",
        _ => kind,
    };

    /// <summary>The items of a cell, each of which must exist.</summary>
    public static string[] Read(Draft draft, Table.Row row, string column)
    {
        string[] ids = row.Words(column);
        foreach (string id in ids) draft.Refer(row, ContentId(id));
        return ids;
    }

    /// <summary>The same for a cell that may name a column of another table in an item's place: "Lure" is the lure of this season.</summary>
    /// <param name="owner">the row with what is its own. Items parted by | take turns</param>
    public static string[] ReadOwn(Draft draft, Table.Row row, string column, Table.Row owner, int round = 0)
    {
        if (row.Text(column) is not { Length: > 0 } name || name.StartsWith("ID_", StringComparison.Ordinal)) return Read(draft, row, column);
        string[] turns = owner.Need(name).Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        if (turns.Length == 0) return [];
        string item = turns[round % turns.Length];
        draft.Refer(owner, ContentId(item));
        return [item];
    }
}
