/*
 * Decides for the serializer which characters of a string need escaping and writes their escapes.
 * The Find methods locate the first such character in UTF-16 or UTF-8 text, and
 * TryEncodeUnicodeScalar then writes its escape.
 */
using System.Buffers;
using System.Text.Encodings.Web;

namespace Kestro.Core;

/// <summary>Printable ASCII as it is, the usual short escapes, and \u with four lower-case digits for every other code unit.</summary>
sealed unsafe class PlainEncoder : JavaScriptEncoder
{
    /// <summary>
    /// The 95 codes from 32 to 126 without quote and backslash; this has to agree with WillEncode,
    /// or the two searches would differ.
    /// </summary>
    static readonly SearchValues<byte> Plain = SearchValues.Create([.. Enumerable.Range(32, 95).Select(c => (byte)c).Except("\"\\"u8.ToArray())]);

    /// <summary>
    /// A scalar above 0xFFFF becomes two escapes of six characters.
    /// </summary>
    public override int MaxOutputCharactersPerInputCharacter => 12;

    public override bool WillEncode(int unicodeScalar) => unicodeScalar is < 32 or > 126 or '"' or '\\';

    public override int FindFirstCharacterToEncode(char* text, int length)
    {
        for (int i = 0; i < length; i++)
            if (WillEncode(text[i])) return i;
        return -1;
    }

    public override int FindFirstCharacterToEncodeUtf8(ReadOnlySpan<byte> text) => text.IndexOfAnyExcept(Plain);

    public override bool TryEncodeUnicodeScalar(int scalar, char* buffer, int length, out int written)
    {
        // 0x1F600 less 0x10000 is 0xF600: its upper bits give d83d, its lower ten de00.
        string escaped = scalar switch
        {
            '"' => "\\\"", '\\' => "\\\\", '\b' => "\\b", '\f' => "\\f", '\n' => "\\n", '\r' => "\\r", '\t' => "\\t",
            > 0xFFFF => $"\\u{0xD800 + ((scalar - 0x10000) >> 10):x4}\\u{0xDC00 + ((scalar - 0x10000) & 0x3FF):x4}",
            _ => $"\\u{scalar:x4}",
        };
        written = 0;
        if (escaped.Length > length) return false;
        escaped.CopyTo(new Span<char>(buffer, length));
        written = escaped.Length;
        return true;
    }
}
