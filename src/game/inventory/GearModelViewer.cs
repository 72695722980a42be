using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Ui;
using Kestro.World;

namespace Kestro.Runtime.Inventory;

/// <summary>
/// Shows gear and helpers from all sides: one piece that turns by itself and by a finger, or rod, reel and lure of a set side by side. A rod sways, and would
/// be a thin stroke if it turned. Whoever shows gear has one of these for as long as its view: <c>game.Scenes.Lasting.Add(new GearModelViewer())</c>, shown by
/// an <see cref="InventoryModelView"/>.
/// </summary>
public sealed class GearModelViewer : Showpiece
{
    const float DegreesPerSecond = 16, DegreesPerUnit = 0.7f, JoySeconds = 1.3f;
    const float Bend = 0.4f, Whip = 0.5f, RodSway = 5, LureSway = 38, HelperSway = 30, SetSway = 3;

    /// <summary>Where the reel and the lure of a set are, beside the rod, and how large.</summary>
    static readonly (Vector3 Place, float Radius) ReelOfSet = (new(0.09f, -0.165f, 0.02f), 0.125f), LureOfSet = (new(-0.075f, 0.185f, 0.02f), 0.115f);

    readonly Material light = OwnLight(), stiff = OwnLight();
    SceneObject? root;
    GearType? type;
    string shown = "";
    float length, time, turned, joy = 1;

    /// <summary>From the grip to the tip: a rod alone, and one that stands upright in its set.</summary>
    static readonly Vector3 Across = Vector3.Normalize(new(0.42f, 0.42f, -0.8f)), Upright = Vector3.Normalize(new(0.36f, 0.6f, -0.75f));

    /// <param name="ofSet">taller than wide, for the pieces of a set</param>
    public GearModelViewer(bool ofSet = false) : base(ofSet ? 276 : 320, ofSet ? 380 : 320) => Pace = 2;

    /// <summary>Nothing is shown: there is no model of it.</summary>
    public bool IsEmpty => root == null;

    public void Show(BaseItemViewData? item)
    {
        if (item is GearViewData gear) Show(gear.Gear);
        else if (item is ConsumableViewData helper) Show(helper.Consumable);
        else DisableAll();
    }

    void Show(Consumable helper)
    {
        if (!Begin($"{GearType.Consumable} {helper.ArtID}")) return;
        type = GearType.Consumable;
        string address = $"angler/models/helpers/{helper.ArtID}";
        var model = Game.Art.Model(address);
        root!.Add(new Figure(new(address) { ["Idle"] = new() { Loops = true } }, "Idle") { Materials = [light], Position = -model.Center }).Wear("helper", model);
        FrameAlone(model, TacklePose.Helper);
    }

    public void Show(GearBase gear)
    {
        if (!Begin($"{gear.GearType} {gear.ArtID}")) return;
        type = gear.GearType;
        if (type == GearType.Rod) HoldOut(ModelOf(gear), Across, new(-0.16f, -0.17f, 0));
        else Hold(ModelOf(gear), PoseOf(gear.GearType));
    }

    /// <summary>Rod, reel and lure of a set; a line is too thin. What is missing is left out.</summary>
    public void Show(IReadOnlyCollection<GearBase?> set)
    {
        var pieces = set.OfType<GearBase>().Where(gear => gear.GearType != GearType.Line).ToDictionary(gear => gear.GearType);
        if (pieces.Count == 0) DisableAll();
        if (pieces.Count == 0 || !Begin(string.Join(", ", pieces.Values.Select(gear => $"{gear.GearType} {gear.ArtID}")))) return;
        type = null;
        if (pieces.TryGetValue(GearType.Rod, out var rod)) HoldOut(ModelOf(rod), Upright, new(-0.15f, -0.25f, 0));
        (Eye, Target, FieldOfView) = (new(0, 0, 0.8f), default, 38);
        foreach (var (kind, (place, radius)) in ((GearType, (Vector3, float))[])[(GearType.Reel, ReelOfSet), (GearType.Lure, LureOfSet)])
        {
            if (!pieces.TryGetValue(kind, out var gear)) continue;
            var model = ModelOf(gear);
            var pose = PoseOf(kind);
            var holder = root!.Add(new SceneObject { Position = place, Scale = new(radius / model.Radius) });
            holder.Rotation = Quaternion.Inverse(Facing.Towards(pose.From)); // the side that it shows alone
            holder.Add(pose.Hold(model, stiff));
        }
    }

    public void DisableAll()
    {
        root?.End();
        (root, shown, length) = (null, "", 0);
    }

    /// <summary>False if it is on show already.</summary>
    bool Begin(string what)
    {
        if (shown == what) return false;
        DisableAll();
        (shown, time, turned, joy, light["flex"]) = (what, 0, 0, 1, Vector4.Zero);
        root = Add(new SceneObject());
        return true;
    }

    Model ModelOf(GearBase gear) => Game.Art.Model($"angler/models/{gear.GearType.ToString().ToLowerInvariant()}s/{gear.ArtID}");

    static TacklePose PoseOf(GearType type) => type switch { GearType.Line => TacklePose.Line, GearType.Reel => TacklePose.Reel, _ => TacklePose.Lure };

    void Hold(Model model, TacklePose pose)
    {
        root!.Add(pose.Hold(model, light));
        FrameAlone(model, pose);
    }

    void FrameAlone(Model model, TacklePose pose)
    {
        FieldOfView = 20;
        Frame(Vector3.Zero, model.Radius * 0.84f, pose.From);
    }

    /// <summary>The grip is near, the tip far away.</summary>
    void HoldOut(Model rod, Vector3 way, Vector3 grip)
    {
        length = rod.Largest.Z;
        root!.Add(new Prop(rod, light) { Rotation = Facing.Towards(way), Position = grip - way * rod.Smallest.Z });
        (Eye, Target, FieldOfView) = (new(0, 0, 0.8f), new(0.02f, -0.016f, 0), 30);
    }

    /// <param name="value">how far a finger has moved to the right</param>
    public void Rotate(float value) => turned += value * DegreesPerUnit;

    /// <summary>It whirls around once, and a rod whips.</summary>
    public void Rejoice() => Tween(JoySeconds, t => joy = t, Ease.Linear, key: nameof(Rejoice));

    protected override void Update(float seconds)
    {
        time += seconds;
        float angle = type switch
        {
            null => SetSway * MathF.Sin(time * 0.9f),
            GearType.Rod => RodSway * MathF.Sin(time * 0.9f) + turned * 0.2f,
            GearType.Consumable => HelperSway * MathF.Sin(time * 0.7f) + turned + 360 * Ease.OutCubic(joy),
            GearType.Lure => LureSway * MathF.Sin(time * 0.7f) + turned + 360 * Ease.OutCubic(joy),
            _ => DegreesPerSecond * time + turned + 360 * Ease.OutCubic(joy),
        };
        root?.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle * MathF.PI / 180);
        if (length == 0) return;
        float bend = Bend + 0.02f * MathF.Sin(time * 2.3f) + Whip * (1 - joy) * MathF.Sin(joy * 26);
        light["flex"] = new Vector4(bend * 0.8f, -bend * 0.6f, 0, length);
    }
}
