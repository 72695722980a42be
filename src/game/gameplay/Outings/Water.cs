using System.Numerics;
using Kestro.Engine;
using Kestro.World;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>All that is under the surface, for one cast.</summary>
sealed class Water : Scene
{
    readonly Particles bubbles = new(260)
    {
        IsPlaying = false, Life = (0.6f, 1.6f), Size = (0.008f, 0.045f), Spread = new(0.1f),
        Speed = new(0, 0.4f, 0), SpeedSpread = new(0.6f), Pull = new(0, 1.1f, 0),
        From = new(225, 250, 255, 230), To = new(225, 250, 255, 0), Picture = GameLoop.Current.Art.Made<BubblePicture>().Texture,
    };

    public Water(Match match)
    {
        var (place, destination) = (match.Cast.Place, Atlas.Destinations[match.Scenery]);
        Depths = Add(new Depths(destination, place.CurrentSpotIndex % destination.Spots.Length)
        {
            Look = LookTable.At((World.TimeOfDay)((int)place.TimeOfDay - 1), (Weather)place.WeatherCondition),
        });
        Camera = Add(new Director(match.Staging, Depths));
        Lure = Add(new LureBody(match.Cast.Gear.Lure.ArtID));
        Line = Add(new FishingLine());
        Sun = Add(new Sunburst());
        Rush = Add(new Rush());
        Add(bubbles);
    }

    public Depths Depths { get; }
    public Director Camera { get; }
    public LureBody Lure { get; }
    public FishingLine Line { get; }
    public Sunburst Sun { get; }
    public Rush Rush { get; }

    /// <summary>Where the rod's tip would be: above the water, on the angler's side.</summary>
    public Vector3 Rod => new(Lure.WorldPosition.X - 1.1f, 1.2f, Lure.WorldPosition.Z - 7.5f);

    /// <summary>Nothing grows between the camera and this.</summary>
    public void KeepInView(Vector3 at, float size) => (Depths.Floor.Subject, Depths.Floor.Clearing) = (at, size);

    public void Bubble(Vector3 at, int amount)
    {
        bubbles.WorldPosition = at;
        bubbles.Burst(amount);
    }

    /// <summary>Slows the world or lets it go on; the hands stay as fast as they are.</summary>
    public void SlowTo(float scale, float seconds)
    {
        float from = Game.Clock.Scale;
        Tween(seconds, t => Game.Clock.Scale = float.Lerp(from, scale, t), real: true, key: "time");
    }

    protected override void Ended() => Game.Clock.Scale = 1;
}
