using System.Numerics;
using Kestro.Engine;
using Kestro.World;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// The player's own rod, held into the picture from behind. The nearer the line is to its end, the further the tip bends to the fish. Where an expert leads it, it
/// swings, and the line with it.
/// </summary>
sealed class FightRod : SceneObject
{
    /// <summary>As the camera sees them: right, up and ahead.</summary>
    static readonly Vector3 TipAt = new(-0.1f, 0.44f, 1.5f), Points = new(-0.42f, -0.1f, 1);

    const float MostBend = 0.5f, MostSwing = 0.15f, SwingsIn = 0.16f;

    readonly RodModel rod;
    readonly Director camera;
    readonly float length;
    Vector3 tip;
    float swing;

    /// <param name="art">the number of the rod's model</param>
    public FightRod(Director camera, int art)
    {
        this.camera = camera;
        rod = Add(new RodModel(art, reelArt: 0));
        length = TacklePoints.Of("rods", art).Guides is [.., var last] ? last.Length() : 1;
    }

    /// <summary>Where the line begins.</summary>
    public Vector3 Tip => tip;

    /// <param name="strain">0 slack, 1 about to break</param>
    /// <param name="led">-1 to 1: to which side the player leads it</param>
    public void Hold(Vector3 fish, float strain, float led)
    {
        swing += (led - swing) * (1 - MathF.Exp(-Game.Clock.Delta / SwingsIn));
        var (eye, turn) = (camera.Position, camera.Rotation);
        var ahead = Vector3.Normalize(Vector3.Transform(Vector3.UnitZ, turn));
        var right = Vector3.Normalize(Vector3.Cross(ahead, Vector3.UnitY));
        var up = Vector3.Cross(right, ahead);
        Vector3 Seen(Vector3 way) => right * way.X + up * way.Y + ahead * way.Z;
        var hand = eye + Seen(TipAt - Vector3.Normalize(Points) * length);
        var direction = Vector3.Normalize(Seen(Points + new Vector3(MostSwing * swing, 0, 0)));
        var rest = hand + direction * length;
        rod.WorldPosition = hand;
        rod.WorldRotation = Facing.Towards(direction);
        rod.Pull = Vector3.Normalize(fish - rest) * (MostBend * strain);
        tip = rod.Tip;
    }
}
