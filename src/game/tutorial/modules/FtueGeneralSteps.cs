/*
 * Applies the general part of the running steps to the match, the screen and the hints. What
 * happens once is started in Do; what lasts is worked out anew in Hold from all running steps
 * together, so it ends only when the last step that wants it has gone. The properties between the
 * two pass on changes alone. Hiding is split: Hold only notes which identities are unwanted, and
 * Hide, called each frame, withholds the elements or gives them back.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>The cast, the match, and what of the screen is hidden.</summary>
public sealed class FtueGeneralSteps(
    GameLoop game, GameManager match, LessonCast cast, LessonPay pay, TutorialViewController screen, ReinforcementController hints, ISoundController sounds,
    IEventSystem events) : TutorialModule<TutorialGeneralModuleData>, IBegins
{
    /// <summary>
    /// What Hide has withheld itself. Elements are given back from this set alone, so it leaves
    /// alone those that it never touched.
    /// </summary>
    readonly HashSet<Element> hidden = [];
    HashSet<UIElementIdentity> unwanted = [];
    /// <summary>
    /// The value last dispatched, so that the event goes out on a change only.
    /// </summary>
    bool neverWins;

    void IBegins.Begin() => game.App.EachFrame(_ => Hide());

    /// <summary>The one that is in the water; null ashore.</summary>
    public FtueGameplayController? Match { get; set; }

    // What running steps hold. A change is told, and nothing else.

    bool IsPaused { get; set { if (field != value) match.Paused = field = value; } }
    bool IsSafe { get; set { if (field != value) match.InfinityMode = field = value; } }
    bool IsSilent { get; set { if (field != value) match.StopInput = field = value; } }
    bool IsReelLocked
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            // Ashore there is no match to tell, and the value is merely remembered.
            Match?.LockReel(value);
        }
    }

    bool IsRodLocked
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Match?.LockRod(value);
        }
    }

    /// <summary>
    /// Turned round on the way out: true here switches EnableReinforcement off. As only a change is
    /// passed on, what others set there stays until this value changes again.
    /// </summary>
    bool IsWithoutHints { get; set { if (field != value) hints.EnableReinforcement = !(field = value); } }
    /// <summary>
    /// Arguments are evaluated from left to right: the first is still the old view, the second
    /// stores the new one and hands it on.
    /// </summary>
    TutorialViewData Screen { get; set { if (!field.Shows(value)) Show(field, field = value); } } = new("");

    protected override void Do(TutorialGeneralModuleData step, string section)
    {
        // Base StartStep calls Hold before this, so the match is already paused when the reeling
        // loop is stopped.
        if (step.PauseGameplay) sounds.StopClip(GameplaySfxType.SND_FX_REELING, forceStopLoop: true);
        if (step.SetInfinityEndurance) events.Dispatch(EventType.Ftue_InfinityEndurance);
        if (step.ForceCast) game.App.Run(cast.Force);
        if (step.EnterUnderwater) game.App.Run(cast.Dive);
        // These three reach a match only if one is in the water; ashore they do nothing.
        if (step.ChangeFishAttention) Match?.ChangeFishAttention(step.FishToAttract);
        if (step.ForceRadialWave) Match?.ForceAttentionWave(isRadial: true);
        if (step.ForceDirectionalWave) Match?.ForceAttentionWave(isRadial: false);
        if (step.AddTimeGearBox) game.App.Run(pay.AddGearbox);
        if (step.Reward != "") game.App.Run(() => pay.Give(step.Reward));
        if (step.EnterCastPash) cast.Aim();
    }

    protected override void Hold()
    {
        // Showing beats hiding, whichever step asks: if one step hides A and B and another shows
        // B, only A is unwanted.
        unwanted = [.. Running.SelectMany(step => step.HideElements).Except(Running.SelectMany(step => step.ShowElements))];
        (IsPaused, IsSafe, IsSilent) = (Any(step => step.PauseGameplay), Any(step => step.InfinityMode), Any(step => step.StopLureInput));
        (IsReelLocked, IsRodLocked, IsWithoutHints) = (Any(step => step.LockReel), Any(step => step.LockRod), Any(step => step.StopReinforcement));
        // Names of all running steps are joined and empty ones dropped: "a", "" and "b" give
        // "a;b". With no names and no blocker, whether anything is opened is left to IsEmpty in
        // Show.
        Screen = new(string.Join(';', Running.Select(step => step.ScreenName).Where(name => name != "")), Any(step => step.BlockerFullscreenButton))
        {
            Lights = [.. from step in Running from element in step.ShowElements select (element, Colors.Of(step.ShowGroupColor))],
        };
        // Equal means nothing to tell. Otherwise the flag flips, which brings it in line with the
        // steps.
        if (Any(step => step.NeverWin) == neverWins) return;
        neverWins = !neverWins;
        events.Dispatch(EventType.Gameplay_ForceNeverWin, neverWins);
    }

    void Show(TutorialViewData before, TutorialViewData now)
    {
        // The old view goes first, also when nothing follows it.
        screen.CloseView(before);
        if (!now.IsEmpty) screen.OpenView(now);
    }

    /// <summary>Screens come and go while a step runs, each with elements of its own.</summary>
    void Hide()
    {
        if (hidden.Count == 0 && unwanted.Count == 0) return;
        // Searched anew each frame, because an element that appears later under an unwanted
        // identity must be withheld too. The set ignores those it already has.
        foreach (var identity in unwanted)
            foreach (var element in game.Stage.FindAll((int)identity).ToList())
            {
                hidden.Add(element);
                element.IsWithheld = true;
            }
        // Copied into a list first, since the loop takes elements out of the same set. This is
        // also how everything returns once unwanted is empty.
        foreach (var element in hidden.Where(element => !unwanted.Contains((UIElementIdentity)element.Identity)).ToList())
        {
            hidden.Remove(element);
            element.IsWithheld = false;
        }
    }
}
