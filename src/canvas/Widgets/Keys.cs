namespace Kestro.Ui;

/// <summary>A key of the keyboard, small, beside what it does.</summary>
public sealed class KeyCap : Panel
{
    public const float Radius = 7;
    static readonly Skin Cap = Theme.WhiteButton with { Radius = Radius, Lip = 3, BorderWidth = 1.5f, Shadow = default };

    public KeyCap(Term name)
    {
        Height = 26;
        MinWidth = 26;
        Padding = new(9, 0, 9, 2);
        Touchable = false;
        Skin = Cap;
        Child = new Label(name, Theme.Strong.Sized(14)) { Align = Align.Center };
    }
}

/// <summary>What to press, and what that does. For the first time that a player sees a control.</summary>
public sealed class ControlHint : Row
{
    readonly Label does;

    /// <param name="icon">for the hand on the mouse or the glass</param>
    /// <param name="keys">for the same on a keyboard</param>
    /// <param name="text">what it does</param>
    public ControlHint(string icon, string[] keys, Term text)
    {
        Height = 46;
        Padding = new(14, 0, 18, 0);
        Gap = 7;
        Skin = Theme.Glass;
        Touchable = false;
        Children =
        [
            new Image(icon, 28) { Tint = Theme.White }, .. keys.Select(key => new KeyCap(key)),
            does = new Label(text, Theme.Strong.OnDark.Sized(17)) { Margin = new(5, 0, 0, 0) },
        ];
    }

    /// <summary>For a narrow place: the text in short lines.</summary>
    public float TextWidth { init => (does.Wrap, does.Width, Height, Padding) = (true, value, float.NaN, new(14, 9, 18, 9)); }
}
