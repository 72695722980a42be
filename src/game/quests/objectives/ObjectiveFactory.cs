/*
 * Turns a quest objective from the server into the object that counts it. Make picks the class by
 * type and hands over the raw parameter strings; the class's own constructor reads them, so an
 * exception for bad parameters starts there and passes through Make uncaught. The objective for
 * playing on different spots gets SpotOf as a function, which gives null when the destination is
 * not among the known contents or has no spot at that index.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Quests;

/// <summary>Makes objectives from what the server tells of them. Throws for parameters that make no sense.</summary>
public sealed class ObjectiveFactory(IEventSystem events, ILocalizationService texts, SessionData session, ILiveOpsContentService contents)
{
    /// <summary>The name of the scenery in which a match was fought.</summary>
    public string? SpotOf(MatchData match) =>
        contents.Known.Find<FishingDestinationContent>(ContentIdFinder.FishingDestination(match.DestinationId))?.Spots.ElementAtOrDefault(match.SpotIndex)?.Name;

#pragma warning disable CS8524 // a number without a name is looked for first

    /// <summary>Null for a type that only the first lessons have, and for one that only a newer game knows.</summary>
    public IQuestObjective? Make(QuestObjectiveDto objective)
    {
        // Has to come before the switch, which has no arm for other numbers: a value that the enum
        // lacks would throw there instead of giving null.
        if (!Enum.IsDefined(objective.ObjectiveType)) return null;
        // PlayOnDifferentSpot takes just the first entry, or an empty text if there is none; the
        // other classes get the whole list.
        var parameters = objective.ParamsList;
        // Only the warning about unnamed numbers is off, so a type added to the enum without an
        // arm here still draws a warning at build time.
        return objective.ObjectiveType switch
        {
            ObjectiveType.CatchFish => new CatchFishQuestObjective(events, texts, parameters),
            ObjectiveType.CatchFishSize => new CatchFishSizeQuestObjective(events, texts, parameters),
            ObjectiveType.CatchFishSpecificTier => new CatchFishSpecificTierObjective(events, texts, parameters),
            ObjectiveType.CatchFishWorthScore => new CatchFishWorthScoreObjective(events, texts, parameters),
            ObjectiveType.OrderedFishList => new OrderedFishListObjective(events, texts, parameters),
            ObjectiveType.PlayOnDifferentSpot => new PlayOnDifferentSpotQuestObjective(events, SpotOf, parameters.FirstOrDefault() ?? ""),
            ObjectiveType.SpendTicket => new SpendTicketQuestObjective(events, texts, parameters),
            ObjectiveType.CatchEachFamily => new CatchEachFamilyQuestObjective(events, texts, parameters),
            ObjectiveType.CatchFishBySpecificLure => new CatchFishBySpecificLureQuestObjective(events, texts, parameters),
            ObjectiveType.HitPerfectHooks => new PerfectHooksQuestObjective(events, texts, parameters),
            ObjectiveType.OpenGearBox => new OpenGearBoxQuestObjective(events, texts, parameters),
            ObjectiveType.CatchFishInSpecficShoals => new CatchFishInSpecficShoalsQuestObjective(events, texts, parameters),
            ObjectiveType.UpgradeTierGear => new UpgradeSpecficTierEquipmentQuestObjective(events, texts, parameters),
            ObjectiveType.UpgradeAmountGear => new UpgradeEquipmentQuestObjective(events, texts, parameters),
            ObjectiveType.CatchFishSpecificFamily => new CatchFishSpecificFamilyQuestObjective(events, texts, session, parameters),
            ObjectiveType.MoveCamera or ObjectiveType.EmitWave or ObjectiveType.ReelFish or ObjectiveType.TensionRelase => null,
        };
    }

#pragma warning restore CS8524
}
