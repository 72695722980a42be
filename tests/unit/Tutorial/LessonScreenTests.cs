/*
 * Shows the lessons' view by itself on the stage and collects what it reports, then looks at its
 * neighbours: how elements are found under a popup, and in which view a reward comes. Show puts
 * the list of reports into the view's data, so the tests can compare names and their order. The
 * reward test swaps the player service in a scope of its own and leaves the rest of the game as it
 * is.
 */
using System.Reflection;
using Autofac;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Home;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Tests.App;
using Kestro.Ui;
using SkiaSharp;
using Xunit;

namespace Kestro.Tests.Tutorial;

/// <summary>What the lessons' own screen can do, and what they pay.</summary>
public sealed class LessonScreenTests : AppTest
{
    static readonly SKPoint Middle = new(270, 480);

    readonly List<string> told = [];

    public LessonScreenTests() => Begin();

    void Show(TutorialViewData data)
    {
        // The callback is put in here, over whatever the caller's data has, so all reports of the
        // view end up in the list.
        Game.Stage.Show(new TutorialView { Data = data with { OnClickButton = told.Add } }, Transition.None);
        Step(frames: 2);
    }

    [Fact]
    public void Who_holds_long_enough_is_heard_and_so_is_who_pulls_then()
    {
        Show(new("hold"));
        Game.Stage.Press(1, Middle);
        Game.Stage.Move(1, Middle + new SKPoint(30, 0)); // too soon
        Game.Stage.Release(1, Middle);
        // As many frames as the long hold below, but with the finger lifted: the time must not run
        // on after a release.
        Step(frames: 20);
        Assert.Empty(told);
        Game.Stage.Press(1, Middle);
        Step(frames: 20);
        Game.Stage.Move(1, Middle + new SKPoint(30, 0));
        // The first report comes from holding, the second from pulling after that. The order is
        // part of the check.
        Assert.Equal(["TimedButton", "DragButton"], told);
    }

    [Fact]
    public void Nobody_points_at_what_a_popup_covers()
    {
        See<MainMenuView>();
        var overlay = Get<OverlayViewController>();
        // The button is found only after some frames, so the test waits for it. Otherwise the
        // empty result under the popup would prove nothing.
        StepUntil(() => overlay.Find(UIElementIdentity.PlayButton).Count == 1, seconds: 0.02);
        Get<GenericPopupViewController>().OpenView(new(GenericPopupType.Info, "UI_GENERIC_OK_TEXT", "UI_GENERIC_OK_TEXT"), autoClose: true);
        var popup = See<GenericPopupView>();
        Assert.Empty(overlay.Find(UIElementIdentity.PlayButton));
        Get<UIManager>().CloseView(popup);
        Assert.Single(overlay.Find(UIElementIdentity.PlayButton));
    }

    [Fact]
    public void A_gift_is_given_once_it_is_shown_and_the_lesson_goes_on()
    {
        var given = new List<string>();
        var arrives = new TaskCompletionSource();
        Show(new("gift_lure")
        {
            OnGive = gift =>
            {
                given.Add(gift.GearId);
                return arrives.Task;
            },
        });
        // The gift has been asked for, but its task is still open, so the view may not report the
        // end yet.
        Assert.Empty(told);
        arrives.SetResult();
        Step(frames: 5);
        Assert.Equal(["ID_Lure_BerryJig", "EndRewardAnimation"], given.Concat(told));
    }

    /// <summary>What a quest pays comes in a box, all else in the popup of rewards.</summary>
    [Theory]
    [InlineData("first-quest", typeof(GearboxView)), InlineData("first", typeof(StoreRewardView))]
    public void Lessons_pay_quests_in_a_box(string task, Type shown)
    {
        // The proxy is a class derived from Payer that implements the service, which is why the
        // cast in the next line works. Payer therefore can't be sealed and needs a constructor
        // without parameters.
        var players = DispatchProxy.Create<IPlayerService, Payer>();
        ((Payer)players).Others = Get<IPlayerService>();
        // What is registered here counts only within this scope. LessonPay gets the changed
        // service, and all else comes from the running game.
        using var lessons = Services.BeginLifetimeScope(builder =>
        {
            builder.RegisterInstance(players);
            builder.RegisterType<LessonPay>();
        });
        Game.App.Run(() => lessons.Resolve<LessonPay>().Give(task));
        StepUntil(() => Get<UIManager>().OpenViews.Any(open => open.View.GetType() == shown));
    }

    public class Payer : DispatchProxy
    {
        public IPlayerService Others { get; set; } = null!;

        /// <summary>
        /// One call is answered here, with the same reward for both tasks, so only the task's name
        /// can decide which view opens. Other calls go on to the real service; what they throw
        /// arrives wrapped in a TargetInvocationException.
        /// </summary>
        protected override object? Invoke(MethodInfo? method, object?[]? args) => method!.Name != nameof(IPlayerService.CompleteTutorialQuest) ? method.Invoke(Others, args) :
            Task.FromResult(new CompleteTutorialQuestResponse { PlayerWasModified = true, RewardDto = new() { Currency = 50, Gears = [new("ID_Lure_BerryJig", GearType.Lure)] } });
    }
}
