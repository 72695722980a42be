using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>Whoever has to know what a section does.</summary>
public interface ISectionListener
{
    void OnSectionStarted(Section section);
    void OnSectionFinished(Section section);
    void OnSectionFailed(Section section);
    void OnStepStarted(Section section, int step, bool isBack);
    /// <summary>It is over, whichever way: what it has switched has to be switched back. <see cref="OnStepFinished"/> follows if the section goes on from it.</summary>
    void OnStepLeft(Section section, int step);
    void OnStepFinished(Section section, int step, bool isBack);
}

/// <summary>A lesson that isn't finished yet: armed until its start event comes, then at one of its steps.</summary>
public sealed class Section
{
    readonly ISectionListener listener;
    readonly Step[] steps;
    readonly HashSet<string> enabledSteps;
    readonly Trigger start, finish, fail;

    public Section(int index, SectionData data, IEnumerable<string> enabledSteps, ISectionListener listener)
    {
        SectionIndex = index;
        Data = data;
        this.listener = listener;
        this.enabledSteps = [.. enabledSteps];
        steps = [.. data.Steps.Select(step => new Step(step))];
        (start, finish, fail) = (new(data.StartTrigger), new(data.FinishTrigger), new(data.FailTrigger));
        start.StartListen(_ => Start());
    }

    public SectionData Data { get; }
    public string Name => Data.Name;
    public int SectionIndex { get; }
    public bool Started { get; private set; }
    public bool Finished { get; private set; }
    public int CurrentStepIndex { get; private set; }

    public IReadOnlyCollection<string> EnabledSteps => enabledSteps;

    /// <summary>Empty for a step past the end.</summary>
    public string GetStepName(int index) => index < steps.Length ? steps[index].Name : "";

    /// <summary>At most one step further: a step hears the event before its section does, and the way to fail is the last to hear it.</summary>
    public void CheckTriggers(int command, object?[] entries)
    {
        if (Finished) return;
        if (!Started) start.TryTrigger(command, entries);
        else if (!steps[CurrentStepIndex].Trigger(command, entries) && !finish.TryTrigger(command, entries)) fail.TryTrigger(command, entries);
    }

    public void Tick(float seconds)
    {
        if (Started) steps[CurrentStepIndex].Tick(seconds);
    }

    public void ForceStart()
    {
        if (!Started) Start();
    }

    public void SkipStep()
    {
        steps[CurrentStepIndex].DeactivateStep();
        OnStepFinished(CurrentStepIndex);
    }

    public void BackStep()
    {
        steps[CurrentStepIndex].DeactivateStep();
        OnStepBack(CurrentStepIndex);
    }

    /// <summary>Another section takes this one with it, without a word.</summary>
    public void End()
    {
        if (Started) Leave();
        (Started, Finished) = (false, true);
        foreach (var trigger in new[] { start, finish, fail }) trigger.StopListen(force: true);
    }

    void Start()
    {
        start.StopListen(force: true);
        ActivateStep(0, isBack: false);
        finish.StartListen(_ => OnFinished());
        ListenToFailure();
        (Started, Finished) = (true, false);
        listener.OnSectionStarted(this);
    }

    void ListenToFailure() => fail.StartListen(_ =>
    {
        Leave();
        ActivateStep(0, isBack: true);
        ListenToFailure();
        listener.OnSectionFailed(this);
    });

    void ActivateStep(int index, bool isBack)
    {
        CurrentStepIndex = index;
        steps[index].ActivateStep(() => OnStepFinished(index), () => OnStepBack(index));
        listener.OnStepStarted(this, index, isBack);
    }

    void Leave()
    {
        steps[CurrentStepIndex].DeactivateStep();
        listener.OnStepLeft(this, CurrentStepIndex);
    }

    void OnStepFinished(int index)
    {
        listener.OnStepLeft(this, index);
        listener.OnStepFinished(this, index, isBack: false);
        int next = Array.FindIndex(steps, index + 1, step => enabledSteps.Contains(step.Name));
        if (next >= 0) ActivateStep(next, isBack: false);
        else OnFinished(isLeft: true);
    }

    void OnStepBack(int index)
    {
        listener.OnStepLeft(this, index);
        listener.OnStepFinished(this, index, isBack: true);
        int target = index == 0 ? -1 : Array.FindLastIndex(steps, index - 1, step => enabledSteps.Contains(step.Name));
        if (target < 0) target = Array.FindIndex(steps, step => enabledSteps.Contains(step.Name));
        ActivateStep(Math.Max(target, 0), isBack: true);
    }

    void OnFinished(bool isLeft = false)
    {
        if (isLeft) Started = false; // the step has gone already
        End();
        listener.OnSectionFinished(this);
    }
}
