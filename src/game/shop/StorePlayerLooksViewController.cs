/*
 * Adds a figure to the store's shelf of outfits and head skins, so that what is chosen is seen
 * worn. MakeShop puts the viewer and its stage into the shop's view, and the base class then calls
 * Show whenever an item is looked at. A finished purchase goes through OnBought to be put on.
 * Leave drops the viewer, which Show takes as its sign to do nothing.
 */
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Profile;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>Hats and clothes. The player's angler stands beside them and wears what is chosen.</summary>
public sealed class StorePlayerLooksViewController(
    StoreShelfServices services, Wardrobe wardrobe, SessionData session, NewClothes clothes, HomeWay way, Lazy<CustomizationStateController> mirror)
    : StoreShelfController(services, StoreType.CosmeticStore, (StoreProductType.OutfitSkin, new("outfit", "STR_LOOKS_OUTFIT_TITLE")),
        (StoreProductType.HeadSkin, new("head", "STR_LOOKS_HEAD_TITLE")))
{
    AvatarViewer? angler;
    AvatarStage? stage;

    protected override ProductShop MakeShop()
    {
        angler = Services.Game.Scenes.Lasting.Add(new AvatarViewer(wardrobe, width: 300, height: 500));
        angler.Show(session.PlayerData.AvatarCustomization);
        // Rays gets a function and not the stage itself, because stage is assigned only by the
        // next element of the same list. Away from home OnWear stays null.
        return new() { Figure = new Panel
            {
                Skin = Theme.Feature, Clip = true,
                Children = [new Rays(() => stage!)
                {
                    Reach = 420, Alpha = 0.35f, Color = Theme.Wave.Top,
                }, stage = new(angler, podium: 156) { Align = Align.BottomBar, Height = 460 }],
            }, Belonging = angler, OnWear = way.IsHome ? GoToWardrobe : null };
    }

    void GoToWardrobe()
    {
        mirror.Value.BeginInWardrobe(Part == StoreProductType.HeadSkin ? "head" : "outfit");
        way.Enter(mirror.Value);
    }

    public override void Leave()
    {
        angler = null; // he ends with the view
        base.Leave();
    }

    protected override void OnBought(StoreBaseModel model) => Services.Game.App.Run(() => clothes.PutOn(model.StoreProduct.ToRewardDto()));

    protected override void Show(StoreBaseModel model)
    {
        // A reload that ends after Leave still calls Show, and by then the viewer is gone.
        if (angler == null || model.StoreProduct.InventoryContent is not { } item) return;
        bool isHead = Part == StoreProductType.HeadSkin;
        if (isHead) angler.ShowBust();
        else angler.ShowAll();
        (stage!.HasPodium, stage.Margin) = (!isHead, new(0, 0, 0, isHead ? 0 : 14));
        angler.Show(session.PlayerData.AvatarCustomization); // what was tried on before comes off
        angler.TryOn(isHead ? CosmeticType.HeadSkin : CosmeticType.OutfitSkin, item.Id);
    }
}
