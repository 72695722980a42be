using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Services;
using Kestro.Ui;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Shop;

/// <summary>
/// Puts the best piece of a bundle on a stage, where a finger can turn it: gear by itself, something to wear on the player's own angler.
/// <code>new OfferPoster { Star = await stars.Make(product), ... }</code>
/// </summary>
public sealed class OfferStars(GameLoop game, ILiveOpsContentService contents, InventoryAdapter inventories, IIconMapProxy icons, Wardrobe wardrobe, SessionData session)
{
    /// <summary>Null if there is nothing in it to be seen from all sides. It ends with the view that shows it.</summary>
    public async Task<OfferStar?> Make(StoreProduct product)
    {
        var things = new List<ItemContent>();
        foreach (var reward in product.ToRewardDto().GetRewardItems())
            if (reward is not (XPRewardData or CurrencyRewardData) && await contents.GetContent(reward.ContentPath) is { } item) things.Add(item);
        if (things.OfType<CostumeSkinContent>().MaxBy(look => look.Rarity) is { } best) return new(Dress(best), best.Id, icons.GetItemRarity(best.Rarity));
        // A rod says more than a reel, and a line says nothing.
        foreach (var gear in things.OrderByDescending(item => item.Rarity).ThenByDescending(item => item is RodContent).ThenByDescending(item => item is ReelContent))
            if (gear is RodContent or ReelContent or LureContent && await inventories.GetGear([(gear, 1)]) is [var piece])
                return new(Hold(piece), gear.Id, icons.GetItemRarity(gear.Rarity));
        return null;
    }

    (Element, IDisposable) Hold(GearBase piece)
    {
        var viewer = game.Scenes.Lasting.Add(new GearModelViewer());
        viewer.Show(piece);
        var model = new InventoryModelView(viewer);
        model.Show(null);
        return (model, viewer);
    }

    (Element, IDisposable) Dress(CostumeSkinContent look)
    {
        var angler = game.Scenes.Lasting.Add(new AvatarViewer(wardrobe));
        angler.Show(session.PlayerData.AvatarCustomization);
        angler.TryOn(look.CosmeticType, look.Id);
        bool isHead = look.CosmeticType == CosmeticType.HeadSkin;
        if (isHead) angler.ShowHead();
        return (new AvatarStage(angler, podium: isHead ? 0 : 190), angler);
    }
}

/// <summary>The piece with its name below.</summary>
public sealed class OfferStar : Panel
{
    readonly IDisposable viewer;

    public OfferStar((Element Model, IDisposable Viewer) piece, Term name, Rarity rarity)
    {
        viewer = piece.Viewer;
        piece.Model.Margin = new(0, 46, 0, 52);
        var look = Theme.Of(rarity);
        Skin = new Skin { Fill = rarity == Rarity.Common ? Theme.Wave : look.Frame.Fill };
        Children =
        [
            new Rays(() => piece.Model) { Reach = 420, Alpha = 0.3f, Color = Theme.White },
            piece.Model,
            new Column
            {
                Align = Align.Bottom, Margin = new(0, 0, 0, 10), AlignItems = Align.Center, Touchable = false,
                Children = [new Label(name, Theme.OnPicture.Sized(28)) { Id = "star" }, new Label(look.Name, Theme.OnPicture.Sized(17)) { Color = Theme.Amber }],
            },
        ];
    }

    protected override void Detached()
    {
        base.Detached();
        viewer.Dispose();
    }
}
