using Kestro.Core;

namespace Kestro.Runtime.Services;

/// <summary>The tutorial's fish look like those that they stand for, all but the Duchess: she looks like nobody else.</summary>
public static class FishLooks
{
    /// <summary>The family that a fish is taken for.</summary>
    public static FishFamilyType LookOf(FishFamilyType family) => family == FishFamilyType.FTUE2 ? family : PlayerRecordsDto.GetMappedFishFamilyType(family);

    /// <summary>The name of a family's model and picture.</summary>
    public static string ModelOf(FishFamilyType family) => $"{(int)LookOf(family):00}-{LookOf(family)}";
}
