/*
 * Answers the game's requests for timed offers through one Offers object per route instance, which
 * chooses and stores them.
 */
using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>What is offered to the player for a time.</summary>
[Microservice("PlayerMicroService")]
sealed class OfferRoutes(Call call)
{
    readonly Offers offers = new(call);

    /// <summary>
    /// More than a read: Today first puts new offers into free slots. Sold-out and expired offers
    /// of the day are listed too, so the game must go by storeOfferState.
    /// </summary>
    public BackendResponse<List<OfferResponseDto>> GetPlayerStoreOffers() => offers.Today().Select(offer => new OfferResponseDto
    {
        offerId = offer.offerId, startTime = offer.startTime, duration = offer.duration, offerType = offer.offerType, SlotIndex = offer.Slot,
        OfferpurchaseLimit = offer.Limit, purchaseAmount = offer.Bought, storeOfferState = offers.StateOf(offer),
        StoreImage = offer.StoreImage, PopupImage = offer.PopupImage,
    }).ToList();

    public BackendResponse<List<OfferResponseDto>> GetPlayerStoreOffersV2() => GetPlayerStoreOffers();

    /// <summary>The popups of the day, once.</summary>
    public BackendResponse<List<PromotionalResponseDto>> GetPlayerPromotionalItems() => offers.Promote();
}
