using Kestro.Core;

namespace Kestro.Server;

/// <summary>How to run a server.</summary>
public sealed record ServerOptions
{
    /// <summary>Where it keeps everything. The folder belongs to this server while it runs.</summary>
    public required string Folder { get; init; }

    public string CustomerId { get; init; } = BackendWire.LocalCustomer;
    public string RealmId { get; init; } = BackendWire.LocalRealm;

    /// <summary>What time it is, UTC.</summary>
    public Func<DateTime> Time { get; init; } = () => DateTime.UtcNow;

    /// <summary>
    /// For scripts and simulations: draws the same in every run. A server that is played with has none, and all its chance comes from the system's secure
    /// source: nobody can tell the next fish from the last ones.
    /// </summary>
    public int? Seed { get; init; }

    /// <summary>
    /// Who can say who a player is, at most one for each kind of identity. For other kinds a credential is a secret that stays the same and that only its
    /// owner knows.
    /// </summary>
    public IReadOnlyList<IdentityService> SignIns { get; init; } = [];

    /// <summary>Asks the advertisement service what a receipt is good for; null if it has given out no such one. By default there is no service, and nothing counts.</summary>
    public Func<string, AdReceipt?> ReceiptOf { get; init; } = _ => null;

    /// <summary>For a developer's tool that brings its own server: whoever calls has the developer right, for as long as the server runs.</summary>
    public bool IsForDevelopers { get; init; }

    /// <summary>New players begin with the first lessons. For scripts and tests about other things they can count as through them.</summary>
    public bool HasLessons { get; init; } = true;

    /// <summary>How a late answer is kept back.</summary>
    public Func<TimeSpan, Task> Wait { get; init; } = Task.Delay;

    /// <summary>
    /// Requests are answered before the call returns. For scripts, which play much faster than life: the answer then comes
    /// in the same frame in every run, not after however many frames fit into a few milliseconds.
    /// </summary>
    public bool AnswersAtOnce { get; init; }

    /// <summary>Takes what the server has to say about its own failures. Called from any thread.</summary>
    public Action<string> Log { get; init; } = Console.Error.WriteLine;
}
