using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>What another try with the same fish costs, and the request for it. Each one in a match costs more than the one before.</summary>
public sealed class RetryOffer(
    IGameRemoteData numbers, GameSetupData setup, SessionData session, FishingTripManager trip, IGameWorldService world, Requests requests,
    ILocalizationService texts, IEventSystem events)
{
    readonly TryAgainSystem prices = numbers.GlobalConfigsDto.TryAgainSystem;
    readonly int maxRetries = setup.ReelPhaseCfg.MaxRetries;
    int nextTry = 1;

    public int Remaining => maxRetries - nextTry + 1;
    public int Price => Remaining > 0 ? prices.CostPerAttempt(nextTry) : 0;
    /// <summary>That of the try after this one; 0 if it costs no more, and after the last one.</summary>
    public int NextPrice => Remaining > 1 && prices.CostPerAttempt(nextTry + 1) is var next && next > Price ? next : 0;
    public int Balance => session.PlayerData.Inventory.Currencies[KestroCurrency.Soft];

    /// <summary>False: the server has refused, and the player knows why.</summary>
    public async Task<bool> Take(int price, bool withAds)
    {
        if (await requests.Ask(() => world.DoTryAgain(withads: withAds)) is not { } answer) return false;
        nextTry = answer.TryCount;
        if (price > 0 || withAds)
            events.Dispatch(EventType.OnFinishTransaction, new TransactionEventData(AnalyticsIdFinder.TryAgain,
                texts.GetTranslation(LocalizationTexts.GetDestinationName(trip.CurrentSpotStatusDto.DestinationId))) { SoftSpent = price, WithRewardedAd = withAds });
        return true;
    }
}
