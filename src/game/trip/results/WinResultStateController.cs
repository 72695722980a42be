/*
 * Plays the scene after a won fight on a timeline of 2.2 seconds: the jump at 0, the fish at 1,
 * ShowUISignal at 1.1 and the turning at 2. Begin hangs the jump and the turning on their marks
 * and listens to the drags that ResultsViewController passes on. ShowFish stores the fish in a
 * field that Wriggle, Turn and ExitState share; null means that there is nothing to move or put
 * away. ExitState starts PutAway, which shrinks the fish and then shows the rod's gears again.
 */
using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Ui;
using Kestro.World;

namespace Kestro.Runtime.Trip;

/// <summary>The angler jumps for joy and holds the fish into the camera. The player can turn both.</summary>
public sealed class WinResultStateController(
    ResultStateController.Surroundings around, Character character, CharacterRotator characterRotator, CharacterAnimatorController animator, FishingRod rod,
    IHapticFeedbackController haptics)
    : ResultStateController(around, "Win", new Timeline(JumpSeconds + 1.2f)
        .Mark(0, "PlayCharacterAnimation").Mark(JumpSeconds, "ShowFish").Mark(JumpSeconds + 0.1f, "ShowUISignal").Mark(JumpSeconds + 1, "EnableFishRotation"))
{
    const float JumpSeconds = 1, HandsMeetSeconds = 0.4f, PutAwaySeconds = 0.16f, DegreesPerUnit = 0.5f;

    FishInHand? fish;
    float held;
    bool canTurn;

    protected override void Begin()
    {
        Around.Results.OnTurnFish += Turn;
        Timeline.Marks.On("PlayCharacterAnimation", () => animator.SetTrigger(CharacterAnimatorController.Win));
        Timeline.Marks.On("EnableFishRotation", () => canTurn = true);
    }

    public override void EnterState()
    {
        // May still be true from the last win, and the new fish must not turn before its mark.
        canTurn = false;
        base.EnterState();
    }

    protected override void ShowFish()
    {
        Sounds.PlayAudioClip(JingleType.SND_JGL_WINCOMMON);
        Sounds.PlayAudioClip(GameplaySfxType.SND_FX_FISHOUT);
        animator.SetTrigger(CharacterAnimatorController.WinPose0);
        rod.ShowGears(false);
        // The smallest ones are held up as proudly as the largest.
        float length = Math.Min(1.3f, 0.72f * MathF.Pow(Fish.Weight / 400f, 0.16f));
        // Weight 400 gives a length of 0.72, twice the weight only 12% more, and from about 16,000
        // on the cap of 1.3 holds. The tween below uses the local variable, since PutAway empties
        // the field.
        var caught = fish = character.Hands.Add(new FishInHand(FishLooks.ModelOf(Fish.FamilyType)) { Scale = new(length) });
        fish.Position = new(0, length * fish.Belly, 0);
        fish.EachFrame(Wriggle);
        var shine = Theme.Of((Kestro.Ui.Rarity)Fish.FishRarity).Frame.Fill.Top;
        if (Fish.FishRarity > FishRarityType.Common) fish.Glow(new(shine.Red / 255f, shine.Green / 255f, shine.Blue / 255f, 0.9f), thinness: 2);
        fish.Add(new Particles
        {
            Rate = 5 + 9 * (int)Fish.FishRarity, Life = (0.7f, 1.4f), Size = (0.012f, 0.04f), Spread = new(length * 0.6f, 0.25f, 0.25f),
            Speed = new(0, 0.12f, 0), SpeedSpread = new(0.05f),
            From = shine, To = shine.WithAlpha(0),
        });
        fish.Add(new Particles
        {
            Rate = 0, Life = (0.5f, 1), Size = (0.01f, 0.035f), Spread = new(length * 0.4f, 0.1f, 0.1f), Speed = new(0, 1.4f, 0),
            SpeedSpread = new(1, 0.7f, 1), Pull = new(0, -6, 0),
        }).Burst(60);
        held = 0;
        rod.LeaveLureIn(fish);
        caught.Tween(HandsMeetSeconds, t => caught.Scale = new(Math.Max(0.01f, length * t)), Ease.InOutSine); // with the lure: his fists are still in the air
        haptics.TriggerTaptic(HapticType.SUCCESS);
    }

    /// <summary>It struggles at first, then only breathes.</summary>
    void Wriggle(float seconds)
    {
        held += seconds;
        // In two seconds struggle falls from 1 to about 0.11, so the fast bend shrinks from 0.5 to
        // 0.055, just below the slow 0.06 of the breath.
        float struggle = MathF.Exp(-held * 1.1f), breath = MathF.Sin(held * 2.6f);
        fish?.Bend(0.5f * struggle * MathF.Sin(held * 15) + 0.06f * breath, jaw: 0.25f + 0.2f * breath, flap: 0.1f + 0.9f * struggle);
    }

    void Turn(float by)
    {
        // A drag of 90 units turns by 45 degrees. canTurn outlives the state, so after PutAway it
        // is the check of fish that stops the drags.
        if (canTurn && fish != null) character.Rotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, by * DegreesPerUnit * MathF.PI / 180);
    }

    public override void ExitState()
    {
        if (fish != null)
        {
            character.Run(() => PutAway(fish));
            characterRotator.Rotate(default, 0);
            animator.SetTrigger(CharacterAnimatorController.MainMenuIdle);
        }
        base.ExitState();
    }

    /// <summary>The hands close around the catch, and hold the rod again.</summary>
    async Task PutAway(FishInHand caught)
    {
        // Cleared before the await, so that Wriggle and Turn let go at once and a later fish isn't
        // wiped when this one has shrunk.
        fish = null;
        var size = caught.Scale;
        await caught.Tween(PutAwaySeconds, t => caught.Scale = size * (1 - t), Ease.InCubic).Done;
        caught.End();
        rod.ShowGears(true);
    }
}
