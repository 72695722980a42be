namespace Kestro.Core;

/// <summary>What a rod, reel or line adds to its player.</summary>
public sealed class EquipmentStats
{
    /// <summary>Strengthens the player's pull on the rod indicator.</summary>
    public float PlayerForce;
    /// <summary>Share of the fish's pull that is taken away.</summary>
    public float FishForceReduction;
    /// <summary>Slows the fish while the player reels.</summary>
    public float ReelSpeed;
    /// <summary>Share of the fish's own speed that is taken away.</summary>
    public float FishSpeedReduction;
    /// <summary>How fast the line's tension falls while the player doesn't reel.</summary>
    public float Recovery;
    /// <summary>How little the fish's weight tightens the line.</summary>
    public float Strength;

    /// <summary>What several pieces can do together.</summary>
    public static EquipmentStats Sum(IEnumerable<EquipmentStats> pieces)
    {
        var sum = new EquipmentStats();
        foreach (var piece in pieces)
        {
            sum.PlayerForce += piece.PlayerForce;
            sum.FishForceReduction += piece.FishForceReduction;
            sum.ReelSpeed += piece.ReelSpeed;
            sum.FishSpeedReduction += piece.FishSpeedReduction;
            sum.Recovery += piece.Recovery;
            sum.Strength += piece.Strength;
        }
        return sum;
    }

    /// <summary>One number for all of it. That of several pieces can be a little more or less than their own numbers together.</summary>
    public int GetGearScore() => Rounded(PlayerForce + FishForceReduction) + Rounded(Strength) + Rounded(Recovery * 100) + Rounded(ReelSpeed + FishSpeedReduction);

    static int Rounded(float value) => (int)MathF.Round(value);
}

/// <summary>What a lure can do.</summary>
public sealed class LureStats
{
    public LureRange Range = new();

    /// <summary>By the family's normalized name, see <see cref="GetNormalizedFishName"/>.</summary>
    public Dictionary<string, LurePower> PowerByFishFamily = [];
    public int Endurance;
    public float WaveFrequency;
    public HookBonus HookBonus = new();

    /// <summary>The lure's power over a family; a new one of 0 if it has none.</summary>
    public LurePower GetPowerByFishFamily(string family) => PowerOver(family, PowerByFishFamily);

    /// <summary>The same from the powers alone. Fish of the lessons like what the real ones like.</summary>
    public static LurePower PowerOver(string family, IReadOnlyDictionary<string, LurePower> powers) =>
        powers.GetValueOrDefault(GetNormalizedFishName(family))
        ?? (Enum.TryParse(family, out FishFamilyType type) ? powers.GetValueOrDefault(GetNormalizedFishName($"{PlayerRecordsDto.GetMappedFishFamilyType(type)}")) : null)
        ?? new();

    /// <summary>The name in lower case and without spaces.</summary>
    public static string GetNormalizedFishName(string fishName) => fishName.Replace(" ", "").ToLowerInvariant();
}

/// <summary>How far the wave all round reaches.</summary>
public sealed class LureRange
{
    public float Radial;
}

/// <summary>How strongly a lure attracts a fish family: with the wave all round, and with the aimed one.</summary>
public sealed class LurePower
{
    public float Radial;
    public float Directed;
}

/// <summary>What a great hook gives.</summary>
public sealed class HookBonus
{
    public float Distance;
    public float Stamina;
}
