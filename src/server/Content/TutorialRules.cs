/*
 * Checks the finished lesson script against itself and reports each fault at the row of the table
 * that caused it. Check is the only way in: for each section it looks at the names, then at what
 * starts it, then at its steps one by one. The events of a section are judged with the table
 * Answers, which tells whether a step brings about the event that it waits for. The rows have to
 * be in the same order as the sections and steps, because both are walked with one index. Nothing
 * here changes the script.
 */
using Kestro.Core;

namespace Kestro.Server.Content;

/// <summary>What has to hold so that no player ever waits for a lesson, and none lectures.</summary>
/// <param name="rows">where each section stands</param>
/// <param name="stepRows">and each of its steps</param>
sealed class TutorialRules(TutorialScript script, IReadOnlyList<Table.Row> rows, ILookup<string, Table.Row> stepRows)
{
    /// <summary>
    /// Counts phrases in one step: two are accepted, a third is reported. It only matters for words
    /// that the player taps away.
    /// </summary>
    const int MostTaps = 2;
    /// <summary>
    /// The one reward that needs no row among the tasks.
    /// </summary>
    const string Purse = "HARD_CURRENCY_200";

    /// <summary>Nobody sends these but in answer to what the step itself does.</summary>
    static readonly Dictionary<EventType, Func<TutorialDataModules, bool>> Answers = new()
    {
        [EventType.Conversation_Ended] = does => does.DialogueModule.ConversationData.Phrases.Count > 0,
        [EventType.Video_Tutorial_Close] = does => does.VideoModule.useVideoClip,
        [EventType.Ftue_ReceivedReward] = does => does.GeneralModule.Reward != "",
        [EventType.FtueRewardView_Opening] = does => does.GeneralModule.Reward != "",
        [EventType.FtueRewardView_Closing] = does => does.GeneralModule.Reward != "",
        [EventType.Quest_Completed] = does => does.QuestModule.QuestId != "",
        [EventType.Gameplay_OnReceiveGearbox] = does => does.GeneralModule.AddTimeGearBox,
        [EventType.Ftue_UpdateMainmenuUI] = does => does.SpotModule.ChangeSpot,
        [EventType.TutorialFinishedRewardCollect] = does => does.ViewsModule.ShowFTUEFinishedReward,
        [EventType.ChangeNameView_Closing] = does => does.ViewsModule.OpenChangeNamePop,
        // Once a start: a step would wait for the next one.
        [EventType.GameFullLoadComplete] = _ => false,
        [EventType.Ftue_InitializeTutorialSections] = _ => false,
        [EventType.TutorialSectionFinished] = _ => false,
    };

    readonly SectionData[] sections = script.Data.Sections;

    public void Check()
    {
        // Everything below puts faults without a row of their own on rows[0], which doesn't exist
        // when there is no section.
        if (sections.Length == 0) return; // told already
        foreach (string name in TutorialScript.KnownSections.Except(sections.Select(section => section.Name))) rows[0].Wrong($"the game asks for a section '{name}'");
        if (sections is not [{ Name: TutorialScript.Started }, { Name: TutorialScript.FirstFish }, ..])
            rows[0].Wrong($"the first sections are '{TutorialScript.Started}' and '{TutorialScript.FirstFish}'");
        // rows[i] belongs to sections[i]. The steps' rows are found by the section's name and are
        // in the order of its steps, so places[i] in CheckSteps fits Steps[i].
        for (int i = 0; i < sections.Length; i++)
        {
            CheckNames(sections[i], i);
            CheckDoors(sections[i], rows[i]);
            if (sections[i].Steps.Length == 0) rows[i].Wrong("it has no step");
            else CheckSteps(sections[i], rows[i], [.. stepRows[sections[i].Name]]);
        }
    }

    SectionData? Find(string name) => Array.Find(sections, section => section.Name == name);

