namespace Kestro.Runtime.Services;

/// <summary>The parts of the world that come and go as a whole. Each has services of its own, which live as long as it is open.</summary>
public enum SceneName
{
    /// <summary>What lasts as long as the game.</summary>
    GlobalInstaller = 0,
    Boot = 1,
    /// <summary>One cast.</summary>
    UnderwaterScenario = 2,
    /// <summary>The angler on the shore.</summary>
    HomeScenario = 3,
}
