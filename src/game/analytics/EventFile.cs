using System.Text.Encodings.Web;
using System.Text.Json;
using Kestro.Engine;

namespace Kestro.Runtime.Analytics;

/// <summary>Writes each event as one line of JSON into the player's own folder, where he can read it. Nothing leaves the computer.</summary>
public sealed class EventFile(GameLoop game) : IEventSink, IDisposable
{
    public const string Name = "statistics.jsonl";
    const long FullAt = 1_000_000;
    const int LongestText = 250, LongestProperty = 499;

    /// <summary>The file is no page: names of fish and places stay readable.</summary>
    static readonly JsonSerializerOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly LineFile lines = new(Path.Combine(game.Settings.Data, Name), FullAt, game.Log);

    public bool StaysHere => true;

    public void Take(AnalyticsEventData news)
    {
        var time = game.Clock.Now;
        lines.Add(() => LineOf(news, time));
    }

    public void Forget() => lines.Delete();

    public void Dispose() => lines.Dispose();

    public static string LineOf(AnalyticsEventData news, DateTimeOffset time)
    {
        int longest = news.Channel == Channel.Player ? LongestProperty : LongestText;
        var values = from entry in news.Parameters
                     let value = ValueOf(entry.Value, longest)
                     where value != null
                     select KeyValuePair.Create(entry.Key, value);
        return JsonSerializer.Serialize(new
        {
            time = $"{time.UtcDateTime:yyyy-MM-ddTHH:mm:ssZ}", channel = $"{news.Channel}".ToLowerInvariant(), name = news.Name,
            values = new OrderedDictionary<string, object>(values),
        }, Plain);
    }

    /// <summary>Numbers and switches as they are, all else as text. Null for what says nothing.</summary>
    static object? ValueOf(object? value, int longest) => value switch
    {
        null or float.NaN or double.NaN => null,
        int or long or float or double or bool => value,
        string text => text.Length > longest ? text[..longest] : text,
        _ => ValueOf(value.ToString(), longest) is string { Length: > 0 } text ? text : null,
    };
}
