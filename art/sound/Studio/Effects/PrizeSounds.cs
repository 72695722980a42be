using Kestro.Studio.Catalogue;
using Kestro.Studio.Effects.Gameplay;
using Kestro.Studio.Score;
using Kestro.Studio.Signal;
using static Kestro.Studio.Effects.Struck;
using static Kestro.Studio.Signal.Shaping;

namespace Kestro.Studio.Effects;

/// <summary>Moments of the interface that last longer than a tap: something new, a prize, a journey. They are wide and ring out.</summary>
public static class PrizeSounds
{
    public static IEnumerable<Recipe> All() =>
    [
        Moment("SND_SFX_REWARDS", Rewards),
        Moment("SND_FX_NEWTIER", () => Ring("F4 A4 D5 F5 A5 D6", every: 0.055, 0.7).Add(Air.Glow(Pitch.Frequency("D5"), 0.9, peak: 0.35), 0.2, 0.3)
            .In(Room.Boathouse, 0.3, tail: 0.5)),
        Moment("SND_FX_NEWITEM", () => Ring("D5 A5", every: 0.085, 0.5).Add(Drops("D6 F6 A6", every: 0.05), 0.16, 0.25).In(Room.Boathouse, 0.22, tail: 0.3)) with { Volume = 0.8 },
        Moment("SND_FX_NEW_DESTINATION", Arrival),
        Moment("SND_FX_LOADING_SPOT", Departure) with { Volume = 0.8 },
        Moment("SND_FX_GEARBOX_ANIMATION", OpenBox),
        Moment("SND_BTN_CLAIM_ALL", () => Ring("F5 A5 C6 D6 F6", every: 0.05, 0.4).Add(Drops("C6 F6 A6 C7 F6 C7", every: 0.055), 0.1, 0.3).In(Room.Boathouse, 0.2, tail: 0.3)),
        Moment("SND_BTN_PREMIUMPASS", () => Ring("F4 C5 G5 A5 C6", every: 0.04, 0.6).Add(Air.Glow(Pitch.Frequency("F4"), 0.9, peak: 0.25), gain: 0.5)
            .In(Room.Boathouse, 0.3, tail: 0.4)),
    ];

    private static Recipe Moment(string key, Func<Sound> make) => new(Family.UI, key, _ => make()) { OneShot = true, Preload = true, Stereo = true };

    /// <summary>Wood and glass together, from left to right.</summary>
    private static Sound Ring(string notes, double every, double seconds)
    {
        string[] names = notes.Split(' ');
        Sound ring = Sound.OfSeconds(names.Length * every + seconds);
        for (int i = 0; i < names.Length; i++)
        {
            float[] note = Mix(Hit(Material.Marimba, names[i], seconds * 0.8, 0.1), Hit(Material.Glass, names[i], seconds, 0.35).Scale(0.5));
            ring.Add(note, i * every, 0.75 + 0.25 * i / names.Length, pan: names.Length < 2 ? 0 : -0.45 + 0.9 * i / (names.Length - 1));
        }
        return ring;
    }

    /// <summary>Small bright things that fall here and there.</summary>
    private static Sound Drops(string notes, double every)
    {
        string[] names = notes.Split(' ');
        Sound drops = Sound.OfSeconds(names.Length * every + 0.4);
        for (int i = 0; i < names.Length; i++) drops.Add(Hit(Material.Coin, names[i], 0.4, 0.2), i * every, 1 - 0.5 * i / names.Length, pan: i % 2 == 0 ? -0.6 : 0.6);
        return drops;
    }

    /// <summary>A chest's worth: a soft blow, a chord that runs up, and a trickle after it.</summary>
    private static Sound Rewards() => Sound.OfSeconds(1.5)
        .Add(Air.Thump(87, 0.25), gain: 0.6)
        .Add(Ring("F4 A4 C5 F5 A5 C6 F6", every: 0.05, 0.8))
        .Add(Drops("F6 C7 A6 F7 C7 A6 F6 C7", every: 0.07), 0.38, 0.4)
        .In(Room.Boathouse, 0.3, tail: 0.4);

    /// <summary>A new shore comes in sight: wind, then an open chord, as wide as the sea.</summary>
    private static Sound Arrival() => Sound.OfSeconds(1.6)
        .Add(Air.Whoosh(0.9, 300, 1100, 500, seed: 91, peak: 0.35), gain: 0.5, pan: -0.5)
        .Add(Air.Whoosh(0.9, 340, 1300, 500, seed: 92, peak: 0.45), gain: 0.5, pan: 0.5)
        .Add(Ring("F3 C4 G4 A4 D5 A5", every: 0.075, 0.9), 0.18)
        .Add(Air.Glow(Pitch.Frequency("F4"), 1.2, peak: 0.4), 0.3, 0.25)
        .Add(Drops("D6 A6 C7", every: 0.11), 0.7, 0.16)
        .In(Room.Lagoon, 0.25, tail: 0.4);

    /// <summary>Off over the water: it fills the moment until the next place is there.</summary>
    private static Sound Departure()
    {
        Sound wake = Sound.OfSeconds(1.1);
        Water.Bubbles(wake, new Random(93), 420, 1700, t => 70 * Curve.Swell(t, 1, 0.3), 0.4);
        return wake.Add(Water.Swirl(1, 500, 1900, seed: 24, peak: 0.3), gain: 0.7, pan: -0.5)
            .Add(Water.Swirl(1, 550, 2100, seed: 94, peak: 0.4), gain: 0.7, pan: 0.5)
            .Add(Run(Material.Marimba, "C5 G5", every: 0.1, 0.4, 0.3), 0.06, 0.7)
            .FadeEnds(0.002, 0.35);
    }

    /// <summary>It rattles faster and faster, the latch gives way, and light comes out.</summary>
    private static Sound OpenBox()
    {
        Sound box = Sound.OfSeconds(1.5);
        double at = 0;
        for (int knock = 0; at < 0.5; at += 0.115 * Math.Pow(0.84, knock++))
            box.Add(Hit(Material.Wood, knock % 2 == 0 ? "F4" : "C4", 0.09, 0.15), at, 0.35 + at, pan: knock % 2 == 0 ? -0.3 : 0.3);
        return box.Add(Hit(Material.Brass, 1100, 0.09, 0.1), 0.53, 0.5)
            .Add(Air.Thump(95, 0.2), 0.55, 0.7)
            .Add(Air.Whoosh(0.5, 500, 2600, 1200, seed: 95, peak: 0.3), 0.54, 0.5)
            .Add(Ring("F5 A5 C6 F6", every: 0.045, 0.6), 0.6, 0.9)
            .Add(Drops("C6 F6 A6 C7", every: 0.08), 0.8, 0.25)
            .In(Room.Boathouse, 0.25, tail: 0.3);
    }
}
