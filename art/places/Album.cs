/*
 * Photographs places through the studio and writes single pictures, contact sheets, cards and the
 * world map into the folder. Make chooses the quality and the groups to produce. Most pictures
 * come from Take, which opens a fresh visit and returns an image that its caller must dispose;
 * Sheet gathers such images in a grid and disposes them itself. Hours and Map open their scenes
 * themselves, because one needs many looks of one visit and the other its own clip planes. The
 * studio is shared, so its quality, clock and open scene carry over from one step to the next.
 */
using Kestro.Engine;
using Kestro.World;
using Raylib_cs;
using SkiaSharp;

namespace Kestro.Viewer;

/// <summary>Makes all pictures that the game and its documents use.</summary>
sealed class Album(Studio studio, string folder)
{
    const int CardWidth = 512, CardHeight = 384, HourSize = 800;
    const double JumpEvery = 5, JumpMoment = .5, QuietMoment = 2.5; // a fish of the nearest shoal is in the air, or none

    /// <param name="only">drafts, harbour, nights, times, sheets, cards, hours or map; without it everything but the first four is made.</param>
    public void Make(string? only)
    {
        // Creating the inner folder creates the outer one too, so the steps that save straight
        // into it need no check.
        Directory.CreateDirectory(Path.Combine(folder, "cards"));
        studio.Game.Quality = only is "drafts" or "harbour" or "nights" or "times" ? Quality.Medium : Quality.High with { Scale = 2 };
        if (only is "drafts") Sheets(270, 480, "drafts");
        if (only is "nights")
            Sheet(Spots.Select(spot => Take(spot.Destination, spot.Spot, false, 360, 640, LookTable.At(TimeOfDay.Dark, Weather.Clear))), 7, 360, 640, "nights.jpg");
        if (only is "harbour") Times(Harbour.Place, 0, below: false, "harbour.jpg");
        if (only is "times") foreach (var (destination, spot) in Spots) Times(destination, spot, below: false, $"times-{destination.Number}-{spot}.jpg");
        if (only is null or "sheets") Sheets(360, 640, "spots");
        if (only is null or "sheets") Portraits();
        if (only is null or "cards") Cards();
        if (only is null or "hours") Hours();
        if (only is null or "map") Map();
    }

    /// <summary>
    /// Destination by destination, then spot by spot. The sequence is lazy, and its order is the
    /// order of the pictures on a sheet.
    /// </summary>
    static IEnumerable<(Destination Destination, int Spot)> Spots =>
        Atlas.Destinations.SelectMany(destination => destination.Spots.Select(spot => (destination, spot.Number)));

    /// <summary>All spots on one sheet, above and below.</summary>
    void Sheets(int width, int height, string name)
    {
        foreach (bool below in new[] { false, true })
            Sheet(Spots.Select(spot => Take(spot.Destination, spot.Spot, below, width, height)), 7, width, height, $"{name}-{(below ? "below" : "above")}.jpg");
    }

    void Portraits()
    {
        foreach (var destination in Atlas.Destinations)
        {
            using var above = Take(destination, 0, false, 540, 960);
            Studio.Save(above, Path.Combine(folder, $"above-{destination.Number}.png"));
            using var below = Take(destination, 0, true, 540, 960);
            Studio.Save(below, Path.Combine(folder, $"below-{destination.Number}.png"));
        }
        Times(Atlas.Destinations[3], 2, below: false, "times-above.jpg");
        Times(Atlas.Destinations[0], 0, below: true, "times-below.jpg");
    }

    /// <summary>One place at all four times: clear in the upper row, cloudy in the lower.</summary>
    void Times(Destination destination, int spot, bool below, string name)
    {
        // Weather is the outer loop and time the inner one, so with four times and four columns
        // each weather fills exactly one row.
        var looks = Enum.GetValues<Weather>().SelectMany(weather => Enum.GetValues<TimeOfDay>().Select(time => LookTable.At(time, weather)));
        Sheet(looks.Select(look => Take(destination, spot, below, 360, 640, look)), 4, 360, 640, name);
    }

    void Sheet(IEnumerable<SKImage> pictures, int columns, int width, int height, string name)
    {
        const int gap = 8;
        // The pictures are taken here, while the lazy sequence is read. Reading it a second time
        // would photograph everything again, so the array is used from here on.
        var all = pictures.ToArray();
        // Rounds up, so that a last row that is not full still gets its space: 15 pictures in 7
        // columns make (15 + 6) / 7 = 3 rows.
        int rows = (all.Length + columns - 1) / columns;
        using var sheet = SKSurface.Create(new SKImageInfo(columns * (width + gap) + gap, rows * (height + gap) + gap));
        sheet.Canvas.Clear(SKColors.White);
        for (int i = 0; i < all.Length; i++)
        {
            // Pictures are drawn unscaled, so they must have the size given to this method. With 7
            // columns of 360 x 640, picture 9 goes to column 2, row 1, at 8 + 2 * 368 = 744 and 8
            // + 1 * 648 = 656.
            sheet.Canvas.DrawImage(all[i], gap + i % columns * (width + gap), gap + i / columns * (height + gap), SKSamplingOptions.Default);
            all[i].Dispose();
        }
        using var whole = sheet.Snapshot();
        Studio.Save(whole, Path.Combine(folder, name));
    }

