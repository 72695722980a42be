namespace Kestro.Core;

/// <summary>The document "GameStatusConfig": whether the game is open, and from which version on.</summary>
public sealed class GameStatusConfigDto
{
    public bool Maintenance;
    public GameVersion Version = new();
}

/// <summary>The version that each platform needs; 0 means any.</summary>
public sealed class GameVersion
{
    public float Android;
    public float Apple;
}
