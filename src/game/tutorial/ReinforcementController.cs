namespace Kestro.Runtime.Tutorial;

/// <summary>A hint that a phase gives when the player hasn't done the expected thing for a while.</summary>
public sealed class ReinforcementObject
{
    float remaining;

    /// <summary>Armed: somebody will show it, and call back when it has been read.</summary>
    public bool ReinforcementActived { get; private set; }
    public string Dialog { get; private set; } = "";
    /// <summary>Seconds until it is shown, from the last <see cref="Reset"/> on.</summary>
    public float Timer { get; private set; }
    public Action? CallBack { get; private set; }
    /// <summary>What the lessons' screen shows beside the words; empty for nothing.</summary>
    public string ScreenName { get; private set; } = "";
    /// <summary>The countdown is held.</summary>
    public bool Pause { get; set; }
    /// <summary>The time is up: the hint is to be shown. Set by whoever shows it.</summary>
    public Action? OnDeactivate { get; set; }

    public void ActiveReinforcement(string text, float timer, Action callBack, string screenName = "") =>
        (ReinforcementActived, Dialog, Timer, remaining, CallBack, ScreenName, Pause) = (true, text, timer, timer, callBack, screenName, false);

    /// <summary>The player has done something: the countdown begins anew.</summary>
    public void Reset() => remaining = Timer;

    public void Deactivate() => (ReinforcementActived, CallBack, Timer, remaining) = (false, null, 0, 0);

    public void Update(float seconds)
    {
        if (!ReinforcementActived || Pause || (remaining -= seconds) > 0) return;
        (ReinforcementActived, remaining) = (false, Timer);
        OnDeactivate?.Invoke();
    }

    /// <summary>The player has read it.</summary>
    public void OnDialogueboxClose()
    {
        var callBack = CallBack;
        Deactivate();
        callBack?.Invoke();
    }
}

/// <summary>Takes the hints of the phases.</summary>
public sealed class ReinforcementController
{
    /// <summary>Nobody speaks them yet, so a hint is taken back at once: whoever waited for its end would wait for ever.</summary>
    public void ActiveReinforcement(ReinforcementObject hint) => hint.Deactivate();
}
