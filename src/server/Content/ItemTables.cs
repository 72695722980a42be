/*
 * Reads consumables, looks and gear boxes, and holds the generic method that also starts every
 * rod, reel and line. That method creates the item, notes the terms and picture it needs, and adds
 * it to the catalogue; the caller then fills in the fields of its kind and offers it to the shop.
 * Boxes come last, since a pool may ask the shop for everything of a kind and rarity, and goods
 * that were sold later would be missing from it.
 */
using System.Globalization;
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>Consumables, looks and gear boxes, and what all items have in common.</summary>
static class ItemTables
{
    /// <summary>Puts an item into the catalogue. It needs a name, a sentence and a picture.</summary>
    /// <param name="picture">Its file among the assets, with {0} for the art number.</param>
    public static T Read<T>(Draft draft, Table.Row row, string type, string picture) where T : ItemContent, new()
    {
        string id = row.Need("Id");
        var item = new T { Id = id, Name = id, ArtId = row.Whole("Art"), Rarity = row.One<Rarity>("Rarity") };
        // The prefix in the id must lead to the same content id as the table's type, because other
        // tables find items through Items.ContentId alone.
        if (Items.ContentId(id) != $"items.{type}.{id}") row.Wrong($"'{id}' isn't the id of a {type}: it should read like ID_{type}_Name");
        draft.Say(row, id);
        draft.Say(row, id + "_Descr");
        draft.Show(row, string.Format(picture, item.ArtId));
        // The item comes back even if its id is taken and it was left out of the catalogue, so
        // callers can carry on and further mistakes in the row are found too.
        return draft.Add(row, $"items.{type}.{id}", item);
    }

    public static void Read(Draft draft, Shop shop)
    {
        foreach (var row in draft.Rows("consumables.csv"))
        {
            var consumable = Read<ConsumableContent>(draft, row, "Consumable", "helpers/{0}.png");
            consumable.Type = row.One<ConsumableType>("Type");
            consumable.Usage = row.One<ConsumableUsage>("Usage");
            consumable.Tier = row.Whole("Tier");
            consumable.Value = row.Whole("Value");
            draft.Show(row, $"angler/models/helpers/{consumable.ArtId}.glb");
            shop.Sell(row, StoreType.ConsumableStore, consumable);
        }
        foreach (var row in draft.Rows("looks.csv"))
        {
            var type = row.One<CosmeticType>("Type");
            // The type decides the record's class and the prefix that its id must have. Heads and
            // all remaining types share CostumeSkin and differ only in the picture's folder. The
            // paths for bodies and skins have no {0}, so the art number doesn't change them.
            CosmeticContent look = type switch
            {
                CosmeticType.BodyType => Read<BodyTypeContent>(draft, row, "BodyType", "angler/models/bodies/1.glb"),
                CosmeticType.Ethnicity => Read<RaceSkinContent>(draft, row, "RaceSkin", "angler/models/bodies/1.glb"),
                CosmeticType.HeadSkin => Read<CostumeSkinContent>(draft, row, "CostumeSkin", "angler/thumbs/heads/{0}.png"),
                _ => Read<CostumeSkinContent>(draft, row, "CostumeSkin", "angler/thumbs/outfits/{0}.png"),
            };
            look.CosmeticType = type;
            shop.Sell(row, StoreType.CosmeticStore, look);
        }
        ReadBoxes(draft, shop);
    }

    static void ReadBoxes(Draft draft, Shop shop)
    {
        var boxes = new Dictionary<string, GearBoxContent>();
        foreach (var row in draft.Rows("boxes.csv"))
        {
            var box = Read<GearBoxContent>(draft, row, "GearBox", "angler/thumbs/chests/{0}.png");
            // Replaces the id that the shared method set as the name. The terms noted there still
            // go by the id.
            box.Name = row.Need("Kind");
            box.Type = row.One<GearBoxType>("Type");
            box.TimeBasedType = row.One<GearBoxTimeBasedType>("Opens");
            box.SoftCurrencyPrize = row.Amount("GivesCoins");
            box.TicketPrize = row.Amount("GivesTickets");
            boxes[box.Id] = box;
            shop.Sell(row, StoreType.GearboxStore, box);
        }
        foreach (var row in draft.Rows("box-pools.csv"))
        {
            // Each row adds one group to its box, so a box with three groups takes three rows,
            // kept in the order of the file.
            if (!boxes.TryGetValue(row.Need("Box"), out var box)) row.Wrong($"there is no box '{row.Text("Box")}'");
            else
                box.Rewards.Add(new GearBoxGroupRewardData
                {
                    Group = row.One<GearBoxRewardGroup>("Group"), AmountToDraw = row.Whole("Draws"), Pool = Pool(draft, shop, row),
                });
        }
        // This can only be told after all pools are read.
        foreach (var box in boxes.Values.Where(b => b.Rewards.Count == 0)) draft.Mistakes.Add("boxes.csv", $"'{box.Id}' has no pool in box-pools.csv");
    }

    /// <summary>
    /// "Rod.Common 10 ID_Lure_KoiSpoon 5": items, or all of a kind and rarity that are on sale, with the weight that each of them has in the draw.
    /// It becomes the text that the game reads: "[(id,weight):(id,weight)]".
    /// </summary>
    static string Pool(Draft draft, Shop shop, Table.Row row)
    {
        var entries = new List<string>();
        foreach (var (name, weight) in row.Pairs("Pool"))
        {
            string[] ids = [name];
            // A name of exactly two parts around a dot is a kind and a rarity, looked up in the
            // shop at once. Any other is taken as an item's id, and whether it exists is checked
            // with the draft's references.
            if (name.Split('.') is [var kind, var rarity]) ids = [.. shop.OfKind(kind, row.One<Rarity>("Pool", rarity)).Select(item => item.Id)];
            else draft.Refer(row, Items.ContentId(name));
            if (ids.Length == 0) row.Wrong($"no item is a '{name}'");
            // Each item gets the full weight, not a part of it: if Rod.Common 10 finds two rods,
            // together they weigh 20. The invariant culture keeps a decimal comma from being
            // mistaken for the comma between id and weight.
            entries.AddRange(ids.Select(id => string.Create(CultureInfo.InvariantCulture, $"({id},{weight})")));
        }
        if (entries.Count == 0) row.Wrong("the pool is empty");
        return $"[{string.Join(':', entries)}]";
    }
}
