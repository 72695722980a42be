using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>The slow motion from the moment when a fish goes for the lure until the fight begins. Both calls tell how many real seconds the change takes.</summary>
public sealed class LurePhaseBulletTime(GameLoop game, ToggleableSystem features, GameSetupData setup) : IDisposable
{
    readonly LurePhaseBulletTimeCfg config = setup.LurePhaseConfig.LurePhaseBulletTimeCfg;
    readonly LerpBulletTime time = new(game);

    public bool Enabled => features.GetFeature(FeatureType.LurePhaseBulletTime);

    public float Start()
    {
        if (!Enabled) return 0;
        time.SetTimeScale(config.TimeScale, config.EnterTransitionTime);
        return config.EnterTransitionTime;
    }

    public float End()
    {
        if (!Enabled) return 0;
        time.ResetTimeScale(config.ExitTransitionTime);
        return config.ExitTransitionTime;
    }

    public void Dispose() => time.Dispose();
}

/// <summary>Slows the whole game and lets it go on again, without a jump. The change itself runs on real time.</summary>
public sealed class LerpBulletTime(GameLoop game) : IDisposable
{
    Job? moving;
    bool hasChanged;

    /// <summary>The speed to which the game returns.</summary>
    public float LastTimeScale { get; private set; } = 1;

    /// <summary>Does nothing while the game is slow, or on its way back from that.</summary>
    public void SetTimeScale(float target, float seconds)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(target);
        if (hasChanged) return;
        (hasChanged, LastTimeScale) = (true, game.Clock.Scale);
        Move(target, seconds, Ease.OutCubic);
    }

    /// <summary>Does nothing while the game isn't slow.</summary>
    public void ResetTimeScale(float seconds)
    {
        if (hasChanged) Move(LastTimeScale, seconds, Ease.InCubic, isBack: true);
    }

    /// <summary>Whatever ends a match leaves the game at its own speed.</summary>
    public void Dispose() => ResetTimeScale(0);

    void Move(float target, float seconds, Func<float, float> ease, bool isBack = false)
    {
        moving?.Stop();
        float from = game.Clock.Scale;
        moving = game.App.Tween(seconds, t =>
        {
            game.Clock.Scale = float.Lerp(from, target, t);
            if (isBack && t >= 1) hasChanged = false;
        }, ease, real: true);
    }
}
