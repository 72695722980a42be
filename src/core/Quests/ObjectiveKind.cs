namespace Kestro.Core;

/// <summary>What has to be done.</summary>
public enum ObjectiveType
{
    CatchFish = 0,
    CatchFishSize = 1,
    CatchFishSpecificTier = 2,
    CatchFishWorthScore = 3,
    OrderedFishList = 4,
    PlayOnDifferentSpot = 5,
    SpendTicket = 6,
    CatchEachFamily = 7,
    CatchFishBySpecificLure = 8,
    HitPerfectHooks = 9,
    OpenGearBox = 10,
    CatchFishInSpecficShoals = 11,
    UpgradeTierGear = 12,
    UpgradeAmountGear = 13,
    CatchFishSpecificFamily = 14,
    MoveCamera = 15,
    EmitWave = 16,
    ReelFish = 17,
    TensionRelase = 18,
}

/// <summary>The group to which an objective belongs, for its icon.</summary>
public enum ObjectiveMacroType
{
    CatchFish = 0,
    OrderedFishList = 1,
    OpenGearBox = 2,
    PlayOnPlace = 3,
    PerfectHooks = 4,
    SpendTicket = 5,
    EquipGear = 6,
    UseConsumables = 7,
    UpgradeGear = 8,
}

/// <summary>As they stand before the player.</summary>
public enum Shoalsenum { Left, Center, Right }

/// <summary>
/// What the server sees a player do, and counts. An objective is done when the game says so and the server has seen as much of its deed: one that counts
/// something else than fish, such as their weight, needs a deed of its own.
/// </summary>
public enum Deed { LandFish, OpenBox, UpgradeGear, PayForTrip }

/// <summary>
/// What game, server and designers have to agree on about a type of objective. A new type gets its line here, and a class that counts in the game's
/// ObjectiveFactory: without either of them nothing compiles.
/// </summary>
/// <param name="Group">for its icon</param>
/// <param name="Parameters">what designers write, in this order; the last one is how much is wanted</param>
public sealed record ObjectiveKind(ObjectiveMacroType Group, Deed Deed, params ObjectiveKind.Parameter[] Parameters)
{
    /// <summary>Whether a word makes sense in its place.</summary>
    public delegate bool Parameter(string word);

#pragma warning disable CS8524 // a number without a name never gets past the content check

    /// <summary>Null for what only the first lessons ask.</summary>
    public static ObjectiveKind? Of(ObjectiveType type) => type switch
    {
        ObjectiveType.CatchFish => new(ObjectiveMacroType.CatchFish, Deed.LandFish, Amount),
        ObjectiveType.CatchFishSize => new(ObjectiveMacroType.CatchFish, Deed.LandFish, Amount, Amount),
        ObjectiveType.CatchFishSpecificTier => new(ObjectiveMacroType.CatchFish, Deed.LandFish, One<FishRarityType>, Amount),
        ObjectiveType.CatchFishWorthScore => new(ObjectiveMacroType.CatchFish, Deed.LandFish, Amount, Amount),
        ObjectiveType.CatchFishSpecificFamily => new(ObjectiveMacroType.CatchFish, Deed.LandFish, One<FishFamilyType>, Amount),
        ObjectiveType.CatchFishBySpecificLure => new(ObjectiveMacroType.CatchFish, Deed.LandFish, Id, Amount),
        ObjectiveType.CatchFishInSpecficShoals => new(ObjectiveMacroType.CatchFish, Deed.LandFish, One<Shoalsenum>, Amount),
        ObjectiveType.HitPerfectHooks => new(ObjectiveMacroType.PerfectHooks, Deed.LandFish, Amount), // no fish has more than one hook
        ObjectiveType.CatchEachFamily => new(ObjectiveMacroType.CatchFish, Deed.LandFish, Families) { IsList = true },
        ObjectiveType.OrderedFishList => new(ObjectiveMacroType.OrderedFishList, Deed.LandFish, Families) { IsList = true },
        ObjectiveType.PlayOnDifferentSpot => new(ObjectiveMacroType.CatchFish, Deed.LandFish, Id) { IsDrawn = false },
        ObjectiveType.SpendTicket => new(ObjectiveMacroType.SpendTicket, Deed.PayForTrip, Amount),
        ObjectiveType.OpenGearBox => new(ObjectiveMacroType.OpenGearBox, Deed.OpenBox, Id, Amount),
        ObjectiveType.UpgradeTierGear => new(ObjectiveMacroType.UpgradeGear, Deed.UpgradeGear, One<Rarity>, Amount),
        ObjectiveType.UpgradeAmountGear => new(ObjectiveMacroType.UpgradeGear, Deed.UpgradeGear, Amount),
        ObjectiveType.MoveCamera or ObjectiveType.EmitWave or ObjectiveType.ReelFish or ObjectiveType.TensionRelase => null,
    };

#pragma warning restore CS8524

    /// <summary>It wants a list of fish instead of an amount, and its progress is one.</summary>
    public bool IsList { get; private init; }

    /// <summary>It can come as a daily or weekly quest.</summary>
    public bool IsDrawn { get; private init; } = true;

    /// <summary>Whether these words say what is wanted.</summary>
    public bool Fits(IReadOnlyList<string> words) => words.Count == Parameters.Length && words.Zip(Parameters).All(pair => pair.Second(pair.First));

    static bool Amount(string word) => int.TryParse(word, out int amount) && amount > 0;
    static bool Id(string word) => word != "";
    static bool One<T>(string word) where T : struct, Enum => Enum.IsDefined(typeof(T), word);
    static bool Families(string word) => word.Split(',').All(One<FishFamilyType>);
}
