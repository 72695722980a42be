/*
 * Keeps a Section object for each enabled lesson that isn't completed, and passes commands and
 * time on to them. Sections report back through ISectionListener; the manager then stores
 * completions in stateSync, drops or rebuilds sections, and raises its own events. Initialize has
 * to load the state first: until then there are no live sections, and the questions about
 * completed or started sections answer true. Handlers may change the live list while it is being
 * walked, so the loops are built to bear that.
 */
using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>
/// Leads through the first lessons. It hears events as commands, moves the sections that wait for them, and tells everyone what they do. What a step does
/// to the game is its listeners' business.
/// </summary>
public sealed class TutorialManager(IStateSync stateSync, ITutorialData data) : ITutorialManager, ISectionListener
{
    Dictionary<string, EnabledSectionState> enabled = [];
    /// <summary>
    /// In the order of the data, with one entry per name. A finished section is taken out;
    /// uncompleting it puts in a new object.
    /// </summary>
    List<Section> live = [];
    Action? onInitialized;

    public event Action<string>? OnSectionStarted, OnSectionFinished, OnSectionFailed;
    public event StepHandler? OnStepStarted, OnStepFinished;
    /// <summary>Section and step: it is over, whichever way.</summary>
    public event Action<string, int>? OnStepLeft;

    public bool IsInitialized { get; private set; }

    public ITutorialData GetTutorialData() => data;

    /// <summary>Asked in every frame, so it takes no memory.</summary>
    public SectionData? GetSectionData(string name)
    {
        foreach (var section in data.Sections) if (section.Name == name) return section;
        return null;
    }

    /// <summary>
    /// Expects a known section and a valid step index; anything else throws.
    /// </summary>
    public StepData GetStepData(string section, int step) => GetSectionData(section)!.Steps[step];

    public async Task Initialize() => await stateSync.LoadData(data, (_, sections) =>
    {
        // Has to be set before the sections are made, because Make reads their enabled steps from
        // it.
        enabled = sections.ToDictionary(section => section.Name);
        live = [.. data.Sections.Where(section => enabled.ContainsKey(section.Name) && !stateSync.SectionIsCompleted(section.Name)).Select(Make)];
        // Set before the callbacks run: they ask HasCompletedSection, which would otherwise still
        // answer true for every name.
        IsInitialized = true;
        onInitialized?.Invoke();
    });

    public void AddOnInitialize(Action callback)
    {
        if (!IsInitialized) onInitialized += callback;
    }

    /// <summary>
    /// A disabled or unknown section counts as completed, so a requirement that names one doesn't
    /// hold up the section that has it.
    /// </summary>
    public bool HasCompletedSection(string name) => !IsInitialized || !enabled.ContainsKey(name) || GetSectionData(name) == null || stateSync.SectionIsCompleted(name);

    public bool HasStartededSection(string name) =>
        !IsInitialized || !enabled.ContainsKey(name) || GetSectionData(name) == null || Find(name) is { Started: true };

    public IReadOnlyDictionary<string, int> GetActiveSections() => live.Where(section => section.Started)
        .ToDictionary(section => section.Name, section => section.CurrentStepIndex);

    public IReadOnlyList<string> GetAllSectionsNames() => [.. data.Sections.Select(section => section.Name)];

    public IReadOnlyList<SectionState> GetAllSectionsStates() => IsInitialized ? [.. data.Sections.Select(StateOf)] : [];

    SectionState StateOf(SectionData section)
    {
        string[] steps = [.. section.Steps.Select(step => step.Name)];
        if (!enabled.ContainsKey(section.Name)) return new(section.Name, Disabled: true, Started: false, Finished: false, 0, null, []);
        // An enabled section without a live object is reported as finished, since finishing is
        // what takes it out of the list.
        if (stateSync.SectionIsCompleted(section.Name) || Find(section.Name) is not { } open)
            return new(section.Name, Disabled: false, Started: false, Finished: true, 0, null, steps);
        return new(section.Name, Disabled: false, open.Started, open.Finished, open.CurrentStepIndex, steps, open.EnabledSteps);
    }

    public void SendCommand(Enum command, params object?[] entries) => SendCommand(Convert.ToInt32(command), entries);

    /// <summary>A section that begins with an event doesn't hear it again: the fish that ends one lesson would end the next one, too.</summary>
    public void SendCommand(int command, params object?[] entries)
    {
        // The copy is needed because a command can finish sections and so change the list. Whether
        // a section is open is asked only at its turn: one that was ended by an earlier section in
        // this pass is still in the copy, but its Finished flag keeps it out.
        foreach (var (section, hadStarted) in live.Select(section => (section, section.Started)).ToArray())
            if (section.Started == hadStarted && IsOpen(section)) section.CheckTriggers(command, entries);
    }

