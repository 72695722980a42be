using Kestro.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>Has a button tell the lessons of its presses. A step waits for <c>UI(word)</c>.</summary>
public static class TutorialButtonListener
{
    /// <param name="tell">hears the word, besides whatever the button does</param>
    public static TButton Tells<TButton>(this TButton button, string word, Action<string> tell) where TButton : Button
    {
        button.OnTap += () => tell(word);
        return button;
    }
}
