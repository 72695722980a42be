using Kestro.Runtime.Gameplay;
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>The reward tiers of a place as medals along the bar of the trip's score, each with the score that it needs.</summary>
public sealed class TierScale : Panel
{
    const float Medal = 62;

    readonly Sparks sparks = new();
    readonly List<TierButton> buttons = [];

    /// <param name="width">from the first medal's side to the last one's</param>
    public TierScale(IReadOnlyList<int> thresholds, float width)
    {
        (Width, Height) = (width, Medal + 26);
        float step = (width - Medal / 2) / thresholds.Count;
        Bar = new(thresholds) { Align = Align.TopBar, Margin = new(0, Medal / 2 - 13, Medal / 2, 0) };
        var medals = new List<Element> { Bar };
        for (int i = 0; i < thresholds.Count; i++)
        {
            float middle = (i + 1) * step;
            buttons.Add(new(Medal) { Id = $"tier{i + 1}", Align = Align.TopLeft, Margin = new(middle - Medal / 2, 0, 0, 0) });
            buttons[i].Set(null, i + 1, isRewardAvailable: false);
            medals.Add(buttons[i]);
            medals.Add(new Panel
            {
                Width = step, Height = 20, Align = Align.BottomLeft, Margin = new(middle - step / 2, 0, 0, 0),
                Child = new Label($"{thresholds[i]:N0}", Theme.Tiny.OnDark) { Align = Align.Center },
            });
        }
        medals.Add(sparks);
        Children = medals;
    }

    public TierProgressionBar Bar { get; }
    public IReadOnlyList<TierButton> Buttons => buttons;

    /// <summary>Shows which tier pays: the lower ones have given way to it, the higher ones are out of reach.</summary>
    /// <param name="reached">counted from 0; -1 for none</param>
    public void SetReached(int reached)
    {
        for (int i = 0; i < buttons.Count; i++)
            if (i < reached) buttons[i].SetDisabled();
            else buttons[i].SetAvailableReward(i == reached);
    }

    /// <summary>A tier was reached: its medal jumps, and light flies off.</summary>
    public void Celebrate(int tier)
    {
        var medal = buttons[tier];
        medal.Animate("scale", 0.7f, t => medal.Scale = 1 + 0.5f * (1 - t) * MathF.Cos(t * 9), Theme.Ease.Linear).Then(() => medal.Pulse(0.04f));
        sparks.Burst(new(medal.Frame.MidX, medal.Frame.MidY), 34, Theme.Gold.Top, speed: 420);
    }
}
