/*
 * Reads the viewer's command line anew at each access: names with a value go through Value, plain
 * switches only have to be present.
 */
using Kestro.Engine;
using Kestro.World;

namespace Kestro.Viewer;

public sealed class Options(string[] args)
{
    string? Value(string name)
    {
        // The value is whatever argument follows the name; a name at the very end counts as not
        // given.
        int at = Array.IndexOf(args, "--" + name);
        return at >= 0 && at + 1 < args.Length ? args[at + 1] : null;
    }

    /// <summary>
    /// A missing value gives the usual number, but text that is no number throws.
    /// </summary>
    int Number(string name, int usual) => int.Parse(Value(name) ?? usual.ToString());

    public int Place => Number("place", 0);
    public int Spot => Number("spot", 0);
    /// <summary>
    /// Null leaves the choice of the light to the tour, which then takes the best time of the spot.
    /// </summary>
    public TimeOfDay? Time => Enum.TryParse<TimeOfDay>(Value("time"), true, out var time) ? time : null;
    public Weather Weather => Enum.TryParse<Weather>(Value("weather"), true, out var weather) ? weather : Weather.Clear;
    public bool Below => args.Contains("--below");
    public bool Bare => args.Contains("--bare");
    public string? Shot => Value("shot");
    public string? Album => Value("album");
    /// <summary>A part of the album (drafts, harbour, nights, times, sheets, cards, hours, map), or the spot to measure; everything if nothing is said.</summary>
    public string? Only => Value("only");
    public bool Measure => args.Contains("--measure");
    public bool Check => args.Contains("--check");
    public bool Travel => args.Contains("--travel");
    public int Width => Number("width", 540);
    public int Height => Number("height", 960);
    public float Moment => float.Parse(Value("moment") ?? "20.5");

    /// <summary>
    /// Unlike time and weather, these names must be in lower case; anything else means medium.
    /// </summary>
    public Quality Quality => Value("quality") switch
    {
        "low" => Quality.Low,
        "high" => Quality.High,
        "album" => Quality.High with { Scale = 2 },
        _ => Quality.Medium,
    };
}
