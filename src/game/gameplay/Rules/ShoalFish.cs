/*
 * Moves one fish of the shoal and keeps track of how much the lure draws it. Notice and Forget
 * change Attention, and UpdateInterest turns that into a level of interest and, with it, a ring.
 * In each step Turn must come before Swim: Turn works out the velocity Move from the goal and the
 * neighbours, and Swim applies it and reports a bite to the phase. Begin has to place the fish
 * first, since goals are measured from where it is. A hooked fish skips both steps.
 */
using System.Numerics;

namespace Kestro.Runtime.Gameplay;

/// <summary>How much a fish wants the lure.</summary>
public enum Interest { Unaware, Curious, Attentive, Attracted }

/// <summary>
/// A fish around the lure. It swims from point to point on its ring and keeps clear of the others. Waves raise its attention;
/// with that it comes to inner rings, and at last it goes for the lure.
/// </summary>
public sealed class ShoalFish(FishKind kind, int grams, int orbit, LurePhase phase)
{
    const float Most = 100;

    /// <summary>
    /// Shares of Most, in rising order: UpdateInterest keeps the last one that is reached, and
    /// Sector takes the first as the end of unawareness.
    /// </summary>
    static readonly (float From, Interest Is)[] Levels = [(0.25f, Interest.Curious), (0.5f, Interest.Attentive), (1, Interest.Attracted)];

    Vector3 turning, goal;
    float unnoticed, sinceDecay;
    /// <summary>
    /// The sense in which it circles: Next(2) gives 0 or 1, which becomes -1 (falling angles) or 1
    /// (rising angles).
    /// </summary>
    int way = phase.Chance.Next(2) * 2 - 1;

    public FishKind Kind => kind;
    public int Grams => grams;
    public int Orbit { get; private set; } = orbit;
    public Vector3 Position { get; set; }
    public Vector3 Forward { get; set; } = Vector3.UnitX;
    public Vector3 Move { get; private set; }
    public Vector3 Mouth => Position + Forward * kind.Length * 0.47f;
    public float Attention { get; private set; }
    public float Part => Math.Clamp(Attention / Most, 0, 1);
    public Interest Interest { get; private set; }
    public bool IsLured => Attention >= Most;
    public bool IsHooked { get; set; }
    /// <summary>It is about to bite.</summary>
    public bool OpensMouth => IsLured && Vector3.Distance(Mouth, phase.Lure) / Numbers["strike speed"] <= Numbers["open mouth"];

    Numbers Numbers => phase.Numbers;
    Orbit Ring => Numbers.Orbits[Orbit];
    (float From, float To) Sector => Attention >= Levels[0].From ? Ring.Sector : (Numbers["sector from"], Numbers["sector to"]);

    // ---- attention

    /// <summary>A wave has reached it. True if it can't resist any more.</summary>
    public bool Notice(float power)
    {
        unnoticed = 0;
        Attention = Math.Clamp(Attention + power, 0, Most);
        UpdateInterest();
        return IsLured;
    }

    /// <summary>
    /// Attention fades in steps, not smoothly: the last wave must be long enough ago, and so must
    /// the last step. A lured fish doesn't forget; only LoseAppetite brings it down.
    /// </summary>
    public void Forget(float seconds)
    {
        if (IsLured) return;
        unnoticed += seconds;
        sinceDecay += seconds;
        if (unnoticed < Numbers["forgets after"] || sinceDecay < Numbers["forgets every"]) return;
        sinceDecay = 0;
        Attention -= Numbers["forgets"];
        UpdateInterest();
    }

    /// <summary>After a bite: it has had enough for a while.</summary>
    public void LoseAppetite()
    {
        Attention -= 3 * Most;
        UpdateInterest();
    }

    /// <summary>
    /// Rings only ever go inwards, even when interest falls. With attention 60 of 100 the level is
    /// Attentive, 2, so a fish on ring 3 moves to 3 - 2 = 1, while one on ring 0 stays there.
    /// </summary>
    void UpdateInterest()
    {
        var now = Interest.Unaware;
        foreach (var (from, level) in Levels) if (Attention / Most >= from) now = level;
        if (now == Interest) return;
        Interest = now;
        int ring = Math.Min(Orbit, 3 - (int)now);
        if (ring == Orbit) return;
        (Orbit, way) = (ring, phase.Chance.Next(2) * 2 - 1);
        // The old goal belongs to the ring it has just left.
        ChooseGoal();
    }

    // ---- swimming

