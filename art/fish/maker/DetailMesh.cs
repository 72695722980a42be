/*
 * Adds the small parts that stand on the finished body shape. AddEyes builds two domes, while
 * AddExtra picks a builder by the part's kind, and these end in AddTube for soft threads or
 * AddSpikePair for hard points. Positions come from BodyShape by place and angle. Paired parts are
 * built for one side and mirrored in Z, which turns the triangles over, so the mirrored side needs
 * the opposite winding.
 */
using System.Numerics;

namespace Kestro.FishMaker;

/// <summary>Eyes, barbels, teeth and spikes.</summary>
public static class DetailMesh
{
    public static void AddEyes(MeshData mesh, BodyShape body, Part eye)
    {
        int around = mesh.Detail.EyeSides;
        float place = eye.Number(0), angle = eye.Number(1), radius = eye.Number(2);
        var centre = body.Skin(place, angle);
        // The skin's own direction is bent outward and a little forward, so the eye looks to the
        // side even where the skin slopes.
        var outward = Vector3.Normalize(body.Normal(place, angle) + new Vector3(.12f, 0, .9f));
        // Taking away the share along outward leaves a forward axis at right angles to it; with
        // up, the three axes carry the dome.
        var forward = Vector3.Normalize(Vector3.UnitX - outward * outward.X);
        var up = Vector3.Cross(outward, forward);
        (float Radius, float Height)[] rings = [(1.06f, -.50f), (.90f, .10f), (.55f, .29f)];
        foreach (int side in new[] { 1, -1 })
        {
            int first = mesh.Positions.Count;
            foreach (var ring in rings)
                for (int i = 0; i < around; i++)
                {
                    float turn = i * MathF.Tau / around;
                    AddPoint(MathF.Cos(turn) * ring.Radius, MathF.Sin(turn) * ring.Radius, ring.Height);
                }
            // The pole closes the dome: the last ring's triangles meet here instead of joining a
            // further ring.
            int top = AddPoint(0, 0, .36f);
            for (int r = 0; r < rings.Length; r++)
                for (int i = 0; i < around; i++)
                {
                    int a = first + r * around + i, b = first + r * around + (i + 1) % around;
                    bool last = r == rings.Length - 1;
                    // Both branches make the same faces, with two corners swapped for the mirrored
                    // side so that they still face outward.
                    if (side > 0) { mesh.Triangle(a, b, last ? top : a + around); if (!last) mesh.Triangle(b, b + around, a + around); }
                    else { mesh.Triangle(a, last ? top : a + around, b); if (!last) mesh.Triangle(b, a + around, b + around); }
                }

            int AddPoint(float x, float y, float height)
            {
                var p = centre + (forward * x + up * y + outward * height) * radius;
                // The widest ring has radius 1.06, so dividing by 2.12 makes the eye span the cell
                // from 0 to 1. Y is turned round because v grows downwards in the texture.
                return mesh.Add(p with { Z = p.Z * side }, Cell.Eye.At(.5f + x / 2.12f, .5f - y / 2.12f));
            }
        }
    }

    /// <summary>
    /// An unknown kind throws a FormatException, one of the types that Aquarium.Build logs instead
    /// of letting through.
    /// </summary>
    public static void AddExtra(MeshData mesh, BodyShape body, Part part)
    {
        switch (part.Kind)
        {
            case "barbels": AddBarbels(mesh, body, part.Number(0)); break;
            case "threads": AddThreads(mesh, body, (int)part.Number(0), part.Number(1), part.Number(2), part.Number(3)); break;
            case "fangs": AddFangs(mesh, body, part.Number(0)); break;
            case "teeth": AddTeeth(mesh, body, (int)part.Number(0), part.Number(1)); break;
            case "horns": AddHorns(mesh, body, part.Number(0)); break;
            default: throw new FormatException($"Unknown extra '{part.Kind}'.");
        }
    }

