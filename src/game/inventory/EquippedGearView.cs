using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>What the player has on the rod, in four little frames: <c>new EquippedGearView().Bind(row => row.Gears = Data.EquippedGears)</c>.</summary>
public sealed class EquippedGearView : Row
{
    const float Side = 60;

    public EquippedGearView() => (Gap, Height) = (Theme.Space.S, Side);

    /// <summary>Null leaves a place free.</summary>
    public IReadOnlyList<GearViewData?> Gears
    {
        set => Children =
        [
            .. value.Select(gear => new Panel
            {
                Width = Side, Skin = gear == null ? Theme.Well with { Radius = 14 } : Theme.Of((Rarity)Math.Max(0, (int)gear.Rarity)).Frame with { Radius = 14 },
                Child = gear == null ? null : new Image(gear.Icon) { Margin = new(5, 4, 5, 9) },
            }),
        ];
    }
}
