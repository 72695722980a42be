namespace Kestro.Core;

/// <summary>How a sheet of terms heads its columns: a language's English name, such as "German", or its code, such as "de" or "pt-BR".</summary>
public static class LanguageCode
{
    public const string English = "en";

    static readonly Dictionary<string, string> Named = new(StringComparer.OrdinalIgnoreCase)
    {
        ["English"] = English, ["German"] = "de", ["French"] = "fr", ["Spanish"] = "es", ["Italian"] = "it", ["Portuguese"] = "pt", ["Dutch"] = "nl", ["Polish"] = "pl",
        ["Russian"] = "ru", ["Ukrainian"] = "uk", ["Czech"] = "cs", ["Turkish"] = "tr", ["Swedish"] = "sv", ["Danish"] = "da", ["Norwegian"] = "no", ["Finnish"] = "fi",
        ["Hungarian"] = "hu", ["Romanian"] = "ro", ["Greek"] = "el", ["Bulgarian"] = "bg", ["Vietnamese"] = "vi", ["Indonesian"] = "id",
        ["Chinese"] = "zh", ["Japanese"] = "ja", ["Korean"] = "ko", ["Thai"] = "th",
        ["Arabic"] = "ar", ["Hebrew"] = "he", ["Persian"] = "fa", ["Urdu"] = "ur", ["Hindi"] = "hi", ["Bengali"] = "bn",
    };

    /// <summary>The code in a heading; null if it names no language. Any code will do, also that of a language without a name here.</summary>
    public static string? Of(string heading)
    {
        heading = heading.Trim();
        if (Named.TryGetValue(heading, out string? code)) return code;
        string[] parts = heading.Split('-');
        return parts[0].Length is 2 or 3 && parts[0].All(char.IsAsciiLetterLower) && parts[1..].All(part => part.Length is >= 2 and <= 8 && part.All(char.IsAsciiLetterOrDigit))
            ? heading : null;
    }
}
