/*
 * Shows the gear box slots as a row of tiles. GearboxSlotsView keeps its tiles from update to
 * update and hands each one its callbacks and its SlotData. Each GearboxSlot shows or hides its
 * parts by the status of the slot, while its Updated sets the countdown, the falling price and the
 * hopping picture going. Taps come back through OnTap, and a timer that has run out through
 * OnReady.
 */
using Kestro.Core;
using Kestro.Ui;

namespace Kestro.Runtime.Boxes;

public sealed record GearboxSlotsViewData(IReadOnlyList<SlotData> Slots)
{
    /// <summary>A box that was won is on its way.</summary>
    public bool HaveNewGearBox { get; init; }
    /// <summary>Called with the slot and its element, to point at.</summary>
    public Action<int, Element>? OnTap { get; init; }
    /// <summary>A timer has run out.</summary>
    public Action? OnReady { get; init; }
}

/// <summary>The row of gear boxes in the main menu. Four empty places say nothing to a beginner: then it isn't there.</summary>
public sealed class GearboxSlotsView : View<GearboxSlotsViewData>
{
    const float TileWidth = 122;

    readonly Row row = new() { Gap = Theme.Space.S };

    protected override Element Build() => row;

    /// <summary>Fewer than four keep their size, and a new level can bring one more.</summary>
    void AddTiles()
    {
        // A full row shares its width among the tiles, so they grow and have no width of their
        // own. With fewer, each stays 122 wide and the group is centred.
        bool isFull = Data.Slots.Count >= GearBoxSlots.MaxSize;
        row.Align = isFull ? Align.Fill : Align.Center;
        row.Children = [.. Data.Slots.Select(slot => new GearboxSlot { Grow = isFull ? 1 : 0, Width = isFull ? float.NaN : TileWidth, Data = slot })];
    }

    protected override void Updated()
    {
        // New tiles are made only when the number of slots differs, for example when a fourth
        // joins three. Otherwise the same tiles take the new data.
        if (row.Children.Count != Data.Slots.Count) AddTiles();
        foreach (var (tile, slot) in row.Children.OfType<GearboxSlot>().Zip(Data.Slots))
        {
            (tile.OnTap, tile.OnReady) = (Data.OnTap, Data.OnReady);
            tile.Update(slot);
        }
        // The slot that waits for a new box is still reported as empty, so the row must also show
        // on HaveNewGearBox alone.
        Visible = Data.HaveNewGearBox || Data.Slots.Any(slot => slot.SlotStatus != GearboxSlotStatus.Empty);
    }
}

/// <summary>One gear box in its place: how long it takes, and, once it is ready, that it wants to be opened.</summary>
public sealed class GearboxSlot : View<SlotData>
{
    static readonly Skin Invitation = new() { Fill = Theme.Leaf, Border = Theme.GreenButton.Border, Radius = 14 };
    static readonly Skin Strip = new() { Fill = Theme.Night.WithAlpha(165), Radius = 13 };

    readonly CountdownChip countdown = new() { Align = Align.Bottom, Margin = new(0, 0, 0, 9) };
    /// <summary>What it costs not to wait: less from minute to minute.</summary>
    readonly Chip price = new("platinum") { Id = "price", Align = Align.TopRight, Margin = new(0, -7, -5, 0), Height = 26, TextSize = 15, Padding = new(5, 0, 8, 0) };
    /// <summary>
    /// Build assigns it. Updated and Hop use it, so they depend on Build having run.
    /// </summary>
    Image picture = null!;

    public Action<int, Element>? OnTap { get; set; }
    public Action? OnReady { get; set; }

    GearboxSlotStatus Status => Data.SlotStatus;

