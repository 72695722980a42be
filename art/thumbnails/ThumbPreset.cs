using System.Numerics;
using Kestro.Engine;
using Kestro.World;

namespace Kestro.Thumbnails;

/// <summary>One kind of thing to photograph: where its models lie, from where it is seen, and where its pictures go.</summary>
sealed record ThumbPreset(string Label, string LoadPath, string SavePath, TacklePose Pose)
{
    public static readonly ThumbPreset[] All =
    [
        new("Rods", "angler/models/rods", "rods", new(new(0.3f, 0.2f, 1), new(0, 0, -45))),
        new("Reels", "angler/models/reels", "reels", TacklePose.Reel),
        new("Lines", "angler/models/lines", "lines", TacklePose.Line),
        new("Lures", "angler/models/lures", "lures", TacklePose.Lure),
        new("Chests", "angler/models/chests", "chests", new(new(0.5f, 0.35f, 1), default)),
        new("Fish", "fish/models", "fish", new(new(0, 0.2f, 1), new(0, -33, 0))),
    ];

    /// <summary>Puts the thing in the middle of the camera's picture, as large as fits. Null if there is none of this name.</summary>
    public SceneObject? Place(CameraPicture camera, string name)
    {
        string address = $"{LoadPath}/{name}";
        if (camera.Game.Art.Find(address, ".glb") == null) return null;
        if (LoadPath.StartsWith("fish/"))
        {
            var fish = camera.Add(new FishInHand(name) { Rotation = Pose.Rotation });
            fish.Bend(curl: -0.5f, jaw: 0.15f);
            camera.Frame(Vector3.Zero, 0.7f, Pose.From);
            return fish;
        }
        var model = camera.Game.Art.Model(address);
        camera.Frame(Vector3.Zero, model.Radius * 1.04f, Pose.From);
        return camera.Add(Pose.Hold(model));
    }
}