    void CheckNames(SectionData section, int place)
    {
        // FindIndex gives the first section of that name, so only the later ones are reported:
        // with twins at 0 and 3, row 3 is told and row 0 isn't.
        if (Array.FindIndex(sections, other => other.Name == section.Name) < place) rows[place].Wrong($"there are two sections '{section.Name}'");
        // Empty names are skipped, since a section may be saved with no other. Later checks skip
        // unknown names silently, because they are told here.
        foreach (string other in section.RequiredSection.Concat(section.ComboFinishSection).Append(section.RequiredSectionToSave).Concat(Doors(section)))
            if (other != "" && Find(other) == null) rows[place].Wrong($"there is no section '{other}'");
        if (Needs(section).Contains(section.Name)) rows[place].Wrong("it needs itself");
    }

    // ---- how it begins

    /// <summary>The sections at whose end it starts.</summary>
    static IEnumerable<string> Doors(SectionData section) =>
        section.StartTrigger.Commands.Where(command => command.Command == EventType.TutorialSectionFinished).SelectMany(command => command.Args).Select(argument => argument.Value);

    /// <summary>All that has to be finished before, however far back.</summary>
    HashSet<string> Needs(SectionData section)
    {
        // The set also ends circles: a name is followed only when it is new. If A needs B and B
        // needs A, the needs of A are B and A, and by finding itself there CheckNames notices the
        // circle.
        var needs = new HashSet<string>();
        var open = new Queue<string>(section.RequiredSection);
        while (open.TryDequeue(out string? name))
            if (needs.Add(name))
                foreach (string earlier in Find(name)?.RequiredSection ?? []) open.Enqueue(earlier);
        return needs;
    }

    /// <summary>It begins as soon as the last thing that it needs is done, and again after a restart; or whenever the player does something that he can do again.</summary>
    void CheckDoors(SectionData section, Table.Row row)
    {
        var events = section.StartTrigger.Commands.Select(command => command.Command).ToList();
        if (events.Count == 0) row.Wrong("nothing starts it");
        // An event that isn't in Answers counts as something the player can do again, and one such
        // door is enough. So an event that only the game itself sends has to be entered there, or
        // sections that hang on it pass unchecked.
        if (events.Exists(door => !Answers.ContainsKey(door))) return;
        if (!events.Exists(door => door is EventType.GameFullLoadComplete or EventType.Ftue_InitializeTutorialSections)) row.Wrong("after a restart nothing starts it");
        // Keeps only those needs that can be the last to be finished. If it needs A and B, and B
        // needs A, then A is always done before B and only B is looked at; if neither needs the
        // other, either can come last and both must open a door.
        foreach (string last in section.RequiredSection.Where(need =>
            !section.RequiredSection.Exists(other => other != need && Find(other) is { } later && Needs(later).Contains(need))))
        {
            // Unknown names have been told by CheckNames. A section that begins when the sections
            // are initialized counts as finished by then, so nobody has to wait for its end.
            if (Find(last) is not { } before || IsDoneBeforeTheStart(before)) continue;
            // A door is of use only if that end is announced, which isn't counted on for the
            // renaming section, nor for one that ends only along with another.
            if (!Doors(section).Contains(last)) row.Wrong($"when '{last}' is finished last, nothing starts it");
            else if (last == TutorialScript.ChangeName || !CanEnd(before)) row.Wrong($"nobody tells of the end of '{last}'");
        }
    }

    static bool IsDoneBeforeTheStart(SectionData section) => Array.Exists(section.StartTrigger.Commands, command => command.Command == EventType.Ftue_InitializeTutorialSections);

    /// <summary>By itself, not only together with another one.</summary>
    static bool CanEnd(SectionData section) => section.FinishTrigger.Commands.Length > 0 || Array.TrueForAll(section.Steps, HasEnd);

    /// <summary>
    /// A step ends by its time or by an event. With neither it stays until the section as a whole
    /// is finished.
    /// </summary>
    static bool HasEnd(StepData step) => step.FinishTime > 0 || step.FinishTrigger.Commands.Length > 0;

