using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace Kestro.Ui;

/// <summary>The fonts of the player's system, for letters that the game's own lack. Whatever has been found serves for all other letters that it has.</summary>
static unsafe class SystemFonts
{
    static readonly List<SKFont> Known = [];

    /// <summary>Null if the system can't write it either.</summary>
    public static SKTypeface? Find(Rune letter)
    {
        lock (Known)
        {
            if (Known.Find(font => font.ContainsGlyph(letter.Value)) is { } known) return known.Typeface;
            if ((OperatingSystem.IsLinux() ? AskDesktop(letter) : SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, null, letter.Value)) is not { } face) return null;
            var font = new SKFont(face);
            if (!font.ContainsGlyph(letter.Value)) return null; // the desktop names its nearest
            Known.Add(font);
            return face;
        }
    }

    /// <summary>Skia comes without this library, so that it starts where there is none. Every desktop has it.</summary>
    static SKTypeface? AskDesktop(Rune letter)
    {
        try
        {
            nint wish = FcNameParse($":bold:charset={letter.Value:x}");
            _ = FcConfigSubstitute(0, wish, 0);
            FcDefaultSubstitute(wish);
            nint match = FcFontMatch(0, wish, out _);
            FcPatternDestroy(wish);
            if (match == 0) return null;
            _ = FcPatternGetInteger(match, "index", 0, out int index);
            string? file = FcPatternGetString(match, "file", 0, out nint path) == 0 ? Marshal.PtrToStringUTF8(path) : null;
            FcPatternDestroy(match);
            return file == null ? null : SKTypeface.FromFile(file, index & 0xFFFF); // above that stands the variant of one that can vary
        }
        catch (Exception missing) when (missing is DllNotFoundException or EntryPointNotFoundException)
        {
            return null;
        }
    }

    const string Library = "libfontconfig.so.1";

    [DllImport(Library)] static extern nint FcNameParse(string name);
    [DllImport(Library)] static extern int FcConfigSubstitute(nint configuration, nint pattern, int kind);
    [DllImport(Library)] static extern void FcDefaultSubstitute(nint pattern);
    [DllImport(Library)] static extern nint FcFontMatch(nint configuration, nint pattern, out int result);
    [DllImport(Library)] static extern int FcPatternGetString(nint pattern, string name, int place, out nint text);
    [DllImport(Library)] static extern int FcPatternGetInteger(nint pattern, string name, int place, out int number);
    [DllImport(Library)] static extern void FcPatternDestroy(nint pattern);
}
