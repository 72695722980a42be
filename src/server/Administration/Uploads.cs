using Kestro.Server.Storage;

namespace Kestro.Server.Administration;

/// <summary>A configuration document that an administrator has put in the place of the designers'.</summary>
/// <param name="Version">1 for the first</param>
sealed record Upload(string Name, int Version, string Text, DateTime Added, DateTime Updated);

static class Uploads
{
    public static List<Upload> All(Database database) => database.Query(
        $"select name, version, body, added, updated from upload order by name",
        row => new Upload(row.GetString(0), (int)row.GetInt64(1), row.GetString(2), new(row.GetInt64(3), DateTimeKind.Utc), new(row.GetInt64(4), DateTimeKind.Utc)));

    /// <summary>Other than before as soon as anything was uploaded.</summary>
    public static long Count(Database database) => database.Query($"select version from upload", row => row.GetInt64(0)).Sum();

    /// <summary>Answers its version.</summary>
    public static int Keep(Database database, string name, string text, DateTime now)
    {
        if (database.Run($"update upload set version = version + 1, body = {text}, updated = {now.Ticks} where name = {name}") == 0)
            database.Run($"insert into upload values ({name}, 1, {text}, {now.Ticks}, {now.Ticks})");
        return (int)database.Value<long>($"select version from upload where name = {name}");
    }
}
