using Kestro.Core;

namespace Kestro.Backend.Protocol;

/// <summary>Where the backend is, and which of its games this is.</summary>
public sealed record BackendSettings(Uri Address)
{
    public string CustomerId { get; init; } = BackendWire.LocalCustomer;
    public string RealmId { get; init; } = BackendWire.LocalRealm;

    /// <summary>How long an answer may take before it counts as lost.</summary>
    public TimeSpan Patience { get; init; } = TimeSpan.FromSeconds(20);
}
