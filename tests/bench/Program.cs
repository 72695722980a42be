using Kestro.Bench;

// bench [NAME ...]: measures what things cost, all of it or what is named. Run it with -c Release.
var all = new Dictionary<string, Func<Task>>
{
    ["rules"] = RulesBench.Run,
    ["server"] = ServerBench.Run,
    ["crowd"] = CrowdBench.Run,
};
foreach (string name in args.Length > 0 ? args : [.. all.Keys])
{
    if (!all.TryGetValue(name, out var run))
    {
        Console.Error.WriteLine($"There is no benchmark \"{name}\", only: {string.Join(", ", all.Keys)}");
        return 1;
    }
    Console.WriteLine(name);
    await run();
}
return 0;
