/*
 * Remembers the latest six splashes and draws each from its place, size and age alone. Throw fills
 * a slot, Update ages the slots, and Show draws those that are younger than Seconds. Drops have no
 * state of their own: their path is worked out anew from their index and the age, so a splash
 * looks the same at a given age whatever the frame rate.
 */
using System.Numerics;
using Kestro.Engine;
using Raylib_cs;

namespace Kestro.World;

/// <summary>Water that is thrown up where something falls into it: a crown of drops, a column, foam, and rings that spread.</summary>
public sealed class Splashes(Air air) : SceneryPart(DrawOrder.Clear)
{
    const int Most = 6, Drops = 72, Column = 12, Foam = 34;
    const float Seconds = 1.6f, Gravity = 9;

    /// <summary>
    /// A size of 0 marks a slot never used; finished splashes simply stay until overwritten.
    /// </summary>
    readonly (Vector3 At, float Size, float Age)[] all = new (Vector3, float, float)[Most];
    int next;

    /// <param name="size">about half its width: .5 for a small fish, 1 and more for what is thrown</param>
    public void Throw(Vector3 at, float size)
    {
        all[next] = (at with { Y = 0 }, size, 0);
        // A seventh throw replaces the oldest, even if that is still to be seen.
        next = (next + 1) % Most;
    }

    internal override void LoadParts() { }
    internal override void FreeParts() { }

    protected override void Update(float seconds)
    {
        // By ref, so that the age is written into the array.
        foreach (ref var one in all.AsSpan()) one.Age += seconds;
    }

    internal override void Show(in Sight sight)
    {
        bool any = false;
        foreach (ref readonly var one in all.AsSpan()) any |= one is { Size: > 0, Age: < Seconds };
        if (!any) return;
        // What was queued before must be drawn while depth is still written; the splash's own
        // quads follow without it, so that they don't cut holes into each other.
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableDepthMask();
        foreach (ref readonly var one in all.AsSpan())
            if (one is { Size: > 0, Age: < Seconds }) Show(one.At, one.Size, one.Age, sight);
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableDepthMask();
    }

    void Show(Vector3 at, float size, float age, in Sight sight)
    {
        var surface = at + new Vector3(0, .045f, 0);
        Flat.Draw(Textures.Dot, surface, size * (.6f + age * .8f), size * (.6f + age * .8f), 0, Lit(Paint.Smooth(.9f, .1f, age)));
        for (int i = 0; i < Foam; i++)
        {
            // The root lets foam rush out and then slow down: at size 1 and age 1 it lies 1.3 to
            // 1.8 from the middle.
            float own = i * .618034f % 1, reach = size * (.3f + (1 + .5f * own) * MathF.Sqrt(age)), wide = size * (.07f + .09f * own);
            Flat.Draw(Textures.Dot, surface + Shapes.Around(i * 2.39996f, reach), wide * 1.5f, wide, i * 2.39996f, Lit(.7f * Paint.Smooth(1.1f, .2f, age)));
        }
        for (int i = 0; i < 2; i++)
        {
            // The second ring starts .2 seconds later; at age .5 and size 1 the radii are 1.3 and
            // .9. Both have faded at the same age, Seconds.
            float own = age - i * .2f, radius = size * (.3f + 2 * own);
            if (own > 0) Flat.Draw(Textures.Ring, surface, radius, radius, 0, Lit(.42f * Paint.Smooth(Seconds - i * .2f, .15f, own)));
        }
        var forward = Vector3.Normalize(sight.Camera.Target - sight.Eye);
        var right = Vector3.Normalize(Vector3.Cross(forward, Vector3.UnitY));
        // Height grows with the square of speed, so the root makes it grow in step with size: four
        // times the size, twice the speed, four times as high.
        float root = MathF.Sqrt(size);
        Rlgl.SetTexture(Textures.Dot.Id);
        Rlgl.Begin(DrawMode.Quads);
        for (int i = 0; i < Drops + Column; i++)
        {
            bool isColumn = i >= Drops;
            // Two unrelated sequences, so that a drop's outward and upward speeds vary
            // independently. The column rises .1 seconds after the crown.
            float own = i * .618034f % 1, other = i * .754878f % 1, late = isColumn ? .1f : 0, t = age - late;
            if (t <= 0) continue;
            var speed = isColumn ? Shapes.Around(i * 2.4f, .22f, 2.2f + 2.6f * (i - Drops) / Column) : Shapes.Around(i * 2.39996f, .7f + 1.1f * own, 1.7f + 2.5f * other);
            speed *= root;
            // Thrown at 1.7 upwards, a drop is back at the water after 2 * 1.7 / 9, about .38
            // seconds, and is skipped from then on.
            var drop = at + Shapes.Around(i * 2.39996f, isColumn ? 0 : size * .2f) + speed * t - new Vector3(0, Gravity / 2 * t * t, 0);
            if (drop.Y < 0) continue;
            var along = speed - new Vector3(0, Gravity * t, 0);
            along = right * Vector3.Dot(along, right) + new Vector3(0, along.Y, 0); // as the camera sees it
            // Near its peak a drop may hardly move and has no direction to normalize, so it stands
            // upright.
            along = along.LengthSquared() < .01f ? Vector3.UnitY : Vector3.Normalize(along);
            // The column tapers from .17 to .06 towards its fastest drops.
            float wide = size * (isColumn ? .17f - .010f * (i - Drops) : .025f + .05f * own) * (1 - .4f * t);
            var aside = Vector3.Cross(forward, along) * wide;
            along *= wide * 1.6f;
            Drop(drop, along, aside, Lit(.7f * Paint.Smooth(1.1f, .5f, t)));
            Drop(drop, along * .6f, aside * .6f, Lit(Paint.Smooth(1.1f, .5f, t))); // a firm middle, or it would be mist
        }
        Rlgl.End();
        Rlgl.SetTexture(0);
    }

    static void Drop(Vector3 at, Vector3 up, Vector3 aside, Color colour)
    {
        Rlgl.Color4ub(colour.R, colour.G, colour.B, colour.A);
        Corner(at + up - aside, 0, 0);
        Corner(at - up - aside, 0, 1);
        Corner(at - up + aside, 1, 1);
        Corner(at + up + aside, 1, 0);
    }

    /// <summary>
    /// The texture coordinate comes first, because Vertex3f stores the one last set.
    /// </summary>
    static void Corner(Vector3 at, float u, float v)
    {
        Rlgl.TexCoord2f(u, v);
        Rlgl.Vertex3f(at.X, at.Y, at.Z);
    }

    /// <summary>Foam in the light of the moment.</summary>
    Color Lit(float alpha)
    {
        // Capped at 1 before scaling, so no byte overflows: water of (.2, .5, .6) gives about
        // (.42, .59, .64).
        var light = Vector3.Min(Vector3.Lerp(air.Look.Water, new(air.Look.Water.Length() * .7f), .5f) * 1.1f, Vector3.One) * 255; // paler than the sky in it
        return new((byte)light.X, (byte)light.Y, (byte)light.Z, (byte)(Math.Clamp(alpha, 0, 1) * 255));
    }
}
