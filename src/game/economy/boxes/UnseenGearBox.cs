using System.Text.Json;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.App;

namespace Kestro.Runtime.Economy;

/// <summary>The gear box that is being opened lies on the device until the player has seen what was in it. There is one at a time.</summary>
public sealed class UnseenGearBox(Store device)
{
    const string Key = "UnseenGearBox";

    /// <summary>Who asks again for the same box, because no answer came, makes the same request.</summary>
    public BoxOpening Begin(long playerId, int slot, string gearBoxId, IReadOnlySet<string> knownItems)
    {
        if (Find(playerId) is { } unanswered && (unanswered.Slot, unanswered.GearBoxId) == (slot, gearBoxId)) return unanswered;
        var box = new BoxOpening { PlayerId = playerId, RequestId = Guid.NewGuid().ToString("N"), Slot = slot, GearBoxId = gearBoxId, KnownItems = [.. knownItems] };
        device.Set(Key, WireJson.Write(box));
        device.Save();
        return box;
    }

    public void Forget()
    {
        device.Delete(Key);
        device.Save();
    }

    /// <summary>Null if there is none, or if it is another player's.</summary>
    public BoxOpening? Find(long playerId)
    {
        if (!device.Has(Key)) return null;
        try
        {
            var box = WireJson.Read<BoxOpening>(device.Get(Key));
            box.WasAskedBefore = true;
            return box.PlayerId == playerId ? box : null;
        }
        catch (JsonException failure)
        {
            Util.DebugLogError($"The gear box that was opened last can't be shown: {failure.Message}");
            Forget();
            return null;
        }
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
}
