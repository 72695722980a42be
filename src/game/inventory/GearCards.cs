using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>How a piece of gear looks on a card: its picture, name, level and rarity. Equal pieces look alike, and share the card's id.</summary>
public sealed class GearCards(Artwork art, ILocalizationService texts, IIconMapProxy icons)
{
    public ItemData Of(GearBase gear) =>
        new($"{gear.Id}-{gear.Level}", texts.GetTranslation(gear.Name), gear.Level, icons.GetItemRarity(gear.Rarity)) { Picture = art.Gear(gear) };
}
