using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Tests.Server;

namespace Kestro.Bench;

/// <summary>Many players on trips at once, each a new one, at the server program: with its own folder, then with one to four processes on one PostgreSQL.</summary>
static class CrowdBench
{
    const int Players = 200;
    static readonly TimeSpan Time = TimeSpan.FromSeconds(10);

    public static async Task Run()
    {
        string folder = Directory.CreateTempSubdirectory("kestro-crowd").FullName;
        await Measure("its own folder", 1, ("KESTRO_DATA", folder));
        Directory.Delete(folder, true);
        if (!PostgresCluster.IsInstalled)
        {
            Console.WriteLine("  PostgreSQL isn't installed.");
            return;
        }
        PostgresCluster.IsDurable = true;
        foreach (int processes in (int[])[1, 2, 4]) await Measure($"PostgreSQL, {processes} processes", processes, ("KESTRO_DATABASE", PostgresCluster.NewDatabase()));
    }

    static async Task Measure(string name, int processes, params (string, string)[] settings)
    {
        var servers = Enumerable.Range(0, processes).Select(_ => new ServerProgram([.. settings, ("KESTRO_REQUESTS_PER_SECOND", "1000000"), ("ASPNETCORE_FORWARDEDHEADERS_ENABLED", "true")])).ToList();
        await Task.WhenAll(servers.Select(server => server.IsReady()));
        using var http = new HttpClient();
        var took = new ConcurrentBag<double>();
        var clock = Stopwatch.StartNew();
        double warm = 15; // until then the server compiles itself
        var crowd = Task.WhenAll(Enumerable.Range(0, Players).Select(_ => Task.Run(async () =>
        {
            while (clock.Elapsed.TotalSeconds < warm + Time.TotalSeconds) await GoFishing(new(http, [.. servers.Select(server => server.Address)]) { Answered = Count });
        })));
        await Task.Delay(TimeSpan.FromSeconds(warm));
        double[] before = Work();
        await Task.Delay(Time);
        double[] work = [.. Work().Zip(before, (now, then) => (now - then) / Math.Max(1, took.Count))];
        await crowd;
        foreach (var server in servers) server.Dispose();
        double[] sorted = [.. took.Order()];
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  {name,-28}{sorted.Length / Time.TotalSeconds,8:0} requests/s   {sorted[sorted.Length / 2],7:0.0} ms   {sorted[sorted.Length * 95 / 100],7:0.0} ms (95%)   processors for each: {work[0]:0.00} ms players, {work[1]:0.00} ms servers, {work[2]:0.00} ms PostgreSQL"));

        // Unlike the times that answers take, this says the same on a busy machine. In milliseconds.
        double[] Work() => [Environment.CpuUsage.TotalTime.TotalMilliseconds, servers.Sum(server => server.Work.TotalMilliseconds),
            Process.GetProcesses().Where(process => process.ProcessName.StartsWith("postgres", StringComparison.Ordinal)).Sum(process => process.TotalProcessorTime.TotalMilliseconds)];

        void Count(double milliseconds)
        {
            if (clock.Elapsed.TotalSeconds is var now && now >= warm && now < warm + Time.TotalSeconds) took.Add(milliseconds);
        }
    }

    /// <summary>A new player's first trip, as the game asks for it.</summary>
    static async Task GoFishing(CrowdPlayer player)
    {
        await player.Join();
        await player.Ask<PlayerDataDto>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
        await player.Hosted<IHostedInventory>().GetItems(null);
        var trip = await Ask<DestinationStatusDto>("CreateGame", new { destinationId = "2", spotIndex = 0, desiredTimeOfDay = (int?)null, desiredWeatherCondition = (int?)null });
        for (bool isOver = false; !isOver;)
        {
            await Ask<DestinationStatusDto>("DoPlayerCast", new { usedConsumable = Array.Empty<string>() });
            string fishId = trip.FindSpot(0)!.SpawnedFishes[0].FishId;
            var caught = await Ask<FinishFishingResponse>("FinishFishingWithKnownFishes",
                new { fishId, timeSpent = 50, usedConsumable = Array.Empty<string>(), removedFishes = new[] { fishId }, knownFisheFamilies = Array.Empty<int>() });
            (trip, isOver) = (caught.DestinationStatus, caught.TripEnded);
            await player.Hosted<IHostedInventory>().GetBalances(["currency.Soft"]);
        }

        async Task<T> Ask<T>(string route, object arguments)
        {
            var answer = await player.Ask<BackendResponse<T>>("GameWorldMicroService", route, arguments);
            return answer.IsCompletedSuccessfully() ? answer.Result! : throw new BackendException($"{route}: {answer.ExceptionMsg}", answer.StatusCode);
        }
    }
}
