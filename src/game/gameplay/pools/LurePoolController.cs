using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>Lures by the number of their art.</summary>
public sealed class LurePoolController(GameLoop game) : PoolControllerBase<int, LureObject>(game)
{
    protected override string AddressOf(int artId) => LureObject.ModelOf(artId);
    protected override LureObject Make(int artId) => new(artId);
}
