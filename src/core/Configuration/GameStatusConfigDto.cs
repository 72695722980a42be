namespace Kestro.Core;

/// <summary>The document "GameStatusConfig": whether the game is open, and from which version on.</summary>
public sealed class GameStatusConfigDto
{
    public bool Maintenance;
    public GameVersion Version = new();

    /// <summary>Whether a version of the game is too old for its platform. Only phones are asked.</summary>
    public bool NeedUpdate(Platform platform, float currentVersion, out float serverVersion)
    {
        serverVersion = platform switch
        {
            Platform.IPhonePlayer => Version.Apple,
            Platform.Android => Version.Android,
            _ => 0,
        };
        return serverVersion != 0 && currentVersion < serverVersion;
    }
}

/// <summary>The version that each platform needs; 0 means any.</summary>
public sealed class GameVersion
{
    public float Android;
    public float Apple;
}
