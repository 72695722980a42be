namespace Kestro.Runtime.Gameplay;

public enum BoostType
{
    /// <summary>Each takes one blow in place of the lure.</summary>
    Shield = 0,
}

/// <summary>What helps in the match, and how much of it is left.</summary>
public interface IBoostController
{
    int GetBoost(BoostType type);
    void SetBoost(BoostType type, int value);
    void AddBoost(BoostType type, int value);
    void ClearBoost(BoostType type);
    /// <summary>Ask <see cref="GetBoost"/> first: with none left this throws a <see cref="ConsumeEmptyBoostException"/>.</summary>
    void ConsumeBoost(BoostType type);
}

public sealed class BoostController : IBoostController
{
    readonly Dictionary<BoostType, int> boosts = [];

    public int GetBoost(BoostType type) => boosts.GetValueOrDefault(type);

    public void SetBoost(BoostType type, int value) => boosts[type] = value;

    public void AddBoost(BoostType type, int value) => boosts[type] = GetBoost(type) + value;

    public void ClearBoost(BoostType type) => boosts.Remove(type);

    public void ConsumeBoost(BoostType type)
    {
        if (GetBoost(type) == 0) throw new ConsumeEmptyBoostException(type);
        boosts[type]--;
    }
}

/// <summary>A boost was used that nobody has.</summary>
public sealed class ConsumeEmptyBoostException(BoostType type) : InvalidOperationException("Tried to consume more boosts than it has.")
{
    public string BoostType { get; } = type.ToString();
}
