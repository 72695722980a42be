using System.Numerics;

namespace Kestro.World;

/// <summary>
/// The look at the water while the player picks a shoal: over the angler's shoulder, with open water above him. The shoals lie where this picture has room
/// for them, so that they stand as on the dial at every spot.
/// </summary>
public readonly struct Aim
{
    const float Behind = 6.3f, Above = 3.9f, Down = .48f, Portrait = 9 / 16f;

    /// <summary>Parts of the picture's width and height, from left to right, for one shoal up to four.</summary>
    static readonly Vector2[][] Places =
    [
        [new(.6f, .38f)],
        [new(.27f, .36f), new(.75f, .4f)],
        [new(.16f, .36f), new(.5f, .35f), new(.83f, .41f)],
        [new(.14f, .37f), new(.385f, .325f), new(.64f, .345f), new(.86f, .43f)],
    ];

    readonly Vector3 right;

    public Aim(HomePlan plan)
    {
        Ahead = Shapes.Around(-MathF.PI / 2 - plan.CastTurn * MathF.PI / 180);
        right = new(-Ahead.Z, 0, Ahead.X);
        Eye = plan.Stand - Ahead * Behind + right * plan.CastSide + new Vector3(0, Above, 0);
    }

    /// <summary>From the angler over the water.</summary>
    public Vector3 Ahead { get; }
    public Vector3 Eye { get; }
    public Vector3 LookAt => Eye + Ahead - new Vector3(0, Down, 0);
    public float Lens => 58;

    /// <summary>How many shoals a spot can have.</summary>
    public static int MostShoals => Places.Length;

    /// <summary>Where they are when there are so many, in the dial's order.</summary>
    public Vector3[] Shoals(int count) => [.. Places[count - 1].Select(OnWater)];

    /// <summary>The water under a point of the upright picture.</summary>
    public Vector3 OnWater(Vector2 place)
    {
        var forward = Vector3.Normalize(LookAt - Eye);
        float tall = MathF.Tan(Lens * MathF.PI / 360);
        var way = forward + Vector3.Cross(right, forward) * ((1 - 2 * place.Y) * tall) + right * ((2 * place.X - 1) * tall * Portrait);
        return Eye - way * (Eye.Y / way.Y);
    }
}
