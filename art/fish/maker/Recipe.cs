/*
 * Holds the data of one species as read from text. Part splits a cell into a kind and its words,
 * which mesh builders and painters read by position through Number and Colour. Recipe gathers the
 * parts and base colours of a row.
 */
using System.Globalization;
using System.Numerics;

namespace Kestro.FishMaker;

/// <summary>A cell of the species table: a kind followed by numbers and colours, such as "spiny .30 .55 .11 9".</summary>
public sealed record Part(string Kind, string[] Words)
{
    /// <summary>
    /// Counts from the word after the kind: in "spiny .30 .55", Number(1) is .55. A missing word
    /// gives the fallback, a malformed one throws a FormatException.
    /// </summary>
    public float Number(int index, float otherwise = 0) =>
        index < Words.Length ? float.Parse(Words[index], CultureInfo.InvariantCulture) : otherwise;

    /// <summary>
    /// Has no fallback, unlike Number: the word must be there.
    /// </summary>
    public Vector3 Colour(int index) => Colours.Parse(Words[index]);
    /// <summary>Finds what this part's kind stands for, or says which kinds there are.</summary>
    public T Find<T>(IReadOnlyDictionary<string, T> kinds) => kinds.TryGetValue(Kind, out var found)
        ? found : throw new FormatException($"Unknown kind '{Kind}'. There are: {string.Join(", ", kinds.Keys)}.");

    public bool Has(int index) => index < Words.Length;

    public static Part Parse(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // An empty cell becomes the kind "-", the same as a written dash, and ParseMany drops
        // both.
        return words.Length == 0 ? new Part("-", []) : new Part(words[0], words[1..]);
    }

    public static List<Part> ParseMany(string text) =>
        text.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(Parse).Where(p => p.Kind != "-").ToList();
}

/// <summary>Everything that makes one species: one row of recipes/species.txt.</summary>
public sealed class Recipe
{
    public required int Id { get; init; }
    public required string Name { get; init; }
    public required Outline Outline { get; init; }
    public required float Height { get; init; }
    public required float Thickness { get; init; }
    public required Part Mouth { get; init; }
    public required Part Eye { get; init; }
    /// <summary>
    /// The first sail is textured from Cell.Dorsal, all later ones share Cell.Dorsal2.
    /// </summary>
    public required List<Part> Dorsal { get; init; }
    public required Part Tail { get; init; }
    public required Part Anal { get; init; }
    public required Part Pectoral { get; init; }
    public required Part Pelvic { get; init; }
    public required List<Part> Extras { get; init; }
    public required Vector3 Back { get; init; }
    public required Vector3 Side { get; init; }
    public required Vector3 Belly { get; init; }
    public required Vector3 Fins { get; init; }
    public required Vector3 LowerFins { get; init; }
    /// <summary>
    /// Order matters: later marks cover earlier ones, and the position feeds the noise seed, so
    /// inserting one also changes the pattern of those behind it.
    /// </summary>
    public required List<Part> Marks { get; init; }

    public string FileName => $"{Id:00}-{Name}";
    /// <summary>
    /// Puts a space wherever a small letter meets a capital: "BlueFish" reads "Blue Fish".
    /// </summary>
    public string Label => System.Text.RegularExpressions.Regex.Replace(Name, "(?<=[a-z])(?=[A-Z])", " ");
}

public static class Colours
{
    public static Vector3 Parse(string hex)
    {
        int value = int.Parse(hex.TrimStart('#'), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        // The shifts bind before the masks: ff8000 gives 255, 128, 0 and so 1, .502, 0.
        return new Vector3(value >> 16 & 255, value >> 8 & 255, value & 255) / 255f;
    }
}
