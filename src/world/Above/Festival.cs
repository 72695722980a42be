using System.Numerics;
using Kestro.Engine;

namespace Kestro.World;

/// <summary>A decorated raft between the shoals: something is going on at this spot. It is seen only while it is active.</summary>
public sealed class Festival : SceneryPart
{
    readonly Landscape landscape;
    Parts raft = null!;

    public Festival(HomePlan plan, Landscape landscape) : base(DrawOrder.Solid)
    {
        (this.landscape, Active) = (landscape, false);
        Position = new(plan.Festival.X, 0, plan.Festival.Y);
    }

    internal override void LoadParts() => raft = Parts.Of(Buildings.FestivalRaft, 1.2f);
    internal override void FreeParts() => raft.Dispose();

    internal override void Show(in Sight sight)
    {
        var rocked = Matrix4x4.CreateRotationX(MathF.Sin(sight.Time * 1.1f) * .03f) * Matrix4x4.CreateRotationZ(MathF.Sin(sight.Time * .8f) * .04f);
        raft.Draw(landscape.Paint(), rocked * World);
    }
}
