/*
 * Plain mutable holders of progress that start at zero or with an empty list and know nothing of
 * the target: the wanted amount or families stand in the objective's ParamsList, so a record has
 * meaning only beside its objective.
 */
namespace Kestro.Core;

// What the objectives keep in ObjectiveQP.ProgressData: how much of their target is done.

public sealed class CatchFishQP
{
    /// <summary>
    /// The field's name is part of the stored JSON, so renaming it would cut off progress that is
    /// already saved.
    /// </summary>
    public int ProgressionCatchamount;
}

public sealed class CatchFishFTUEQP
{
    public int ProgressionCatchamount;
}

public sealed class CatchFishSizeQP
{
    public int ProgressionCatchamount;
}

public sealed class CatchFishSizeFTUEQP
{
    public int ProgressionCatchamount;
}

public sealed class CatchFishSpecificTierQP
{
    public int progressionAmount;
}

public sealed class CatchFishWorthScoreQP
{
    public int ProgressionCatchamount;
}

public sealed class OrderedFishQP
{
    /// <summary>
    /// Families instead of a number, as ObjectiveKind sets IsList for OrderedFishList; the target
    /// is one comma-separated word.
    /// </summary>
    public List<FishFamilyType> progressioncatchfish = [];
}

public sealed class PlayOnDifferentSpotQP
{
    public int progressionAmount;
}

public sealed class SpendTicketQP
{
    public int progressionAmount;
}

public sealed class CatchEachFamilyQP
{
    public List<FishFamilyType> FishFamilyCaptured = [];
}

public sealed class CatchFishBySpecificLureQP
{
    public int progressionAmount;
}

public sealed class PerfectHooksQP
{
    public int ProgressionCatchamount;
}

public sealed class OpenGearBoxQP
{
    public int progressionAmount;
}

public sealed class CatchFishInSpecficShoalsQP
{
    public int progressionAmount;
}

public sealed class UpgradeSpecficTierEquipmentQP
{
    public int UpgradeAmount;
}

public sealed class UpgradeEquipmentQP
{
    public int UpgradeAmount;
}

public sealed class CatchFishSpecificFamilyQP
{
    public int ProgressionCatchamount;
}
