using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.World;

namespace Kestro.Runtime.Trip;

/// <summary>The angler jumps for joy and holds the fish into the camera. The player can turn both.</summary>
public sealed class WinResultStateController : ResultStateController
{
    const float JumpSeconds = 1.5f, DegreesPerUnit = 0.5f;

    readonly Character character;
    readonly CharacterRotator characterRotator;
    readonly CharacterAnimatorController animator;
    readonly FishingRod rod;
    readonly ICachedPlayerStats cachedPlayerStats;
    readonly IHapticFeedbackController haptics;
    FishInHand? fish;
    bool canTurn;

    public WinResultStateController(
        Surroundings around, Character character, CharacterRotator characterRotator, CharacterAnimatorController animator, FishingRod rod,
        ICachedPlayerStats cachedPlayerStats, IHapticFeedbackController haptics)
        : base(around, new SpotCamera("Win", around.Scenery, Portrait), new Timeline(JumpSeconds + 1.2f)
            .Mark(0, "PlayCharacterAnimation").Mark(JumpSeconds, "ShowFish").Mark(JumpSeconds + 0.1f, "ShowUISignal").Mark(JumpSeconds + 1, "EnableFishRotation"))
    {
        (this.character, this.characterRotator, this.animator, this.rod) = (character, characterRotator, animator, rod);
        (this.cachedPlayerStats, this.haptics) = (cachedPlayerStats, haptics);
        around.Results.OnTurnFish += Turn;
        Timeline.Marks.On("PlayCharacterAnimation", () => animator.SetTrigger(CharacterAnimatorController.Win));
        Timeline.Marks.On("EnableFishRotation", () => canTurn = true);
    }

    public override void EnterState()
    {
        canTurn = false;
        base.EnterState();
    }

    protected override void ShowFish()
    {
        Sounds.PlayAudioClip(JingleType.SND_JGL_WINCOMMON);
        Sounds.PlayAudioClip(GameplaySfxType.SND_FX_FISHOUT);
        animator.SetTrigger(CharacterAnimatorController.WinPose0);
        rod.ShowGears(false);
        float length = 0.6f * MathF.Pow(Fish.Weight / 400f, 0.2f);
        fish = character.Hands.Add(new FishInHand(FishBody.ModelOf(Fish.FamilyType))
        {
            Scale = new(length), Position = new(0, length * 0.16f, 0),
        });
        haptics.TriggerTaptic(HapticType.SUCCESS);
    }

    protected override void Reported(FinishFishingResponse response) => cachedPlayerStats.UpdateData(response);

    void Turn(float by)
    {
        if (canTurn && fish != null) character.Rotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, by * DegreesPerUnit * MathF.PI / 180);
    }

    public override void ExitState()
    {
        if (fish != null)
        {
            fish.End();
            fish = null;
            rod.ShowGears(true);
            characterRotator.Rotate(default, 0);
            animator.SetTrigger(CharacterAnimatorController.MainMenuIdle);
        }
        base.ExitState();
    }
}
