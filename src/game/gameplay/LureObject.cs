using System.Numerics;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>The lure on the line: it swings while it sinks, wriggles when it is reeled in, and jerks when it calls.</summary>
public sealed class LureObject : PoolableItem
{
    public const float Size = 0.44f;

    readonly Prop model;
    float wriggle, life, pull, pullTo;
    bool isReeling, isStill;

    public LureObject(int artId) : base("Lure")
    {
        model = Add(new Prop(Game.Art.Model(ModelOf(artId))) { Scale = new(Size), Order = DrawOrder.Clear });
        LineTarget = model.Add(new SceneObject("LineTarget") { Position = new(0, 0, 0.47f) });
        Slots = [model.Add(new SceneObject("Hook") { Position = new(0, 0, -0.3f) })];
    }

    public static string ModelOf(int artId) => $"angler/models/lures/{artId}";

    /// <summary>Where the line is tied on.</summary>
    public SceneObject LineTarget { get; }
    /// <summary>Where a fish hangs.</summary>
    public IReadOnlyList<SceneObject> Slots { get; }
    /// <summary>For lures with several hooks: the one that a fish may take.</summary>
    public SceneObject GetAvailableHook => Slots[0];

    public override void Init()
    {
        foreach (var slot in Slots) slot.Active = true;
        (WorldPosition, WorldRotation, Scale) = (default, Quaternion.Identity, Vector3.One);
        isReeling = false;
        isStill = false;
        life = 0;
        pull = 0;
    }

    /// <summary>A jerk that sends a wave out.</summary>
    /// <param name="direction">to a side, -1 to 1; 0 for a wave all round</param>
    public void PlayPullAnimation(float direction) => (pull, pullTo) = (1, direction);

    public void PlayReelAnimation(bool isReeling) => this.isReeling = isReeling;

    /// <summary>In a fish's lip, drawn towards the rod.</summary>
    public void Hang(Vector3 mouth, Vector3 rod)
    {
        WorldRotation = Facing.Towards(rod - mouth);
        WorldPosition = mouth + Forward * (Scale.X * Size * 0.3f);
    }

    /// <summary>In a fish's mouth it doesn't swim.</summary>
    public void SetAnimatorActive(bool enable)
    {
        isStill = !enable;
        if (isStill) model.Rotation = Quaternion.Identity;
    }

    protected override void Update(float seconds)
    {
        if (isStill) return;
        life += ((isReeling ? 1 : 0) - life) * Math.Clamp(seconds * 8, 0, 1);
        pull *= MathF.Exp(-seconds * 6);
        wriggle += seconds * float.Lerp(2.2f, 26, life);
        float yaw = MathF.Sin(wriggle) * float.Lerp(0.35f, 0.3f, life) + pull * pullTo * 0.9f;
        float nose = float.Lerp(0.35f, -0.22f, life) + MathF.Sin(wriggle * 0.7f) * 0.1f * (1 - life) - pull * 0.6f;
        model.Rotation = Quaternion.CreateFromYawPitchRoll(yaw, nose, MathF.Sin(wriggle * 0.5f + 1) * float.Lerp(0.5f, 0.35f, life));
    }
}