    /// <summary>Four pairs as catfish have them: nostril, corner of the mouth (the longest) and two under the chin.</summary>
    static void AddBarbels(MeshData mesh, BodyShape body, float length)
    {
        float chin = body.MouthEnd * .55f;
        AddPair(body.Skin(.018f, .75f), new Vector3(.25f, .75f, .5f), new Vector3(-.9f, -.2f, .25f), length * .38f);
        // The longest pair is rooted on the mouth's line, at 80% of the way from the nose to the
        // corner.
        AddPair(body.Skin(body.MouthEnd * .8f, body.MouthAngle(body.MouthEnd * .8f)), new Vector3(.35f, -.1f, .95f), new Vector3(-1.1f, -.75f, .25f), length);
        AddPair(body.Skin(chin, 2.35f), new Vector3(.2f, -.8f, .35f), new Vector3(-1, -.25f, .15f), length * .5f);
        AddPair(body.Skin(chin * .8f, 2.8f), new Vector3(.3f, -.8f, .1f), new Vector3(-1, -.3f, .1f), length * .36f);

        void AddPair(Vector3 root, Vector3 start, Vector3 end, float size)
        {
            foreach (int side in new[] { 1, -1 })
                AddTube(mesh, root, Vector3.Normalize(start), Vector3.Normalize(end), size, .0075f, side);
        }
    }

    /// <summary>Long soft spines on the back, the first the longest.</summary>
    static void AddThreads(MeshData mesh, BodyShape body, int count, float front, float rear, float length)
    {
        for (int i = 0; i < count; i++)
        {
            // The lower limit of 1 keeps a single thread at the front instead of dividing by zero.
            // Three threads stand at front, midway and rear, with lengths 1, .84 and .68 of the
            // given one.
            float place = Ease.Mix(front, rear, i / Math.Max(count - 1f, 1));
            AddTube(mesh, new Vector3(-place, body.Top(place), 0), Vector3.Normalize(new(-.25f, 1, 0)), Vector3.Normalize(new(-1, .35f, 0)),
                length * (1 - .16f * i), .0085f, 1);
        }
    }

    /// <summary>
    /// Walks from the root in equal steps and puts a ring of corners at each, so the rings lie
    /// along a bent line of the given length. Start and end must be unit vectors, and the detail
    /// must give at least one step, since t and the advance divide by it.
    /// </summary>
    static void AddTube(MeshData mesh, Vector3 root, Vector3 start, Vector3 end, float length, float radius, int side)
    {
        const int sides = 3;
        int steps = mesh.Detail.TubeSteps;
        int first = mesh.Positions.Count;
        // Begins slightly inside the body, so no gap shows at the root.
        var p = root - start * .008f;
        for (int i = 0; i <= steps; i++)
        {
            float t = i / (float)steps;
            // The square root bends the tube early: a quarter of the way along, the blend towards
            // the end direction is already half done.
            var direction = Vector3.Normalize(Vector3.Lerp(start, end, MathF.Sqrt(t)));
            var a = Vector3.Normalize(Vector3.Cross(direction, new Vector3(.1f, .3f, 1)));
            var b = Vector3.Cross(direction, a);
            // The first corner is repeated as the last, giving four vertices for three sides, so
            // the grid closes round the tube.
            for (int s = 0; s <= sides; s++)
            {
                float turn = s * MathF.Tau / sides;
                var q = p + (a * MathF.Cos(turn) + b * MathF.Sin(turn)) * radius * (1.05f - t);
                // Flex grows from 0 at the root to 1 at the tip, so the root stays fixed to the
                // skin. The radius shrinks along with it, from 1.05 to .05 of the given one.
                mesh.Add(q with { Z = q.Z * side }, Cell.Barbel.At(.5f, t), t, Limb.Barbel);
            }
            p += direction * length / steps;
        }
        mesh.Grid(first, steps + 1, sides + 1, side < 0);
    }

    /// <summary>Two long teeth that rise from the lower jaw.</summary>
    static void AddFangs(MeshData mesh, BodyShape body, float length)
    {
        float place = body.MouthEnd * .22f;
        // The negative inset places the fangs 12% further out than the lip. Their flex is the
        // jaw's own opening at that place, so they move with it.
        AddSpikePair(mesh, JawPoint(body, place, -.12f), new Vector3(.12f, 1, .10f), length, length * .16f, Cell.Tooth, Limb.Jaw, body.MouthOpen(place));
    }

