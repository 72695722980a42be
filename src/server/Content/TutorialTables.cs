/*
 * Builds the lessons from four tables: tasks and speakers first, then sections, then steps, which
 * are hung into their sections by name. Cells hold small languages of their own: events with
 * conditions for the triggers, and switches that are set on the modules' fields by reflection. A
 * cell that can't be read is reported at its row and replaced by a harmless value, so that reading
 * goes on. At the end TutorialRules checks the whole script, whoever asked for it.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Text.RegularExpressions;
using Kestro.Core;

namespace Kestro.Server.Content;

/// <summary>The first lessons: sections in their order, the steps of each, and who speaks.</summary>
public static partial class TutorialTables
{
    /// <summary>Arrows and lights, unless a step wants another colour.</summary>
    const string Amber = "#FFB51F";
    const string Speakers = "tutorial/speakers.csv", Sections = "tutorial/sections.csv", Steps = "tutorial/steps.csv", Tasks = "tutorial/tasks.csv";

    /// <summary>
    /// Every public field of every module, found by the field's name alone. A name that two modules
    /// share has two entries, and Set then asks which is meant. A new field in a module can be used
    /// in the sheet without any change here.
    /// </summary>
    static readonly ILookup<string, (FieldInfo Module, FieldInfo Switch)> Switches = typeof(TutorialDataModules).GetFields()
        .SelectMany(module => module.FieldType.GetFields().Select(field => (module, field))).ToLookup(found => found.field.Name);

    /// <summary>For the game, which trusts that the content has been checked.</summary>
    public static TutorialScript Read(string folder) => Read(new Draft(folder, new()));

    /// <summary>What the server tells games about the lessons: that there are all of them.</summary>
    internal static TutorialSystemDto Enabled(TutorialData data) => new()
    {
        Sections = [.. data.Sections.Select(section => new TutorialSection { Name = section.Name, EnabledSteps = [.. section.Steps.Select(step => step.Name)] })],
    };

    internal static TutorialScript Read(Draft draft)
    {
        var rewards = draft.Rows(Tasks).Select(row => ReadReward(draft, row)).ToList();
        var actors = draft.Rows(Speakers).Select(row => ReadActor(draft, row)).ToList();
        // The lists have to be made at once: a query would read the rows anew each time it is
        // walked, giving new sections without their steps and telling each mistake again.
        var sections = draft.Rows(Sections).Select(row => (Row: row, Data: ReadSection(row))).ToList();
        var steps = draft.Rows(Steps).Select(row => (Row: row, Section: row.Need("Section"), Data: ReadStep(draft, row, actors))).ToList();
        // A step of an unknown section is reported and then belongs nowhere, since the next line
        // only collects by known names.
        foreach (var (row, section, _) in steps)
            if (!sections.Exists(known => known.Data.Name == section)) row.Wrong($"there is no section '{section}'");
        // Where keeps the order of the rows, so the steps of a section are played as they stand in
        // the sheet, even if rows of other sections lie between them.
        foreach (var (_, section) in sections) section.Steps = [.. steps.Where(step => step.Section == section.Name).Select(step => step.Data)];
        var script = new TutorialScript(new() { Sections = [.. sections.Select(section => section.Data)] }, actors, rewards);
        // Comes last, because the rules need the steps in their sections. Rows and data come from
        // the same lists, which keeps them in the same order; TutorialRules relies on that.
        new TutorialRules(script, sections.ConvertAll(section => section.Row), steps.ToLookup(step => step.Section, step => step.Row)).Check();
        return script;
    }

    /// <summary>One thing, or money: the popup shows the first of them.</summary>
    static FtueRewardDto ReadReward(Draft draft, Table.Row row)
    {
        row.Need("Desc");
        var reward = new FtueRewardDto { Id = row.Need("Id"), Xp = row.Amount("Xp"), Currency = row.Amount("Coins"), Tickets = row.Amount("Tickets") };
        // The kind of a gear is taken from its id, and a kind that is no GearType is a mistake of
        // this row.
        foreach (string item in Items.Read(draft, row, "Item")) reward.Gears.Add(new(item, row.One<GearType>("Item", Items.Kind(item))));
        return reward;
    }

    static Actor ReadActor(Draft draft, Table.Row row)
    {
        draft.Say(row, row.Need("Name"));
        draft.Show(row, row.Need("Picture") + ".png");
        return new() { id = row.Need("Id"), name = row.Text("Name"), icon = row.Text("Picture"), nameColor = Color(row, "Color", row.Need("Color")), useLocalization = true };
    }

    static SectionData ReadSection(Table.Row row)
    {
        row.Need("Desc");
        return new()
        {
            Name = row.Need("Section"), RequiredSection = Names(row, "Needs"), ComboFinishSection = Names(row, "FinishesToo"), RequiredSectionToSave = row.Text("SavedWith"),
            StartTrigger = ReadTrigger(row, "Starts"), FinishTrigger = ReadTrigger(row, "Ends"), FailTrigger = ReadTrigger(row, "Fails"),
        };
    }

    /// <summary>Sections, parted by "|": their names have blanks.</summary>
    static List<string> Names(Table.Row row, string column) => [.. row.Text(column).Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)];

    static StepData ReadStep(Draft draft, Table.Row row, List<Actor> actors)
    {
        var step = new StepData
        {
            Name = row.Need("Step"), FinishTime = row.Text("Seconds") == "" ? 0 : row.Number("Seconds"), FinishTrigger = ReadTrigger(row, "Until"),
            BackTrigger = ReadTrigger(row, "Back"),
        };
        var overlay = step.DataModules.OverlayModule;
        // Both colours are set before 'Does' is read, so that a switch there can replace them.
        overlay.OverlayArrowColor = step.DataModules.GeneralModule.ShowGroupColor = Color(row, "Points", Amber);
        // Has to run before 'Points' and 'Lit', which have the last word on arrow and light, and
        // before the film is looked at, which is switched on here.
        foreach (string word in row.Words("Does")) Set(step.DataModules, row, word);
        // Two words draw an arrow: 'Down PlayButton' is its direction and its element. One word
        // alone names the awaited element without an arrow. Three or more are a mistake.
        if (row.Words("Points") is [var way, var target])
            (overlay.ArrowDirection, overlay.OverlayArrowElement) = (row.One<ArrowDirection>("Points", way), row.One<UIElementIdentity>("Points", target));
        else if (row.Words("Points") is [{ Length: > 0 } awaited]) overlay.Awaited = row.One<UIElementIdentity>("Points", awaited);
        else if (row.Text("Points") != "") row.Wrong("'Points' is a way and an element, such as 'Down PlayButton'");
        // A shape needs at least one element: 'Square' alone is reported, and 'Square PlayButton
        // HookButton' lights two.
        if (row.Words("Lit") is [var shape, .. { Length: > 0 } lit])
            (overlay.HoleType, overlay.OverlayHoleElements) = (row.One<HoleType>("Lit", shape), [.. lit.Select(element => row.One<UIElementIdentity>("Lit", element))]);
        else if (row.Text("Lit") != "") row.Wrong("'Lit' is a shape and elements, such as 'Square PlayButton'");
        ReadWords(draft, row, actors, step);
        if (step.DataModules.VideoModule is { useVideoClip: true } film)
        {
            draft.Say(row, film.Title);
            draft.Say(row, film.Description);
        }
        return step;
    }

    /// <summary>Words that a step waits for are tapped away. All others stay until the next step.</summary>
    static void ReadWords(Draft draft, Table.Row row, List<Actor> actors, StepData step)
    {
        // Finds the event only without brackets. It is the very object in the step's trigger, so
        // the arguments given to it below take effect there.
        var end = Array.Find(step.FinishTrigger.Commands, command => command is { Command: EventType.Conversation_Ended, Args: [] });
        string[] words = row.Words("Says");
        if (words.Length == 0)
        {
            if (end != null) row.Wrong("it waits for the end of words, and nobody speaks");
            return;
        }
        // The id joins section and step, such as 'Intro.Cast', so that equal step names in two
        // sections don't clash. The final click is blocked if the step doesn't wait for it.
        var talk = step.DataModules.DialogueModule.ConversationData = new() { Id = $"{row.Text("Section")}.{step.Name}", BlockFinalClick = end == null };
        // Ties the event to this conversation; otherwise the end of any other would finish the
        // step, too.
        if (end != null) end.Args = [new() { Value = talk.Id }];
        if (row.Words("Panel") is [var frame, var place]) (talk.TemplateType, talk.Position) = (row.One<TemplateType>("Panel", frame), row.One<DialoguePosition>("Panel", place));
        else row.Wrong("'Panel' is a frame and a place, such as 'Small Up'");
        if (words.Length % 2 != 0) row.Wrong("'Says' names a speaker before each term");
        // Pairs of speaker and term. An odd word at the end makes a chunk of one, which is left
        // out after the report above: of three words, one phrase remains.
        foreach (string[] phrase in words.Chunk(2).Where(phrase => phrase.Length == 2))
        {
            if (!actors.Exists(actor => actor.id == phrase[0])) row.Wrong($"{Speakers} has no '{phrase[0]}'");
            draft.Say(row, phrase[1]);
            talk.Phrases.Add(new() { Actor1 = phrase[0], Text = phrase[1], useLocalization = true });
        }
    }

    // ---- triggers

    /// <summary>"GameFullLoadComplete Gameplay_EndGame(Win)": any of these events; the entries in brackets have to fit, and "_" is any.</summary>
    static TriggerData ReadTrigger(Table.Row row, string column) => new() { Commands = [.. row.Words(column).Select(word => ReadCommand(row, column, word))] };

    static CommandData ReadCommand(Table.Row row, string column, string word)
    {
        // 'Gameplay_EndGame(Win)' gives the event and 'Win'. Without brackets the second group is
        // empty, which ReadArguments turns into no arguments at all. Empty brackets don't match
        // and are reported.
        var parts = Command().Match(word);
        if (parts.Success) return new() { Command = row.One<EventType>(column, parts.Groups[1].Value), Args = [.. ReadArguments(parts.Groups[2].Value)] };
        row.Wrong($"'{word}' in '{column}' is no event, such as Gameplay_EndGame(Win)");
        return new();
    }

    /// <summary>
    /// The index is given before the empty entries and "_" are dropped, so it still tells the place
    /// in the event: '(_,&gt;=3)' gives a single argument with index 1, value 3 and GreaterOrEqual.
    /// </summary>
    static IEnumerable<ArgumentData> ReadArguments(string text) => text.Split(',').Select((entry, index) =>
    {
        // Any sign makes it a number: '=3' compares numbers and a plain '3' compares texts, both
        // for being equal.
        var parts = Comparison().Match(entry);
        return new ArgumentData
        {
            Index = index, Value = parts.Groups[2].Value, IsNumber = parts.Groups[1].Length > 0,
            Mode = parts.Groups[1].Value switch
            {
                ">" => ComparationMode.Greater, "<" => ComparationMode.Less, ">=" => ComparationMode.GreaterOrEqual, "<=" => ComparationMode.LessOrEqual,
                _ => ComparationMode.Equal,
            },
        };
    }).Where(argument => argument.Value is not ("" or "_"));

    [GeneratedRegex(@"^(\w+)(?:\(([^()]+)\))?$")]
    private static partial Regex Command();

    /// <summary>
    /// The signs of two characters have to come first: with '&gt;' before '&gt;=', the entry
    /// '&gt;=3' would be read as greater than '=3'.
    /// </summary>
    [GeneratedRegex("^(>=|<=|>|<|=)?(.*)$")]
    private static partial Regex Comparison();

    // ---- switches

    /// <summary>"NeverWin", "FishWeight=60", "HideElements=HomeButton,HookButton": any member of the modules' records, by its name.</summary>
    static void Set(TutorialDataModules modules, Table.Row row, string word)
    {
        // Only the first '=' parts name and value, so a value may contain more of them. Only the
        // name is split at dots, as module and field; a value such as 0.5 stays whole.
        string[] parts = word.Split('=', 2), name = parts[0].Split('.');
        var found = Switches[name[^1]].Where(member => name.Length == 1 || member.Module.Name == name[0]).ToList();
        if (found.Count != 1)
        {
            row.Wrong(found.Count == 0 ? $"there is no switch '{parts[0]}'"
                : $"'{parts[0]}' is a switch of {string.Join(" and ", found.Select(member => member.Module.Name))}: say which, with a dot");
            return;
        }
        var (module, field) = found[0];
        // The modules have to be classes: of a struct, GetValue would give a boxed copy, and the
        // switch would be lost with it.
        field.SetValue(module.GetValue(modules), Value(row, field.FieldType, parts[0], parts.Length > 1 ? parts[1] : null));
    }

    static object? Value(Table.Row row, Type type, string name, string? text)
    {
        // A bool is switched on by its bare name. It takes no text: 'NeverWin=false' runs through
        // to the mistake at the end.
        if (type == typeof(bool) && text == null) return true;
        // A generic field has to be a list. Each entry between commas is read as the list's
        // element type by this same method, so a wrong entry is reported by itself and the others
        // still count.
        if (type.IsGenericType && text != null)
        {
            var list = (IList)Activator.CreateInstance(type)!;
            foreach (string entry in text.Split(',')) list.Add(Value(row, type.GetGenericArguments()[0], name, entry));
            return list;
        }
        // NaN marks an entry that isn't a number. For a pair one test of the sum is enough, as NaN
        // in either makes the sum NaN.
        float[]? numbers = text?.Split(',').Select(number => float.TryParse(number, CultureInfo.InvariantCulture, out float value) ? value : float.NaN).ToArray();
        if (type == typeof(string) && text != null) return text;
        // TryParse also takes bare numbers, even those without a member; IsDefined turns these
        // away.
        if (type.IsEnum && Enum.TryParse(type, text, out object? one) && Enum.IsDefined(type, one)) return one;
        if (type == typeof(int) && int.TryParse(text, out int whole)) return whole;
        if (type == typeof(float) && numbers is [var number] && !float.IsNaN(number)) return number;
        if (type == typeof(Vector2) && numbers is [var x, var y] && !float.IsNaN(x + y)) return new Vector2(x, y);
        if (type == typeof(Vector4) && text != null) return Color(row, name, text);
        row.Wrong($"'{name}' can't be '{text}'");
        // After a mistake the field still needs a value of its type: the default one, or null for
        // classes.
        return type.IsValueType ? Activator.CreateInstance(type) : null;
    }

    /// <summary>"#FFCC00"</summary>
    static Vector4 Color(Table.Row row, string name, string text)
    {
        // '#FFB51F' is split by shifts into 255, 181 and 31, and the division by 255 gives about
        // (1, 0.71, 0.12, 1): always opaque.
        if (text.Length == 7 && text[0] == '#' && int.TryParse(text[1..], System.Globalization.NumberStyles.HexNumber, null, out int rgb))
            return new Vector4(rgb >> 16, rgb >> 8 & 255, rgb & 255, 255) / 255;
        row.Wrong($"'{name}' is a colour such as #FFCC00, not '{text}'");
        return Vector4.One;
    }
}
