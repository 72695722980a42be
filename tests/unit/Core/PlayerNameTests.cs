/*
 * Checks which player names are accepted, which status a refused one gets, and what text comes
 * out. Names are trimmed, and look-alike letters are folded for the checks.
 */
using Kestro.Core;
using Xunit;
using static Kestro.Core.ResponseStatusType;

namespace Kestro.Tests.Core;

public class PlayerNameTests
{
    /// <summary>
    /// The length is taken after trimming and folding: 3 to 19 letters pass, "Al" is too short, 20
    /// are too many. The word check looks inside longer names and ignores case, a zero for an o,
    /// and circled letters.
    /// </summary>
    [Theory]
    [InlineData("Ann", Success)]
    [InlineData("  Old Salt 42 ", Success)]
    [InlineData("BassMaster", Success)]
    [InlineData("abcdefghijklmnopqrs", Success)]
    [InlineData("", PlayerChangeName_Empty)]
    [InlineData("    ", PlayerChangeName_Empty)]
    [InlineData("\u00a0\u3000\u3164\u2800", PlayerChangeName_Empty)]
    [InlineData("  Al  ", PlayerChangeName_MinLength)]
    [InlineData("abcdefghijklmnopqrst", PlayerChangeName_MaxLength)]
    [InlineData("abcdefghijklmnopq\ua733\ua733", PlayerChangeName_MaxLength)] // The two ligatures count as four letters.
    [InlineData("Old_Salt", PlayerChangeName_InvalidChars)]
    [InlineData("Old-Salt", PlayerChangeName_InvalidChars)]
    [InlineData("Old\\Salt", PlayerChangeName_InvalidChars)]
    [InlineData("Zo\u00eb", PlayerChangeName_InvalidChars)]
    [InlineData("Heart\u2665", PlayerChangeName_InvalidChars)]
    [InlineData("Bass\nMaster", PlayerChangeName_InvalidChars)]
    [InlineData("Bass\u200bMaster", PlayerChangeName_InvalidChars)]
    [InlineData("\u202eretsaMssaB", PlayerChangeName_InvalidChars)]
    [InlineData("MyNameIsPorn", PlayerChangeName_BadWords)]
    [InlineData("p0rN", PlayerChangeName_BadWords)]
    [InlineData("\u24dforn star", PlayerChangeName_BadWords)]
    public void A_name_is_valid_or_says_why_not(string name, ResponseStatusType expected)
    {
        Assert.Equal(expected, PlayerNameValidator.TryValidateName(name, out string validated));
        // A refused name leaves the out value empty.
        Assert.Equal(expected == Success ? name.Trim() : "", validated);
    }

    [Theory]
    [InlineData("Marlow\u00a0", "Marlow"), InlineData("Old\u2009Salt", "Old Salt")]
    public void All_blanks_are_one(string name, string validated)
    {
        // The status needs no check here, since a refusal would give an empty text.
        PlayerNameValidator.TryValidateName(name, out string found);
        Assert.Equal(validated, found);
    }

    /// <summary>
    /// Æ becomes a small "ae", ß "ss" and the digit 4 an "a", while the K stays a capital. The
    /// escape takes four digits, so the 4 is a character of its own.
    /// </summary>
    [Fact]
    public void Only_look_alikes_are_folded_and_the_rest_keeps_its_case() => Assert.Equal("Kae ssa", PlayerNameValidator.RemoveDiacritics("K\u00c6 \u00df4"));
}
