/*
 * Draws what glows in the dark as additions to each frame: Show reads the strength of lamps and
 * moonlight from air.Look, stops when the lamps are out, and otherwise draws the lamp, then the
 * sparks. Nothing is kept between frames, since place and blinking follow from sight.Time and the
 * spark's number. Glow and Tint turn a colour and a strength into a billboard.
 */
using System.Numerics;
using Kestro.Engine;
using Raylib_cs;

namespace Kestro.World;

/// <summary>What shines when it gets dark: the air around the lamp, its streak on the water, and fireflies; at the sea, plankton.</summary>
public sealed class NightLights(HomePlan plan, Air air) : SceneryPart(DrawOrder.Glow)
{
    const int Sparks = 22;

    static readonly Vector3 Flame = new(255, 172, 84), Firefly = new(206, 255, 110), Plankton = new(90, 255, 232);

    internal override void LoadParts() { }
    internal override void FreeParts() { }

    internal override void Show(in Sight sight)
    {
        // Reaches 1 with Lamps at 1 and Moonlight at .55; beyond that, Tint caps the alpha.
        float dark = air.Look.Lamps * air.Look.Moonlight / .55f;
        if (air.Look.Lamps <= 0) return;
        Rlgl.DisableBackfaceCulling();
        // Two sines out of step make the flame flicker between .88 and 1 of its strength.
        ShowLamp(sight, air.Look.Lamps * (.94f + .06f * MathF.Sin(sight.Time * 9) * MathF.Sin(sight.Time * 5.3f)));
        if (dark > 0) for (int i = 0; i < Sparks; i++) ShowSpark(sight, i, dark);
        // Queued quads must be drawn while culling is still off.
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableBackfaceCulling();
    }

    void ShowLamp(in Sight sight, float strength)
    {
        // A lamp set below -9 stands for none.
        if (plan.Lamp.Y < -9) return;
        Glow(sight, plan.Lamp, 2.8f, Flame, .34f * strength);
        Glow(sight, plan.Lamp, .8f, Flame, .5f * strength);
        var towards = Vector3.Normalize((sight.Eye - plan.Lamp) with { Y = 0 });
        var foot = plan.Lamp with { Y = .05f } + towards * plan.Lamp.Y * 1.3f; // where the water mirrors it to the eye
        Flat.Draw(Textures.Dot, foot, plan.Lamp.Y * 1.7f, .42f, MathF.Atan2(-towards.Z, towards.X), Tint(Flame, .42f * strength));
    }

    /// <summary>Each has its own round around the angler, and lights up now and then.</summary>
    void ShowSpark(in Sight sight, int number, float strength)
    {
        // Steps of the golden angle, about 137.5 degrees, keep neighbouring numbers apart.
        float own = number * 2.39996f, time = sight.Time * .12f + own;
        // Negative halves of the sine are cut off, so a spark is dark about half the time.
        float blink = MathF.Max(0, MathF.Sin(sight.Time * (.7f + number % 5 * .13f) + own * 3));
        var at = new Vector3(plan.Stand.X, 0, plan.Stand.Z - 3) + Shapes.Around(own + MathF.Sin(time) * .3f, 2 + number * .33f);
        if (plan.IsAtSea) Glow(sight, at with { Y = .06f }, .3f, Plankton, blink * strength * .8f);
        else
        {
            // The remainder of number * .618 spreads the heights, from .25 to below 2.85 with the
            // bobbing.
            float height = .5f + number * .618f % 1 * 2.1f + MathF.Sin(time * 5) * .25f;
            Glow(sight, at with { Y = height }, .34f, Firefly, blink * strength * .55f);
            Glow(sight, at with { Y = height }, .09f, Firefly, blink * strength);
        }
    }

    void Glow(in Sight sight, Vector3 at, float size, Vector3 colour, float strength) =>
        Raylib.DrawBillboard(sight.Camera, Textures.Dot, at, size, Tint(colour, strength));

    /// <summary>
    /// Without the clamp, a strength above 1 would overflow the alpha byte.
    /// </summary>
    static Color Tint(Vector3 colour, float strength) => new((byte)colour.X, (byte)colour.Y, (byte)colour.Z, (byte)(Math.Clamp(strength, 0, 1) * 255));
}
