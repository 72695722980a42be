using System.Globalization;

namespace Kestro.Ui;

/// <summary>
/// A text by its key, shown in the language of the moment: <c>new Label(Theme.Title) { Term = "UI_PLAY" }</c>, or with what it speaks of
/// <c>new Term("WMV_DESTINATION_REOPEN", hours, minutes)</c>. Widgets take one wherever a fixed word stands: <c>new PrimaryButton("UI_PLAY", OnPlay)</c>.
/// A text that is no key is shown as it is. Who knows the languages sets <see cref="Stage.Translate"/>.
/// </summary>
public sealed record Term(string Key, params object[] Arguments)
{
    public static implicit operator Term(string key) => new(key);

    internal bool IsEmpty => Key == "";

    /// <summary>A text without arguments is shown as it is, braces included. A term can be an argument of another.</summary>
    public string In(Func<string, string> translate)
    {
        string text = translate(Key);
        if (Arguments.Length == 0) return text;
        try
        {
            return string.Format(CultureInfo.CurrentCulture, text, Array.ConvertAll(Arguments, argument => argument is Term word ? word.In(translate) : argument));
        }
        catch (FormatException)
        {
            return text; // a translator's slip costs the numbers, not the screen
        }
    }
}
