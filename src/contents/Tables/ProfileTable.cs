namespace Kestro.LiveOpsContents;

/// <summary>A content that is a table; items name its rows by their id.</summary>
public abstract class ProfileTable<TRow> : Content where TRow : class
{
    public abstract TRow? Find(string id);
}

/// <summary>How something grows with its level: a step for each level, so their number is the highest level.</summary>
public abstract class ProgressionProfile<TStep> where TStep : IProgressionStep
{
    public string Id = "";
    public List<TStep> ProfileValues = [];

    /// <summary>The steps that count at a level.</summary>
    public List<TStep> ReachedAt(int level) => ProfileValues.FindAll(step => step.FromLevel <= level);
}

/// <summary>What is added from a level on.</summary>
public interface IProgressionStep
{
    int FromLevel { get; }
}
