/*
 * Plays a match on two keys and shows it as one line of text and two bars. The constructor hooks
 * into the phase controllers and the event system, then in each frame answers the keys before it
 * draws, both by the current FishingState. The text in lost ties these together: the loss handlers
 * fill it, Answer and Show take anything but an empty string as a lost fish, and an answered key
 * empties it. Ended takes the two event listeners and the sheet away again.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Ui;

namespace Kestro.Match;

/// <summary>
/// A match in plain words and two bars, with the keys that answer it: Space hooks, Escape lets go; after a loss Space tries again and Escape leaves.
/// </summary>
sealed class PlainDisplay : Owner, IMatchDisplay
{
    readonly LurePhaseController lure;
    readonly CatchPhaseController hook;
    readonly ReelPhaseController reel;
    readonly IEventSystem events;
    readonly Sheet sheet = new();
    string lost = "";

    public PlainDisplay(LurePhaseController lure, CatchPhaseController hook, ReelPhaseController reel, FishingData data, IEventSystem events)
    {
        (this.lure, this.hook, this.reel, this.events) = (lure, hook, reel, events);
        hook.OnEnable += () => After(0.45, hook.StartIndicator, real: true);
        hook.OnLoseAllEndurance += () => lost = "The lure is gone";
        events.AddListener(EventType.Gameplay_OnBreakLine, Lose);
        events.AddListener(EventType.Gameplay_OnFishEscape, Lose);
        Game.Stage.Show(sheet, Transition.None);
        EachFrame(_ =>
        {
            Answer(data.FishingState);
            Show(data.FishingState);
        });
    }

    void Lose(EventData data) => lost = "It got away";

    void Answer(FishingState phase)
    {
        bool yes = Game.Input.WasPressed(Key.Space), no = Game.Input.WasPressed(Key.Escape);
        if (!yes && !no) return;
        // The order of the cases matters: those for a loss stand before the plain ones of the same
        // phase. One of the keys is down by now, so a case that doesn't ask for yes means Escape.
        // When both go down in one frame, Space wins in Catch and Escape in Lure.
        switch (phase)
        {
            case FishingState.Lure when no: lure.SurrenderGame(); break;
            case FishingState.Catch when lost != "" && yes: hook.RestartGame(); break;
            case FishingState.Catch when lost != "": hook.SurrenderGame(); break;
            case FishingState.Catch when yes: Hook(); break;
            case FishingState.Catch: hook.ReleaseFish(); break;
            case FishingState.Reel when lost != "" && yes: reel.TryAgain(); break;
            case FishingState.Reel when lost != "": reel.LeaveGame(); break;
            // Returns before lost is emptied, so a key without a meaning, such as Space in Lure,
            // leaves the message standing.
            default: return;
        }
        lost = "";
    }

    /// <summary>The screens celebrate the grade first; here it counts at once.</summary>
    void Hook()
    {
        // The grade is read before the fish is hooked, and both events carry that one value.
        int grade = hook.GetGrade();
        hook.HookFish();
        events.Dispatch(EventType.OnStartPrecisionFeedback, grade);
        events.Dispatch(EventType.OnReceiveDistanceBonus, grade);
    }

    /// <summary>
    /// The arm for a loss comes first and so hides the phase, with both bars at 0. In Lure the bar
    /// follows the fish with the largest share of its MaxAttention, and stays at 0 while there is
    /// no Phase.
    /// </summary>
    void Show(FishingState phase) => (sheet.Words.Text, sheet.Bar.Value, sheet.Second.Value) = phase switch
    {
        _ when lost != "" => ($"{lost}. Space: again", 0, 0),
        FishingState.Lure => ("Hold Space: reel", lure.Phase?.Fish.Max(fish => fish.Attention / fish.MaxAttention) ?? 0, 0),
        FishingState.Catch => ("Space in the middle!", hook.IndicatorPosition, 0),
        FishingState.Reel => ("Tension, distance", reel.LineTension.PercentageTension, reel.DistanceMeter.GetNormalizedFishDistance()),
        _ => ("", 0, 0),
    };

    protected override void Ended()
    {
        // These mirror the AddListener calls in the constructor; a listener added there needs its
        // removal here.
        events.RemoveListener(EventType.Gameplay_OnBreakLine, Lose);
        events.RemoveListener(EventType.Gameplay_OnFishEscape, Lose);
        Game.Stage.Hide(sheet);
    }

    sealed class Sheet : View
    {
        public Label Words { get; } = new(Theme.Display.Sized(34));
        public ProgressBar Bar { get; } = new() { Height = 26 };
        public ProgressBar Second { get; } = new() { Height = 26 };

        protected override Element Build() => new Column
        {
            Align = Align.BottomBar, Margin = 40, Gap = Theme.Space.M, Touchable = false, Children = [Words, Bar, Second],
        };
    }
}
