using Kestro.Core;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Travel;

/// <summary>A spot, and who bites there.</summary>
/// <param name="SumEncounter">what the fish's frequencies are shares of</param>
public sealed record SpotInfoCardData(string DestinationId, int SpotIndex, Term SpotName, IReadOnlyList<SpotFishCardData> FishCards, float SumEncounter)
{
    /// <summary>Why nobody can go there yet; null if the spot is open.</summary>
    public Term? LockedText { get; init; }
    public bool IsLocked => LockedText != null;
    public bool HasLiveEvent { get; init; }
    public SKImage? Picture { get; init; }
    /// <summary>The sky under which the fish bite so.</summary>
    public TimeOfDay TimeOfDay { get; init; } = TimeOfDay.Day;
    public WeatherCondition WeatherCondition { get; init; }
}

/// <param name="LurePower">that of the equipped lure over the family</param>
/// <param name="EncounterPercentage">how often it is there; a share of all together, not yet a percentage</param>
public sealed record SpotFishCardData(FishFamilyType FishFamilyType, Term FishName, int LurePower, float EncounterPercentage)
{
    public SKImage? Picture { get; init; }

    /// <summary>Rounded up, so that nobody who bites has none.</summary>
    public int PercentOf(float sum) => (int)MathF.Ceiling(EncounterPercentage * 100 / sum);

    /// <summary>What its two numbers mean.</summary>
    public Term Explain(float sum) => new("TT_FISH_SHARE", PercentOf(sum), (Term)(LurePower > 0 ? "TT_LURE_POWER_AVAILABLE" : "TT_LURE_POWER_UNAVAILABLE"));
}
