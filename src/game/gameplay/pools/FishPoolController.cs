using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>Fish by their family.</summary>
public sealed class FishPoolController(GameLoop game) : PoolControllerBase<FishFamilyType, FishBehaviour>(game)
{
    protected override string AddressOf(FishFamilyType family) => $"fish/models/{FishBody.ModelOf(family)}";
    protected override FishBehaviour Make(FishFamilyType family) => new(family);
}
