/*
 * Shows the store with its tabs and the purchase popup. Store hands the screen a factory, MakeTab,
 * whose product shop opens Pay on the same stage when a product is bought; Buy goes the same way
 * without a press.
 */
using Kestro.Gallery.Samples;
using Kestro.Ui;

namespace Kestro.Gallery;

static partial class Exhibits
{
    static void Store(Stage stage, string tab, ProductShopData? lures = null)
    {
        var screen = new StoreScreen { Data = Sample.Store with { Tab = tab }, MakeTab = id => MakeTab(stage, id, lures ?? Sample.LureShop) };
        screen.OnTab = id => screen.Update(screen.Data with { Tab = id });
        Show(stage, Lake, screen);
    }

    static View MakeTab(Stage stage, string tab, ProductShopData lures)
    {
        // Any id other than "offers" gets the product shop.
        if (tab == "offers") return new OfferShop { Data = Sample.Offers };
        var shop = new ProductShop { Data = lures };
        shop.OnSelect = chosen =>
        {
            var products = shop.Data.Products.Select(product => product with { IsSelected = product.Id == chosen.Id }).ToList();
            shop.Update(shop.Data with { Products = products, Selected = chosen });
        };
        shop.OnBuy = product => Pay(stage, Sample.Purchase with { Product = product });
        // Goes back to the full sample and not to the lures passed in, so a shop opened with no
        // products fills up.
        shop.OnClearFilter = () => shop.Update(Sample.LureShop);
        return shop;
    }

    static void Buy(Stage stage, StoreBuyItemPopupViewData purchase)
    {
        Store(stage, "lures");
        Pay(stage, purchase);
    }

    static void Pay(Stage stage, StoreBuyItemPopupViewData purchase)
    {
        var popup = new StoreBuyItemPopupView { Data = purchase };
        // The popup stays open and marks the currency of the chosen price as being paid.
        popup.BuyButtonAction = price => popup.Update(popup.Data with { Paying = price.Currency });
        stage.Show(popup);
    }
}
