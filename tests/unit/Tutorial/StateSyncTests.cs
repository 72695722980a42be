using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Tutorial;
using Kestro.Tests.Backend;
using Xunit;

namespace Kestro.Tests.Tutorial;

/// <summary>What is finished reaches the server in order, one request at a time, also after one that has failed.</summary>
public sealed class StateSyncTests
{
    [Fact]
    public void A_refused_request_holds_up_none_of_those_behind_it()
    {
        var server = new Server();
        var progress = new StateSync(server, new TestHost(), null!, null!, null!);
        foreach (string lesson in (string[])["first", "second", "third"]) progress.CompleteSection(lesson);
        Assert.Equal(["first"], server.Asked);

        server.Answer(new BackendException("No", ResponseStatusType.Bad_Request));
        Assert.Equal(["first", "second"], server.Asked);
        server.Answer();
        server.Answer();
        progress.CompleteSection("fourth");
        Assert.Equal(["first", "second", "third", "fourth"], server.Asked);
    }

    sealed class Server : ITutorialService
    {
        readonly Queue<TaskCompletionSource> open = new();

        public List<string> Asked { get; } = [];

        public void Answer(Exception? refusal = null)
        {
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
