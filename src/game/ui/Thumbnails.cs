/*
 * Turns game objects and ids into picture paths and gets the pictures from Artwork. The lesson
 * place has no pictures under its own id here: its card and its spots borrow those of
 * LessonPlace.Mere.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using SkiaSharp;

namespace Kestro.Runtime.Ui;

/// <summary>The small pictures of fish, gear and places.</summary>
public static class Thumbnails
{
    extension(Artwork art)
    {
        public SKImage Fish(FishFamilyType family) => art.Picture($"fish/thumbnails/{FishLooks.ModelOf(family)}");
        // The folder is the gear type in lower case with an s added, so renaming an enum value
        // changes the path.
        public SKImage Gear(GearBase gear) => art.Picture($"angler/thumbs/{gear.GearType.ToString().ToLowerInvariant()}s/{gear.ArtID}");
        public SKImage Helper(Consumable consumable) => art.Picture($"helpers/{consumable.ArtID}");
        public SKImage Destination(string id) => art.Picture($"places/cards/{(id == LessonPlace.Id ? LessonPlace.Mere : id)}");
        public SKImage Spot(string destinationId, int spot) => art.Picture($"places/cards/{Look(destinationId, spot)}");

        /// <summary>A spot as it looks at an hour, large enough to fill a window.</summary>
        public SKImage Spot(string destinationId, int spot, TimeOfDay time, WeatherCondition weather) =>
            art.Picture($"places/hours/{Look(destinationId, spot)}-{time}-{weather}");
    }

    /// <summary>
    /// The remainder wraps lesson spots round the pictures there are: with 3 of them, spot 4 would
    /// show number 1.
    /// </summary>
    static string Look(string destinationId, int spot) => destinationId == LessonPlace.Id ? $"{LessonPlace.Mere}-{spot % LessonPlace.MereSpots}" : $"{destinationId}-{spot}";
}
