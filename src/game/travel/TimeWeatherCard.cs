using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Travel;

/// <summary>An hour or a weather to choose. What would take a ticket that the player hasn't got looks pale.</summary>
public sealed class TimeWeatherCard : Button
{
    static readonly Skin Resting = Theme.Card with { Radius = 14, Lip = 3, LipColor = Theme.Card.Border, Shadow = default },
        Chosen = Resting with { Fill = (new SKColor(232, 247, 255), new SKColor(200, 234, 252)), Border = Theme.Sky, BorderWidth = 3, LipColor = Theme.BlueButton.LipColor },
        Blocked = Theme.Well with { Radius = 14, Lip = 3, LipColor = Theme.Well.Fill.Top };

    readonly Image icon;
    readonly Label name;
    readonly Badge free = new() { Color = Theme.Leaf, Align = Align.Top, Margin = new(0, -14, 0, 0) };

    public TimeWeatherCard(Term text, string picture)
    {
        (Grow, Height) = (1, 70);
        Children =
        [
            icon = new Image(picture, 32) { Align = Align.Top, Margin = new(0, 9, 0, 0) },
            name = new Label(text, Theme.Tiny) { Align = Align.Bottom, Margin = new(0, 0, 0, 8) },
            free,
        ];
    }

    /// <param name="isFree">it is so at the destination right now</param>
    public void Configure(bool isSelected, bool isFree, bool canHave)
    {
        Skin = isSelected ? Chosen : canHave ? Resting : Blocked;
        name.Color = canHave ? Theme.Ink : Theme.InkSoft;
        icon.Alpha = canHave ? 1 : 0.5f;
        free.Term = isFree ? new("FSS_FREE") : null;
    }
}
