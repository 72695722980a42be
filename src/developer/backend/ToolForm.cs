using Kestro.Ui;

namespace Kestro.Developer;

/// <summary>The parts of a tool's form.</summary>
static class ToolForm
{
    /// <summary>A field whose name stays above it when something is written in it.</summary>
    public static Column Field(string name, string hint, string text, Action<string> onChange, int longest = 2000, bool isPassword = false) => new()
    {
        Gap = 2,
        Children =
        [
            new Label(hint, Theme.Tiny) { Margin = new(12, 0, 0, 0) },
            new TextField { Id = name, Height = 44, MaxLength = longest, Text = text, IsPassword = isPassword, OnChange = onChange },
        ],
    };

    /// <summary>Side by side, each with half of the room.</summary>
    public static Row Pair(Element left, Element right)
    {
        left.Grow = right.Grow = 1;
        return new() { Gap = Theme.Space.S, Children = [left, right] };
    }

    /// <summary>Progress, what is wrong with the form, or an answer.</summary>
    public static Label Status(Func<string> text, int lines = 4) =>
        new Label(Theme.Strong.Sized(16)) { Id = "status", Wrap = true, Markup = false, MaxLines = lines, MinHeight = 26 }.Bind(label => label.Text = text());
}
