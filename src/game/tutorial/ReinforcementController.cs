namespace Kestro.Runtime.Tutorial;

/// <summary>A hint that a phase gives when the player hasn't done the expected thing for a while.</summary>
public sealed class ReinforcementObject
{
    /// <summary>Armed: somebody will show it, and call back when it has been read.</summary>
    public bool ReinforcementActived { get; private set; }
    public string Dialog { get; private set; } = "";
    /// <summary>Seconds until it is shown.</summary>
    public float Timer { get; private set; }
    public Action? CallBack { get; private set; }

    public void ActiveReinforcement(string text, float timer, Action callBack) => (ReinforcementActived, Dialog, Timer, CallBack) = (true, text, timer, callBack);

    public void Deactivate() => (ReinforcementActived, CallBack) = (false, null);
}

/// <summary>Takes the hints of the phases.</summary>
public sealed class ReinforcementController
{
    /// <summary>Nobody speaks them yet, so a hint is taken back at once: whoever waited for its end would wait for ever.</summary>
    public void ActiveReinforcement(ReinforcementObject hint) => hint.Deactivate();
}
