using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>Something a player can own.</summary>
public abstract class ItemContent : Content
{
    /// <summary>The last part of its content id, and the term key of its name.</summary>
    public string Id = "";
    /// <summary>Number of its pictures.</summary>
    public int ArtId;
    public string Name = "";
    public Rarity Rarity;

    /// <summary>The player's level from which it is of use.</summary>
    public virtual int UsableFrom => 0;
}
