/*
 * Shows the feedback view when a hook's grade is announced, waits for as long as that view asks,
 * then passes the same grade on as OnReceiveDistanceBonus. The listener is added in Begin and
 * removed in Ended.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>Celebrates the hook. The fight begins when that is over, so everything after the hook waits for its word.</summary>
public sealed class HookPrecisionFeedback(IEventSystem events) : Owner, IMatchDisplay, IBegins
{
    void IBegins.Begin() => events.AddListener(EventType.OnStartPrecisionFeedback, OnFeedbackStart);

    void OnFeedbackStart(EventData news)
    {
        int grade = news.GetParam<int>(0);
        Run(async () =>
        {
            var feedback = new HookFeedbackView((HookPrecision)grade);
            Game.Stage.Show(feedback);
            try
            {
                await Wait.RealSeconds(feedback.Seconds);
            }
            finally
            {
                // Hides the word even if the wait is broken off; the bonus event is then not sent.
                Game.Stage.Hide(feedback);
            }
            events.Dispatch(EventType.OnReceiveDistanceBonus, grade);
        }, key: "feedback");
    }

    protected override void Ended() => events.RemoveListener(EventType.OnStartPrecisionFeedback, OnFeedbackStart);
}
