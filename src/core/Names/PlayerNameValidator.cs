using System.Buffers;
using System.Globalization;

namespace Kestro.Core;

/// <summary>Decides whether a text may be a player's name.</summary>
public static class PlayerNameValidator
{
    public const int MinNameLength = 3;
    public const int MaxNameLength = 19;

    static readonly SearchValues<char> SpecialCharacters =
        SearchValues.Create("/[]!#$%^&*()_+-={};':|,.<>?\"@\\\u2018\u2019\u201b\u201c\u201d\u201e\u201f\u20bd");

    /// <summary>There are many blanks, and names that differ in them alone look the same.</summary>
    static bool IsBlank(char sign) => char.IsSeparator(sign) && sign is not ('\u2028' or '\u2029') || sign is '\u115f' or '\u1160' or '\u2800' or '\u3164' or '\uffa0';

    /// <summary>
    /// What is wrong with the name; <see cref="ResponseStatusType.Success"/> gives it back without the spaces around it. Letters that only look different
    /// and digits written for letters are read as plain letters, for the length and for what may not be said.
    /// </summary>
    public static ResponseStatusType TryValidateName(string name, out string validated)
    {
        validated = "";
        string trimmed = string.Concat(name.Select(sign => IsBlank(sign) ? ' ' : sign)).Trim(' ');
        string folded = RemoveDiacritics(trimmed);
        if (folded.Length == 0) return ResponseStatusType.PlayerChangeName_Empty;
        if (folded.Length < MinNameLength) return ResponseStatusType.PlayerChangeName_MinLength;
        if (folded.Length > MaxNameLength) return ResponseStatusType.PlayerChangeName_MaxLength;
        if (ExistSpecialChars(folded) || ExistEmoji(folded) || ExistDiacritic(name) || ExistInvisible(trimmed)) return ResponseStatusType.PlayerChangeName_InvalidChars;
        string spoken = folded.ToLowerInvariant();
        if (OffensiveWords.All.Any(spoken.Contains)) return ResponseStatusType.PlayerChangeName_BadWords;
        validated = trimmed;
        return ResponseStatusType.Success;
    }

    public static string RemoveDiacritics(string text) => Diacritics.Fold(text);

    public static bool ExistSpecialChars(string text) => text.AsSpan().ContainsAny(SpecialCharacters);

    /// <summary>Whether there is a block, a shape, a symbol or a character that couldn't be read.</summary>
    public static bool ExistEmoji(string text) => text.AsSpan().ContainsAnyInRange('\u2580', '\u27bf') || text.Contains("\ufffd\ufffd");

    /// <summary>Whether there is a line break or a character that nobody sees: with those, a name could look like another player's.</summary>
    public static bool ExistInvisible(string text) => text.Any(character => char.GetUnicodeCategory(character)
        is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);

    /// <summary>Whether there is an accented Latin letter. Not every font of the game has them.</summary>
    public static bool ExistDiacritic(string text) => text.AsSpan().ContainsAnyInRange('\u00c0', '\u017e');
}
