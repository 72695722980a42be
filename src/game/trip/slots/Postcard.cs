/*
 * Builds a slightly tilted card with a picture that fills it and the names of the spot and the
 * destination along its top.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Trip;

/// <summary>Where a trip leads: a picture to remember.</summary>
public sealed class Postcard : Panel
{
    public Postcard(SKImage? picture, string spot, string destination)
    {
        (Padding, Skin, Rotation) = (12, Theme.Sheet with { Radius = 20 }, -2);
        // The names come after the picture, because they lie over it.
        Children =
        [
            new Image(picture) { Fit = Fit.Cover, Radius = 12 },
            new Column
            {
                Align = Align.TopBar, Padding = new(16, 10), Children = [new Label(spot, Theme.OnPicture.Sized(30)), new Label(destination, Theme.OnPicture.Sized(19))],
            },
        ];
    }
}
