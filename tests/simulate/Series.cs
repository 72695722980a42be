/*
 * Plays a number of fights between the bot and one kind of fish and sums them up as one aligned
 * row of text. Each fight goes from the hook, whose grade shortens the starting distance, through
 * the battle's steps to its ending. The index of a fight is the seed of its chance, so the random
 * numbers are the same in each call.
 */
using Kestro.Runtime.Gameplay;

namespace Kestro.Simulate;

/// <summary>Many fights of the same kind, as one row of the report.</summary>
static class Series
{
    public static string Play(Numbers numbers, FishKind fish, Gear gear, Habits habits, int fights)
    {
        var endings = new int[4];
        var grades = new int[3];
        var seconds = new List<float>();
        int hits = 0, pulls = 0;
        for (int i = 0; i < fights; i++)
        {
            var chance = new Random(i);
            var bot = new Bot(habits, chance);
            var lure = new LureHealth(gear.Endurance);
            var grade = bot.Hook(numbers, lure);
            grades[(int)grade]++;
            hits += lure.Most - lure.Left;
            var battle = new Battle(numbers, fish, fish.RandomGrams(chance), gear, chance);
            battle.Distance.Shorten(HookBar.Bonus(numbers, grade));
            for (bool was = false; battle.Ending == Ending.None && battle.Seconds < 300;)
            {
                bool reels = bot.Reels(battle);
                // Only the change from slack to reeling is a pull: off, on, on, off, on counts 2.
                if (reels && !was) pulls++;
                battle.Step(Bot.Frame, was = reels);
            }
            endings[(int)battle.Ending]++;
            if (battle.Ending == Ending.Landed) seconds.Add(battle.Seconds);
        }
        seconds.Sort();
        string Share(int count) => $"{100.0 * count / fights:0}%";
        // Quartiles by index, so the list must be sorted: 8 landed fights give entries 2 and 6, a
        // single one gives entry 0 twice.
        string length = seconds.Count == 0 ? "-" : $"{seconds[seconds.Count / 4]:0} to {seconds[seconds.Count * 3 / 4]:0}";
        return $"{fish.Name,-17}{gear.Name,-10}{habits.Name,-11}{Share(endings[1]),5}{Share(endings[2]),7}{Share(endings[3]),9}{length,12}" +
            $"{$"{Share(grades[0])} {Share(grades[1])} {Share(grades[2])}",21}{(float)hits / fights,10:0.0}{(float)pulls / fights,7:0.0}";
    }
}
