using Kestro.Engine;
using Kestro.Match;

// match [FISH] [DESTINATION SPOT]: fishes cast after cast, to tune lure, hook and fight. "match pike 1 2": only pikes bite, and it looks like the third spot of 1.
int[] place = [.. args.Where(word => char.IsAsciiDigit(word[0])).Select(int.Parse)];
var fixture = new Fixture(place.Length > 0 ? $"{place[0]}" : null, place.ElementAtOrDefault(1), Fish: args.FirstOrDefault(word => char.IsLetter(word[0])));
string data = Directory.CreateTempSubdirectory("match").FullName;
using (var loop = new GameLoop(new RaylibPlatform(), new GameSettings { Title = "The match", Data = data }))
{
    using var bench = new MatchBench(loop, fixture);
    loop.App.Run(async () =>
    {
        await bench.Start();
        while (true)
        {
            await bench.Cast();
            await Wait.Until(() => !bench.IsFishing);
        }
    });
    loop.Run();
}
Directory.Delete(data, recursive: true);
