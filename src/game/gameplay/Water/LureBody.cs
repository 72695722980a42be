using System.Numerics;
using Kestro.Engine;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>The lure: it swings while it sinks, and wriggles when it is reeled in.</summary>
sealed class LureBody : Prop
{
    public const float Size = 0.44f, InMouth = 0.24f;

    float wriggle, life;

    public LureBody(int art) : base($"angler/models/lures/{art}") => Scale = new(Size);

    /// <summary>Where the line is tied on.</summary>
    public Vector3 Nose => WorldPosition + Forward * Scale.X * 0.47f;

    /// <summary>In a fish's lip, drawn towards the rod.</summary>
    public void Hang(FishBody fish, Vector3 rod)
    {
        Position = fish.Mouth;
        LookAt(rod);
        Position += Forward * Scale.X * 0.3f;
    }

    public void Swim(float seconds, Vector3 to, bool reeled)
    {
        life += ((reeled ? 1 : 0) - life) * Math.Clamp(seconds * 8, 0, 1);
        wriggle += seconds * float.Lerp(2.2f, 26, life);
        float yaw = MathF.Sin(wriggle) * float.Lerp(0.35f, 0.30f, life), roll = MathF.Sin(wriggle * 0.5f + 1) * float.Lerp(0.5f, 0.35f, life);
        float nose = float.Lerp(0.35f, -0.22f, life) + MathF.Sin(wriggle * 0.7f) * 0.1f * (1 - life);
        Position = to;
        Rotation = Quaternion.CreateFromYawPitchRoll(MathF.PI + yaw, nose, roll);
    }
}

/// <summary>The line from the rod to whatever hangs on it. It hums when it is tight, and shows it.</summary>
sealed class FishingLine : LineStrip
{
    static readonly SKColor Easy = new(255, 255, 255, 120), Tight = new(255, 226, 120, 230), Breaking = new(255, 84, 70, 255);

    public FishingLine() : base(40) => Order = DrawOrder.Clear;

    /// <param name="tension">0 to 1</param>
    public void Stretch(Vector3 rod, Vector3 end, float tension)
    {
        Hang(rod, end, sag: 0.35f * MathF.Pow(1 - tension, 3));
        float time = (float)Game.Clock.Seconds, hum = 0.012f * MathF.Max(0, tension - 0.55f);
        var side = Vector3.Normalize(Vector3.Cross(end - rod, Vector3.UnitY));
        for (int i = 0; i < Count; i++)
        {
            float t = i / (Count - 1f);
            this[i] += side * (hum * MathF.Sin(time * 90) * MathF.Sin(t * MathF.PI * 5));
        }
        var color = tension < 0.6f ? Easy : Mix(Tight, Breaking, Math.Clamp((tension - 0.6f) / 0.3f, 0, 1));
        (From, To, Width) = (color, color, 0.003f + 0.004f * tension);
    }

    /// <summary>Torn: it curls up as it flies back.</summary>
    public void Recoil(Vector3 rod, Vector3 end, float t)
    {
        Hang(rod, end, 0);
        for (int i = 0; i < Count; i++)
        {
            float along = i / (Count - 1f), curl = 0.25f * along * MathF.Sin(t * MathF.PI);
            this[i] += new Vector3(MathF.Sin(along * 22 + t * 18), MathF.Cos(along * 22 + t * 18), 0) * curl;
        }
    }
}
