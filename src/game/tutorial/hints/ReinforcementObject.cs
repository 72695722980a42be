namespace Kestro.Runtime.Tutorial;

/// <summary>What ends the words of a hint before somebody taps them away.</summary>
public enum HintAnswer
{
    /// <summary>Nothing: the game goes on meanwhile.</summary>
    None,
    /// <summary>The match stands still until the player lets go.</summary>
    LetGo,
    /// <summary>The match stands still until he holds.</summary>
    Hold,
}

/// <summary>A hint that a phase gives when the player hasn't done the expected thing for a while.</summary>
public sealed class ReinforcementObject
{
    float remaining;

    /// <summary>Armed: somebody will show it, and call back when it has been read.</summary>
    public bool ReinforcementActived { get; private set; }
    /// <summary>It is being read.</summary>
    public bool IsShown { get; private set; }
    public HintAnswer Answer { get; init; }
    /// <summary>The words come up now.</summary>
    public Action? OnShown { get; init; }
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
    /// <summary>Somebody counts it down.</summary>
    public bool IsHandedOver => ReinforcementActived && OnDeactivate != null;

    public void ActiveReinforcement(string text, float timer, Action callBack, string screenName = "")
    {
        ReinforcementActived = true;
        OnDeactivate = null;
        Dialog = text;
        Timer = timer;
        remaining = timer;
        CallBack = callBack;
        ScreenName = screenName;
        Pause = false;
    }

    /// <summary>The player has done something: the countdown begins anew, and words that ask for it have been understood.</summary>
    public void Reset()
    {
        remaining = Timer;
        if (IsShown) OnDialogueboxClose();
    }

    public void Deactivate()
    {
        ReinforcementActived = false;
        IsShown = false;
        CallBack = null;
        Timer = 0;
        remaining = 0;
    }

    public void Update(float seconds)
    {
        if (!ReinforcementActived || Pause || (remaining -= seconds) > 0) return;
        (ReinforcementActived, IsShown, remaining) = (false, true, Timer);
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
