using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>Things of several kinds that every match needs again: one pool for each kind, kept for the whole run.</summary>
public abstract class PoolControllerBase<TKey, TItem> where TKey : notnull where TItem : PoolableItem
{
    readonly GameLoop game;
    readonly SceneObject poolRoot;
    readonly Dictionary<TKey, PoolUtility> pools = [];

    protected PoolControllerBase(GameLoop game) => (this.game, poolRoot) = (game, game.Scenes.Lasting.Add(new SceneObject(GetType().Name)));

    protected abstract string AddressOf(TKey key);
    protected abstract TItem Make(TKey key);

    /// <summary>Reads the models of kinds that will be needed, one a frame, so that no cast waits for them.</summary>
    public async Task ConfigurePools(IEnumerable<TKey> poolReferences)
    {
        foreach (var key in poolReferences)
        {
            if (pools.ContainsKey(key)) continue;
            game.Art.Model(AddressOf(key));
            PoolOf(key);
            await Wait.Frame();
        }
    }

    public TItem GetFromPool(TKey poolRef) => PoolOf(poolRef).GetFromPool<TItem>();

    PoolUtility PoolOf(TKey key)
    {
        if (!pools.TryGetValue(key, out var pool)) pools[key] = pool = new(0, () => Make(key), poolRoot);
        return pool;
    }
}
