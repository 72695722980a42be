/*
 * Turns outlines.txt and species.txt into a list of recipes. ReadSpecies loads the outlines first,
 * because ToRecipe looks up the body's outline in them while it builds each species. Both tables
 * pass through Rows, which drops blank lines and remarks and trims the cells, so the position of a
 * cell alone decides what it means.
 */
using System.Globalization;

namespace Kestro.FishMaker;

/// <summary>Reads the two recipe tables: cells are parted by '|', lines with '#' in front are remarks.</summary>
public static class Tables
{
    public static List<Recipe> ReadSpecies(string folder)
    {
        var outlines = ReadOutlines(Path.Combine(folder, "outlines.txt"));
        return Rows(Path.Combine(folder, "species.txt")).Select(cells => ToRecipe(cells, outlines)).ToList();
    }

    static Recipe ToRecipe(string[] c, Dictionary<string, Outline> outlines)
    {
        if (c.Length != 13) throw new FormatException($"Species '{c[1]}' has {c.Length} cells instead of 13.");
        var body = Part.Parse(c[2]);
        // At least four colours are needed. The lower fins take the last one, so with four they
        // share the colour of the other fins, and with five they have their own.
        var colours = c[11].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Colours.Parse).ToArray();
        return new Recipe
        {
            Id = int.Parse(c[0]), Name = c[1],
            Outline = body.Find(outlines), Height = body.Number(0), Thickness = body.Number(1),
            Mouth = Part.Parse("mouth " + c[3]), Eye = Part.Parse("eye " + c[4]),
            Dorsal = Part.ParseMany(c[5]), Tail = Part.Parse(c[6]), Anal = Part.Parse(c[7]),
            Pectoral = Part.Parse(c[8]), Pelvic = Part.Parse(c[9]), Extras = Part.ParseMany(c[10]),
            Back = colours[0], Side = colours[1], Belly = colours[2], Fins = colours[3], LowerFins = colours[^1],
            Marks = Part.ParseMany(c[12]),
        };
    }

    static Dictionary<string, Outline> ReadOutlines(string file) =>
        Rows(file).GroupBy(cells => cells[0]).ToDictionary(g => g.Key, g => new Outline(
            Line(g, "top"), Line(g, "bottom"), Line(g, "width")));

    /// <summary>
    /// Single wants exactly one row of this name within an outline; a missing or repeated one
    /// raises InvalidOperationException.
    /// </summary>
    static Curve Line(IEnumerable<string[]> rows, string name) =>
        new(rows.Single(r => r[1] == name)[2].Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(n => float.Parse(n, CultureInfo.InvariantCulture)).ToArray());

    static IEnumerable<string[]> Rows(string file) =>
        File.ReadLines(file).Where(line => line.Trim().Length > 0 && line[0] != '#')
            .Select(line => line.Split('|').Select(cell => cell.Trim()).ToArray());
}
