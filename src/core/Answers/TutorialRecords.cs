namespace Kestro.Core;

/// <summary>A section of the tutorial that the player has finished.</summary>
public sealed class TutorialStateDto
{
    public string Section = "";
    public long CompletedAt;
}

/// <summary>The document "TutorialSystem_" and the tutorial's version: which sections and steps there are.</summary>
public sealed class TutorialSystemDto
{
    public List<TutorialSection> Sections = [];
}

public sealed class TutorialSection
{
    public string Name = "";
    public List<string> EnabledSteps = [];
}
