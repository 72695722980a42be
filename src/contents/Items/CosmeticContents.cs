using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>Something the avatar wears or is.</summary>
public abstract class CosmeticContent : ItemContent
{
    public CosmeticType CosmeticType;
}

/// <summary>An outfit or something for the head.</summary>
public sealed class CostumeSkinContent : CosmeticContent;

public sealed class BodyTypeContent : CosmeticContent;

public sealed class RaceSkinContent : CosmeticContent;
