using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Boxes;

/// <summary>The gear box that is being opened, until the player has seen what was in it. There is one at a time.</summary>
public sealed class UnseenGearBox(Store device)
{
    readonly Pending<BoxOpening> box = new(device, "UnseenGearBox");

    /// <summary>Who asks again for the same box, because no answer came, makes the same request.</summary>
    public BoxOpening Begin(long playerId, int slot, string gearBoxId, IReadOnlySet<string> knownItems)
    {
        if (Find(playerId) is { } unanswered && (unanswered.Slot, unanswered.GearBoxId) == (slot, gearBoxId)) return unanswered;
        return box.Value = new() { PlayerId = playerId, RequestId = Guid.NewGuid().ToString("N"), Slot = slot, GearBoxId = gearBoxId, KnownItems = [.. knownItems] };
    }

    public void Forget() => box.Value = null;

    /// <summary>What is known of it now stays known after a power cut.</summary>
    public void Keep(BoxOpening opening) => box.Value = opening;

    /// <summary>Null if there is none, or if it is another player's.</summary>
    public BoxOpening? Find(long playerId)
    {
        if (box.Value is not { } found || found.PlayerId != playerId) return null;
        found.WasAskedBefore = true;
        return found;
    }
}

/// <summary>The request for a box's content, and what the player owned before.</summary>
public sealed class BoxOpening
{
    public long PlayerId;
    public string RequestId = "";
    public int Slot;
    public string GearBoxId = "";
    public HashSet<string> KnownItems = [];
    public bool WasAskedBefore { get; set; }

    /// <summary>What opening it costs, and how long it has lain there. Everyone hears of it when the server has answered, once.</summary>
    public int Price, SecondsWaited;
    public bool IsTold;
}
