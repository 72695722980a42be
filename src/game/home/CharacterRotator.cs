using System.Numerics;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;

namespace Kestro.Runtime.Home;

/// <summary>Turns the angler, beside the turns that the animations make by themselves.</summary>
public sealed class CharacterRotator(Character character, FishingSpotSceneryManager scenery, ShoalsController shoals, GameSetupData setup)
{
    /// <param name="eulerAngles">Degrees about X, Y and Z, as the spot stands: with 0 the angler's back is to the water.</param>
    public void Rotate(Vector3 eulerAngles, float rotationDuration)
    {
        var (x, y, z) = (eulerAngles.X * MathF.PI / 180, eulerAngles.Y * MathF.PI / 180, eulerAngles.Z * MathF.PI / 180);
        Turn((scenery.Place?.Facing ?? Quaternion.Identity) * Quaternion.CreateFromYawPitchRoll(y, x, z), rotationDuration);
    }

    /// <summary>As the angler stands in the harbour.</summary>
    public void ResetRotation(float transitionDuration) => Turn(Quaternion.Identity, transitionDuration);

    /// <summary>The cast goes to the shoal under the needle. The angler leans to it as far as it lies below.</summary>
    public void RotateToSelectedShoal()
    {
        if (shoals.GetSelectedShoal() is { } shoal) Turn(Facing.Towards(character.WorldPosition - shoal.WorldPosition), setup.CastPhaseConfig.ShoalRotationDuration);
    }

    void Turn(Quaternion goal, float seconds) => character.TurnTo(goal, seconds, Ease.InOutSine);
}
