using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Home;

/// <summary>Between main menu and water: the angler turns, the player aims at a shoal, and the lure flies.</summary>
public sealed class CastController : HomeState
{
    const float Release = 1, Flight = 1.1f; // seconds into the angler's cast, and from there to the water

    readonly IEventSystem events;
    readonly ISoundController sounds;
    readonly CharacterAnimatorController animator;
    readonly FishingRod rod;
    readonly ShoalsController shoals;
    readonly Timeline timeline;

    public CastController(
        FishingSpotSceneryManager scenery, IEventSystem events, ISoundController sounds, CharacterAnimatorController animator, FishingRod rod, ShoalsController shoals)
        : base(new SpotCamera("Cast", scenery, Shot.Cast))
    {
        (this.events, this.sounds, this.animator, this.rod, this.shoals) = (events, sounds, animator, rod, shoals);
        timeline = new Timeline(Release + Flight).Mark(0, "ApplyCastLineAnimation").Mark(Release, "StartThrowLine").Mark(Release + Flight, "OpenBubblesTransition");
        timeline.Marks.On("ApplyCastLineAnimation", ApplyCastLineAnimation);
        timeline.Marks.On("StartThrowLine", StartThrowLine);
        timeline.Marks.On("OpenBubblesTransition", OpenBubblesTransition);
    }

    public override void EnterState()
    {
        Enter();
        RunWhileActive(async () =>
        {
            await Wait.EndOfFrame();
            await Wait.Until(() => !Game.Cameras.IsBlending);
            OpenUI();
        });
    }

    /// <summary>The tutorial aims by itself: the cast screen stays closed.</summary>
    public void ForceCastEnterstate() => Enter();

    void Enter()
    {
        Game.Log.Info("Enter Cast State");
        rod.TakeBack();
        animator.SetTrigger(CharacterAnimatorController.CastTurn);
        Show();
        events.Dispatch(EventType.Ftue_EnterInCastPhase);
    }

    void OpenUI() { }

    public void GoToLurePhase() => timeline.Play(this);

    void ApplyCastLineAnimation() => animator.SetTrigger(CharacterAnimatorController.CastLine);

    void StartThrowLine()
    {
        sounds.PlayAudioClip(GameplaySfxType.SND_FX_THROWLINE);
        if (shoals.GetSelectedShoal() is { } shoal) RunWhileActive(() => rod.Throw(shoal.WorldPosition, Flight));
    }

    void OpenBubblesTransition()
    {
        sounds.StopClip(GameplaySfxType.SND_FX_THROWLINE, forceStopLoop: true);
        sounds.PlayAudioClip(GameplaySfxType.SND_FX_LUREHITWATER);
    }
}
