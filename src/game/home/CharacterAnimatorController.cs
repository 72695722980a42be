using Kestro.Runtime.Services;

namespace Kestro.Runtime.Home;

/// <summary>Tells the angler what to do, and does what the animations ask for at their marks.</summary>
public sealed class CharacterAnimatorController(Character character, CharacterRotator characterRotator, RodLine rodLine) : IBegins
{
    public const string MainMenuIdle = "MainMenu-Idle", CastTurn = "Cast-Turn", MainMenuTurn = "MainMenu-Turn", CastLine = "Cast", Win = "Win", WinPose0 = "WinPose0",
        Lose = "Lose";

    void IBegins.Begin()
    {
        var marks = character.Animator.Marks;
        marks.On("DoCastRotation", characterRotator.RotateToSelectedShoal);
        marks.On("SetCurvedLine", rodLine.SetCurvedLine);
        marks.On("SetStretchedLine", rodLine.SetStretchedLine);
    }

    public void SetTrigger(string trigger) => character.Animator.Trigger(trigger);
}
