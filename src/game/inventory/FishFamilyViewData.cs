using Kestro.Core;
using SkiaSharp;

namespace Kestro.Runtime.Inventory;

/// <summary>A fish family as the tackle box shows it.</summary>
/// <param name="DisplayName">in the player's language</param>
/// <param name="Power">how strongly the lure attracts it with its wave all round</param>
/// <param name="InCurrentSpot">it lives where the player fishes; away from a trip all do</param>
public sealed record FishFamilyViewData(FishFamilyType FishFamilyType, string DisplayName, int Power, SKImage? Icon, bool InCurrentSpot);
