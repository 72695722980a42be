using System.Numerics;
using Kestro.Engine;
using Kestro.World;

namespace Kestro.Runtime.Gameplay;

/// <summary>The player's own rod, held into the picture from behind. The nearer the line is to its end, the further the tip bends to the fish.</summary>
sealed class FightRod : SceneObject
{
    /// <summary>As the camera sees them: right, up and ahead.</summary>
    static readonly Vector3 TipAt = new(-0.1f, 0.44f, 1.5f), Points = new(-0.42f, -0.1f, 1);

    const float MostBend = 0.5f;

    readonly RodModel rod;
    readonly Director camera;
    readonly float length;
    Vector3 tip;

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
    public void Hold(Vector3 fish, float strain)
    {
        var (eye, turn) = (camera.Position, camera.Rotation);
        var ahead = Vector3.Normalize(Vector3.Transform(Vector3.UnitZ, turn));
        var right = Vector3.Normalize(Vector3.Cross(ahead, Vector3.UnitY));
        var up = Vector3.Cross(right, ahead);
        Vector3 Seen(Vector3 way) => right * way.X + up * way.Y + ahead * way.Z;
        var direction = Vector3.Normalize(Seen(Points));
        var rest = eye + Seen(TipAt);
        rod.WorldPosition = rest - direction * length;
        rod.WorldRotation = Facing.Towards(direction);
        rod.Pull = Vector3.Normalize(fish - rest) * (MostBend * strain);
        tip = rod.Tip;
    }
}
