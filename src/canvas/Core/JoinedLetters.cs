using System.Collections.Concurrent;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Kestro.Ui;

/// <summary>Words of scripts whose letters join, change their shape or run from right to left, such as Arabic, Hebrew and Hindi. All others are set letter by letter.</summary>
static class JoinedLetters
{
    static readonly ConcurrentDictionary<SKTypeface, SKShaper> Shapers = [];

    public static bool AreIn(ReadOnlySpan<char> text) => text.ContainsAnyInRange('\u0590', '\u0DFF') || AreOldForms(text);

    /// <summary>There are such letters, and no others among them.</summary>
    public static bool AreAlone(string text) => AreIn(text) && text.All(sign => !char.IsLetter(sign) || AreIn([sign]));

    public static bool RunLeft(ReadOnlySpan<char> text) => text.ContainsAnyInRange('\u0590', '\u08FF') || AreOldForms(text);

    /// <summary>A number touches a word that runs from right to left, as in a time: it is read from left to right there, too.</summary>
    public static bool TurnBetween(char first, char next) => (char.IsDigit(first) && IsLeftward(next)) || (IsLeftward(first) && char.IsDigit(next));

    static bool IsLeftward(char sign) => char.IsLetter(sign) && RunLeft([sign]);

    /// <summary>Whether the first letter belongs to a script that runs from right to left. Tags are no letters.</summary>
    public static bool BeginsLeftward(string text, bool markup)
    {
        bool isTag = false;
        foreach (char sign in text)
        {
            if (markup && sign is '<' or '>') isTag = sign == '<';
            else if (!isTag && char.IsLetter(sign)) return RunLeft([sign]);
        }
        return false;
    }

    public static float Measure(string text, SKFont font) => AreIn(text) ? Shape(text, font).Width : font.MeasureText(text);

    public static SKTextBlob? Paint(string text, SKFont font)
    {
        if (!AreIn(text)) return SKTextBlob.Create(text, font);
        var shaped = Shape(text, font);
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(Array.ConvertAll(shaped.Codepoints, glyph => (ushort)glyph), font, shaped.Points);
        return builder.Build();
    }

    static SKShaper.Result Shape(string text, SKFont font)
    {
        var shaper = Shapers.GetOrAdd(font.Typeface, face => new(face));
        lock (shaper) return shaper.Shape(text, font);
    }

    /// <summary>Letters that were written down in the shape which they have in the word, as old programs did.</summary>
    static bool AreOldForms(ReadOnlySpan<char> text) => text.ContainsAnyInRange('\uFB1D', '\uFDFF') || text.ContainsAnyInRange('\uFE70', '\uFEFC');
}
