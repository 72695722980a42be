using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>Asks once more before the player pays, and stays until it is bought or given up.</summary>
public sealed class StoreBuyItemPopupViewController(ScreenServices services, StoreProductCards cards)
    : ScreenController<StoreBuyItemPopupView, StoreBuyItemPopupViewData>(services, ViewType.PopUp)
{
    /// <summary>What kind of thing is bought.</summary>
    public enum BuyPopupType { BuyGear, BuyGearBox, BuyCurrency, BuyHeadSkin, BuyOutfitSkin }

    StoreBaseModel model = null!;
    Func<ProductPrice, Task> buy = null!;
    string? paying;

    /// <param name="buyButtonAction">ends when the player is back at the popup; meanwhile its buttons rest</param>
    public void OpenView(BuyPopupType popupType, StoreBaseModel selectedItemToBuy, Func<ProductPrice, Task> buyButtonAction)
    {
        (model, buy, paying) = (selectedItemToBuy, buyButtonAction, null);
        Events.Dispatch(EventType.Store_OpenPopupBuyView);
        Open(() => GetData(popupType), view =>
        {
            view.Listen(Events, EventType.Player_UpdateData, Refresh); // the balance, after a look at the converter
            (view.BuyButtonAction, view.CloseButtonAction) = (UIManager.Once<Price>(Buy), CloseButtonAction);
            Events.Dispatch(EventType.SendSortingOrder, nameof(StoreBuyItemPopupView), view.Order);
        });
    }

    StoreBuyItemPopupViewData GetData(BuyPopupType type)
    {
        var product = model.StoreProduct;
        var card = cards.Get(model);
        return new(card, cards.Describe(product))
        {
            Inside = type == BuyPopupType.BuyGearBox && product.InventoryContent is GearBoxContent box ? cards.GetInside(box) : [],
            Paying = paying, UsableFrom = card.UsableFrom, IsSoldOut = card.IsSoldOut,
        };
    }

    async Task Buy(Price price)
    {
        try
        {
            paying = price.Currency;
            Refresh();
            await buy(cards.GetPrice(model.StoreProduct, price));
        }
        finally
        {
            paying = null;
            Refresh();
        }
    }

    /// <summary>Hides it behind another popup, and shows it again.</summary>
    public void ShowView(bool isShown) => View?.Visible = isShown;

    void CloseButtonAction()
    {
        Events.Dispatch(EventType.Store_Abandoned_Purchase, model.StoreProduct.ProductId.Split('.')[1]);
        CloseView();
    }
}
