using System.Numerics;
using Kestro.Engine;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// Rod and reel in the fight. A finger on the round pad moves the rod; any other finger on the water reels. If there is no finger on the pad, the reeling one moves
/// the rod by pulling away from where it came down: so a mouse does for both.
/// </summary>
public sealed class RodReelInput : Owner
{
    const int None = -1;
    const float FullPull = 110, DeadZone = 0.25f;

    readonly TouchPlayerInput playerInput;
    readonly KeyboardPlayerInput keys;
    readonly FishingData fishingData;
    int rod = None, reel = None;

    public RodReelInput(TouchPlayerInput playerInput, KeyboardPlayerInput keys, FishingData fishingData)
    {
        (this.playerInput, this.keys, this.fishingData) = (playerInput, keys, fishingData);
        EachFrame(_ => Step());
    }

    /// <summary>The pad on the screen, if there is one.</summary>
    public SKRect RodInputArea { get; set; }

    void Step()
    {
        if (fishingData.FishingState != FishingState.Reel) return;
        Finger? steering = null, reeling = null;
        foreach (var finger in Game.Input.Fingers)
        {
            if (finger.IsNew && IsOnPad(finger.Start) && rod == None) rod = finger.Id;
            else if (finger.IsNew && !finger.IsOnInterface && reel == None) reel = finger.Id;
            if (finger.Id == rod) steering = finger;
            if (finger.Id == reel) reeling = finger;
        }
        if (steering is not { IsGone: false }) (rod, steering) = (None, null);
        if (reeling is not { IsGone: false }) (reel, reeling) = (None, null);

        var keyed = keys.Rod != default ? keys.Rod : keys.Camera;
        var axis = keyed != default ? keyed : steering != null ? OnPad(steering.Position) : reeling != null ? Pulled(reeling) : default;
        playerInput.SetRodAxis(axis.X, axis.Y);
        playerInput.SetReeling(reeling != null || keys.IsReeling);
    }

    bool IsOnPad(SKPoint at) => RodInputArea.Width > 0 && SKPoint.Distance(at, new(RodInputArea.MidX, RodInputArea.MidY)) <= RodInputArea.Width / 2;

    Vector2 OnPad(SKPoint at) => Vector2.Clamp(
        new((at.X - RodInputArea.MidX) / RodInputArea.Width * 2, (RodInputArea.MidY - at.Y) / RodInputArea.Height * 2), -Vector2.One, Vector2.One);

    static Vector2 Pulled(Finger finger)
    {
        var pull = new Vector2(finger.Position.X - finger.Start.X, finger.Start.Y - finger.Position.Y) / FullPull;
        return pull.Length() < DeadZone ? default : pull.Length() > 1 ? Vector2.Normalize(pull) : pull;
    }

    protected override void Ended()
    {
        playerInput.SetRodAxis(0, 0);
        playerInput.SetReeling(false);
    }
}
