/*
 * Checks that the reward view at the end of a trip can be closed with two presses of the back key,
 * whatever its count-up is showing at the first one. Each round shows a new view, presses twice
 * and waits for the task that showed it to end.
 */
using Kestro.Engine;
using Kestro.Runtime.Trip;
using Kestro.Tests.Engine;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Trip;

public sealed class TripEndTests : GameTest
{
    /// <summary>The first press may come at any moment of the count.</summary>
    [Fact]
    public void Two_presses_always_lead_home()
    {
        // At 60 frames a second this tries each frame of the first four seconds.
        for (int frames = 0; frames <= 240; frames++)
        {
            bool isTaken = false;
            var view = new FishingSlotsReceiveRewardsView
            {
                Data = new("Lake", "Landing", [100, 500]) { FishSlotViewDataList = [Fish, Fish, Fish], Rewards = [new("coin", 5)], OnClickToClose = () => isTaken = true },
            };
            var showing = Game.App.Run(() =>
            {
                Game.Stage.Show(view, Transition.None);
                return Wait.Until(() => isTaken);
            });
            Step(frames, 1 / 60.0);
            view.OnBackKey();
            // The second press follows one second after the first.
            Step(60, 1 / 60.0);
            view.OnBackKey();
            Assert.True(isTaken, $"After a press in frame {frames} the reward can't be taken");
            Game.Stage.Hide(view);
            StepUntil(() => !showing.IsRunning);
        }
    }

    static readonly FishSlotViewData Fish = new() { Score = 200 };
}
