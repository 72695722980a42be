/*
 * Lets a person walk through the places by keyboard. Start shows the first visit and then has Step
 * called with each frame. Step turns keys into a new place, which Go opens, or into a new time or
 * weather, which LetTheDayPass approaches little by little. The fields time and weather are the
 * goal, hour and clouds what is shown now.
 */
using Kestro.Engine;
using Kestro.World;
using Raylib_cs;
using static Raylib_cs.Raylib;

namespace Kestro.Viewer;

/// <summary>Which place is shown in which light, and the keys that change it.</summary>
sealed class Tour(GameLoop game, Options options)
{
    /// <summary>
    /// A change of three hours takes 1.2 seconds, and the sky needs 2 seconds from clear to cloudy.
    /// </summary>
    const float HoursPerSecond = 2.5f, CloudsPerSecond = .5f;

    int place = options.Place, spot = options.Spot;
    bool below = options.Below, withAngler = !options.Bare;
    TimeOfDay time;
    Weather weather = options.Weather;
    float hour, clouds;
    Visit? visit;

    /// <summary>
    /// Gives a factory, so nothing is built until it is called. Without a chosen time it is day
    /// below the water and the spot's best time above.
    /// </summary>
    public static Func<Scene> First(Options options) => () =>
    {
        var visit = Make(Atlas.Destinations[options.Place], options.Spot, options.Below, !options.Bare);
        visit.Look = LookTable.At(options.Time ?? (options.Below ? TimeOfDay.Day : Visit.BestTime(Atlas.Destinations[options.Place], options.Spot)), options.Weather);
        return visit;
    };

    static Visit Make(Destination destination, int spot, bool below, bool withAngler) =>
        below ? new Diving(destination, spot) : new Ashore(destination, spot, withAngler);

    Destination Destination => Atlas.Destinations[place];

    public async Task Start()
    {
        // Goal and shown light start out equal and must be set before Go, which lights the new
        // visit by hour and clouds.
        time = options.Time ?? Visit.BestTime(Destination, spot);
        (hour, clouds) = (LookTable.HourOf(time), (float)weather);
        await Go();
        game.App.EachFrame(Step);
    }

    async Task Go()
    {
        var next = Make(Destination, spot, below, withAngler);
        next.Look = LookTable.At(hour, clouds);
        SetWindowTitle($"{Destination.Name}: {Destination.Spots[spot].Name}");
        await game.Scenes.OpenOnly(next);
        // Set only once the scene is open; until then changes of light still go to the visit
        // before it.
        visit = next;
    }

    void Step(float seconds)
    {
        bool moves = true;
        // A new destination starts at its first spot, since the old spot number may not exist
        // there. Stepping down adds Length - 1 rather than subtracting 1, so that 0 wraps to the
        // last.
        if (IsKeyPressed(KeyboardKey.Up)) (place, spot) = ((place + 1) % Atlas.Destinations.Length, 0);
        else if (IsKeyPressed(KeyboardKey.Down)) (place, spot) = ((place + Atlas.Destinations.Length - 1) % Atlas.Destinations.Length, 0);
        else if (IsKeyPressed(KeyboardKey.Right)) spot = (spot + 1) % Destination.Spots.Length;
        else if (IsKeyPressed(KeyboardKey.Space)) below = !below;
        else if (IsKeyPressed(KeyboardKey.F)) withAngler = !withAngler;
        else moves = false;
        if (moves) game.App.Run(Go, key: "go");

        if (IsKeyPressed(KeyboardKey.T)) time = (TimeOfDay)(((int)time + 1) % 4);
        if (IsKeyPressed(KeyboardKey.W)) weather = 1 - weather;
        if (IsKeyPressed(KeyboardKey.Q)) game.Quality = game.Quality == Quality.Low ? Quality.Medium : game.Quality == Quality.Medium ? Quality.High : Quality.Low;
        for (int count = 1; count <= 4; count++)
            if (IsKeyPressed(KeyboardKey.Zero + count) && visit is Ashore ashore)
                foreach (var group in ashore.Place.Shoals.Groups)
                    foreach (var marker in group) marker.Active = group.Count == count;
        LetTheDayPass(seconds);
    }

    void LetTheDayPass(float seconds)
    {
        // The way forward round the clock: from 22 to 6 it is (6 - 22 + 48) % 24 = 8 hours, not 16
        // back.
        float ahead = (LookTable.HourOf(time) - hour + 48) % 24;
        if (ahead == 0 && clouds == (float)weather) return;
        hour += MathF.Min(ahead, HoursPerSecond * seconds);
        clouds += Math.Clamp((float)weather - clouds, -CloudsPerSecond * seconds, CloudsPerSecond * seconds);
        visit?.Look = LookTable.At(hour, clouds);
    }
}
