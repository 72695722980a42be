using Kestro.Engine;

namespace Kestro.Runtime.Services;

/// <summary>A thing that is shown and hidden often, and goes back to its pool in between.</summary>
public abstract class PoolableItem(string? name = null) : SceneObject(name)
{
    PoolUtility? pool;

    public virtual void Setup(PoolUtility pool) => this.pool = pool;

    /// <summary>As good as new: called at every take.</summary>
    public abstract void Init();

    /// <summary>Back to the pool. Who overrides this cleans up first.</summary>
    public virtual void Dispatch() => pool?.ReturnToPool(this);
}

/// <summary>Keeps hidden things for the next take, so that nothing is made or freed during play. It grows when it is empty.</summary>
public sealed class PoolUtility
{
    readonly Func<PoolableItem> make;
    readonly SceneObject defaultParent;
    readonly Queue<PoolableItem> idle = [];

    public PoolUtility(int initSize, Func<PoolableItem> make, SceneObject defaultParent)
    {
        (this.make, this.defaultParent) = (make, defaultParent);
        for (int i = 0; i < initSize; i++)
        {
            var item = CreateNewItem();
            item.Active = false;
            idle.Enqueue(item);
        }
    }

    /// <summary>The thing that has been idle longest.</summary>
    public PoolableItem GetFromPool()
    {
        if (!idle.TryDequeue(out var item)) item = CreateNewItem();
        else if (item.Parent != defaultParent) defaultParent.Add(item, keepPlace: true);
        item.Init();
        item.Active = true;
        return item;
    }

    public T GetFromPool<T>() where T : PoolableItem => (T)GetFromPool();

    public void ReturnToPool(PoolableItem item)
    {
        if (defaultParent.HasEnded) return; // the game ends, and its things with it
        item.Active = false;
        if (item.Parent != defaultParent) defaultParent.Add(item, keepPlace: true);
        if (!idle.Contains(item)) idle.Enqueue(item);
    }

    PoolableItem CreateNewItem()
    {
        var item = defaultParent.Add(make());
        item.Setup(this);
        return item;
    }
}
