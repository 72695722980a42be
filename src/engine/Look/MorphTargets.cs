using System.Numerics;
using Raylib_cs;

namespace Kestro.Engine;

/// <summary>How much of each other form a figure has. Never changes: a figure that does gets new ones.</summary>
sealed class MorphWeights
{
    public static readonly MorphWeights None = new();

    readonly Dictionary<string, float> weights = [];

    public float this[string target] => weights.GetValueOrDefault(target);

    public MorphWeights With(string target, float weight)
    {
        var changed = new MorphWeights();
        foreach (var (name, value) in weights) changed.weights[name] = value;
        changed.weights[target] = weight;
        return changed;
    }
}

/// <summary>One other form of a mesh: how far each corner and its normal are from where they stand at first.</summary>
readonly record struct MorphTarget(string Name, int Mesh, Vector3[] Moves, Vector3[] Turns);

/// <summary>The other forms of a model's meshes. They are mixed when the weights change, not when they are drawn.</summary>
sealed class MorphTargets : List<MorphTarget>
{
    const int Places = 0, Normals = 2; // raylib's numbers of a mesh's buffers

    public unsafe void Apply(MorphWeights weights, int index, Mesh mesh)
    {
        var corners = new Vector3[mesh.VertexCount];
        Send(mesh.Vertices, Places, target => target.Moves);
        Send(mesh.Normals, Normals, target => target.Turns);

        void Send(float* first, int buffer, Func<MorphTarget, Vector3[]> moves)
        {
            new ReadOnlySpan<Vector3>(first, corners.Length).CopyTo(corners);
            foreach (var target in this)
            {
                float weight = weights[target.Name];
                if (target.Mesh != index || weight == 0) continue;
                var ways = moves(target);
                for (int i = 0; i < corners.Length; i++) corners[i] += ways[i] * weight;
            }
            fixed (Vector3* all = corners) Raylib.UpdateMeshBuffer(mesh, buffer, all, corners.Length * sizeof(Vector3), 0);
        }
    }
}
