using Kestro.Runtime.Gameplay;
using Kestro.Simulate;

// simulate [FIGHTS] [FISH]: plays many fights by rules alone, and prints how they end.
int fights = args.Length > 0 && int.TryParse(args[0], out int wanted) ? wanted : 1000;
string only = args.LastOrDefault(word => !int.TryParse(word, out _)) ?? "";
var numbers = Numbers.Read(Path.Combine(AppContext.BaseDirectory, "numbers.txt"));

Console.WriteLine($"{fights} fights a row. Seconds: half of the won fights lie between them.\n");
Console.WriteLine($"{"fish",-17}{"gear",-10}{"player",-11}{"won",5}{"broke",7}{"escaped",9}{"seconds",12}{"good/great/perfect",21}{"ends hit",10}{"pulls",7}");
for (int i = 0; i < numbers.Fish.Length; i++)
{
    var fish = numbers.Fish[i];
    if (!fish.Name.Contains(only, StringComparison.OrdinalIgnoreCase)) continue;
    int suits = numbers.GearFor(fish);
    foreach (var gear in numbers.Gear[suits..Math.Min(suits + 2, numbers.Gear.Length)]) // the right one, and the next better
        foreach (var habits in Habits.All) Console.WriteLine(Series.Play(numbers, fish, gear, habits, fights));
    Console.WriteLine();
}
