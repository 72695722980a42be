/*
 * Holds the lessons' tables against the loader that checks them, the events that the game sends
 * and the source code that reads their switches. The first test spoils a copy of the content in
 * many places and loads it once, so one exception has to name all the slips. The other two read
 * the real content and the real sources and change nothing. Replace makes the slips, and the row
 * that it returns becomes part of the message that is expected.
 */
using System.Text.RegularExpressions;
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Server.Content;
using Kestro.Tests.Server;
using Xunit;

namespace Kestro.Tests.Tutorial;

public sealed class LessonContentTests : IDisposable
{
    static readonly string Content = Path.Combine(ContentTests.Project(), "content");
    /// <summary>
    /// Each test gets a folder of its own, which Dispose deletes with all that is in it.
    /// </summary>
    readonly string copy = Directory.CreateTempSubdirectory("kestro-lessons-").FullName;

    public void Dispose() => Directory.Delete(copy, true);

    /// <summary>What stands in the first column, what is written in its place, and what the checker says of that row.</summary>
    static readonly (string File, string Text, string Other, string Mistake)[] Slips =
    [
        ("steps.csv", "Small Up,,,ScreenName=finger_right", "Small Up,,,ScreenNam=finger_right", "there is no switch 'ScreenNam'"),
        ("steps.csv", "\"HideElements=HookButton,ReleaseBtn\"", "\"HideElements=HookButton,Release\"", "'HideElements' can't be 'Release'"),
        ("steps.csv", "Small Up,,Square HookButton", "Small Up,,", "the match stands still, and nothing is lit that lets it go on"),
        ("steps.csv", "Ftue_HookPerfect", "Ftue_HookPerfekt", "'Until' should be a EventType, not 'Ftue_HookPerfekt'"),
        ("steps.csv", "npc1 TUT_AGAIN", "npc5 TUT_AGAIN", "tutorial/speakers.csv has no 'npc5'"),
        ("steps.csv", "npc1 TUT_DUCKS", "npc1 TUT_GEESE", "terms.csv has no term 'TUT_GEESE'"),
        ("steps.csv", "Trip1_FirstFishingRound,Land,,,,,", "Trip1_FirstFishingRound,Land,,,,Square ReelJoy,", "it is dark twice in a row: let the player look around"),
        ("steps.csv", "npc3-glad TUT_QUESTS npc3 TUT_SUNDAY", "npc3-glad TUT_QUESTS npc3 TUT_SUNDAY npc3 TUT_SUNDAY", "that's more than 2 taps without a choice"),
        ("steps.csv", "OpenChangeNamePop,", "RefreshMainMenu,", "it would wait for ever: nothing here leads to ChangeNameView_Closing"),
        ("steps.csv", "VideoClipName=ReelPhase", "VideoClipName=ReelFase", "there is no film 'ReelFase'"),
        ("steps.csv", "ScreenName=finger_drag", "ScreenName=finger_drags", "the lessons' screen can't show 'finger_drags'"),
        ("steps.csv", "Reward=Task_Soup", "Reward=Task_Soap", "no task pays 'Task_Soap'"),
        ("steps.csv", "QuestType=LurePhaseQuest,5,", "QuestType=LurePhaseQuest,,Gameplay_OnHookFish",
            "the match can end before that has been practised: wait for Gameplay_EndGame, too"),
        ("steps.csv", ",Pages,npc1 TUT_PAGES,Big Down,", ",Pages,,,", "it waits for the end of words, and nobody speaks"),
        ("sections.csv", "TutorialSectionFinished(GearBoxTutorialOpen) TutorialSectionFinished(TravellingPlayButton) GameFullLoadComplete",
            "TutorialSectionFinished(TravellingPlayButton) GameFullLoadComplete",
            "when 'GearBoxTutorialOpen' is finished last, nothing starts it"),
        ("sections.csv", "TutorialSectionFinished(Trip2_SecondFishingRound) GameFullLoadComplete", "TutorialSectionFinished(Trip2_SecondFishingRound)",
            "after a restart nothing starts it"),
        ("sections.csv", "FinishFTUE,Store_OpenView", "FinishFtue,Store_OpenView", "there is no section 'FinishFtue'"),
    ];

