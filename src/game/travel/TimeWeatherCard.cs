using Kestro.Ui;

namespace Kestro.Runtime.Travel;

/// <summary>An hour or a weather to choose. What would take a ticket that the player hasn't got looks pale.</summary>
public sealed class TimeWeatherCard : Button
{
    static readonly Skin Chosen = Theme.BlueButton with { Radius = 16, Lip = 5 }, Resting = Theme.WhiteButton with { Radius = 16, Lip = 5 },
        Blocked = Theme.Well with { Radius = 16, Lip = 5, LipColor = Theme.Well.Fill.Top };

    readonly Image icon;
    readonly Label name;
    readonly Badge free = new() { Color = Theme.Leaf, Align = Align.Top, Margin = new(0, -15, 0, 0) };

    public TimeWeatherCard(Term text, string picture)
    {
        (Grow, Height) = (1, 92);
        Children =
        [
            icon = new Image(picture, 40) { Align = Align.Top, Margin = new(0, 13, 0, 0) },
            name = new Label(text, Theme.Strong.Sized(15)) { Align = Align.Bottom, Margin = new(0, 0, 0, 11) },
            free,
        ];
    }

    /// <param name="isFree">it is so at the destination right now</param>
    public void Configure(bool isSelected, bool isFree, bool canHave)
    {
        Skin = isSelected ? Chosen : canHave ? Resting : Blocked;
        name.Color = isSelected ? Theme.White : canHave ? Theme.Ink : Theme.InkSoft;
        icon.Alpha = canHave ? 1 : 0.5f;
        free.Term = isFree ? new("FSS_FREE") : null;
    }
}
