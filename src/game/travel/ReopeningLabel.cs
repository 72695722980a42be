using Kestro.Ui;

namespace Kestro.Runtime.Travel;

/// <summary>"Opens again in 1 h 20 min", counted down.</summary>
public sealed class ReopeningLabel : Panel
{
    readonly Label label;

    public ReopeningLabel(TextStyle style) => Child = label = new Label(style) { Align = Align.Left };

    public Action? OnEnd { get; set; }

    public double SecondsLeft { set => this.CountDown(value, Tell, () => { if (value > 0) OnEnd?.Invoke(); }); }

    /// <summary>A begun minute counts, so that it never says 0.</summary>
    static int Minutes(double seconds) => Math.Max(1, (int)Math.Ceiling(seconds / 60));

    void Tell(double left)
    {
        int minutes = Minutes(left);
        label.Term = minutes < 60 ? new("WMV_DESTINATION_REOPEN_SOON", minutes) : new("WMV_DESTINATION_REOPEN", minutes / 60, minutes % 60);
    }
}
