/*
 * Runs a label from one number to another and reports through OnCount when the run starts and
 * ends. SetValue drives it and Show writes each step; TimeToIncrement and OnCount must be set
 * before SetValue to affect the start of that run.
 */
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>A score that counts up to what was won.</summary>
public sealed class IncrementValueFX : Panel
{
    readonly Label valueText;
    int shown;

    public IncrementValueFX(TextStyle style) => Child = valueText = new Label("0", style) { Align = Align.Center };

    public float TimeToIncrement { get; set; } = 1.4f;
    /// <summary>It begins to count, or stops: time for the sound.</summary>
    public Action<bool>? OnCount { get; set; }

    public void SetValue(int initial, int final)
    {
        shown = initial;
        valueText.Text = $"{initial:N0}";
        // Stopped before the early return below, or an earlier count would go on writing over the
        // new text.
        StopMotion("count");
        if (final <= 0) return;
        OnCount?.Invoke(true);
        this.Animate("count", TimeToIncrement, t => Show((int)Motion.Mix(initial, final, t)), Theme.Ease.Linear).Then(() =>
        {
            Show(final);
            OnCount?.Invoke(false);
            valueText.Animate("pop", 0.4f, t => valueText.Scale = 1.25f - 0.25f * t, Theme.Ease.Bounce);
        });
    }

    void Show(int value)
    {
        // Many frames fall on the same whole number, and the text is rewritten only when it
        // changes.
        if (value == shown) return;
        valueText.Text = $"{shown = value:N0}";
    }
}
