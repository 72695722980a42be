using System.Numerics;
using Kestro.Engine;

namespace Kestro.Runtime.Home;

/// <summary>Goes with the lure: over the angler's shoulder while he swings the rod, then after it, and down to where it falls.</summary>
public sealed class LureCamera : VirtualCamera
{
    readonly float release, fall;
    Vector3 angler, shoal, ahead, right;
    float time;

    /// <param name="release">seconds until the lure leaves the rod</param>
    /// <param name="fall">seconds until it hits the water</param>
    public LureCamera(float release, float fall) : base("Lure")
    {
        this.release = release;
        this.fall = fall;
        Active = false;
        Priority = 2;
        BlendSeconds = release;
        Noise = .3f;
    }

    public void Begin(Vector3 angler, Vector3 shoal)
    {
        (this.angler, this.shoal, time) = (angler, shoal, 0);
        ahead = Vector3.Normalize((shoal - angler) with { Y = 0 });
        right = new(-ahead.Z, 0, ahead.X);
        Place();
        Active = true;
    }

    protected override void LateUpdate(float seconds)
    {
        time += seconds;
        Place();
    }

    void Place()
    {
        const float divesFor = 1;
        float flown = Ease.InOutSine(Math.Clamp((time - release * .85f) / (fall - release * .85f), 0, 1));
        float dived = Ease.InOutSine(Math.Clamp((time - fall) / divesFor, 0, 1));
        var shoulder = angler - ahead * 4.6f + right * 1.6f + new Vector3(0, 2.7f, 0);
        var above = shoal - ahead * 3.7f + right * .5f + new Vector3(0, 2.5f, 0);
        var close = shoal - ahead * 1.9f + new Vector3(0, 1.1f, 0);
        WorldPosition = Vector3.Lerp(Vector3.Lerp(shoulder, above, flown), close, dived);
        var overHead = Vector3.Lerp(angler, shoal, .45f) + new Vector3(0, 1.3f, 0);
        LookAt(Vector3.Lerp(overHead, shoal - ahead * .5f, flown));
    }
}
