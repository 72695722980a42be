using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>A section that the server has switched on, with the steps that are to be played.</summary>
public sealed record EnabledSectionState(string Name, IReadOnlyList<string> EnabledSteps);

/// <summary>What the player has finished, here at once and on the server as soon as it hears of it.</summary>
public interface IStateSync
{
    /// <param name="onLoaded">the finished sections, and those that there are</param>
    Task LoadData(ITutorialData data, Action<string[], EnabledSectionState[]> onLoaded);
    void CompleteSection(params string[] names);
    /// <summary>The server hears of them together with that section.</summary>
    void CompleteSectionWithRequired(string required, params string[] names);
    void UncompleteSection(params string[] names);
    bool SectionIsCompleted(string name);
    /// <summary>Empty for a task that has no state yet.</summary>
    string GetQuestState(string questId);
    Task SetQuestState(string questId, string state);
}
