using System.Text;

namespace Kestro.Gallery;

/// <summary>
/// A made-up language: vowels have accents and every text is 40% longer, as translations are. What still looks English on a screen was never
/// translated, and what is cut off wouldn't fit elsewhere either.
/// </summary>
static class TestLanguage
{
    const string English = "aeiouyAEIOUYcnC", Accented = "äéîøûÿÄÉÎØÛÝçñÇ", More = " ünd ñøch éîñ päär Wørté méhr, dîé Plätz bräûçhéñ";

    /// <summary>The text in the test language. Places for values ({0}) and marks (&lt;b&gt;) stay as they are.</summary>
    public static string Of(string text)
    {
        var result = new StringBuilder();
        int letters = 0;
        char end = '\0';
        foreach (char c in text)
        {
            int i = end == '\0' ? English.IndexOf(c) : -1;
            if (end == '\0' && char.IsLetter(c)) letters++;
            if (end == c) end = '\0';
            else if (end == '\0' && c is '{' or '<') end = c == '{' ? '}' : '>';
            result.Append(i < 0 ? c : Accented[i]);
        }
        for (int i = 0, more = (int)MathF.Ceiling(letters * .4f); i < more; i++) result.Append(More[i % More.Length]);
        return result.ToString();
    }
}
