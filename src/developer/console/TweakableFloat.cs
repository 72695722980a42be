using System.Globalization;
using Kestro.Ui;

namespace Kestro.Developer;

/// <summary>A row of a panel with a number, and a field for another one that takes its place when the arrow is pressed.</summary>
public sealed class TweakableFloat(string label)
{
    string tempValue = "";

    /// <summary>What the number is after a press: what was typed, or as before if that is none.</summary>
    public float Apply(float value) => float.TryParse(tempValue, NumberStyles.Float, CultureInfo.InvariantCulture, out float typed) && float.IsFinite(typed) ? typed : value;

    public void Type(string text) => tempValue = text;

    /// <param name="read">the number as it is now</param>
    /// <param name="change">takes another one</param>
    public Element Draw(Func<float> read, Action<float> change)
    {
        var text = new Label(Text(read()), Theme.Body) { Id = label };
        return new Row
        {
            Gap = Theme.Space.S,
            Children =
            [
                text, new Spacer(),
                new TextField { Id = $"{label}-value", Width = 100, Height = 46, Text = tempValue, OnChange = Type },
                new SecondaryButton("=>", () =>
                {
                    change(Apply(read()));
                    text.Text = Text(read());
                }) { Id = $"{label}-apply", MinWidth = 50, Padding = new(12, 0), Height = 46, TextSize = 20 },
            ],
        };
    }

    string Text(float value) => $"{label} : {value:0.00}";
}
