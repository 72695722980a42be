using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>
/// Offers before there are any: what is asked for is empty, and whoever claims something is refused.
/// Each subject moves into a class of its own with its rules.
/// </summary>
[Microservice("PlayerMicroService")]
sealed class QuietRoutes
{
    public QuietRoutes(Call call) => _ = call.Player; // for signed-in callers only, as everything here will be

    public BackendResponse<List<OfferResponseDto>> GetPlayerStoreOffers() => new List<OfferResponseDto>();
    public BackendResponse<List<OfferResponseDto>> GetPlayerStoreOffersV2() => new List<OfferResponseDto>();
    public BackendResponse<List<PromotionalResponseDto>> GetPlayerPromotionalItems() => new List<PromotionalResponseDto>();

    /// <summary>Gear rises by merging alone.</summary>
    public void LevelUpItem(string itemContentId, long itemInstanceId) => throw new BackendException("Gear is improved by merging", ResponseStatusType.Invalid_Operation);
    public BackendResponse<List<string>> ToggleLockableFeature(string featureId) => throw new BackendException("Features open with the player's level", ResponseStatusType.Forbidden);
}
