namespace Kestro.Runtime.App;

/// <summary>What a program does from its first frame on. The game's is <see cref="Boot"/>.</summary>
public interface IStart
{
    Task Run();
}

/// <summary>Something to do before the loading bar moves.</summary>
public interface IPreBootStep
{
    Task PreInitialization();
}

/// <summary>Something to do while the loading bar moves.</summary>
public interface IMainBootStep
{
    Task MainInitialization();
}

/// <summary>Something to do when everything is there.</summary>
public interface IPostBootStep
{
    Task PostInitialization();
}

/// <summary>An entry in one of the lists of <see cref="Boot"/>.</summary>
/// <param name="Step">the class that does it</param>
/// <param name="Identifier">the term that tells the player what is being done</param>
public sealed record BootStep(Type Step, string Identifier = "")
{
    /// <summary>Without it there is no game: a failure is shown and the step is tried again. Any other step troubles nobody: its failure is logged and the start goes on.</summary>
    public bool IsNeeded { get; init; }

    /// <summary>For a step that waits for somebody outside the game who may never answer: the real seconds after which the start goes on.</summary>
    public double Patience { get; init; } = double.PositiveInfinity;

    public string Name => Step.Name;
}
