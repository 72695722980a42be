using System.Numerics;
using Kestro.Engine;
using Kestro.World;

namespace Kestro.Thumbnails;

/// <summary>One kind of thing to photograph: where its models lie, from where it is seen, and where its pictures go.</summary>
/// <param name="From">the direction of the camera, as seen from the thing</param>
/// <param name="Turn">of the thing, in degrees around X, Y and Z</param>
sealed record ThumbPreset(string Label, string LoadPath, string SavePath, Vector3 From, Vector3 Turn)
{
    public static readonly ThumbPreset[] All =
    [
        new("Rods", "angler/models/rods", "rods", new(0.3f, 0.2f, 1), new(0, 0, -45)),
        new("Reels", "angler/models/reels", "reels", new(0.8f, 0.35f, 0.8f), default),
        new("Lines", "angler/models/lines", "lines", new(0.5f, 0.45f, 1), default),
        new("Lures", "angler/models/lures", "lures", new(1, 0.25f, 0.35f), new(0, 0, 12)),
        new("Chests", "angler/models/chests", "chests", new(0.5f, 0.35f, 1), default),
        new("Fish", "fish/models", "fish", new(0, 0.2f, 1), new(0, -33, 0)),
    ];

    Quaternion Rotation => Quaternion.CreateFromYawPitchRoll(Turn.Y * MathF.PI / 180, Turn.X * MathF.PI / 180, Turn.Z * MathF.PI / 180);

    /// <summary>Puts the thing in the middle of the camera's picture, as large as fits. Null if there is none of this name.</summary>
    public SceneObject? Place(CameraPicture camera, string name)
    {
        string address = $"{LoadPath}/{name}";
        if (camera.Game.Art.Find(address, ".glb") == null) return null;
        if (LoadPath.StartsWith("fish/"))
        {
            var fish = camera.Add(new FishInHand(name) { Rotation = Rotation });
            fish.Bend(curl: -0.5f, jaw: 0.15f);
            camera.Frame(Vector3.Zero, 0.7f, From);
            return fish;
        }
        var model = camera.Game.Art.Model(address);
        var prop = camera.Add(new Prop(model) { Rotation = Rotation });
        prop.Position = -Vector3.Transform(model.Center, Rotation);
        camera.Frame(Vector3.Zero, model.Radius * 1.04f, From);
        return prop;
    }
}
