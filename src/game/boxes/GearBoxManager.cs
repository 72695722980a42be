using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Boxes;

/// <summary>Knows the player's gear boxes as screens show them, and the latest one that was won until the main menu has put it into its slot.</summary>
public sealed class GearBoxManager(
    ILiveOpsContentService contents, IIconMapProxy icons, IGameRemoteData numbers, SessionData session, ZKServerTime time, Artwork art, IEventSystem events,
        FtueGeneralModule tutorial)
    : IBegins
{
    void IBegins.Begin() => events.AddListener(EventType.Gameplay_OnReceiveGearbox, news => NewGearBoxAvailable = news.GetParam<GearboxWonDto>(0));

    public GearboxWonDto? NewGearBoxAvailable { get; private set; }
    public bool HaveNewGearBox => NewGearBoxAvailable != null;

    public void ForgetNewGearBox() => NewGearBoxAvailable = null;

    /// <summary>The platinum with which the player can open boxes at once.</summary>
    public int Balance => session.PlayerData.Inventory.Currencies.GetValueOrDefault(KestroCurrency.Hard);

    /// <summary>All slots. The one that waits for the new box is still empty.</summary>
    public IReadOnlyList<SlotData> Slots =>
        [.. session.PlayerData.GearBoxSlots.Slots.Select((_, slot) => HaveNewGearBox && NewGearBoxAvailable!.SlotIndex == slot ? new(slot) : GetSlot(slot))];

    /// <summary>Odette shows how a box is opened.</summary>
    public bool IsLesson => !tutorial.Time_Gear_BoxSectionComplete;

    /// <summary>The slot whose timer runs only here, and since when. The server hasn't heard of it, so whatever it says of the player leaves that out.</summary>
    (int Slot, long Since)? untold;

    /// <summary>Starts a timer without the server: the first box is opened at once, as a lesson.</summary>
    public void StartHere(int slot) => untold = (slot, (long)time.ServerTimeInSeconds);

    /// <summary>True once if the server has yet to hear of that slot's timer.</summary>
    public bool MustTell(int slot)
    {
        if (untold?.Slot != slot) return false;
        untold = null;
        return true;
    }

    public SlotData GetSlot(int slot)
    {
        double now = time.ServerTimeInSeconds;
        var slots = session.PlayerData.GearBoxSlots;
        if (untold is { } here && slots.Slots[here.Slot] is { GearBoxId.Length: > 0, TimerStartedAt: < 1 } waiting) waiting.TimerStartedAt = here.Since;
        slots.Mend(now);
        var status = slots.GetSlotStatus(slot, now);
        if (status == GearboxSlotStatus.Empty) return new(slot);
        var box = slots.Slots[slot];
        var content = LoadContent(box.GearBoxId!);
        var sold = untold?.Slot == slot ? new GearBoxDto { Duration = box.Duration } : box; // the server asks for what it knows
        double perMinute = numbers.GlobalConfigsDto.GearBoxSystem.PriceToOpenGearBoxHC;
        int price = sold.PriceToOpen(perMinute, now);
        return new(slot, status)
        {
            GearBoxId = content.Id, Rarity = icons.GetItemRarity(content.Rarity), GearboxSprite = LoadGearSprite(content),
            Duration = box.Duration, RemainingTime = box.GetRemainingTime(now), PriceToOpen = price, PricePerMinute = perMinute,
            MissingCurrency = Math.Max(0, price - Balance),
            TotalItems = content.FindAmountGiven(GearBoxRewardGroup.Items), TotalConsumables = content.FindAmountGiven(GearBoxRewardGroup.Consumables),
            TotalCoins = content.SoftCurrencyPrize, TotalTickets = content.TicketPrize,
        };
    }

    /// <summary>All boxes are read at the start. One that isn't known looks like a plain one: it can be opened all the same.</summary>
    /// <param name="gearBoxId">whole: "ID_Gearbox_TackleBox"</param>
    public GearBoxContent LoadContent(string gearBoxId) =>
        contents.Known.Find<GearBoxContent>(ContentIdFinder.GearBox(gearBoxId)) ?? new() { Id = gearBoxId, ArtId = 1 };

    public SkiaSharp.SKImage LoadGearSprite(GearBoxContent box) => art.Picture($"angler/thumbs/chests/{box.ArtId}");
}