    /// <summary>
    /// Opens the spot and photographs it. Without a look the visit keeps the one it starts with,
    /// and below the water withAngler has no effect.
    /// </summary>
    SKImage Take(Destination destination, int spot, bool below, int width, int height, Look? look = null, bool withAngler = true)
    {
        withAngler &= destination != Harbour.Place; // nobody fishes there
        studio.Open(() =>
        {
            Visit visit = below ? new Diving(destination, spot) : new Ashore(destination, spot, withAngler);
            if (look != null) visit.Look = look;
            // Picks the half second after a multiple of five that lies 1 to 6 seconds ahead: at 12
            // s it is 15.5, at 14.8 s already 20.5. The added .1 skips a jump that would be too
            // close.
            return visit;
        }, Math.Ceiling(studio.Game.Clock.Seconds / JumpEvery + .1) * JumpEvery + JumpMoment);
        return studio.Photograph(width, height);
    }

    void Cards()
    {
        foreach (var (destination, spot) in Spots)
        {
            using var card = Take(destination, spot, false, CardWidth, CardHeight, withAngler: false);
            Studio.Save(card, Path.Combine(folder, "cards", $"{destination.Number}-{spot}.jpg"));
            // The card of the first spot serves again as the upper part of the destination's card,
            // so it must not be disposed before this call.
            if (spot == 0) DestinationCard(destination, card);
        }
    }

    /// <summary>Each spot at every hour and in every weather, for journeys there and memories of it. Square: upright and wide windows cut from it what they show.</summary>
    void Hours()
    {
        studio.Game.Quality = Quality.Medium with { Scale = 2 };
        string hours = Directory.CreateDirectory(Path.Combine(folder, "hours")).FullName;
        foreach (var (destination, spot) in Spots)
        {
            // Kept outside of the lambda, so that the loops below can change the look of the open
            // visit instead of opening the spot anew for each picture.
            Ashore visit = null!;
            studio.Open(() => visit = new Ashore(destination, spot, withAngler: false), Math.Ceiling(studio.Game.Clock.Seconds / JumpEvery) * JumpEvery + QuietMoment);
            foreach (var time in Enum.GetValues<TimeOfDay>())
                foreach (var weather in Enum.GetValues<Weather>())
                {
                    visit.Look = LookTable.At(time, weather);
                    visit.Place.Water.Renew();
                    using var picture = studio.Photograph(HourSize, HourSize, untilStill: 1);
                    Studio.Save(picture, Path.Combine(hours, $"{destination.Number}-{spot}-{time}-{weather}.webp"));
                }
        }
    }

    /// <summary>The first spot cut open at the water line.</summary>
    void DestinationCard(Destination destination, SKImage above)
    {
        // Taken at the size of the card, so that both pictures cover each other without scaling.
        using var below = Take(destination, 0, true, CardWidth, CardHeight);
        using var card = SKSurface.Create(new SKImageInfo(CardWidth, CardHeight));
        card.Canvas.DrawImage(above, 0, 0, SKSamplingOptions.Default);
        // The outline runs outside of the card, so that only the wave itself is seen.
        using var outline = new SKPathBuilder();
        outline.MoveTo(-20, CardHeight + 20);
        // Two sine waves of different length keep the line from looking regular. It stays within
        // 10 pixels of 236, and the last x is exactly 532, level with the corner that follows.
        for (int x = -20; x <= CardWidth + 20; x += 8) outline.LineTo(x, 236 + 7 * MathF.Sin(x * .021f) + 3 * MathF.Sin(x * .053f + 1));
        outline.LineTo(CardWidth + 20, CardHeight + 20);
        outline.Close();
        using var water = outline.Detach();
        // The clip must end before the foam is drawn, or the half of the stroke above the water
        // line would be cut off.
        card.Canvas.Save();
        card.Canvas.ClipPath(water, SKClipOperation.Intersect, true);
        card.Canvas.DrawImage(below, 0, 0, SKSamplingOptions.Default);
        card.Canvas.Restore();
        using var foam = new SKPaint { Color = new(255, 255, 255, 220), Style = SKPaintStyle.Stroke, StrokeWidth = 5, IsAntialias = true };
        card.Canvas.DrawPath(water, foam);
        using var whole = card.Snapshot();
        Studio.Save(whole, Path.Combine(folder, "cards", $"{destination.Number}.jpg"));
    }

    void Map()
    {
        // While these planes hold, whatever is nearer than 150 or farther than 800 is cut away.
        // The last line of the method sets the range for other scenes.
        Rlgl.SetClipPlanes(150, 800);
        studio.Open(() => new Ashore(WorldMap.Place, 0, withAngler: false), studio.Game.Clock.Seconds);
        using var map = studio.Photograph(WorldMap.Width, WorldMap.Height);
        Studio.Save(map, Path.Combine(folder, "world-map.jpg"));
        foreach (var destination in Atlas.Destinations)
        {
            var pin = WorldMap.Pins[destination.Number];
            var at = studio.Game.Cameras.Lens.ToPicture(new(pin.X, 0, pin.Y));
            // Scales from the picture to 8120 x 5000 and turns the vertical axis round, so that it
            // counts from the bottom: the middle of the picture prints as 4060, 2500.
            Console.WriteLine($"{destination.Number} {destination.Name}: {at.X / WorldMap.Width * 8120:F0}, {(WorldMap.Height - at.Y) / WorldMap.Height * 5000:F0}");
        }
        Rlgl.SetClipPlanes(.05, 1000);
    }
}
