/*
 * Gives callers the tutorial's content and the player's progress in it, which take two paths.
 * GetTutorial waits for the live-ops context, loads the document for a version and turns a failure
 * into a logged null. The calls about sections, state and quests hand on the player service's own
 * task, so its failures reach the caller.
 */
using Kestro.Backend.Adapters;
using Kestro.Core;

namespace Kestro.Backend.Services;

/// <summary>What the tutorial needs of the backend.</summary>
public interface ITutorialService
{
    /// <summary>Which sections and steps that version of the tutorial has; null if they can't be had.</summary>
    Task<TutorialSystemDto?> GetTutorial(string version);
    Task CompletePlayerSectionStatus(List<string> sectionNames);
    Task UncompletePlayerSectionStatus(List<string> sectionNames);
    Task<List<TutorialStateDto>> GetPlayerTutorialState();
    Task<CompleteTutorialQuestResponse> CompleteTutorialQuest(string quest);
    Task SaveQuestStatus(string key, string value);
    Task<Dictionary<string, string>> GetQuestStatus();
}

/// <summary>Loads the tutorial's document; the player's progress in it is the player service's.</summary>
public sealed class TutorialService(LiveOpsUtility liveOps, LiveOpsTrialUtility trials, IPlayerService playerService, IBackendHost host) : ITutorialService
{
    public async Task<TutorialSystemDto?> GetTutorial(string version)
    {
        // Both awaits stand inside the try, so a failure of either ends as null. A cancellation
        // passes the filter by and reaches the caller.
        try
        {
            await liveOps.GetLiveOpsContextReady();
            // Awaited before it is returned: a task handed on as it is would fail outside the try.
            // Version "3" loads "TutorialSystem_3".
            return await trials.LoadTrialData<TutorialSystemDto>("TutorialSystem_" + version);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.LogError($"GetTutorial error:{failure.Message}");
            return null;
        }
    }

    public Task CompletePlayerSectionStatus(List<string> sectionNames) => playerService.CompletePlayerSectionStatus(sectionNames);

    public Task UncompletePlayerSectionStatus(List<string> sectionNames) => playerService.UncompletePlayerSectionStatus(sectionNames);

    public Task<List<TutorialStateDto>> GetPlayerTutorialState() => playerService.GetPlayerTutorialState();

    public Task<CompleteTutorialQuestResponse> CompleteTutorialQuest(string quest) => playerService.CompleteTutorialQuest(quest);

    public Task SaveQuestStatus(string key, string value) => playerService.SaveQuestStatus(key, value);

    public Task<Dictionary<string, string>> GetQuestStatus() => playerService.GetQuestStatus();
}