    protected override Element Build() => new Button(() => OnTap?.Invoke(Data.SlotId, this))
    {
        Id = $"box{Data.SlotId}", Height = 104,
        Children =
        [
            new FreePlace { Margin = new(2, 8, 2, 2) }.Bind(place => place.Visible = Status == GearboxSlotStatus.Empty),
            new Image("treasure-chest-fill", 36) { Tint = Theme.White.WithAlpha(215), Align = Align.Top, Margin = new(0, 26, 0, 0) }
                .Bind(sign => sign.Visible = Status == GearboxSlotStatus.Empty),
            new Label(new Term("MM_EMPTY_BOX"), Theme.OnPicture.Sized(16)) { Align = Align.Bottom, Margin = new(0, 0, 0, 13) }
                .Bind(label => label.Visible = Status == GearboxSlotStatus.Empty),
            picture = new Image { Width = 88, Height = 70, Align = Align.Top, Margin = new(0, 2, 0, 0) }
                .Bind(image => (image.Source, image.Alpha) = (Data.GearboxSprite, Status == GearboxSlotStatus.Locked ? 0.6f : 1)),
            new Label(Theme.OnPicture.Sized(24)) { Term = "MM_BOX_READY", Align = Align.Bottom, Margin = new(0, 0, 0, 7) }
                .Bind(label => label.Visible = Status == GearboxSlotStatus.Ready),
            Waiting(),
            countdown.Bind(chip => chip.Visible = Status == GearboxSlotStatus.Opening),
            price.Bind(chip => chip.Visible = Status == GearboxSlotStatus.Opening),
            new Badge("!") { Align = Align.TopRight, Margin = new(0, -7, -5, 0) }.Bind(badge => badge.Visible = Status == GearboxSlotStatus.Ready),
        ],
    }.Bind(tile =>
    {
        // An empty slot carries no rarity of a box, so it gets no frame.
        tile.Skin = Status == GearboxSlotStatus.Empty ? null : Theme.Of(Data.Rarity).Frame;
        tile.Identity = (int)(Status switch
        {
            GearboxSlotStatus.Locked => UIElementIdentity.GearBoxLocked,
            GearboxSlotStatus.Available => UIElementIdentity.GearBoxAvailable,
            GearboxSlotStatus.Opening => UIElementIdentity.GearBoxOpening,
            GearboxSlotStatus.Ready => UIElementIdentity.GearBoxReady,
            _ => UIElementIdentity.None,
        });
    });

    /// <summary>An invitation, or the time that it will take once another one is open.</summary>
    Panel Waiting() => new Panel
    {
        Height = 28, Align = Align.Bottom, Margin = new(0, 0, 0, 9), Padding = new(9, 0),
        Child = new Row
        {
            Gap = 4, AlignItems = Align.Center,
            Children =
            [
                new Image("timer-fill", 18)
                    .Bind(sign => (sign.Icon, sign.Tint) = Status == GearboxSlotStatus.Locked ? ("lock-key-fill", Theme.Amber) : ("timer-fill", Theme.White)),
                new Label(Theme.Strong.OnDark.Sized(15))
                    .Bind(label => label.Term = Status == GearboxSlotStatus.Available ? "GBV_TAP_TO_UNLOCK" : CountdownChip.Format(Data.RemainingTime)),
            ],
        },
    }.Bind(strip =>
    {
        // The strip, the countdown and the ready label sit at the same bottom edge. Their statuses
        // exclude one another, so only one of them shows at a time.
        strip.Visible = Status is GearboxSlotStatus.Locked or GearboxSlotStatus.Available;
        strip.Skin = Status == GearboxSlotStatus.Available ? Invitation : Strip;
    });

    protected override void Updated()
    {
        // A tile outlives the status of its slot, so the callback is cleared for all but an
        // opening box. The lambda reads OnReady when the time is up, and so calls the one set
        // last.
        countdown.OnEnd = Status == GearboxSlotStatus.Opening ? () => OnReady?.Invoke() : null;
        if (Status == GearboxSlotStatus.Opening)
        {
            countdown.SecondsLeft = Data.RemainingTime;
            // The price falls with the countdown, without new slot data. The time left is rounded
            // up first, so 59.2 counts as 60.
            price.CountDown(Data.RemainingTime, left => price.Text = $"{GearBoxDto.PriceOf(Math.Ceiling(left), Data.PricePerMinute)}");
        }
        // The motion runs evenly from 0 to 1 in 1.6 seconds, since Hop shapes the curve itself,
        // and repeats until the status changes.
        if (Status == GearboxSlotStatus.Ready) picture.Animate("hop", 1.6f, Hop, Theme.Ease.Linear).Repeat();
        else
        {
            picture.StopMotion("hop");
            // Stopping can catch the picture in mid-air. At 0 the hop is zero, which puts offset
            // and rotation back.
            Hop(0);
        }
    }

    /// <summary>Something in there wants out: two short hops, then a rest.</summary>
    void Hop(float t)
    {
        // Each hop takes a fifth of the cycle, and the absolute sine keeps both upward. At t = 0.1
        // the hop is 1: the picture is 9 up and turned by 5. At t = 0.3 it is 0.5: 4.5 up and
        // turned by 2.5 the other way. From 0.4 on it rests.
        float hop = t < 0.4f ? MathF.Abs(MathF.Sin(t / 0.2f * MathF.PI)) * (t < 0.2f ? 1 : 0.5f) : 0;
        (picture.Offset, picture.Rotation) = (new(0, -9 * hop), 5 * hop * (t < 0.2f ? 1 : -1));
    }
}
