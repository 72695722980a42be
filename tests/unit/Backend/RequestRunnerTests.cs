/*
 * Checks how a request is repeated, when the player is asked and which failure reaches the caller.
 * Send runs an action that fails a given number of times and then returns the number of its
 * attempt, so the result shows how often it was sent. The host says whether there is a network,
 * and the dialog notes each status it shows and decides whether its button is pressed.
 */
using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Xunit;
using static Kestro.Core.ResponseStatusType;

namespace Kestro.Tests.Backend;

public class RequestRunnerTests
{
    readonly TestHost host = new();
    readonly TestDialog dialog = new();
    /// <summary>
    /// Counts on through every Send of a test, so a test that sends twice sets it back to 0 in
    /// between.
    /// </summary>
    int attempts;

    /// <summary>A request that fails some times before it answers the number of the attempt.</summary>
    Task<int> Send(int failures, Func<Exception> failure, IErrorUtility? errors) =>
        new LiveOpsUtility(new LiveOpsContext(new HttpClient(new Answering("""{"Id":1,"Token":"key"}""")), new(new("https://backend")), host), host).SendBackendRequestRecursive(
            () => ++attempts <= failures ? throw failure() : Task.FromResult(attempts), errors);

    static Exception Offline() => new HttpRequestException("offline");

    [Fact]
    public async Task Two_failed_attempts_are_never_seen_and_three_ask_the_player()
    {
        Assert.Equal(3, await Send(2, Offline, dialog));
        Assert.Empty(dialog.Shown);
        attempts = 0;
        // Attempts 1 to 3 fail silently, the first press gives attempt 4, which fails too, and the
        // second gives attempt 5, which succeeds.
        Assert.Equal(5, await Send(4, Offline, dialog));
        Assert.Equal([Generic_NoConnection, Generic_NoConnection], dialog.Shown); // the button gives one attempt, not three
    }

    public static TheoryData<Exception, bool, ResponseStatusType, int> Failures => new()
    {
        // failure, has network, status shown, attempts after one press of the button
        { new HttpRequestException(), true, Generic_NoConnection, 4 },
        { new TaskCanceledException("", new TimeoutException()), true, Generic_NoConnection, 4 },
        { new BackendException("busy", Service_Unavailable), true, Generic_NoConnection, 4 },
        { new BackendException("no casts", No_Cast_Available), true, Internal_Server_Error, 3 },
        { new BackendException("who is it?", Unauthorized), true, Unauthorized, 3 },
        { new BackendException("too dear", No_Currency), true, No_Currency, 3 },
        { new InvalidDataException(), true, Internal_Server_Error, 4 },
        { new InvalidDataException(), false, Generic_NoConnection, 4 },
    };

    [Theory, MemberData(nameof(Failures))]
    public async Task The_dialog_depends_on_the_failure(Exception failure, bool hasNetwork, ResponseStatusType shown, int expectedAttempts)
    {
        // The network matters for a failure that doesn't tell its own cause: the same
        // InvalidDataException is a server error with a network and a missing connection without
        // one.
        host.HasNetwork = hasNetwork;
        // The button is pressed until four attempts are made. A failure worth repeating thus ends
        // at 4: three attempts, a press and one more. Where 3 is expected, the press brings no
        // further attempt.
        dialog.PressesButton = () => attempts < 4;
        Assert.Same(failure, await Record.ExceptionAsync(() => Send(100, () => failure, dialog)));
        Assert.Equal(expectedAttempts, attempts);
        Assert.All(dialog.Shown, status => Assert.Equal(shown, status));
    }

    [Fact]
    public async Task A_caller_learns_that_the_player_gave_up_and_shows_no_second_dialog()
    {
        dialog.PressesButton = () => false;
        var failure = await Assert.ThrowsAsync<HttpRequestException>(() => Send(100, Offline, dialog));
        Assert.Equal(3, attempts);

        bool isScreenBack = false;
        // The runner has already shown a dialog for this very exception, so showing it again only
        // runs the callback that brings the screen back.
        await ((IErrorUtility)dialog).ShowError(failure, () => isScreenBack = true);
        Assert.Single(dialog.Shown);
        Assert.True(isScreenBack);
    }

    [Fact]
    public async Task Work_in_the_background_fails_without_a_dialog_and_a_closing_game_is_no_failure()
    {
        await Assert.ThrowsAsync<HttpRequestException>(() => Send(100, Offline, null));
        Assert.Equal(3, attempts);
        attempts = 0;
        // A cancellation ends at once, without a second attempt. A TaskCanceledException that
        // holds a TimeoutException is also an OperationCanceledException, yet it is repeated as a
        // lost connection, so the inner exception has to be looked at.
        await Assert.ThrowsAsync<OperationCanceledException>(() => Send(100, () => new OperationCanceledException(), dialog));
        Assert.Equal(1, attempts);
        Assert.Empty(dialog.Shown);
    }
}
