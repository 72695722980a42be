using System.Globalization;

namespace Kestro.Runtime.Services;

/// <summary>How a language writes numbers. Its translator shows it by an example, since not every computer knows every language.</summary>
public static class WrittenNumbers
{
    const char HardSpace = '\u00A0'; // no line ends in the middle of a number

    /// <param name="example">"1,234.5" as the language writes it; anything else stands for English</param>
    public static CultureInfo Like(string example)
    {
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        int hundreds = example.IndexOf("234", StringComparison.Ordinal);
        if (hundreds < 1 || example[0] != '1' || example[^1] != '5') return culture;
        var (group, point) = (example[1..hundreds].Replace(' ', HardSpace), example[(hundreds + 3)..^1]);
        if (point != "" && point != group) (culture.NumberFormat.NumberGroupSeparator, culture.NumberFormat.NumberDecimalSeparator) = (group, point);
        return culture;
    }
}
