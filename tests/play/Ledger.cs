namespace Kestro.Play;

/// <summary>Writes down which request has earned or cost what, as the server's own balances tell it.</summary>
sealed class Ledger(Backstage backstage)
{
    static readonly string[] Currencies = ["soft", "hard", "tickets"];

    readonly SortedDictionary<string, (long[] Earned, long[] Paid)> entries = [];
    long[] start = [], now = [];
    long level;

    /// <summary>Asked after every frame: only when a request has come in there is something to write.</summary>
    public void Look()
    {
        string[] routes = backstage.Server.Faults.TakeSeen();
        if (routes.Length == 0 && now.Length > 0) return;
        long[] before = now;
        now = backstage.Balances();
        long known = level;
        level = backstage.Number("level");
        if (before.Length == 0) start = before = now;
        else if (level > known)
        {
            // Any request can teach enough for it, and the game counts it for itself.
            long[] gift = backstage.GiftsOfLevels(known, level);
            Write("a new level", gift);
            before = [.. before.Zip(gift, (amount, given) => amount + given)];
        }
        if (now.SequenceEqual(before)) return;
        string reason = string.Join(" + ", routes.Where(route => !route.StartsWith("Get", StringComparison.Ordinal)).Order());
        if (reason == "")
            throw new ScriptException($"{string.Join(" + ", routes)} only reads, and the purse has changed from {string.Join(", ", before)} to {string.Join(", ", now)}");
        Write(reason, [.. now.Zip(before, (end, begin) => end - begin)]);
    }

    void Write(string reason, long[] moved)
    {
        if (!entries.TryGetValue(reason, out var entry)) entries[reason] = entry = (new long[moved.Length], new long[moved.Length]);
        for (int i = 0; i < moved.Length; i++) (moved[i] > 0 ? entry.Earned : entry.Paid)[i] += moved[i];
    }

    /// <summary>Prints what came and went.</summary>
    public void Print()
    {
        Console.WriteLine($"{"",-52}{string.Concat(Currencies.Select(name => $"{name,10}"))}");
        Row("at the beginning", start);
        foreach (var (reason, (earned, paid)) in entries)
        {
            if (earned.Any(amount => amount != 0)) Row(reason, earned);
            if (paid.Any(amount => amount != 0)) Row(reason, paid);
        }
        Row("in the purse", now);
    }

    /// <summary>Holds what the game has counted against the purse: together with what these requests have moved, it is all that has happened to it.</summary>
    public void Explain(long[] counted, string[] uncounted)
    {
        long[] moved = [.. now.Zip(start, (end, begin) => end - begin)], left = [.. moved.Zip(counted, (all, part) => all - part)];
        foreach (var (reason, (earned, paid)) in entries.Where(entry => uncounted.Any(entry.Key.Contains)))
            for (int i = 0; i < left.Length; i++) left[i] -= earned[i] + paid[i];
        Row("counted", counted);
        Row("unexplained", left);
        if (left.Any(amount => amount != 0)) throw new ScriptException("not everything was counted");
    }

    static void Row(string what, long[] amounts) => Console.WriteLine($"{what,-52}{string.Concat(amounts.Select(amount => $"{(amount == 0 ? "" : $"{amount:N0}"),10}"))}");
}
