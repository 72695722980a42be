using System.Numerics;
using System.Text.Json;
using Kestro.Engine;

namespace Kestro.World;

/// <summary>Where things are joined on a piece of tackle, in its own space.</summary>
public sealed record TacklePoints
{
    /// <summary>Where the line leaves a reel or is tied to a lure.</summary>
    public Vector3 Line { get; private init; }
    /// <summary>Where the reel sits on a rod.</summary>
    public Vector3 Seat { get; private init; }
    /// <summary>The rings of a rod through which the line runs. The last one is the tip.</summary>
    public Vector3[] Guides { get; private init; } = [];
    /// <summary>The reel of this rod sits on top.</summary>
    public bool ReelIsAbove { get; private init; }

    /// <param name="kind">rods, reels or lures</param>
    /// <returns>That of the kind's first piece if there is none of this number.</returns>
    public static TacklePoints Of(string kind, int art)
    {
        var all = GameLoop.Current.Art.Made<Tables>().Of(kind);
        return all.GetValueOrDefault(art) ?? all.Values.FirstOrDefault() ?? new();
    }

    sealed class Tables
    {
        readonly Dictionary<string, Dictionary<int, TacklePoints>> kinds = [];

        public Dictionary<int, TacklePoints> Of(string kind)
        {
            if (kinds.TryGetValue(kind, out var known)) return known;
            using var table = JsonDocument.Parse(GameLoop.Current.Art.Text($"angler/models/{kind}", ".json") ?? "[]");
            return kinds[kind] = table.RootElement.EnumerateArray().ToDictionary(piece => piece.GetProperty("art").GetInt32(), Read);
        }

        static TacklePoints Read(JsonElement piece) => new()
        {
            Line = piece.TryGetProperty("line", out var line) ? Point(line) : default,
            Seat = piece.TryGetProperty("seat", out var seat) ? Point(seat) : default,
            Guides = piece.TryGetProperty("guides", out var guides) ? [.. guides.EnumerateArray().Select(Point)] : [],
            ReelIsAbove = piece.TryGetProperty("mount", out var mount) && mount.GetString() == "above",
        };

        static Vector3 Point(JsonElement numbers) => new(numbers[0].GetSingle(), numbers[1].GetSingle(), numbers[2].GetSingle());
    }
}
