/*
 * Plays the end of a lost match: the angler's animation starts on entry, and the timeline's first
 * mark sets off ShowFish, which plays the jingle and runs the leap. The second mark, handled in
 * the base class, reports the match and opens the results without waiting for the leap. One
 * particle source, added in Begin, serves both splashes.
 */
using System.Numerics;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.World;

namespace Kestro.Runtime.Trip;

/// <summary>The fish leaps once more behind the angler's back, and is gone.</summary>
public sealed class LoseResultStateController(ResultStateController.Surroundings around, Character character)
    : ResultStateController(around, "Lose", new Timeline(2.2f).Mark(0.5f, "ShowFish").Mark(1.5f, "ShowUISignal"))
{
    const float LeapSeconds = 1.2f, LeapHeight = 1.4f;
    /// <summary>So far the angler still hopes, behind the bubbles.</summary>
    const float Hope = 0.6f;

    readonly Particles splash = new()
    {
        Rate = 0, Speed = new(0, 3, 0), SpeedSpread = new(1.2f), Pull = new(0, -7, 0), Spread = new(0.3f, 0.02f, 0.3f), Size = (0.02f, 0.09f),
    };

    protected override void Begin() => Add(splash);

    public override void EnterState()
    {
        character.Animator.Play(CharacterAnimatorController.Lose, from: Hope);
        base.EnterState();
    }

    protected override void ShowFish()
    {
        Sounds.PlayAudioClip(JingleType.SND_JGL_DEFEAT);
        // Without a place there is no leap, only the jingle; the results still come, since they
        // hang on their own mark.
        if (Around.Scenery.Place is { } place) RunWhileActive(() => Leap(place.Plan));
    }

    async Task Leap(HomePlan plan)
    {
        var away = new Aim(plan).Ahead;
        // A quarter turn of away on the ground: (0, 0, 1) gives (1, 0, 0).
        var side = new Vector3(away.Z, 0, -away.X);
        // Height is set to 0 so that the path is measured from the ground plane, whatever the
        // angler's own height.
        var from = character.WorldPosition with { Y = 0 } + away * 2.8f + side * 0.45f; // beside the angler, or nobody would see it
        var to = from + side * 0.7f + away * 1.6f;
        var ahead = Vector3.Normalize(to - from);
        var fish = Add(new FishInHand(FishLooks.ModelOf(Fish.FamilyType)) { Scale = new(1.1f) });
        // The finally below removes the fish even if the leap breaks off halfway.
        try
        {
            Splash(from);
            fish.Bend(0.4f, jaw: 0.6f, flap: 1);
            await Tween(LeapSeconds, t =>
            {
                // 4t(1 - t) is 0 at both ends and 1 in the middle, so the fish starts at -0.3,
                // peaks at 1.4 - 0.3 = 1.1 and dives back to -0.3.
                fish.WorldPosition = Vector3.Lerp(from, to, t) + new Vector3(0, LeapHeight * 4 * t * (1 - t) - 0.3f, 0);
                // The upward part of the direction runs from 1.6 through 0 at the top to -1.6, so
                // the nose follows the arc.
                fish.WorldRotation = Facing.Towards(ahead + new Vector3(0, 1.6f * (1 - 2 * t), 0)) * Facing.Turned(-90); // its head is along X
            }, Ease.Linear).Done;
            Splash(to);
        }
        finally
        {
            fish.End();
        }
    }

    void Splash(Vector3 at)
    {
        Sounds.PlayAudioClip(GameplaySfxType.SND_FX_FISHESCAPE);
        // The source is moved before the burst, so the drops start where the fish breaks the
        // surface.
        splash.WorldPosition = at;
        splash.Burst(60);
    }

    public override void ExitState()
    {
        // Active is read before the base class leaves the state, and the angler goes back to idle
        // only if this state was the active one.
        if (Active) character.Animator.Trigger(CharacterAnimatorController.MainMenuIdle);
        base.ExitState();
    }
}
