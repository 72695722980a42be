/*
 * Supplies PoolControllerBase with what is particular to fish: the model address that
 * ConfigurePools reads ahead, and the maker given to each family's pool.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>Fish by their family.</summary>
public sealed class FishPoolController(GameLoop game) : PoolControllerBase<FishFamilyType, FishBehaviour>(game)
{
    protected override string AddressOf(FishFamilyType family) => $"fish/models/{FishLooks.ModelOf(family)}";
    protected override FishBehaviour Make(FishFamilyType family) => new(family);
}