    bool IsOpen(Section section) => !section.Finished && !HasCompletedSection(section.Name) && section.Data.RequiredSection.TrueForAll(HasCompletedSection);

    /// <summary>Real time: a step is as long while the match stands still or is slow.</summary>
    public void Tick(float seconds)
    {
        // Goes backwards and checks the index again, as one tick may remove several sections. With
        // three live, if the last finishes and takes another with it, one is left: index 1 is
        // skipped and index 0 still gets its tick.
        for (int i = live.Count - 1; i >= 0; i--)
            if (i < live.Count) live[i].Tick(seconds);
    }

    /// <summary>For developers, as are the next ones: a lesson is begun, passed over or gone back in by hand.</summary>
    public void StartSection(string name)
    {
        // Passes over the start trigger and the required sections; only a completed section is
        // refused, and one already running is left as it is.
        if (!HasCompletedSection(name)) Find(name)?.ForceStart();
    }

    public void SkipSectionStep(string name) => Find(name)?.SkipStep();

    public void BackSectionStep(string name) => Find(name)?.BackStep();

    public void CompleteSection(params string[] names)
    {
        // Stored before it is told: TutorialStateListener answers the event by asking which
        // sections are completed, and chooses from that what to listen to.
        stateSync.CompleteSection(names);
        foreach (string name in names) OnSectionFinished?.Invoke(name);
    }

    public void UncompleteSection(params string[] names)
    {
        foreach (string name in names)
            if (enabled.ContainsKey(name) && GetSectionData(name) is { } section && stateSync.SectionIsCompleted(name))
            {
                // A finished Section has stopped its triggers for good, so a new one is made
                // instead of reviving the old.
                live.RemoveAll(old => old.Name == name);
                live.Add(Make(section));
                live.Sort((a, b) => a.SectionIndex - b.SectionIndex);
            }
        // Only after the loop, which picks the sections still marked as completed. Cleared
        // earlier, none would match and none would be rebuilt.
        stateSync.UncompleteSection(names);
    }

    Section? Find(string name) => live.Find(section => section.Name == name);

    /// <summary>
    /// The index is the place in the whole data, not among the live ones: with the first of three
    /// completed, the second still has index 1. The section must be enabled, or the lookup throws.
    /// </summary>
    Section Make(SectionData section) => new(Array.IndexOf(data.Sections, section), section, enabled[section.Name].EnabledSteps, this);

    // ---- what sections do

    void ISectionListener.OnSectionStarted(Section section) => OnSectionStarted?.Invoke(section.Name);

    void ISectionListener.OnSectionFailed(Section section)
    {
        if (section.Data.UncompleteSectionsOnFail.Count > 0) UncompleteSection([.. section.Data.UncompleteSectionsOnFail]);
        OnSectionFailed?.Invoke(section.Name);
    }

    void ISectionListener.OnSectionFinished(Section section)
    {
        var done = new List<string> { section.Name };
        foreach (string other in section.Data.ComboFinishSection.Where(other => !HasCompletedSection(other)))
        {
            // End doesn't report back as finished, so this method isn't entered again for the
            // others. They are stored along with this section, but OnSectionFinished is raised for
            // this one alone.
            Find(other)?.End();
            done.Add(other);
        }
        live.RemoveAll(finished => done.Contains(finished.Name));
        if (section.Data.RequiredSectionToSave == "") stateSync.CompleteSection([.. done]);
        else stateSync.CompleteSectionWithRequired(section.Data.RequiredSectionToSave, [.. done]);
        // Comes after the completion is handed over, since UncompleteSection rebuilds only what
        // counts as completed.
        if (section.Data.UncompleteSectionsOnFinish.Count > 0) UncompleteSection([.. section.Data.UncompleteSectionsOnFinish]);
        OnSectionFinished?.Invoke(section.Name);
    }

    void ISectionListener.OnStepStarted(Section section, int step, bool isBack) =>
        OnStepStarted?.Invoke(section.Name, section.SectionIndex, section.GetStepName(step), step, isBack);
    void ISectionListener.OnStepLeft(Section section, int step) => OnStepLeft?.Invoke(section.Name, step);
    void ISectionListener.OnStepFinished(Section section, int step, bool isBack) =>
        OnStepFinished?.Invoke(section.Name, section.SectionIndex, section.GetStepName(step), step, isBack);
}