    public void Begin()
    {
        // ChooseGoal counts its step from the old goal and checks the angle of Position, so both
        // need a place on the ring first.
        Position = goal = OnRing(phase.Chance.Between(Sector.From, Sector.To), Ring.Radius);
        Forward = new(way, 0, 0);
        ChooseGoal();
    }

    public void Turn(float seconds)
    {
        if (IsHooked) return;
        var direction = IsLured ? Swimming.Unit(phase.Lure - Mouth) : Swimming.Unit(NextGoal() - Position);
        var wanted = direction * Numbers["keeps course"] + AwayFromOthers() * Numbers["keeps clear"];
        var smooth = Swimming.Follow(Forward, wanted, ref turning, IsLured ? Numbers["strike turn"] : Numbers["turn time"], seconds);
        Move = Swimming.Unit(smooth) * Speed(seconds);
        // Swim takes Forward from Move, so a Move of nearly nothing would leave the fish without a
        // direction.
        if (Move.LengthSquared() < 1e-10f) Move = Forward * 0.01f;
    }

    public void Swim(float seconds)
    {
        if (IsHooked) return;
        Forward = Swimming.Unit(Move);
        Position += Move * seconds;
        if (IsLured && Vector3.Distance(Mouth, phase.Lure) <= Numbers["bite distance"]) phase.Bite(this);
    }

    Vector3 NextGoal()
    {
        // The lure moves and rings change, so a goal can become stale before the fish arrives.
        if (!IsOnRing(goal) || Vector3.Distance(goal, Mouth) <= Numbers["goal distance"]) ChooseGoal();
        return goal;
    }

    /// <summary>
    /// Goals stray from the radius by up to half the width; the extra 0.6 gives some room for a
    /// lure that has moved since.
    /// </summary>
    bool IsOnRing(Vector3 point) => MathF.Abs(Swimming.Flat(phase.Lure, point) - Ring.Radius) <= Ring.Width / 2 + 0.6f;

    void ChooseGoal()
    {
        var centre = phase.Lure + Ring.Offset;
        float at = Swimming.AngleAround(centre, Position);
        // Outside its sector the fish turns by the angle opposite the middle. For a sector from 60
        // to 120 that is 270: at 300 it goes up through 360, at 200 it goes down.
        if (at < Sector.From || at > Sector.To) way = at > ((Sector.From + Sector.To) / 2 + 180) % 360 ? 1 : -1;
        float step = phase.Chance.Between(Numbers["step from"], Numbers["step to"]) * way;
        float angle = Math.Clamp(Swimming.AngleAround(centre, goal) + step, Sector.From, Sector.To);
        if (angle == Sector.From || angle == Sector.To) way = -way; // the end of its sector: back again
        float away = Ring.Radius + phase.Chance.Between(-0.5f, 0.5f) * Ring.Width;
        goal = OnRing(angle, away);
    }

    Vector3 OnRing(float degrees, float away)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return phase.Lure + Ring.Offset + new Vector3(cos * away, phase.Chance.Between(-0.5f, 0.5f) * Ring.Height, sin * away);
    }

    /// <summary>
    /// The unit vector away from the average neighbour, or zero if it sees none. Only fish in front
    /// count: "sees" is the angle to either side of Forward, so 60 would make a cone 120 degrees
    /// wide.
    /// </summary>
    Vector3 AwayFromOthers()
    {
        Vector3 sum = default;
        int seen = 0;
        foreach (var other in phase.Fish)
        {
            var gap = Position - other.Position;
            if (other == this || gap.Length() > Numbers["clear distance"]) continue;
            if (Vector3.Dot(Forward, -Swimming.Unit(gap)) < MathF.Cos(Numbers["sees"] * MathF.PI / 180)) continue;
            sum += gap;
            seen++;
        }
        return seen == 0 ? default : Swimming.Unit(sum / seen);
    }

    float Speed(float seconds)
    {
        float toLure = Vector3.Distance(Mouth, phase.Lure), strike = Numbers["strike speed"];
        // Close to the lure a full step would overshoot. With a strike speed of 6 and a step of
        // 0.02 seconds, it slows to 0.6 within 0.12 of the lure.
        if (IsLured) return toLure < strike * seconds ? MathF.Max(toLure, strike * 0.1f) : strike;
        bool inPlace = MathF.Abs(Swimming.Flat(phase.Lure, Position) - Ring.Radius) <= Ring.Width;
        // On its ring it slows down over the last unit before the goal, to a quarter at the least;
        // off the ring it hurries back.
        return inPlace ? Ring.Speed * Math.Clamp(Vector3.Distance(goal, Mouth), 0.25f, 1) : Ring.Speed * Numbers["hurry"];
    }
}
