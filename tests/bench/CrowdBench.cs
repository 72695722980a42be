/*
 * Measures how many requests per second the server program bears, and what each costs in processor
 * time. Run goes through the setups one by one and hands each to Measure with the play its players
 * follow, GoFishing or Compete. Measure starts the servers and a crowd of endless loops, each of
 * which sends a new player on one trip after another. The loops put the time of each answer into
 * one queue, and Answers watches its length to tell when warming up and measuring are done. The
 * flag isOver then ends the loops before the servers are disposed.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using Kestro.Core;
using Kestro.Host;
using Kestro.LiveOpsContents;
using Kestro.Server;
using Kestro.Server.Content;
using Kestro.Tests.Server;

namespace Kestro.Bench;

/// <summary>Many players on trips at once, each a new one, at the server program: with its own folder, then with one to four processes on one PostgreSQL.</summary>
static class CrowdBench
{
    /// <summary>So many requests a process answers before they count: until then it compiles itself.</summary>
    const int Warm = 25_000;

    /// <summary>
    /// Counted over all processes together, unlike Warm: with four processes 100,000 answers go by
    /// first, then 25,000 are measured.
    /// </summary>
    const int Measured = 25_000;

    /// <summary>From this level on a player's catches count for events and seasons.</summary>
    const int LevelOfSeasons = 6;

    public static async Task Run()
    {
        string folder = Directory.CreateTempSubdirectory("kestro-crowd").FullName;
        await Measure("200 players, its own folder", 200, 1, GoFishing, ("KESTRO_DATA", folder));
        Directory.Delete(folder, true);
        if (!PostgresCluster.IsInstalled)
        {
            Console.WriteLine("  PostgreSQL isn't installed.");
            return;
        }
        PostgresCluster.IsDurable = true;
        // The first three setups change just the number of processes, the last has ten times the
        // players on one process. Each asks for a database of its own.
        foreach (var (players, processes) in ((int, int)[])[(200, 1), (200, 2), (200, 4), (2000, 1)])
            await Measure($"{players} players, PostgreSQL, {processes} processes", players, processes, GoFishing, ("KESTRO_DATABASE", PostgresCluster.NewDatabase()));
        string database = PostgresCluster.NewDatabase();
        // Works on the same database as the measured server, so what Compete sets through it holds
        // for the players there. It is used for SetDeveloper alone and gets by with empty content.
        using var operators =
            new SharedServer(new ServerOptions { Folder = "" }, new GameContent
            {
                Catalogue = new Catalogue(), Documents = new Dictionary<string, string>(), Stores = [], TermSheet = "",
            }, database);
        await Measure("200 players, PostgreSQL, for an event", 200, 1, player => Compete(player, operators), ("KESTRO_DATABASE", database));
    }

    static async Task Measure(string name, int players, int processes, Func<CrowdPlayer, Task> play, params (string Name, string Value)[] settings)
    {
        // Each process gets the same settings, which is how several come to share one database.
        var servers = Enumerable.Range(0, processes)
            .Select(_ => new ServerProgram([.. settings, ("KESTRO_REQUESTS_PER_SECOND", "1000000"), ("ASPNETCORE_FORWARDEDHEADERS_ENABLED", "true")])).ToList();
        await Task.WhenAll(servers.Select(server => server.IsReady()));
        using var http = new HttpClient();
        var took = new ConcurrentQueue<double>();
        bool isOver = false;
        // A loop looks at isOver only between two plays, so a trip that has begun is played to its
        // end. Many threads add to took at once, hence the concurrent queue.
        var crowd = Task.WhenAll(Enumerable.Range(0, players).Select(_ => Task.Run(async () =>
        {
            while (!isOver) await play(new(http, [.. servers.Select(server => server.Address)]) { Answered = took.Enqueue });
        })));
        await Answers(Warm * processes);
        // The answers from warming up are thrown away before the clock and the processor times are
        // read, or they would count as measured.
        took.Clear();
        var clock = Stopwatch.StartNew();
        double[] before = Work();
        await Answers(Measured);
        double[] work = Work();
        // The crowd goes on adding answers meanwhile, so the figures below rest on this one copy.
        // Its length may be somewhat above Measured, as Answers looks only every 20 ms.
        double[] sorted = [.. took.Order()];
        double seconds = clock.Elapsed.TotalSeconds;
        isOver = true;
        // Waits for the trips under way; disposing the servers earlier would break their requests.
        // A failure in any loop is thrown here.
        await crowd;
        foreach (var server in servers) server.Dispose();
        // In the order of Work: this process, the servers, PostgreSQL. If the servers worked
        // 50,000 ms more over 25,000 answers, that gives 2.00 ms for each.
        string[] each = [.. work.Zip(before, (now, then) => ((now - then) / sorted.Length).ToString("0.00", CultureInfo.InvariantCulture))];
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"  {name,-40}{sorted.Length / seconds,8:0} requests/s   {sorted[sorted.Length / 2],7:0.0} ms   {sorted[sorted.Length * 95 / 100],7:0.0} ms (95%)   processors for each: {each[0]} ms players, {each[1]} ms servers, {each[2]} ms PostgreSQL"));

        async Task Answers(int count)
        {
            while (took.Count < count && !crowd.IsCompleted) await Task.Delay(20);
            // Before isOver is set, the crowd completes only once every loop has thrown. Awaiting
            // it passes the error on instead of waiting for answers that won't come.
            if (crowd.IsCompleted) await crowd; // something has failed
        }

        // Unlike the times that answers take, this says nearly the same on a busy machine. In milliseconds.
        double[] Work() => [Environment.CpuUsage.TotalTime.TotalMilliseconds, servers.Sum(server => server.Work.TotalMilliseconds), PostgresCluster.Work.TotalMilliseconds];
    }

    /// <summary>A new player's first trip, as the game asks for it.</summary>
    static async Task GoFishing(CrowdPlayer player)
    {
        await Begin(player);
        await GoFishing(player, "2", 0);
    }

    /// <summary>All fish at the spot of the running event: each catch writes two boards, the event's and the season's, on which all of them stand.</summary>
    static async Task Compete(CrowdPlayer player, SharedServer operators)
    {
        await Begin(player);
        await operators.SetDeveloper(player.Id, true);
        await player.Ask<BackendResponse<ProgressionSystemResponseDto>>("PlayerMicroService", "ChangeLevel", new { newLevel = LevelOfSeasons, levelXp = 0 });
        var events = await player.Ask<BackendResponse<EventResponse>>("GameWorldMicroService", "GetLiveEvents");
        string[] spot = events.Result!.EventList[0].SpotId.Split('.', '_'); // such as FishingDestination.2_Spot.0
        // The example splits into FishingDestination, 2, Spot and 0, so the destination is at 1
        // and the spot's index at 3.
        await GoFishing(player, spot[1], int.Parse(spot[3], CultureInfo.InvariantCulture));
    }

    static async Task Begin(CrowdPlayer player)
    {
        await player.Join();
        await player.Ask<PlayerDataDto>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
    }

    /// <summary>
    /// Plays one trip until the server says that it has ended. Begin must have run for this player.
    /// </summary>
    static async Task GoFishing(CrowdPlayer player, string destinationId, int spotIndex)
    {
        await player.Hosted<IHostedInventory>().GetItems(null);
        var trip = await Ask<DestinationStatusDto>("CreateGame", new { destinationId, spotIndex, desiredTimeOfDay = (int?)null, desiredWeatherCondition = (int?)null });
        for (bool isOver = false; !isOver;)
        {
            await Ask<DestinationStatusDto>("DoPlayerCast", new { usedConsumable = Array.Empty<string>() });
            // Takes the first fish of the latest status. The status is replaced after each catch,
            // so the next round picks from what the server says is there then.
            string fishId = trip.FindSpot(spotIndex)!.SpawnedFishes[0].FishId;
            var caught = await Ask<FinishFishingResponse>("FinishFishingWithKnownFishes",
                new { fishId, timeSpent = 50, usedConsumable = Array.Empty<string>(), removedFishes = new[] { fishId }, knownFisheFamilies = Array.Empty<int>() });
            (trip, isOver) = (caught.DestinationStatus, caught.TripEnded);
            await player.Hosted<IHostedInventory>().GetBalances(["currency.Soft"]);
        }

        // Throws on an answer that reports failure, so a trip never goes on with a missing result.
        async Task<T> Ask<T>(string route, object arguments)
        {
            var answer = await player.Ask<BackendResponse<T>>("GameWorldMicroService", route, arguments);
            return answer.IsCompletedSuccessfully() ? answer.Result! : throw new BackendException($"{route}: {answer.ExceptionMsg}", answer.StatusCode);
        }
    }
}