    [Fact]
    public void EverySlipIsNamedWithItsRow()
    {
        // All the content is copied, not only the lessons, because their rows refer to other
        // tables, such as the terms. Relative paths keep the folders as they are.
        foreach (string file in Directory.EnumerateFiles(Content, "*", SearchOption.AllDirectories))
        {
            string target = Path.Combine(copy, Path.GetRelativePath(Content, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        Replace("steps.csv", "TUT_LOVELY,Small Up,,,", "TUT_LOVELY,Small Up,,Square ReelJoy,"); // dark before the slip that makes the next step dark
        // The slips pile up in the same files, so the text of each must still be there after those
        // before it. ToList matters: Select alone does nothing until it is read, and the content
        // would be loaded before it is spoiled.
        var expected = Slips.Select(slip => $"tutorial/{slip.File} row {Replace(slip.File, slip.Text, slip.Other)}: {slip.Mistake}").ToList();
        Replace("sections.csv", "|Trip2_FirstFishingRound", ""); // nobody else ends that one
        var mistakes = Assert.Throws<ContentException>(() => GameContent.Load(copy)).Mistakes;
        // Only missing messages count. One slip may cause further mistakes elsewhere, and those
        // are allowed.
        Assert.Empty(expected.Except(mistakes));
        Assert.Contains(mistakes, mistake => mistake.EndsWith("it never ends"));
    }

    /// <summary>What events say, as far as lessons ask for it. A condition that no event can meet would be waited for in vain.</summary>
    static readonly Dictionary<EventType, Type[]> Entries = new()
    {
        [EventType.Gameplay_EndGame] = [typeof(EndGameStatus)], [EventType.Gameplay_OnComboIncrease] = [typeof(byte)],
        [EventType.Gameplay_LineTensionStateChanged] = [typeof(TensionState), typeof(bool)], [EventType.Conversation_Ended] = [typeof(string)],
        [EventType.TutorialSectionFinished] = [typeof(string)], [EventType.Inventory_OnEquipGear] = [typeof(GearType)],
        [EventType.Inventory_OnGearListTabClick] = [typeof(GearType)],
        [EventType.OnJournalSectionVisit] = [typeof(string)], [EventType.Quest_Completed] = [typeof(string)], [EventType.OnPlayerLevelUp] = [typeof(int)],
        [EventType.UI] = [typeof(string)], [EventType.UI_Navigation] = [typeof(object), typeof(object), typeof(string)],
    };

    [Fact]
    public void LessonsAskForWhatEventsSay()
    {
        var sections = TutorialTables.Read(Content).Data.Sections;
        // Five kinds of triggers are gathered: the finish and the way back of each step, and the
        // start, finish and fail of each section.
        var triggers = sections.SelectMany(section => section.Steps.SelectMany(step => new[] { step.FinishTrigger, step.BackTrigger })
            .Concat([section.StartTrigger, section.FinishTrigger, section.FailTrigger]));
        foreach (var command in triggers.SelectMany(trigger => trigger.Commands))
            foreach (var asked in command.Args)
            {
                // Only commands with conditions get here. An event that isn't in Entries, or an
                // index beyond its list, throws and fails the test, so a lesson that asks
                // something new of an event needs an entry there first.
                var type = Entries[command.Command][asked.Index];
                // Enum values must match a name to the letter: 'Win' is possible for
                // Gameplay_EndGame, 'win' isn't. A bool has to be written True or False, and a
                // string can be anything. All other types, also the two objects of UI_Navigation,
                // take only numbers.
                bool canBe = type.IsEnum ? Enum.GetNames(type).Contains(asked.Value) : type == typeof(bool) ? asked.Value is "True" or "False" : type == typeof(string)
                    || asked.IsNumber;
                Assert.True(canBe, $"{command.Command} never says {asked.Value}");
            }
    }

    /// <summary>A switch that nobody reads would do nothing, and no designer would know why.</summary>
    [Fact]
    public void TheGameReadsEverySwitch()
    {
        // The sources are joined into one text and searched as such, so this needs the project's
        // folder and not only the built program.
        string modules = string.Concat(Directory.EnumerateFiles(Path.Combine(ContentTests.Project(), "src/game/tutorial"), "*.cs", SearchOption.AllDirectories)
            .Select(File.ReadAllText));
        var switches = new TutorialDataModules().AllModules.SelectMany(module => module.GetType().GetFields()).Select(field => field.Name);
        // Two ways of reading count: 'step.Name' or 'data.Name', and a pattern such as '{ Name: '
        // with no closing brace between. A switch read through a variable of another name isn't
        // found, so new modules have to keep to these names.
        Assert.All(switches, name => Assert.True(Regex.IsMatch(modules, $@"(step|data)\.{name}\b|\{{[^}}]*\b{name}: "), $"nobody reads {name}"));
    }

    /// <summary>Changes a text that stands once in a file, and says in which row.</summary>
    int Replace(string file, string text, string other)
    {
        string path = Path.Combine(copy, "tutorial", file), old = File.ReadAllText(path);
        // Takes the first place where the text stands, compared letter by letter whatever the
        // language of the computer.
        int at = old.IndexOf(text, StringComparison.Ordinal);
        // When the content has been rewritten, this tells which slip needs a new text, instead of
        // failing later with a puzzling list.
        Assert.True(at >= 0, $"{file} has no {text}");
        File.WriteAllText(path, old[..at] + other + old[(at + text.Length)..]);
        // Rows count from 1, the first line of the file included: a text on the third line has two
        // line ends before it, which gives 3.
        return old[..at].Count(c => c == '\n') + 1;
    }
}
