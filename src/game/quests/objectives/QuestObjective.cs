using System.Text.Json;
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Quests;

/// <summary>
/// Counts what happens until enough of it has happened. A kind of objective says what it listens to, what of it counts, and where its record keeps the count.
/// </summary>
/// <typeparam name="TProgress">the record that is stored</typeparam>
public abstract class QuestObjective<TProgress>(IEventSystem events, ObjectiveType type, int target) : IQuestObjective where TProgress : class, new()
{
    readonly List<(EventType Type, ListenerHandler Listener)> listeners = [];

    public event ObjectiveUpdateHandler? OnUpdate;
    public event ObjectiveCompletedHandler? OnCompleted;

    public int Target => target;
    public abstract int Progress { get; }
    public bool IsCompleted => Progress >= target;
    public ObjectiveType GetObjectiveType => type;
    public IReadOnlyList<string> GetParamerter { get; private set; } = [];

    protected TProgress Progression { get; private set; } = new();

    /// <summary>What fills the places in the description.</summary>
    protected virtual object[] DescriptionArguments => [target];

    ILocalizationService? texts;

    /// <summary>For those that are made from a list of parameters.</summary>
    protected void Describe(ILocalizationService texts, IReadOnlyList<string> parameters) => (this.texts, GetParamerter) = (texts, parameters);

    protected string Translate(string key) => texts?.GetTranslation(key) ?? key;

    // ---- counting

    /// <summary>Says with <see cref="Listen"/> what counts. Who has enough hears nothing more.</summary>
    public abstract void Start();

    protected void Listen(EventType type, ListenerHandler listener)
    {
        if (IsCompleted) return;
        events.AddListener(type, listener);
        listeners.Add((type, listener));
    }

    /// <summary>A match has ended, and the server knows how. Who leaves before a cast ends none.</summary>
    protected void ListenToMatches(Action<MatchResult, MatchData> ended) => Listen(EventType.Gameplay_FishingEnd, news =>
    {
        if (news.ParseData<MatchResult>() is { Match.MatchData: var match } result) ended(result, match);
    });

    /// <summary>A fish was landed, and the server has counted it.</summary>
    protected void ListenToCatches(Action<Catch> landed) => ListenToMatches((result, match) =>
    {
        if (result is { Status: EndGameStatus.Win, Match.HookedFish: { } fish }) landed(new(fish, result.Score, match));
    });

    /// <summary>The progress has grown.</summary>
    protected void Tell()
    {
        if (!IsCompleted)
        {
            OnUpdate?.Invoke();
            return;
        }
        ClearEvent();
        OnCompleted?.Invoke();
    }

    public void ClearEvent()
    {
        foreach (var (type, listener) in listeners) events.RemoveListener(type, listener);
        listeners.Clear();
    }

    // ---- the stored state

    public virtual void ForceSetState(string? newProgress)
    {
        Progression = Read(newProgress);
        Tell();
    }

    static TProgress Read(string? progress)
    {
        if (string.IsNullOrEmpty(progress)) return new();
        try
        {
            return WireJson.Read<TProgress>(progress);
        }
        catch (JsonException failure)
        {
            Util.DebugLog($"A quest's progress can't be read and begins anew: {failure.Message}");
            return new();
        }
    }

    public virtual string GetState() => WireJson.Write(Progression);

    // ---- words

    public virtual string GetProgression() => IsCompleted ? $"({target}/{target})" : $"(<color=\"red\">{Progress}</color>/{target})";

    public string DescriptionBuilder() => string.Format(Translate($"Q_OBJ_{type}"), DescriptionArguments);
}

/// <summary>An objective with a number of something.</summary>
public abstract class CountingObjective<TProgress>(IEventSystem events, ObjectiveType type, int amount) : QuestObjective<TProgress>(events, type, amount)
    where TProgress : class, new()
{
    public override int Progress => Count;

    /// <summary>Where the record keeps it.</summary>
    protected abstract ref int Count { get; }

    protected void CountOne()
    {
        Count++;
        Tell();
    }
}

/// <summary>An objective with a number of fish that have something in common.</summary>
public abstract class CatchObjective<TProgress>(IEventSystem events, ObjectiveType type, int amount) : CountingObjective<TProgress>(events, type, amount)
    where TProgress : class, new()
{
    public override void Start() => ListenToCatches(caught =>
    {
        if (IsWanted(caught)) CountOne();
    });

    protected virtual bool IsWanted(Catch caught) => true;
}

/// <summary>All that an objective can ask of a catch.</summary>
public readonly record struct Catch(FishData Fish, int Score, MatchData Match);

/// <summary>Reads what designers have written for an objective. What can't be read is an error: a quest that asks for nothing would pay at once.</summary>
static class ObjectiveParameters
{
    public static IReadOnlyList<string> Need(this IReadOnlyList<string> parameters, int count) => parameters.Count == count ? parameters
        : throw new FormatException($"Parameter are not Set properly and The parameter is{parameters.Count}");

    public static int Whole(this IReadOnlyList<string> parameters, int index) => int.Parse(parameters[index]);

    public static T One<T>(this IReadOnlyList<string> parameters, int index) where T : struct, Enum => Enum.Parse<T>(parameters[index]);

    /// <summary>Families parted by commas. One that isn't known counts as the first of all.</summary>
    public static List<FishFamilyType> Families(this IReadOnlyList<string> parameters, int index) =>
        [.. parameters[index].Split(',').Select(name => Enum.TryParse(name, out FishFamilyType family) ? family : default)];
}
