using Kestro.Core;

namespace Kestro.Server.Requests;

/// <summary>
/// What is to go wrong with the next requests, for tests and developer tools. Each order holds for a number of requests,
/// of one route ("DoPlayerCast") or of any, and a request takes the first order that fits it. Usable from any thread.
/// </summary>
public sealed class Faults
{
    readonly List<Fault> orders = [];
    readonly HashSet<string> seen = [];

    /// <summary>The routes that were asked since the last look, to choose from.</summary>
    public string[] TakeSeen()
    {
        lock (orders)
        {
            string[] routes = [.. seen];
            seen.Clear();
            return routes;
        }
    }

    /// <summary>Refuses with a status, without doing anything.</summary>
    public void Refuse(ResponseStatusType status, int requests = 1, string? route = null) =>
        Add(new() { Kind = FaultKind.Refuse, Status = status }, requests, route);

    /// <summary>The request never arrives: the caller sees a lost connection.</summary>
    public void Fail(int requests = 1, string? route = null) => Add(new() { Kind = FaultKind.Fail }, requests, route);

    /// <summary>The request is carried out, but its answer never arrives: the caller sees a lost connection.</summary>
    public void LoseAnswer(int requests = 1, string? route = null) => Add(new() { Kind = FaultKind.LoseAnswer }, requests, route);

    /// <summary>The request is carried out at once and answered late.</summary>
    public void Delay(TimeSpan time, int requests = 1, string? route = null) => Add(new() { Kind = FaultKind.Delay, Time = time }, requests, route);

    public void Clear()
    {
        lock (orders) orders.Clear();
    }

    internal Fault? Take(string route)
    {
        lock (orders)
        {
            seen.Add(route);
            var order = orders.Find(o => o.Route == null || o.Route == route);
            if (order != null && --order.Requests <= 0) orders.Remove(order);
            return order;
        }
    }

    void Add(Fault order, int requests, string? route)
    {
        if (requests <= 0) return;
        order.Requests = requests;
        order.Route = route;
        lock (orders) orders.Add(order);
    }
}

enum FaultKind { Refuse, Fail, LoseAnswer, Delay }

sealed class Fault
{
    public FaultKind Kind;
    public ResponseStatusType Status;
    public TimeSpan Time;
    public int Requests;
    public string? Route;
}
