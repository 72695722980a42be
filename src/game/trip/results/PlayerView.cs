/*
 * Shows level and experience in one bar. ApplyValuesWithoutAnimation sets the starting state and
 * should come first, because ShowXpChangeAnimation runs on from wherever the bar stands. That goes
 * straight to the new value, or through ChangeLevel if the level rose. All of them draw through
 * ShowXp, which relies on xpRequired for the numbers and on shownXp to skip needless text changes.
 */
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>The player's level and the way to the next one. What was won runs into the bar, and a new level is celebrated.</summary>
public sealed class PlayerView : Panel
{
    static readonly Skin Glow = new() { Border = Theme.Gold.Top, BorderWidth = 5, Radius = 20, Shadow = default };

    readonly Label levelText = new(Theme.OnPicture.Sized(24)) { Align = Align.Center };
    readonly Label xpText = new(Theme.OnBar) { Align = Align.Center };
    readonly Label xpTextIncrement = new(Theme.OnPicture.Sized(22)) { Align = Align.TopRight, Margin = new(0, -14, 8, 0), Color = Theme.Gold.Top, Alpha = 0 };
    readonly Label levelUp = new(Theme.Display.Sized(54)) { Align = Align.Center, Margin = new(30, 0, 0, 0), Color = Theme.Gold.Top, Alpha = 0 };
    readonly ProgressBar xpSlider = new() { Height = 28, Color = Theme.Wave };
    readonly Panel star, glow = new() { Skin = Glow, Alpha = 0, Margin = -5 };
    readonly Sparks sparks = new();
    /// <summary>
    /// The -1 matches no real amount of experience, so the next ShowXp writes the text.
    /// </summary>
    int xpRequired = 1, shownXp = -1;

    public PlayerView()
    {
        (Height, Touchable, levelUp.Term) = (56, false, "PV_LEVEL_UP");
        Children =
        [
            new Panel { Align = Align.MiddleBar, Margin = new(30, 0, 0, 0), Children = [glow, xpSlider, xpText] },
            star = new Panel { Width = 60, Height = 60, Align = Align.Left, Children = [new Image("star", 60), levelText] },
            sparks, xpTextIncrement, levelUp,
        ];
    }

    public Action<GameplaySfxType>? OnSound { get; set; }
    /// <summary>How long experience runs into the bar, if it brings no new level.</summary>
    public float SecondsToRun { get; set; } = 1;

    public void ApplyValuesWithoutAnimation(ProgressionSystemResponseDto answer)
    {
        (levelText.Text, xpRequired, shownXp) = ($"{answer.Level}", answer.XpNeededToNextLevel, -1);
        // The order matters: ShowXp writes numbers into the text, and at the top level the term
        // below has to replace them.
        ShowXp(IsMaxLevel(answer) ? 1 : answer.NormalizedXp);
        if (IsMaxLevel(answer)) xpText.Term = "PV_MAX_LEVEL";
    }

    /// <summary>From what the player was to what he has become. However many levels that were, the bar fills once.</summary>
    public async Task ShowXpChangeAnimation(ProgressionSystemResponseDto answer)
    {
        // At the top level there is no next amount to run towards, so the full bar appears at
        // once, without sound or increment.
        if (IsMaxLevel(answer))
        {
            ApplyValuesWithoutAnimation(answer);
            return;
        }
        xpTextIncrement.Term = new("UI_XP", $"+{answer.AmountXpEarned:N0}");
        xpTextIncrement.PopIn();
        OnSound?.Invoke(GameplaySfxType.SND_FX_XPBAR);
        // Awaited, so that the increment stays until the bar has arrived, and the caller's task
        // ends only then.
        if (answer.LevelChanged) await ChangeLevel(answer);
        else await RunTo(answer.NormalizedXp, SecondsToRun);
        xpTextIncrement.FadeTo(0);
    }

    async Task ChangeLevel(ProgressionSystemResponseDto answer)
    {
        // The bar fills against the old requirement, which is why xpRequired changes only after
        // this run.
        await RunTo(1, 0.9f);
        await Pause(0.35f);
        OnSound?.Invoke(GameplaySfxType.SND_FX_LEVELUP);
        (levelText.Text, xpRequired) = ($"{answer.Level}", answer.XpNeededToNextLevel);
        // Empties the bar under the new requirement. The full bar left shownXp at the old
        // requirement, so 0 counts as a change and the text is written anew.
        ShowXp(0);
        sparks.Burst(new(30, 28), 40, Theme.Gold.Top, 480);
        star.Animate("pop", 0.7f, t => (star.Scale, star.Rotation) = (1.9f - 0.9f * t, 72 * (1 - t)), Theme.Ease.Bounce);
        glow.Animate("alpha", 0.75f, t => glow.Alpha = 1 - t, Theme.Ease.In);
        xpText.Alpha = 0; // the words stand on the bar, where nothing else lies over them
        xpTextIncrement.FadeTo(0);
        levelUp.PopIn();
        await Pause(0.75f);
        await RunTo(answer.NormalizedXp, 0.9f);
        levelUp.FadeTo(0, 0.6f);
        // Brings back the numbers hidden above; without it they would stay invisible after a new
        // level.
        xpText.FadeTo(1, 0.6f);
    }

    Task RunTo(float value, float seconds)
    {
        // Read once before the run, since ShowXp moves the slider in each step and the start would
        // creep along with it.
        float from = xpSlider.Value;
        return this.Animate("xp", seconds, t => ShowXp(Motion.Mix(from, value, t))).Done;
    }

    /// <summary>
    /// An animation that changes nothing serves as a timer on this panel.
    /// </summary>
    Task Pause(float seconds) => this.Animate("pause", seconds, _ => { }).Done;

    void ShowXp(float value)
    {
        xpSlider.Value = value;
        // The value is the filled share of the bar: 0.4 with 250 required shows 100/250.
        int xp = (int)MathF.Round(value * xpRequired);
        if (xp != shownXp) xpText.Text = $"{shownXp = xp:N0}<size=80%>/{xpRequired:N0}</size>";
    }

    /// <summary>
    /// A requirement of 0 or less marks the top level; callers check it before using NormalizedXp.
    /// </summary>
    static bool IsMaxLevel(ProgressionSystemResponseDto answer) => answer.XpNeededToNextLevel <= 0;
}
