namespace Kestro.Runtime.Home;

/// <summary>The angler as the shore places him: his body, the way he looks, and the rod in his hand.</summary>
public sealed class Angler(Character character, CharacterRotator rotator, FishingRod rod)
{
    public async Task Initialize()
    {
        await character.Initialize();
        rod.Initialize();
    }

    public bool IsThere { set => character.Active = value; }

    /// <summary>With the face to the player, the rod in his hand, and the lure on the rod.</summary>
    public void StandAtEase()
    {
        rod.TakeBack();
        character.Animator.Trigger(CharacterAnimatorController.MainMenuIdle);
    }

    /// <summary>As the spot stands: with his back to the water.</summary>
    public void TurnBack() => rotator.Rotate(default, 0);
}
