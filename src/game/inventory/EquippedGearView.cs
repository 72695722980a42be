using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>What the player has on the rod, in little frames one below the other: <c>new EquippedGearView().Bind(gear => gear.Items = Data.EquippedGear)</c>.</summary>
public sealed class EquippedGearView : Column
{
    const float Side = 60;

    public EquippedGearView() => (Gap, Width, Touchable) = (Theme.Space.S, Side, false);

    /// <summary>Null leaves a place free.</summary>
    public IReadOnlyList<ItemData?> Items
    {
        set => Children =
        [
            .. value.Select(gear => new Panel
            {
                Height = Side, Skin = gear == null ? Theme.Well with { Radius = 14 } : Theme.Of(gear.Rarity).Frame with { Radius = 14 },
                Child = gear == null ? null : new Image(gear.Picture) { Margin = new(5, 4, 5, 9) },
            }),
        ];
    }
}
