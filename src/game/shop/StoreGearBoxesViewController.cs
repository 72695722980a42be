using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>The gear boxes. One that is bought opens at once.</summary>
public sealed class StoreGearBoxesViewController(
    StoreShelfServices services, IStoreService store, UIManager uiManager, GearboxViewController boxes, GearboxInfoViewController info, StorePurchaseHandler purchases,
    StoreRewardViewController rewards)
    : StoreShelfController(services, StoreType.GearboxStore, (StoreProductType.GearBox, new("box", "SV_BOXES"))), IBegins
{
    /// <summary>Also for a box that was bought before the game ended too early.</summary>
    void IBegins.Begin() => store.OnStoreGearBoxOpened = answer => uiManager.Run(async () =>
    {
        await Wait.Until(() => !purchases.IsBuying && !rewards.IsOpened); // what else was in the bundle comes first
        await boxes.OpenView(answer.Result!.Reward.GearBoxId, answer.Result.Reward.RewardDto);
    });

    protected override ProductShop MakeShop() => new()
    {
        OnInfo = _ =>
        {
            if (Selected?.StoreProduct.InventoryContent is GearBoxContent box) Services.Game.App.Run(() => info.OpenView(box));
        },
    };

    protected override ProductShopData Describe(StoreBaseModel model, ProductShopData data) =>
        model.StoreProduct.InventoryContent is GearBoxContent box ? data with { Inside = Services.Cards.GetInside(box), Text = Services.Cards.Describe(model.StoreProduct) } : data;
}
