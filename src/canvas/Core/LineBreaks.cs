using System.Globalization;

namespace Kestro.Ui;

/// <summary>Where a line may end without a space: Chinese, Japanese, Thai and Lao part their sentences, not their words.</summary>
static class LineBreaks
{
    /// <summary>Nobody sees it. Translators set it where a line may end, in any language.</summary>
    public const char Invisible = '\u200B';

    const string NeverFirst = "、。，．・：；？！）］｝〕〉》」』】〗’”…‥ー々〜％ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ,.:;?!)]}%", NeverLast = "（［｛〔〈《「『【〖‘“([{";

    /// <summary>Whether a new line may begin with the letter at this place.</summary>
    public static bool IsAllowedBefore(string text, int place)
    {
        char last = text[place - 1], next = text[place];
        if (last < '\u0E00' && next < '\u0E00') return false;
        if (BeginsSyllable(next)) return IsSoutheastern(last);
        return (IsEastern(last) || IsEastern(next)) && !char.IsLowSurrogate(next) && !NeverFirst.Contains(next) && !NeverLast.Contains(last)
            && CharUnicodeInfo.GetUnicodeCategory(next) != UnicodeCategory.NonSpacingMark;
    }

    /// <summary>Vowels of Thai and Lao that stand before the consonant with which they are spoken: a word hardly ever has one in its middle.</summary>
    static bool BeginsSyllable(char letter) => letter is >= '\u0E40' and <= '\u0E44' or >= '\u0EC0' and <= '\u0EC4';

    static bool IsSoutheastern(char letter) => letter is >= '\u0E00' and <= '\u0EFF';

    /// <summary>Chinese signs and Japanese syllables, with their marks; of the rare ones the first half.</summary>
    static bool IsEastern(char letter) => letter is >= '\u2E80' and <= '\u312F' or >= '\u3400' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFFEF'
        or >= '\uD840' and <= '\uD87F';
}
