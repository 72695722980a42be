/*
 * Puts the same four answers of a backend through Requests.Do and Requests.Ask and checks what the
 * caller gets, how many dialogs the player sees and that the loader is gone afterwards.
 */
using Kestro.Core;
using Kestro.Runtime.Ui;
using Kestro.Tests.Backend;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.Ui;

public sealed class RequestsTests : GameTest
{
    /// <summary>
    /// Two entries throw before they return a task, while one returns a finished task with a
    /// failure inside, so both ways of failing are covered.
    /// </summary>
    static readonly Dictionary<string, Func<Task<BackendResponse<string>>>> Answers = new()
    {
        ["granted"] = () => Task.FromResult(new BackendResponse<string> { Result = "a rod" }),
        ["refused in the envelope"] = () => Task.FromResult(new BackendResponse<string>("too poor", ResponseStatusType.Gear_Not_Enough_Level)),
        ["refused"] = () => throw new BackendException("too poor", ResponseStatusType.Gear_Not_Enough_Level),
        ["no line"] = () => throw new HttpRequestException("nobody there"),
    };

    [Theory]
    [InlineData("granted", true)]
    [InlineData("refused in the envelope", false)]
    [InlineData("refused", false)]
    [InlineData("no line", false)]
    public void A_refusal_is_never_taken_for_a_success_and_the_player_hears_of_it(string answer, bool isGranted)
    {
        var ui = new UIManager(view => (IView)Activator.CreateInstance(view)!);
        var dialog = new TestDialog();
        var requests = new Requests(new(ui), dialog);
        (bool? done, string? brought) = (null, null);
        // As done starts as null, work that never came to its end would not pass for a refusal,
        // which must give false.
        Game.App.Run(async () =>
        {
            done = await requests.Do(Answers[answer]);
            brought = await requests.Ask(Answers[answer]);
        });
        Step(20);
        Assert.Equal((isGranted, isGranted ? "a rod" : null), (done, brought));
        // Do and Ask each report their own failure, hence two dialogs.
        Assert.Equal(isGranted ? 0 : 2, dialog.Shown.Count);
        Assert.Null(ui.Find<UniversalLoaderView>());
    }
}
