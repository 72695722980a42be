using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>An item that is used up by its effect.</summary>
public sealed class ConsumableContent : ItemContent
{
    public ConsumableType Type;
    public ConsumableUsage Usage;
    public int Tier;
    /// <summary>How strong the effect is.</summary>
    public int Value;
}
