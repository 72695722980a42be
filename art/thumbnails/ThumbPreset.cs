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
        new("Builds", "angler/models/bodies", "builds", new(new(-0.25f, 0.1f, 1), default)) { Names = ["0", "1"] },
        new("Skins", "angler/models/bodies", "skins", new(new(-0.25f, 0.1f, 1), default)) { Names = ["0", "1", "2"] },
        new("Outfits", "angler/models/bodies", "outfits", new(new(-0.25f, 0.1f, 1), default)) { Names = [.. Enumerable.Range(1, 12).Select(number => $"{number}")] },
        new("Portraits", "angler/models/heads", "portraits", new(new(-0.2f, 0.06f, 1), default))
        {
            Names = [.. from skin in Enumerable.Range(0, 3) from head in Enumerable.Range(1, 14) select $"{skin}-{head}"], IsFramed = true,
        },
    ];

    /// <summary>What there is to choose, if it isn't a file each.</summary>
    public string[] Names { get; init; } = [];
    /// <summary>The picture is what the camera sees, for a frame that cuts it; otherwise the whole thing fills it.</summary>
    public bool IsFramed { get; init; }

    /// <summary>Puts the thing in the middle of the camera's picture, as large as fits. Null if there is none of this name.</summary>
    public SceneObject? Place(CameraPicture camera, string name)
    {
        if (Names.Contains(name)) return PlaceAngler(camera, [.. name.Split('-').Select(int.Parse)]);
        string address = $"{LoadPath}/{name}";
        if (camera.Game.Art.Find(address, ".glb") == null) return null;
        if (LoadPath.StartsWith("fish/"))
        {
            var fish = camera.Add(new FishInHand(name) { Rotation = Pose.Rotation });
            fish.Bend(curl: -0.5f, jaw: 0.15f);
            camera.Frame(Vector3.Zero, 0.7f, Pose.From);
            return fish;
        }
        if (Label == "Chests") return PlaceChest(camera, address);
        var model = camera.Game.Art.Model(address);
        camera.Frame(Vector3.Zero, model.Radius * 1.04f, Pose.From);
        return camera.Add(Pose.Hold(model));
    }

    /// <summary>Closed: the light inside is only seen when it opens.</summary>
    Figure PlaceChest(CameraPicture camera, string address)
    {
        var chest = camera.Add(new Figure(new(address) { ["Idle"] = new() { Speed = 0 } }, "Idle"));
        chest.Wear("box", camera.Game.Art.Model(address));
        camera.Frame(new(0, 0.32f, 0), 0.56f, Pose.From);
        return chest;
    }

    /// <summary>An outfit from head to toe, a build as far as it differs, the face of a skin, or that of a skin with a head.</summary>
    Figure PlaceAngler(CameraPicture camera, int[] numbers)
    {
        var (build, skin, outfit, head) = Label switch
        {
            "Builds" => (numbers[0], 0, 1, 1), "Skins" => (0, numbers[0], 1, 1), "Portraits" => (0, numbers[0], 1, numbers[1]), _ => (0, 0, numbers[0], 1),
        };
        var angler = camera.Add(new Figure(new("angler/models/clips") { ["MainMenu-Idle"] = new() { Loops = true } }, "MainMenu-Idle"));
        angler.Wear("body", camera.Game.Art.Model($"angler/models/bodies/{skin + 1}"));
        angler.Wear("outfit", camera.Game.Art.Model($"angler/models/outfits/{outfit}"));
        angler.Wear("head", camera.Game.Art.Model($"angler/models/heads/{head}"));
        angler.Morph("Slim", build);
        var (middle, reach) = Label switch { "Builds" => (1.06f, 0.75f), "Skins" => (1.35f, 0.5f), "Portraits" => (1.265f, 0.37f), _ => (0.88f, 0.98f) };
        camera.Frame(new(0, middle, 0), reach, Pose.From);
        return angler;
    }
}
