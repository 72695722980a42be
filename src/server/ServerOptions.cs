using System.Security.Cryptography;
using System.Text;
using Kestro.Core;

namespace Kestro.Server;

/// <summary>How to run a server.</summary>
public sealed class ServerOptions
{
    /// <summary>Where it keeps everything. The folder belongs to this server while it runs.</summary>
    public required string Folder { get; init; }

    public string CustomerId { get; init; } = BackendWire.LocalCustomer;
    public string RealmId { get; init; } = BackendWire.LocalRealm;

    /// <summary>What time it is, UTC.</summary>
    public Func<DateTime> Time { get; init; } = () => DateTime.UtcNow;

    /// <summary>All chance but that of tokens. Only the server uses it.</summary>
    public Random Random { get; init; } = new();

    /// <summary>
    /// Asks a sign-in provider whom a credential belongs to; null if it isn't good. By default a credential is a secret that stays the same
    /// and that only its owner knows.
    /// </summary>
    public Func<AuthThirdParty, string, string?> SubjectOf { get; init; } =
        (_, credential) => credential == "" ? null : Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(credential)));

    /// <summary>Takes what the server has to say about its own failures. Called from any thread.</summary>
    public Action<string> Log { get; init; } = Console.Error.WriteLine;
}
