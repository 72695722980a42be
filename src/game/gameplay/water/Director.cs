using System.Numerics;
using Kestro.Engine;
using Kestro.World;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// The camera of the whole story. Each moment has a shot in the table of numbers; the picture glides from one to the next on the real
/// clock, so slow motion never holds it up.
/// </summary>
public sealed class Director : VirtualCamera
{
    /// <summary>Degrees a second by which the sway changes: two seconds to a picture at rest.</summary>
    const float Calms = 0.35f;

    readonly Staging staging;
    Func<Vector3> subject = () => default;
    Vector3 eye, look, eyeRate, lookRate;
    string shot = "";
    float view = 60, glided, shake, punch, tilt;

    public Director(Staging staging, Depths? depths = null)
    {
        this.staging = staging;
        Depths = depths;
        Priority = 10;
        BlendSeconds = 0;
    }

    /// <summary>What stands under water, and in its way.</summary>
    public Depths? Depths { get; set; }

    /// <summary>Moves the stand, on top of the shot: leaning to a side, coming nearer.</summary>
    public Vector3 Lean { get; set; }
    /// <summary>Degrees on top of the shot's view.</summary>
    public float Widen { get; set; }
    public float Shaking { get; set; }
    /// <summary>Degrees to the right.</summary>
    public float Tilt { get; set; }

    /// <summary>Goes there from wherever the picture is; a shot without a glide is a cut.</summary>
    public void Show(string shot, Func<Vector3> subject)
    {
        if (!IsActive || this.shot == "") TakeOver();
        this.shot = shot;
        this.subject = subject;
        glided = 0;
        Active = true;
        if (staging.Shot(shot).Glide > 0) return;
        (eye, look) = Goal(staging.Shot(shot));
        (eyeRate, lookRate, view) = (default, default, staging.Shot(shot).View);
    }

    void TakeOver()
    {
        const float ahead = 2.5f;
        var now = Game.Cameras.Pose;
        (eye, look, view) = (now.Position, now.Position + now.Forward * ahead, now.FieldOfView);
        (eyeRate, lookRate) = (default, default);
    }

    /// <summary>A blow: the hand at the camera feels it.</summary>
    public void Shake(float strength) => shake = MathF.Max(shake, strength);
    /// <summary>The view narrows at once and opens again.</summary>
    public void Punch(float degrees) => punch = degrees;

    /// <summary>The point of the world that lies so far ahead, in units of the interface from the middle of the screen's <paramref name="height"/>.</summary>
    public Vector3 Place(Vector2 onScreen, float height, float ahead)
    {
        var forward = Vector3.Normalize(look - eye);
        var right = Vector3.Normalize(Vector3.Cross(forward, Vector3.UnitY));
        float half = Game.Stage.Height / 2, unit = MathF.Tan(view * MathF.PI / 360) / half;
        return eye + ahead * (forward + right * onScreen.X * unit - Vector3.Cross(right, forward) * (onScreen.Y + (height - 0.5f) * 2 * half) * unit);
    }

    /// <summary>How wide something looks, in units of the interface.</summary>
    public float Wide(float size, float ahead) => size / ahead * Game.Stage.Height / 2 / MathF.Tan(view * MathF.PI / 360);

    /// <summary>Over and around rocks and wrecks.</summary>
    (Vector3 Eye, Vector3 Look) Goal(Shot now)
    {
        var eye = subject() + now.At + Lean;
        return (Depths?.Free(eye) ?? eye, subject() + now.Look);
    }

    protected override void LateUpdate(float seconds)
    {
        if (shot == "") return;
        var now = staging.Shot(shot);
        float real = Game.Clock.RealDelta, time = (float)Game.Clock.RealSeconds;
        glided += real;
        float arrived = now.Glide <= 0 ? 1 : Ease.InOutSine(Math.Clamp(glided / now.Glide, 0, 1));
        float smoothing = float.Lerp(MathF.Max(now.Glide * 0.45f, now.Lag), now.Lag, arrived);
        var goal = Goal(now);
        eye = Swimming.SmoothDamp(eye, goal.Eye, ref eyeRate, smoothing, real);
        look = Swimming.SmoothDamp(look, goal.Look, ref lookRate, smoothing * 0.8f, real);
        view += (now.View + Widen - view) * (1 - MathF.Exp(-real * 3.5f / MathF.Max(smoothing, 0.2f)));
        punch *= MathF.Exp(-real * 5);
        shake *= MathF.Exp(-real * 6);
        tilt += (Tilt - tilt) * (1 - MathF.Exp(-real * 5));

        float trembling = shake + Shaking;
        Position = eye + new Vector3(MathF.Sin(time * 61), MathF.Sin(time * 73 + 1), 0) * trembling * 0.035f;
        Rotation = Facing.Towards(look - Position) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Sin(time * 47) * trembling * 0.02f + tilt * MathF.PI / 180);
        FieldOfView = view - punch;
        Noise += Math.Clamp(now.Sway - Noise, -real * Calms, real * Calms);
    }
}
