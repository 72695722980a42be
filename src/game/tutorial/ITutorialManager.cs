using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>A section as it is now.</summary>
/// <param name="Disabled">the server doesn't have it played</param>
/// <param name="Steps">all of them, in their order; null for one that doesn't wait or run</param>
/// <param name="EnabledSteps">those that are played</param>
public sealed record SectionState(string Name, bool Disabled, bool Started, bool Finished, int CurrentStep, IReadOnlyList<string>? Steps, IReadOnlyCollection<string> EnabledSteps);

public delegate void StepHandler(string section, int sectionIndex, string step, int stepIndex, bool isBack);

/// <summary>
/// The first lessons: which are finished, which run, and what they do. Before they have loaded, and for a section that there isn't, everything counts as
/// finished and started.
/// </summary>
public interface ITutorialManager
{
    event Action<string>? OnSectionStarted;
    event Action<string>? OnSectionFinished;
    /// <summary>It begins again with its first step.</summary>
    event Action<string>? OnSectionFailed;
    event StepHandler? OnStepStarted;
    event StepHandler? OnStepFinished;

    bool IsInitialized { get; }
    Task Initialize();
    /// <summary>Afterwards nobody is told any more.</summary>
    void AddOnInitialize(Action callback);

    bool HasCompletedSection(string name);
    bool HasStartededSection(string name);
    IReadOnlyList<string> GetAllSectionsNames();
    /// <summary>Empty before they have loaded.</summary>
    IReadOnlyList<SectionState> GetAllSectionsStates();
    /// <summary>The sections that run, with their steps.</summary>
    IReadOnlyDictionary<string, int> GetActiveSections();

    ITutorialData GetTutorialData();
    SectionData? GetSectionData(string name);
    StepData GetStepData(string section, int step);

    /// <summary>An event, with its entries: it moves the sections that wait for it.</summary>
    void SendCommand(Enum command, params object?[] entries);
    void SendCommand(int command, params object?[] entries);

    void StartSection(string name);
    void SkipSectionStep(string name);
    void BackSectionStep(string name);
    void CompleteSection(params string[] names);
    /// <summary>They can be played once more.</summary>
    void UncompleteSection(params string[] names);
}
