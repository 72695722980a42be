/*
 * Opens screens whose course is disturbed, by an early close, a close from outside, a view that
 * cannot be made or a second piece of work, and checks that the caller still gets to the end. Each
 * test starts the work, lets frames pass with Step and then looks at the answer or at what is left
 * on the screen.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Account;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Ui;
using Kestro.Tests.Engine;
using Xunit;
using ViewType = Kestro.Runtime.Ui.ViewType;

namespace Kestro.Tests.Ui;

/// <summary>Whoever opens a screen is free again, whatever becomes of it.</summary>
public sealed class ScreenEndTests : GameTest
{
    readonly UIManager ui;

    public ScreenEndTests() => ui = new(view => (IView)Activator.CreateInstance(view)!);

    /// <summary>For screens that ask for nothing else.</summary>
    static ScreenServices Alone(UIManager ui) => new(ui, null!, null!, null!, null!, null!);

    [Fact]
    public void A_screen_that_is_closed_at_once_never_appears()
    {
        var login = new LoginViewController(Alone(ui));
        login.OpenView();
        login.CloseView();
        Step(20);
        Assert.Empty(Game.Stage.Views);
    }

    [Fact]
    public void A_question_that_somebody_else_closes_is_answered_with_no()
    {
        // Null until the question is answered; Assert.False fails on null, so a question left
        // hanging would be noticed.
        bool? answer = null;
        Game.App.Run(async () => answer = await new GenericPopupViewController(ui).Ask(new(GenericPopupType.Confirm, "Go home?", "The fish are biting.")));
        Step(8);
        ui.CloseAll(ViewType.PopUp);
        Step(8);
        Assert.False(answer);
    }

    [Fact]
    public void Work_goes_on_without_the_view_that_should_cover_it()
    {
        // Every attempt to make a view throws here, yet the callback given last must still run.
        var broken = new UIManager(_ => throw new InvalidOperationException("no such view"));
        bool isThere = false;
        Game.App.Run(() => new ChangeDestinationLoadViewController(Alone(broken))
            .Behind("0", 0, TimeOfDay.Dusk, WeatherCondition.Cloudy, () => Task.CompletedTask, () => isThere = true));
        Step(30);
        Assert.True(isThere);
    }

    [Fact]
    public void Each_of_two_works_is_covered_to_its_end()
    {
        // The longer work starts first and the shorter ends first; the loader they share must
        // outlast the shorter and go only after the longer.
        var loader = new UniversalLoaderViewController(ui);
        Task Work(float seconds) => loader.Behind(async () => await Wait.RealSeconds(seconds));
        Game.App.Run(() => Work(5));
        Game.App.Run(() => Work(2));
        Step(30);
        Assert.NotNull(ui.Find<UniversalLoaderView>());
        Step(30);
        Assert.Null(ui.Find<UniversalLoaderView>());
    }
}
