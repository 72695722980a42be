/*
 * Checks how the debug console runs commands that return text, a task or nothing. The first has
 * its text as the answer, the last an empty one, and a task is waited for until it ends.
 */
using Kestro.Developer;
using Xunit;

namespace Kestro.Tests.App;

public sealed class CommandTests
{
    sealed class Commands
    {
        /// <summary>
        /// Keeps Work open until Fail ends it with an exception, which must then reach whoever
        /// waits for Work.
        /// </summary>
        readonly TaskCompletionSource work = new();

        [Command("says it at once")] public string Speak() => "Ahoy";
        [Command("works, and says nothing")] public Task Work() => work.Task;
        [Command("ends the work badly")] public void Fail() => work.SetException(new InvalidOperationException("A knot in the line"));
    }

    [Fact]
    public async Task A_command_that_only_works_is_waited_for_and_its_failure_is_told()
    {
        var console = new DebugConsole();
        console.Register(new Commands());
        Assert.Equal("Ahoy", await console.Run("speak")!);
        var working = console.Run("Work")!;
        Assert.False(working.IsCompleted);
        Assert.Equal("", await console.Run("Fail")!);
        await Assert.ThrowsAsync<InvalidOperationException>(() => working);
    }
}
