using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Ui;
using Kestro.World;

namespace Kestro.Runtime.Inventory;

/// <summary>Shows a piece of gear from all sides: it turns by itself, and a finger can turn it. A rod sways, and would be a thin stroke if it turned.</summary>
public sealed class GearModelViewer : Showpiece
{
    const float DegreesPerSecond = 16, DegreesPerUnit = 0.7f, JoySeconds = 1.3f;
    const float Bend = 0.4f, Whip = 0.5f, RodSway = 5, LureSway = 38;

    readonly Material light = OwnLight();
    SceneObject? root;
    (GearType Type, int Art) shown;
    float length, time, turned, joy = 1;

    public GearModelViewer() : base(320, 320) => Pace = 2;

    public void Show(GearBase gear)
    {
        if (shown == (gear.GearType, gear.ArtID)) return;
        shown = (gear.GearType, gear.ArtID);
        (time, turned, joy, light["flex"]) = (0, 0, 1, Vector4.Zero);
        root?.End();
        root = Add(new SceneObject());
        var model = Game.Art.Model($"angler/models/{gear.GearType.ToString().ToLowerInvariant()}s/{gear.ArtID}");
        length = gear.GearType == GearType.Rod ? model.Largest.Z : 0;
        if (length > 0) HoldOut(model);
        else Hold(model, gear.GearType switch { GearType.Line => TacklePose.Line, GearType.Reel => TacklePose.Reel, _ => TacklePose.Lure });
    }

    void Hold(Model model, TacklePose pose)
    {
        root!.Add(pose.Hold(model, light));
        FieldOfView = 20;
        Frame(Vector3.Zero, model.Radius * 0.84f, pose.From);
    }

    /// <summary>The grip is near, the tip far away.</summary>
    void HoldOut(Model rod)
    {
        var way = Vector3.Normalize(new(0.42f, 0.42f, -0.8f));
        root!.Add(new Prop(rod, light) { Rotation = Facing.Towards(way), Position = new Vector3(-0.16f, -0.17f, 0) - way * rod.Smallest.Z });
        (Eye, Target, FieldOfView) = (new(0, 0, 0.8f), new(0.02f, 0.01f, 0), 29);
    }

    /// <param name="value">how far a finger has moved to the right</param>
    public void Rotate(float value) => turned += value * DegreesPerUnit;

    /// <summary>It whirls around once, and a rod whips.</summary>
    public void Rejoice() => Tween(JoySeconds, t => joy = t, Ease.Linear, key: nameof(Rejoice));

    protected override void Update(float seconds)
    {
        time += seconds;
        float angle = shown.Type switch
        {
            GearType.Rod => RodSway * MathF.Sin(time * 0.9f) + turned * 0.2f,
            GearType.Lure => LureSway * MathF.Sin(time * 0.7f) + turned + 360 * Ease.OutCubic(joy),
            _ => DegreesPerSecond * time + turned + 360 * Ease.OutCubic(joy),
        };
        root?.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle * MathF.PI / 180);
        if (length == 0) return;
        float bend = Bend + 0.02f * MathF.Sin(time * 2.3f) + Whip * (1 - joy) * MathF.Sin(joy * 26);
        light["flex"] = new Vector4(bend * 0.8f, -bend * 0.6f, 0, length);
    }
}
