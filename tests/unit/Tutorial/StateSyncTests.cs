/*
 * Checks that finished lessons are sent to the tutorial service one by one and that a refused one
 * is repeated before the next. The nested Server plays the service: it writes down each section it
 * is asked for and hands back a task that stays open until the test calls Answer. So the test
 * decides when and how a request ends.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Tutorial;
using Kestro.Tests.Backend;
using Xunit;

namespace Kestro.Tests.Tutorial;

/// <summary>What is finished reaches the server in order, one request at a time, however often one of them fails.</summary>
public sealed class StateSyncTests
{
    [Fact]
    public void What_is_refused_is_sent_again_before_all_that_came_later()
    {
        var (server, host) = (new Server(), new TestHost());
        var progress = new StateSync(server, host, new(new TestDialog(), host), null!, null!, null!);
        foreach (string lesson in (string[])["first", "second", "third"]) progress.CompleteSection(lesson);
        Assert.Equal(["first"], server.Asked);

        var refusal = new BackendException("No", ResponseStatusType.Bad_Request);
        refusal.SetShown();
        // The check below waits for nothing, so the repeat must have gone out by the time Answer
        // returns.
        server.Answer(refusal);
        Assert.Equal(["first", "first"], server.Asked);
        // Three answers settle the repeated first, then second and third; nothing is open after
        // that, so the fourth goes out at once.
        server.Answer();
        server.Answer();
        server.Answer();
        progress.CompleteSection("fourth");
        Assert.Equal(["first", "first", "second", "third", "fourth"], server.Asked);
    }

    sealed class Server : ITutorialService
    {
        readonly Queue<TaskCompletionSource> open = new();

        public List<string> Asked { get; } = [];

        public void Answer(Exception? refusal = null)
        {
            // Settles the oldest open request; with none waiting Dequeue throws, so an answer too
            // many fails the test.
            if (refusal == null) open.Dequeue().SetResult();
            else open.Dequeue().SetException(refusal);
        }

        public Task CompletePlayerSectionStatus(List<string> sectionNames)
        {
            Asked.AddRange(sectionNames);
            open.Enqueue(new());
            return open.Last().Task;
        }

        public Task UncompletePlayerSectionStatus(List<string> sectionNames) => throw new NotSupportedException();
        public Task<TutorialSystemDto?> GetTutorial(string version) => throw new NotSupportedException();
        public Task<List<TutorialStateDto>> GetPlayerTutorialState() => throw new NotSupportedException();
        public Task<CompleteTutorialQuestResponse> CompleteTutorialQuest(string quest) => throw new NotSupportedException();
        public Task SaveQuestStatus(string key, string value) => throw new NotSupportedException();
        public Task<Dictionary<string, string>> GetQuestStatus() => throw new NotSupportedException();
    }
}
