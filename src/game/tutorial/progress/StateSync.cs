/*
 * Holds the player's finished sections and quest states in memory and passes changes on to the
 * server. LoadData comes first: it fills both, carries older progress over and repairs it before
 * reporting to onLoaded. From then on, questions are answered from memory at once, while
 * completing and undoing sections also queue a request that SendAll works off in order. Sections
 * that depend on another wait until that one is completed and then travel in its request.
 */
using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Account;
using Kestro.Runtime.Player;

namespace Kestro.Runtime.Tutorial;

/// <summary>Keeps what is finished: here at once, on the server in the same order, one request at a time.</summary>
public sealed class StateSync(
    ITutorialService service, IBackendHost host, LessonRequests server, SessionData session, LiveOpsStatsUtility statistics, Lazy<SocialLoginManager> accounts) : IStateSync
{
    readonly List<string> completed = [];
    /// <summary>
    /// From a required section to the names that the server is to hear of together with it. They
    /// are in completed already.
    /// </summary>
    readonly Dictionary<string, List<string>> waiting = [];
    /// <summary>
    /// The request being sent stays at the head until it is through, so an empty queue means that
    /// nothing is under way.
    /// </summary>
    readonly Queue<Func<Task>> requests = new();
    Dictionary<string, string> quests = [];

    public async Task LoadData(ITutorialData data, Action<string[], EnabledSectionState[]> onLoaded)
    {
        // All three requests are started before the first is awaited, so they run side by side.
        var (known, progress, notes) = (service.GetTutorial(data.Version), service.GetPlayerTutorialState(), service.GetQuestStatus());
        await Task.WhenAll(known, progress, notes);
        var sections = (await known)?.Sections ?? throw new InvalidOperationException("The server doesn't say which lessons there are");
        quests = await notes;
        completed.Clear();
        completed.AddRange((await progress).Select(section => section.Section));
        if (OldProgress.IsLost(completed))
        {
            completed.Clear();
            await accounts.Value.CreateNewUserWithFreshStart(); // the whole game begins anew, and loads again
            // onLoaded isn't called on this path.
            return;
        }
        if (OldProgress.Migrate(completed, [.. sections.Select(section => section.Name)]) is { } change) await Apply(change);
        // Repair yields lazily, so its later checks see what was added in the turns before. Adding
        // meanwhile is allowed because it only asks with Contains and keeps no enumerator open on
        // the list.
        foreach (string section in OldProgress.Repair(completed, session.PlayerData.GearBoxSlots))
        {
            await service.CompletePlayerSectionStatus([section]);
            completed.Add(section);
        }
        onLoaded([.. completed], [.. sections.Select(section => new EnabledSectionState(section.Name, section.EnabledSteps))]);
    }

    /// <summary>First what is new: if the line dies between the two, nobody has lost what he had.</summary>
    async Task Apply(ProgressChange change)
    {
        Util.DebugLog($"The lessons have changed: {string.Join(", ", change.Uncompleted)} become {string.Join(", ", change.Completed)}");
        if (change.Completed.Count > 0) await service.CompletePlayerSectionStatus([.. change.Completed]);
        if (change.Uncompleted.Count > 0) await service.UncompletePlayerSectionStatus([.. change.Uncompleted]);
        // Memory follows only after the server calls have returned; if one throws, completed is
        // still as it was loaded.
        completed.RemoveAll(change.Uncompleted.Contains);
        completed.AddRange(change.Completed.Except(completed));
        // Null leaves the steering mode alone; only players who had finished the old lessons get a
        // value.
        if (change.IsExpert is not { } isExpert) return;
        await statistics.LoadPlayerStat();
        await statistics.UpdatePlayerStat(new() { [StatsKeys.ExpertModeActive] = isExpert ? "true" : "false" });
    }

    public void CompleteSection(params string[] names)
    {
        // Gathers the names and whatever waited for them into one request. If A waits for B,
        // completing B sends B and A, and the entry for B is gone.
        var all = names.ToList();
        foreach (string name in names)
        {
            if (!completed.Contains(name)) completed.Add(name);
            if (waiting.Remove(name, out var others)) all.AddRange(others);
        }
        Send(() => service.CompletePlayerSectionStatus(all));
    }

    public void CompleteSectionWithRequired(string required, params string[] names)
    {
        // Nothing to wait for: what is required has been completed before, so the names go out
        // right away.
        if (completed.Contains(required))
        {
            CompleteSection(names);
            return;
        }
        if (!waiting.TryGetValue(required, out var others)) waiting[required] = others = [];
        others.AddRange(names);
        // Counts as finished here from now on, though the server hears of it later. Except keeps
        // names from being listed twice.
        completed.AddRange(names.Except(completed));
    }

    public void UncompleteSection(params string[] names)
    {
        // Forgotten here at once; the request takes its place behind those already queued.
        completed.RemoveAll(names.Contains);
        Send(() => service.UncompletePlayerSectionStatus([.. names]));
    }

    public bool SectionIsCompleted(string name) => completed.Contains(name);

    public string GetQuestState(string questId) => quests.GetValueOrDefault(questId, "");

    /// <summary>
    /// Goes past the queue: memory changes first, and the caller gets the task of the request and
    /// so hears of its failure.
    /// </summary>
    public Task SetQuestState(string questId, string state)
    {
        quests[questId] = state;
        return service.SaveQuestStatus(questId, state);
    }

    void Send(Func<Task> request)
    {
        requests.Enqueue(request);
        // A count of one means the queue was empty and no loop is running, so one is started. With
        // more, the running loop comes to the new request by itself.
        if (requests.Count == 1) host.Run(SendAll);
    }

    /// <summary>One that fails holds back those behind it: what was finished and then undone must not be finished in the end.</summary>
    async Task SendAll()
    {
        // Looks at the head without taking it, and removes it only after Insist has returned.
        // Taking it first would empty the queue during the last request, and Send would start a
        // second loop beside this one.
        for (; requests.TryPeek(out var first); requests.Dequeue()) await server.Insist(first);
    }
}
