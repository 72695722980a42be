using Autofac;
using Kestro.Engine;
using Kestro.Match;
using Kestro.Runtime.App;
using Kestro.Runtime.Gameplay;

// match [FISH] [destination.spot.shoal]: fishes cast after cast, to tune lure, hook and fight. "match pike 1.0.2": only pikes bite, in the third shoal.
int[] place = [.. args.FirstOrDefault(word => char.IsAsciiDigit(word[0]))?.Split('.').Select(int.Parse) ?? [0, 0, 0], 0, 0];
var fixture = new Fixture($"{place[0]}", place[1], place[2], args.FirstOrDefault(word => char.IsLetter(word[0])));
string data = Directory.CreateTempSubdirectory("match").FullName;
using (var loop = new GameLoop(new RaylibPlatform(), new GameSettings { Title = "The match", Data = data }))
{
    using var bench = new MatchBench(loop, fixture, builder => builder.RegisterType<PlainDisplay>().As<IMatchDisplay>().InstancePerScene(SceneName.UnderwaterScenario));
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
