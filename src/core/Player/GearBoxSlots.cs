namespace Kestro.Core;

public enum GearboxSlotStatus
{
    Empty = 0,

    /// <summary>Holds a box that has to wait for another's timer.</summary>
    Locked = 1,

    /// <summary>Holds a box whose timer can be started.</summary>
    Available = 2,
    Opening = 3,
    Ready = 4,
}

/// <summary>A timed gear box in its slot, or a free slot.</summary>
public sealed class GearBoxDto
{
    /// <summary>Empty: the slot is free.</summary>
    public string? GearBoxId = "";
    public Rarity Rarity;

    /// <summary>Seconds that the timer needs.</summary>
    public int Duration;

    /// <summary>Unix seconds; below 1 it hasn't been started.</summary>
    public long TimerStartedAt;

    /// <summary>Whole seconds since the timer was started; 0 if it wasn't.</summary>
    public long GetTimeHasPassed(double currentTime) => TimerStartedAt < 1 ? 0 : (long)currentTime - TimerStartedAt;

    public long GetRemainingTime(double currentTime) => Math.Max(0, Duration - GetTimeHasPassed(currentTime));

    /// <summary>The price of opening it now, at a price for each minute begun.</summary>
    public int PriceToOpen(double factor, double currentTime) => PriceOf(GetRemainingTime(currentTime), factor);

    public static int PriceOf(double seconds, double factor) => (int)Math.Ceiling(factor * Math.Ceiling(seconds / 60));
}

/// <summary>The slots in which won gear boxes wait. Only one timer runs at a time. Times are the server's, in Unix seconds.</summary>
public sealed class GearBoxSlots
{
    public const int MaxSize = 4;

    public List<GearBoxDto> Slots = [];

    public GearBoxSlots CreateDefaultSlots()
    {
        for (int i = 0; i < MaxSize; i++) Slots.Add(new());
        return this;
    }

    /// <summary>A timer that was started in the future was started now.</summary>
    public void Mend(double currentTime)
    {
        foreach (var slot in Slots) Waits.Since(ref slot.TimerStartedAt, (long)currentTime);
    }

    /// <summary>The first free slot; -1 if there is none.</summary>
    public int GetFreeSlot() => Slots.FindIndex(slot => slot.GearBoxId == "");

    public int GetFreeSlotCount() => Slots.Count(slot => slot.GearBoxId == "");

    /// <summary>Copies a box into a slot; nothing if there is no such slot.</summary>
    public void UpdateSlot(GearBoxDto newState, int index)
    {
        if (!Exists(index)) return;
        Slots[index] = new()
        {
            GearBoxId = newState.GearBoxId,
            Rarity = newState.Rarity,
            Duration = newState.Duration,
            TimerStartedAt = newState.TimerStartedAt,
        };
    }

    /// <summary>Starts a slot's timer. Refused while another one runs, and when it has been started already.</summary>
    public void StartSlotTimer(int index, double currentTime)
    {
        if (!Exists(index)) return;
        if (CheckIfExistsOtherStarted(index, currentTime))
            throw new BackendException("There is another gearbox running.", ResponseStatusType.Another_Gearbox_Running);
        if (Slots[index].TimerStartedAt != 0) throw new BackendException("Slot already started", ResponseStatusType.Invalid_Operation);
        Slots[index].TimerStartedAt = (long)currentTime;
    }

    /// <summary>Whether the timer of another slot runs. One that has come to its end doesn't.</summary>
    public bool CheckIfExistsOtherStarted(int index, double currentTime) =>
        Slots.Index().Any(other => other.Index != index && other.Item.TimerStartedAt >= 1 && !CanOpenSlot(other.Index, currentTime));

    public void ReduceDuration(int index, int timeToReduce)
    {
        if (Exists(index)) Slots[index].Duration = Math.Max(0, Slots[index].Duration - timeToReduce);
    }

    public bool CanOpenSlot(int index, double currentTime) =>
        Exists(index) && Slots[index].TimerStartedAt > 0 && Slots[index].GetTimeHasPassed(currentTime) >= Slots[index].Duration;

    public void ClearSlot(int index) => Slots[index] = new();

    public GearboxSlotStatus GetSlotStatus(int slotIndex, double currentTime)
    {
        if (!Exists(slotIndex) || Slots[slotIndex].GearBoxId == "") return GearboxSlotStatus.Empty;
        if (Slots[slotIndex].TimerStartedAt >= 1) return CanOpenSlot(slotIndex, currentTime) ? GearboxSlotStatus.Ready : GearboxSlotStatus.Opening;
        return CheckIfExistsOtherStarted(slotIndex, currentTime) ? GearboxSlotStatus.Locked : GearboxSlotStatus.Available;
    }

    bool Exists(int index) => index >= 0 && index < Slots.Count;
}

/// <summary>A gear box that was won, and the slot it went to.</summary>
public sealed class GearboxWonDto
{
    public GearBoxDto? GearBox;

    /// <summary>-1: no slot was free.</summary>
    public int SlotIndex;

    public bool NoFreeSlotsAvailable => SlotIndex == -1;

    /// <summary>A record whose box has no id is no box: it equals null.</summary>
    public static bool operator ==(GearboxWonDto? left, GearboxWonDto? right) =>
        ReferenceEquals(left, right) || (right is null && string.IsNullOrEmpty(left?.GearBox?.GearBoxId));

    public static bool operator !=(GearboxWonDto? left, GearboxWonDto? right) => !(left == right);

    public override bool Equals(object? other) => ReferenceEquals(this, other);

    public override int GetHashCode() => base.GetHashCode();
}
