namespace Kestro.Core;

/// <summary>The first lessons, as designers have written them.</summary>
public interface ITutorialData
{
    /// <summary>Says which of the server's documents belongs to them: "TutorialSystem_" and this.</summary>
    string Version { get; set; }

    /// <summary>In their order. One event can move several; the first ones hear it first.</summary>
    SectionData[] Sections { get; set; }
}

public sealed class TutorialData : ITutorialData
{
    public string Version { get; set; } = "0.3";
    public SectionData[] Sections { get; set; } = [];
}

/// <summary>A lesson that is finished and remembered as a whole.</summary>
public sealed class SectionData
{
    /// <summary>Its key everywhere: on the server, in flags, in events.</summary>
    public string Name = "";
    /// <summary>Remembered only together with that section; empty for at once.</summary>
    public string RequiredSectionToSave = "";
    /// <summary>Hears nothing before all of these are finished.</summary>
    public List<string> RequiredSection = [];
    /// <summary>Finished together with this one.</summary>
    public List<string> ComboFinishSection = [];
    /// <summary>To be played again when this one is finished, or has failed.</summary>
    public List<string> UncompleteSectionsOnFinish = [];
    public List<string> UncompleteSectionsOnFail = [];
    public TriggerData StartTrigger = new();
    /// <summary>Finishes it at once, whatever its step.</summary>
    public TriggerData FinishTrigger = new();
    /// <summary>Leads back to its first step.</summary>
    public TriggerData FailTrigger = new();
    public StepData[] Steps = [];
}

/// <summary>One thing that is said, shown or done, until the player has answered.</summary>
public sealed class StepData
{
    public string Name = "";
    /// <summary>Seconds after which it ends by itself; 0 for never.</summary>
    public float FinishTime;
    public TutorialDataModules DataModules = new();
    public TriggerData FinishTrigger = new();
    /// <summary>Leads back to the step before.</summary>
    public TriggerData BackTrigger = new();
}

/// <summary>Fires at any of its commands; at none if it has none.</summary>
public sealed class TriggerData
{
    public CommandData[] Commands = [];
}

/// <summary>An event whose entries pass all comparisons.</summary>
public sealed class CommandData
{
    public EventType Command;
    public ArgumentData[] Args = [];
}

public sealed class ArgumentData
{
    public string Value = "";
    /// <summary>Which entry of the event, from 0.</summary>
    public int Index;
    public ComparationMode Mode;
    /// <summary>Otherwise two texts are compared.</summary>
    public bool IsNumber;
}

public enum ComparationMode { Equal = 0, Greater = 1, Less = 2, GreaterOrEqual = 3, LessOrEqual = 4 }
