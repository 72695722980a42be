using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>One step of a lesson while it may run: it waits for its events, or for its time to be over.</summary>
public sealed class Step(StepData data)
{
    readonly Trigger finish = new(data.FinishTrigger), back = new(data.BackTrigger);
    float remaining;

    public string Name => data.Name;

    public void ActivateStep(Action onFinish, Action onBack)
    {
        DeactivateStep();
        remaining = data.FinishTime;
        finish.StartListen(_ => Leave(onFinish));
        back.StartListen(_ => Leave(onBack));
    }

    public void DeactivateStep()
    {
        remaining = 0;
        finish.StopListen(force: true);
        back.StopListen(force: true);
    }

    public bool Trigger(int command, object?[] entries) => finish.TryTrigger(command, entries) || back.TryTrigger(command, entries);

    public void Tick(float seconds)
    {
        if (remaining > 0 && (remaining -= seconds) <= 0) finish.ForceTrigger();
    }

    void Leave(Action how)
    {
        DeactivateStep();
        how();
    }
}