    static void AddTeeth(MeshData mesh, BodyShape body, int pairs, float size)
    {
        for (int i = 0; i < pairs; i++)
        {
            // The row runs from just behind the mouth's front to 72% of the way to its corner: for
            // a mouth from 0 to .1, from .012 to .072.
            float place = Ease.Mix(body.MouthStart + .012f, body.MouthEnd * .72f + body.MouthStart * .28f, i / (pairs - 1f));
            float open = body.MouthOpen(place);
            AddSpikePair(mesh, JawPoint(body, place, .02f), Vector3.UnitY, size, size * .42f, Cell.Tooth, Limb.Jaw, open);
            // Upper teeth sit at the angle of the upper lip row and belong to the body with no
            // flex, so they stay when the jaw moves. The .006 sets them behind the lower ones, so
            // the two rows interlock.
            var upper = body.Skin(place + .006f, body.MouthAngle(place) - .10f);
            AddSpikePair(mesh, upper with { Z = upper.Z * .94f }, -Vector3.UnitY, size, size * .42f, Cell.Tooth, Limb.Body, 0);
        }
    }

    /// <summary>
    /// Repeats the shift that BodyMesh.AddVertex gives the rows below the mouth, so teeth stand on
    /// the opened jaw. A change to that shift must be made here too, or they float or sink.
    /// </summary>
    static Vector3 JawPoint(BodyShape body, float place, float inside)
    {
        float open = body.MouthOpen(place);
        var p = body.Skin(place, body.MouthAngle(place) + .12f);
        return new Vector3(p.X + open * body.Underbite, p.Y - open * body.Gape - .002f, p.Z * (1 - inside));
    }

    /// <summary>Short spikes on brow, cheek and gill cover.</summary>
    static void AddHorns(MeshData mesh, BodyShape body, float length)
    {
        (float Place, float Angle, float Size)[] spots =
            [(.07f, .55f, .8f), (.13f, .42f, 1.2f), (.19f, .45f, 1), (.25f, .50f, .8f), (.17f, 1.7f, .8f), (.25f, 1.45f, 1.1f), (.26f, 1.85f, .9f), (.05f, 1.9f, .7f)];
        foreach (var spot in spots)
        {
            var outward = body.Normal(spot.Place, spot.Angle);
            // The root is sunk by .006 to hide the base, and the direction is tilted backwards and
            // slightly up from the skin.
            AddSpikePair(mesh, body.Skin(spot.Place, spot.Angle) - outward * .006f, Vector3.Normalize(outward + new Vector3(-.9f, .25f, 0)),
                length * spot.Size, length * .3f, Cell.Barbel, Limb.Body, 0);
        }
    }

    /// <summary>
    /// Makes a four-sided pyramid without a base on each side of the body. The tip lies at
    /// direction * length, so direction should be close to a unit vector for the length to hold.
    /// </summary>
    static void AddSpikePair(MeshData mesh, Vector3 root, Vector3 direction, float length, float radius, Cell cell, Limb limb, float flex)
    {
        var a = Vector3.Normalize(Vector3.Cross(direction, new Vector3(.3f, .1f, 1)));
        var b = Vector3.Cross(direction, a);
        foreach (int side in new[] { 1, -1 })
        {
            int first = mesh.Positions.Count;
            for (int i = 0; i < 4; i++)
            {
                float turn = i * MathF.Tau / 4;
                var p = root + (a * MathF.Cos(turn) + b * MathF.Sin(turn)) * radius;
                mesh.Add(p with { Z = p.Z * side }, cell.At(.5f, .1f), flex, limb);
            }
            var tip = root + direction * length;
            int top = mesh.Add(tip with { Z = tip.Z * side }, cell.At(.5f, .9f), flex, limb);
            for (int i = 0; i < 4; i++)
            {
                int p = first + i, q = first + (i + 1) % 4;
                if (side > 0) mesh.Triangle(p, q, top); else mesh.Triangle(q, p, top);
            }
        }
    }
}
