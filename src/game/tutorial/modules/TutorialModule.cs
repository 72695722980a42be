using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>Keeps what running steps ask for.</summary>
public abstract class TutorialModule<TData> : ITutorialModule where TData : ITutorialModuleData
{
    readonly Dictionary<string, TData> running = [];

    public Type DataType => typeof(TData);
    public virtual bool IsSeen => false;

    /// <summary>Whether any of them wants it.</summary>
    protected bool Any(Func<TData, bool> wish) => running.Values.Any(wish);
    protected IEnumerable<TData> Running => running.Values;

    public void StartStep(string section, ITutorialModuleData data)
    {
        var step = running[section] = (TData)data;
        Hold();
        Do(step, section);
    }

    public void LeaveStep(string section)
    {
        if (!running.Remove(section)) return;
        Left(section);
        Hold();
    }

    /// <summary>What happens once, when a step begins.</summary>
    protected abstract void Do(TData step, string section);

    /// <summary>Brings what lasts in line with <see cref="Any"/>: after each beginning and end.</summary>
    protected virtual void Hold() { }

    protected virtual void Left(string section) { }
}
