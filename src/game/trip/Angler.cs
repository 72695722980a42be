/*
 * Builds the player's figure from separate models and moves the lure and line along with it. A
 * cast waits for the animation's Release mark, then flies the lure in an arc to one of the shoals
 * and makes a splash there. The flag lureIsOut decides who places the lure: the cast while it is
 * set, LateUpdate while it isn't. LateUpdate hangs the line in both cases.
 */
using System.Numerics;
using Kestro.Engine;

namespace Kestro.Runtime.Trip;

/// <summary>The player's figure with rod, line and lure.</summary>
sealed class Angler : Figure
{
    public static readonly Vector3[] Shoals = [new(-2.4f, 0, -11), new(1.5f, 0, -7.5f), new(2.4f, 0, -15.5f)];

    readonly LineStrip line = new(24) { Width = 0.012f };
    readonly Particles splash = new() { Rate = 0, Speed = new(0, 2.2f, 0), SpeedSpread = new(0.9f, 1, 0.9f), Pull = new(0, -7, 0), Size = (0.03f, 0.1f) };
    readonly Prop rod, lure;
    bool lureIsOut;

    public Angler() : base(Moves(), "MainMenu-Idle")
    {
        Wear("body", "angler/models/bodies/a1").Wear("outfit", "angler/models/outfits/5a").Wear("head", "angler/models/heads/5");
        rod = Joint("Rod").Add(new Prop("angler/models/rods/4"));
        rod.Add(new Prop("angler/models/reels/3") { Position = new(0, -0.0165f, 0.092f) });
        lure = Add(new Prop("angler/models/lures/7") { Scale = new(0.13f) });
        Add(line);
        Add(splash);
    }

    static AnimationStates Moves() => new("angler/models/clips")
    {
        ["MainMenu-Idle"] = new() { Loops = true, Sometimes = ["MainMenu-Look", "MainMenu-Shift", "MainMenu-Scratch", "MainMenu-Check"] },
        ["MainMenu-Look"] = new() { Then = "MainMenu-Idle" },
        ["MainMenu-Shift"] = new() { Then = "MainMenu-Idle" },
        ["MainMenu-Scratch"] = new() { Then = "MainMenu-Idle" },
        ["MainMenu-Check"] = new() { Then = "MainMenu-Idle" },
        ["Cast-Turn"] = new() { Then = "Cast-Idle" },
        ["Cast-Idle"] = new() { Loops = true },
        ["Cast"] = new() { Then = "Cast-Idle", Marks = [(1, "Release")] },
    };

    Vector3 Tip => Vector3.Transform(new(0, -0.0145f, 1.42f), rod.World);

    /// <summary>Throws the lure to a shoal. Done when it has hit the water.</summary>
    public async Task Cast(int shoal)
    {
        Animator.Play("Cast");
        await Animator.Reached("Release");
        Game.Sound.Play("SND_FX_THROWLINE");
        lureIsOut = true;
        // Both ends are fixed at the release, so later moves of the rod don't bend the flight. The
        // added height 9t(1 - t) is 0 at both ends and 2.25 at t = 0.5.
        var (from, to) = (Tip, Shoals[shoal]);
        await Tween(1.1f, t => lure.WorldPosition = Vector3.Lerp(from, to, t) + new Vector3(0, 9 * t * (1 - t), 0), Ease.Linear).Done;
        Game.Sound.Play("SND_FX_LUREHITWATER");
        splash.WorldPosition = to;
        splash.Burst(40);
        // This isn't awaited: only the 0.7 seconds below hold the caller up.
        After(2, () => lureIsOut = false);
        await Wait.Seconds(0.7);
    }

    protected override void LateUpdate(float seconds)
    {
        // The lure is placed before the line is hung, so the line ends where the lure is in this
        // frame.
        if (!lureIsOut) lure.WorldPosition = Tip - new Vector3(0, 0.38f, 0);
        line.Hang(Tip, lure.WorldPosition, sag: lureIsOut ? 0.3f : 0);
    }
}
