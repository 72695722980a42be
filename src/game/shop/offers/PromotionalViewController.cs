using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>Shows promotions, one after the other. The server has chosen them, and counts how many there are in a day.</summary>
public sealed class PromotionalViewController(
    ScreenServices services, OfferPosters posters, OfferStars stars, StorePurchaseHandler purchases, StoreRewardViewController rewards, SessionData session,
    FtueGeneralModule tutorial) : ScreenController<PromotionalView, PosterViewData>(services, ViewType.PopUp), ILaunchPopup
{
    public LaunchPopup Turn => LaunchPopup.Promotions;

    /// <summary>Those of the start, each once. Whoever leaves before one has come finds it when he is back.</summary>
    public async Task Show(MainMenuViewController menu)
    {
        if (!tutorial.FtueFinished || session.PromotionalResponseDtos is not { Count: > 0 } promotions) return;
        await Show([.. promotions], PurchaseScreenType.HomeScreen);
    }

    /// <summary>Ends when the player has closed or bought the last. What isn't on sale is passed over.</summary>
    public async Task Show(IReadOnlyList<PromotionalResponseDto> promotions, PurchaseScreenType purchaseScreenType)
    {
        var bundles = await posters.LoadBundles();
        foreach (var promotion in promotions)
        {
            if (OfferPosters.Find(bundles, promotion.offerId) is not { StoreProduct.IsActive: true } bundle)
            {
                session.PromotionalResponseDtos.Remove(promotion);
                continue;
            }
            var poster = await posters.Make(bundle, promotion, popupImage: promotion.PopupImage) with
            {
                OnBuy = UIManager.Once(() => BuyButtonAction(bundle, purchaseScreenType)), OnEnd = CloseView,
            };
            if (bundle.StoreProduct.HideItemsOnPromotion) poster = poster with { Rewards = [] };
            var star = bundle.StoreProduct.PopupLayoutType == PromotionalPopupLayoutType.Custom1 ? await stars.Make(bundle.StoreProduct) : null;
            var popup = Open(() => new(poster with { Price = posters.GetPrice(bundle) }) { Star = star, OnClose = CloseView }, view =>
            {
                view.Listen(Events, EventType.Player_UpdateData, Refresh);
                view.Run(() => purchases.AfterLast(bundle.StoreProduct, CloseView));
                session.PromotionalResponseDtos.Remove(promotion);
            });
            posters.TellOf(bundle, purchaseScreenType);
            await popup.HasClosed();
            await Wait.Until(() => !rewards.IsOpened); // what he has bought comes before the next
        }
    }

    async Task BuyButtonAction(StoreBaseModel bundle, PurchaseScreenType purchaseScreenType)
    {
        if (await purchases.BuyButtonAction(bundle.StoreProduct, OfferPosters.PriceOf(bundle), purchaseScreenType) == PurchaseOutcome.Bought) CloseView();
    }
}
