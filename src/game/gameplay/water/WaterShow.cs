using System.Numerics;
using Kestro.Engine;
using Kestro.World;

namespace Kestro.Runtime.Gameplay;

/// <summary>What the great moments under water are staged with: the camera that goes from shot to shot, light, bubbles and speed.</summary>
public sealed class WaterShow : SceneObject
{
    readonly Particles bubbles = new(260)
    {
        IsPlaying = false, Life = (0.6f, 1.6f), Size = (0.008f, 0.045f), Spread = new(0.1f),
        Speed = new(0, 0.4f, 0), SpeedSpread = new(0.6f), Pull = new(0, 1.1f, 0),
        From = new(225, 250, 255, 230), To = new(225, 250, 255, 0), Picture = GameLoop.Current.Art.Made<BubblePicture>().Texture,
    };

    readonly Particles foam = new(160)
    {
        IsPlaying = false, Life = (0.35f, 1.1f), Size = (0.005f, 0.026f), Spread = new(0.16f, 0.03f, 0.12f),
        Speed = new(0, 0.7f, 0), SpeedSpread = new(1.7f, 0.9f, 0.8f), Pull = new(0, -1.9f, 0),
        From = new(240, 253, 255, 190), To = new(200, 240, 255, 0),
    };

    public WaterShow(Staging staging)
    {
        Staging = staging;
        Camera = Add(new Director(staging) { Active = false });
        Dusk = Add(new Dusk());
        Sun = Add(new Sunburst());
        Rush = Add(new Rush());
        Add(bubbles);
        Add(foam);
    }

    public Staging Staging { get; }
    public Director Camera { get; }
    public Sunburst Sun { get; }
    public Dusk Dusk { get; }
    public Rush Rush { get; }

    protected override void Start() => Camera.Depths = Parent?.Find<Depths>();

    public void Bubble(Vector3 at, int amount)
    {
        bubbles.WorldPosition = at;
        bubbles.Burst(amount);
    }

    /// <summary>Something breaks through the surface: foam flies to all sides, and bubbles rise where it falls back.</summary>
    public void Splash(Vector3 at, float size)
    {
        foam.WorldPosition = at + new Vector3(0, size * 0.3f, 0);
        foam.Burst(150);
        Bubble(at, 60);
        Sun.Position = foam.WorldPosition;
        Tween(0.5f, t => Sun.Strength = 0.55f * (1 - t), Ease.OutSine, key: "splash");
    }

    /// <summary>Rays and dark water behind a fish make it stand out.</summary>
    /// <param name="rays">0 to 1, as the dark</param>
    public void Shine(float rays, float dark, float seconds)
    {
        Sun.ShineTo(rays, seconds);
        Dusk.FallTo(dark, seconds);
    }

    /// <summary>Nothing grows between the camera and this.</summary>
    public void KeepInView(Vector3 at, float size)
    {
        if (Camera.Depths is { } depths) (depths.Floor.Subject, depths.Floor.Clearing) = (at, size);
    }
}
