/*
 * Builds a bench from starting words, each looked up without regard to case as a part of fish and
 * gear names; the first match in a list counts, and later words override earlier ones.
 */
namespace Kestro.Runtime.Gameplay;

public static class Start
{
    /// <summary>Begins with what the words name: a fish, a gear, "expert", "bite".</summary>
    public static Bench Choose(string[] words)
    {
        var bench = new Bench();
        foreach (string word in words)
        {
            int fish = Array.FindIndex(bench.Numbers.Fish, fish => fish.Name.Contains(word, StringComparison.OrdinalIgnoreCase));
            int gear = Array.FindIndex(bench.Numbers.Gear, gear => gear.Name.Contains(word, StringComparison.OrdinalIgnoreCase));
            // A fish brings its suitable gear along, so a gear word has to come after the fish to
            // last.
            if (fish >= 0) (bench.FishIndex, bench.GearIndex) = (fish, bench.Numbers.GearFor(bench.Numbers.Fish[fish]));
            if (gear >= 0) bench.GearIndex = gear;
            bench.IsExpert |= word == "expert";
            bench.SkipsLure |= word == "bite";
        }
        return bench;
    }
}
