using System.Numerics;
using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>What can be seen of the calls: waves of light, bubbles, fish that start when a wave gets to them, and shine the more they care.</summary>
public sealed class LurePhaseEffects : SceneObject
{
    readonly Particles bubbles;
    readonly SmallFry shoal;
    readonly AttentionWaveAim aim;
    LurePhase? phase;

    public LurePhaseEffects()
    {
        shoal = Add(new SmallFry { Active = false });
        aim = Add(new AttentionWaveAim());
        bubbles = Add(new Particles(160)
        {
            IsPlaying = false, Life = (0.6f, 1.6f), Size = (0.008f, 0.045f), Spread = new(0.1f),
            Speed = new(0, 0.4f, 0), SpeedSpread = new(0.6f), Pull = new(0, 1.1f, 0),
            From = new(225, 250, 255, 230), To = new(225, 250, 255, 0), Picture = Game.Art.Made<BubblePicture>().Texture,
        });
    }

    public void Show(LurePhase phase)
    {
        this.phase = phase;
        shoal.Active = true;
        shoal.Settle(phase.LurePosition);
    }

    public void Hide()
    {
        (phase, shoal.Active) = (null, false);
        aim.AimWave(default, default, 0, 0, touchesFish: false);
    }

    /// <summary>Shows where a wave would go; without a direction it goes to all sides.</summary>
    public void AimWave(Vector2 direction)
    {
        if (phase == null) return;
        var waves = phase.Attention;
        aim.AimWave(phase.LurePosition, waves.HasFishLured ? default : direction, phase.Config.WaveSystem.DirectedWaveAngle, Math.Clamp(waves.Charge, 0, 1),
            waves.WouldReachFish(direction));
    }

    public void EmitWave(AttentionWave wave, float angle)
    {
        Add(new WaveShell(wave, angle));
        Bubble(wave.From);
        shoal.Frighten(wave.From);
    }

    public void Bubble(Vector3 at)
    {
        bubbles.WorldPosition = at;
        bubbles.Burst(10);
    }

    /// <summary>A fish starts when the shell of light gets to it, not before.</summary>
    public void Startle(LurePhaseFish fish, Vector3 from) => fish.Fish.Body.Startle(Vector3.Distance(fish.Position, from) / WaveShell.Speed);

    protected override void Update(float seconds)
    {
        if (phase == null) return;
        shoal.Swim(phase.LurePosition, seconds);
        foreach (var fish in phase.Fish) fish.Fish.Body.Interest = Math.Clamp(fish.Attention / fish.MaxAttention, 0, 1);
    }
}
