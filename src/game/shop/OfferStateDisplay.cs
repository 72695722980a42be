using Kestro.Runtime.Inventory;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>
/// What one thing of an offer is and can do, on a dark card: <c>display.ConfigState(facts.GetData(gear))</c>, with the facts of
/// <see cref="InventoryGearInfoViewController"/>. Empty until then.
/// </summary>
public sealed class OfferStateDisplay : Panel
{
    public OfferStateDisplay() => (Skin, Padding) = (Theme.Feature, new(16, 12));

    /// <summary>Gear, compared with what the player uses, or a helper.</summary>
    public void ConfigState(InventoryGearInfoViewData item)
    {
        if (Child is InventoryGearInfoView shown) shown.Update(item);
        else Child = new InventoryGearInfoView { OnDark = true, Data = item };
    }

    /// <summary>Money and other things without a rarity.</summary>
    public void ConfigState(Term rewardName, Term description) => ConfigState(new(rewardName, Rarity.Common) { HasRarity = false, Text = description });

    /// <summary>Something to wear.</summary>
    /// <param name="id">as in the catalogue: "ID_HeadSkin_2"</param>
    public void ConfigState(string id, Rarity rarity) => ConfigState(new(id, rarity) { Text = $"{id}_Descr" });

    /// <summary>Shows nothing again.</summary>
    public void Reset() => Child = null;
}