    // ---- how it goes on

    void CheckSteps(SectionData section, Table.Row row, IReadOnlyList<Table.Row> places)
    {
        // Three ways out: a trigger of its own, an end to each of its steps, or another section
        // that finishes this one too.
        if (!CanEnd(section) && !Array.Exists(sections, other => other.ComboFinishSection.Contains(section.Name))) row.Wrong("it never ends");
        for (int i = 0; i < section.Steps.Length; i++)
        {
            var (step, does, place) = (section.Steps[i], section.Steps[i].DataModules, places[i]);
            if (Array.FindIndex(section.Steps, other => other.Name == step.Name) < i) place.Wrong($"'{section.Name}' has two steps '{step.Name}'");
            // Each awaited event is looked at by itself, against what the same step does: waiting
            // for Quest_Completed in a step without a quest is reported, even if an earlier step
            // gave one. Events that aren't in Answers are left to the player.
            foreach (var wait in step.FinishTrigger.Commands)
                if (Answers.TryGetValue(wait.Command, out var isAsked) && !isAsked(does)) place.Wrong($"it would wait for ever: nothing here leads to {wait.Command}");
            // A match that is over can't complete the quest any more, so the step needs another
            // way out. Only Gameplay_EndGame without brackets counts: with (Win), a lost match
            // would leave the player waiting.
            if (IsPractice(does.QuestModule) && step.FinishTime == 0
                && !Array.Exists(step.FinishTrigger.Commands, wait => wait is { Command: EventType.Gameplay_EndGame, Args: [] }))
                place.Wrong("the match can end before that has been practised: wait for Gameplay_EndGame, too");
            if (does.GeneralModule.Reward is not ("" or Purse) && !script.Rewards.Any(task => task.Id == does.GeneralModule.Reward))
                place.Wrong($"no task pays '{does.GeneralModule.Reward}'");
            if (does.VideoModule is { useVideoClip: true } film && !TutorialScript.Films.Contains(film.VideoClipName)) place.Wrong($"there is no film '{film.VideoClipName}'");
            foreach (string screen in does.GeneralModule.ScreenName.Split(';', StringSplitOptions.RemoveEmptyEntries).Except(TutorialScript.Screens))
                place.Wrong($"the lessons' screen can't show '{screen}'");
            // The last step may stay open, as nothing follows it; whether the section ends at all
            // has been checked above.
            if (!HasEnd(step) && i < section.Steps.Length - 1) place.Wrong("the step after it never comes");
            if (does.GeneralModule.PauseGameplay && !IsDark(step)) place.Wrong("the match stands still, and nothing is lit that lets it go on");
            if (IsTapped(step) && does.DialogueModule.ConversationData.Phrases.Count > MostTaps) place.Wrong($"that's more than {MostTaps} taps without a choice");
            // Neighbours are compared only within a section, so its first step has nothing before
            // it.
            if (i == 0) continue;
            if (IsTapped(step) && IsTapped(section.Steps[i - 1])) place.Wrong("somebody has just been listened to: let the player do something first");
            if (IsDark(step) && IsDark(section.Steps[i - 1])) place.Wrong("it is dark twice in a row: let the player look around");
        }
    }

    /// <summary>
    /// Quests of the two phases of a match; any other type can still be completed after the match.
    /// </summary>
    static bool IsPractice(TutorialQuestModuleData task) => task is { QuestId: not "", QuestType: QuestType.LurePhaseQuest or QuestType.ReelPhaseQuest };

    static bool IsDark(StepData step) => step.DataModules.OverlayModule.HoleType != HoleType.None;

    /// <summary>
    /// ReadWords leaves BlockFinalClick false only if the step waits for the end of its words.
    /// Words that stay until the next step aren't taps, however many they are.
    /// </summary>
    static bool IsTapped(StepData step) => step.DataModules.DialogueModule.ConversationData is { BlockFinalClick: false, Phrases.Count: > 0 };
}
