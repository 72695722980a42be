using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;

namespace Kestro.Runtime.Quests;

/// <summary>Makes objectives from what the server tells of them. Throws for parameters that make no sense.</summary>
public sealed class ObjectiveFactory(IEventSystem events, ILocalizationService texts, SessionData session, FishingTripManager trip)
{
    /// <summary>The name of its scenery; null while there is no trip.</summary>
    public string? CurrentSpot => trip.FishingDestination?.Spots.ElementAtOrDefault(trip.CurrentSpotStatusDto.CurrentSpotIndex)?.Name;

    /// <summary>Null for a type that only the first lessons have.</summary>
    public IQuestObjective? Make(QuestObjectiveDto objective)
    {
        var parameters = objective.ParamsList;
        return objective.ObjectiveType switch
        {
            ObjectiveType.CatchFish => new CatchFishQuestObjective(events, texts, parameters),
            ObjectiveType.CatchFishSize => new CatchFishSizeQuestObjective(events, texts, parameters),
            ObjectiveType.CatchFishSpecificTier => new CatchFishSpecificTierObjective(events, texts, parameters),
            ObjectiveType.CatchFishWorthScore => new CatchFishWorthScoreObjective(events, texts, parameters),
            ObjectiveType.OrderedFishList => new OrderedFishListObjective(events, texts, parameters),
            ObjectiveType.PlayOnDifferentSpot => new PlayOnDifferentSpotQuestObjective(events, () => CurrentSpot, parameters.FirstOrDefault() ?? ""),
            ObjectiveType.SpendTicket => new SpendTicketQuestObjective(events, texts, parameters),
            ObjectiveType.CatchEachFamily => new CatchEachFamilyQuestObjective(events, texts, parameters),
            ObjectiveType.CatchFishBySpecificLure => new CatchFishBySpecificLureQuestObjective(events, texts, parameters),
            ObjectiveType.HitPerfectHooks => new PerfectHooksQuestObjective(events, texts, parameters),
            ObjectiveType.OpenGearBox => new OpenGearBoxQuestObjective(events, texts, parameters),
            ObjectiveType.CatchFishInSpecficShoals => new CatchFishInSpecficShoalsQuestObjective(events, texts, parameters),
            ObjectiveType.UpgradeTierGear => new UpgradeSpecficTierEquipmentQuestObjective(events, texts, parameters),
            ObjectiveType.UpgradeAmountGear => new UpgradeEquipmentQuestObjective(events, texts, parameters),
            ObjectiveType.CatchFishSpecificFamily => new CatchFishSpecificFamilyQuestObjective(events, texts, session, parameters),
            _ => null,
        };
    }
}
