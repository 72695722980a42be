namespace Kestro.Core;

/// <summary>What an advertisement service says of a receipt that it has given out: this player has watched a video to its end.</summary>
/// <param name="Id">another one for each video</param>
/// <param name="PlacementId">where it was offered, as the service names it: <see cref="AdsPlacement.PlacementId"/></param>
public sealed record AdReceipt(string Id, string PlacementId, long PlayerId);
