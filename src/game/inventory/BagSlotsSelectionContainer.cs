using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <param name="Item">null for a free place</param>
public sealed record BagSlot(ItemData? Item, bool IsLocked = false, bool IsSelected = false);

/// <summary>The places of the bag: what lies in them comes along on every cast.</summary>
public sealed class BagSlotsSelectionContainer : Row
{
    static readonly Skin Free = Theme.Track with { Radius = 16 }, Strip = new() { Fill = Theme.Night.WithAlpha(130), Radius = 9 };

    public BagSlotsSelectionContainer() => (Gap, Height, AlignItems) = (Theme.Space.S, 74, Align.Fill);

    /// <summary>Null where nothing can be packed: then free places don't invite to it.</summary>
    public Action<int>? OnSlot { get; set; }
    /// <summary>Each place says what it is, where nothing else does.</summary>
    public bool HasWords { get; init; }

    public IReadOnlyList<BagSlot> Slots { set => Children = [.. value.Select((slot, index) => slot.IsLocked ? Locked() : Open(index, slot))]; }

    Panel Locked() => new()
    {
        Grow = 1, Skin = Free, Alpha = 0.7f,
        Children = [new Image("lock-key-fill", 26) { Tint = Theme.Mist.WithAlpha(150), Align = Align.Center, Margin = Above }, Word("IUV_LOCKED", Theme.Mist)],
    };

    Button Open(int index, BagSlot slot)
    {
        var frame = slot.Item == null ? Free : Theme.Of(slot.Item.Rarity).Frame with { Radius = 16 };
        return new(() => OnSlot?.Invoke(index))
        {
            Id = $"slot{index}", Grow = 1, Skin = slot.IsSelected ? frame with { Border = Theme.White, BorderWidth = 5 } : frame,
            Children = slot.Item == null
                ? [new Image(OnSlot != null ? "plus-bold" : "backpack-fill", 28) { Tint = Theme.Mist.WithAlpha((byte)(OnSlot != null ? 255 : 90)), Align = Align.Center }]
                : [new Image(slot.Item.Picture) { Margin = HasWords ? new(6, 3, 6, 22) : new(6, 5, 6, 10) }, Word("IUV_IN_USE", Theme.White)],
        };
    }

    Edges Above => HasWords ? new(0, 0, 0, 16) : default;

    Panel? Word(Term word, SkiaSharp.SKColor color) => !HasWords ? null : new()
    {
        Align = Align.BottomBar, Height = 20, Margin = new(3, 0, 3, 4), Skin = Strip, Child = new Label(word, Theme.Tiny with { Color = color }) { Align = Align.Center },
    };
}
