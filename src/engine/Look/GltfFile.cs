/*
 * Reads binary glTF files: a header, a chunk of JSON that describes everything, then a chunk of
 * raw numbers. The facts come from the JSON alone, while morph targets and clips also need the
 * numbers. ReadHead must run before ReadData on the same stream, since the second goes on where
 * the first stopped. The numbers are found by way of accessor and buffer view, and a view is taken
 * whole, so the files must give each accessor a tightly packed view of its own.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Kestro.Engine;

/// <summary>What a model's file says beyond the meshes that raylib loads.</summary>
static class GltfFile
{
    /// <summary>How far its corners reach, and how exact a simple model is.</summary>
    public static (Vector3 Smallest, Vector3 Largest, float Miss) ReadFacts(string file)
    {
        using var stream = new BinaryReader(File.OpenRead(file));
        using var json = ReadHead(stream);
        var accessors = json.RootElement.GetProperty("accessors");
        // They start the wrong way round, so that the first part replaces both. A file without
        // parts would return them like this.
        Vector3 smallest = new(float.MaxValue), largest = new(float.MinValue);
        foreach (var part in Parts(json))
        {
            // glTF demands min and max for positions, so the corners themselves needn't be read.
            var corners = accessors[part.GetProperty("attributes").GetProperty("POSITION").GetInt32()];
            smallest = Vector3.Min(smallest, Read(corners.GetProperty("min")));
            largest = Vector3.Max(largest, Read(corners.GetProperty("max")));
        }
        float miss = json.RootElement.GetProperty("asset").TryGetProperty("extras", out var facts) && facts.TryGetProperty("miss", out var number) ? number.GetSingle() : 0;
        return (smallest, largest, miss);
    }

    /// <summary>The other forms of its meshes.</summary>
    public static MorphTargets ReadTargets(string file)
    {
        using var stream = new BinaryReader(File.OpenRead(file));
        using var json = ReadHead(stream);
        byte[] data = ReadData(stream);
        var result = new MorphTargets();
        int mesh = 0;
        foreach (var whole in json.RootElement.GetProperty("meshes").EnumerateArray())
            foreach (var part in whole.GetProperty("primitives").EnumerateArray())
            {
                // The names belong to the whole mesh and the targets to each part, and they are
                // matched by their order. Zip stops at the shorter list, but targets without any
                // targetNames throw.
                if (part.TryGetProperty("targets", out var targets))
                    foreach (var (name, target) in whole.GetProperty("extras").GetProperty("targetNames").EnumerateArray().Zip(targets.EnumerateArray()))
                        result.Add(new(name.GetString()!, mesh, ReadMoves(json, data, target, "POSITION"), ReadMoves(json, data, target, "NORMAL")));
                // Counts parts, not glTF meshes, and those without targets, too, because
                // MorphTargets.Apply compares it with a loaded mesh's index. A mesh of two parts
                // and one of a single part give 0, 1 and 2.
                mesh++;
            }
        return result;
    }

    /// <summary>The skeleton with its clips. Each clip holds all joints in even steps, as our recipes write them.</summary>
    public static AnimationClips ReadClips(string file)
    {
        using var stream = new BinaryReader(File.OpenRead(file));
        using var json = ReadHead(stream);
        if (!json.RootElement.TryGetProperty("animations", out var animations)) return AnimationClips.None;
        byte[] data = ReadData(stream);
        JsonElement[] accessors = All(json.RootElement, "accessors"), views = All(json.RootElement, "bufferViews"), nodes = All(json.RootElement, "nodes");
        // Only the first skin counts. These are node numbers; a joint's place in this array is its
        // number everywhere below.
        int[] joints = [.. json.RootElement.GetProperty("skins")[0].GetProperty("joints").EnumerateArray().Select(joint => joint.GetInt32())];
        // Names first, then parents. glTF lists only children, so a parent is the joint whose node
        // names this one as a child, or -1 if there is none. Joints 4, 7 and 9, with 7 and 9 as
        // children of 4, give -1, 0, 0.
        var clips = new AnimationClips(
            [.. joints.Select(joint => nodes[joint].GetProperty("name").GetString()!)],
            [.. joints.Select(joint =>
                Array.FindIndex(joints, other => nodes[other].TryGetProperty("children", out var children) && children.EnumerateArray().Any(child => child.GetInt32() == joint)))]);
        foreach (var animation in animations.EnumerateArray()) clips.Add(animation.GetProperty("name").GetString()!, ReadClip(animation));
        return clips;

        AnimationClips.Clip ReadClip(JsonElement animation)
        {
            var samplers = All(animation, "samplers");
            // From node and path to the accessor with the values. Every joint needs translation,
            // rotation and scale in each clip: a missing one throws when it is looked up.
            var moves = animation.GetProperty("channels").EnumerateArray().ToDictionary(
                channel => (channel.GetProperty("target").GetProperty("node").GetInt32(), channel.GetProperty("target").GetProperty("path").GetString()),
                channel => samplers[channel.GetProperty("sampler").GetInt32()].GetProperty("output"));
            // The first sampler's times serve for all joints, which holds only while all channels
            // share the same steps.
            var times = Numbers<float>(samplers[0].GetProperty("input"));
            // Picture by picture, with all joints of one side by side: of three joints, joint 1 in
            // picture 2 is at 2 * 3 + 1 = 7.
            var poses = new Joint[times.Length * joints.Length];
            for (int i = 0; i < joints.Length; i++)
            {
                var places = Numbers<Vector3>(moves[(joints[i], "translation")]);
                var turns = Numbers<Quaternion>(moves[(joints[i], "rotation")]);
                var sizes = Numbers<Vector3>(moves[(joints[i], "scale")]);
                for (int picture = 0; picture < times.Length; picture++) poses[picture * joints.Length + i] = new(places[picture], turns[picture], sizes[picture]);
            }
            return new(times[^1], poses);
        }

        // Looks at the bytes as T without copying them. T must be laid out as in the file: a
        // Quaternion is x, y, z, w in both. The accessor's own offset, count and type aren't
        // looked at.
        ReadOnlySpan<T> Numbers<T>(JsonElement accessor) where T : unmanaged
        {
            var view = views[accessors[accessor.GetInt32()].GetProperty("bufferView").GetInt32()];
            return MemoryMarshal.Cast<byte, T>(data.AsSpan(view.GetProperty("byteOffset").GetInt32(), view.GetProperty("byteLength").GetInt32()));
        }
    }

    static JsonElement[] All(JsonElement from, string name) => [.. from.GetProperty(name).EnumerateArray()];

    static byte[] ReadData(BinaryReader stream)
    {
        stream.ReadInt64(); // length and kind of the second chunk
        // Takes all that is left, so the offsets of the views count from the start of this array.
        return stream.ReadBytes((int)(stream.BaseStream.Length - stream.BaseStream.Position));
    }

    static JsonDocument ReadHead(BinaryReader stream)
    {
        // The file's header has 12 bytes. Then come the first chunk's length, which is needed, and
        // its kind, which is skipped.
        stream.BaseStream.Position = 12;
        int length = stream.ReadInt32();
        stream.ReadInt32();
        return JsonDocument.Parse(stream.ReadBytes(length));
    }

    static IEnumerable<JsonElement> Parts(JsonDocument json) =>
        json.RootElement.GetProperty("meshes").EnumerateArray().SelectMany(mesh => mesh.GetProperty("primitives").EnumerateArray());

    static Vector3 Read(JsonElement numbers) => new(numbers[0].GetSingle(), numbers[1].GetSingle(), numbers[2].GetSingle());

    /// <summary>Three whole numbers a corner that stand for -1 to 1, and an empty one.</summary>
    static Vector3[] ReadMoves(JsonDocument json, byte[] data, JsonElement target, string kind)
    {
        var accessor = json.RootElement.GetProperty("accessors")[target.GetProperty(kind).GetInt32()];
        var view = json.RootElement.GetProperty("bufferViews")[accessor.GetProperty("bufferView").GetInt32()];
        var bytes = data.AsSpan(view.GetProperty("byteOffset").GetInt32(), view.GetProperty("byteLength").GetInt32());
        // In glTF 5120 is a signed byte and 5122 a signed short. Anything else, floats included,
        // is refused rather than misread.
        return accessor.GetProperty("componentType").GetInt32() switch
        {
            5120 => Scale<sbyte>(bytes, sbyte.MaxValue),
            5122 => Scale<short>(bytes, short.MaxValue),
            var other => throw new InvalidDataException($"Moves of the kind {other} can't be read"),
        };
    }

    static Vector3[] Scale<T>(ReadOnlySpan<byte> bytes, float one) where T : unmanaged, INumberBase<T>
    {
        var numbers = MemoryMarshal.Cast<byte, T>(bytes);
        // Four numbers make one corner, and the fourth is passed over: the bytes 127, 0, -127, 0
        // become (1, 0, -1).
        var moves = new Vector3[numbers.Length / 4];
        for (int i = 0; i < moves.Length; i++)
            moves[i] = new Vector3(float.CreateChecked(numbers[i * 4]), float.CreateChecked(numbers[i * 4 + 1]), float.CreateChecked(numbers[i * 4 + 2])) / one;
        return moves;
    }
}
