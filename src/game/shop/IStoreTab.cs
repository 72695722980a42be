using Kestro.Core;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>What one of the store's tabs shows. The store asks for it when the player comes to the tab, and lets go of it when he leaves.</summary>
public interface IStoreTab
{
    /// <summary>How many new things there are in it; 0 hides the badge.</summary>
    int News { get; }

    /// <summary>Reads what it sells. The store is covered until it ends; what it throws on a failed request is told to the player.</summary>
    /// <param name="wanted">a part of the tab, such as hats; <see cref="StoreProductType.None"/> for the first</param>
    /// <param name="item">the id of what shall be chosen, if it is there</param>
    Task Load(StoreProductType wanted, string item = "");

    /// <summary>A new view, after <see cref="Load"/>. From now on the tab keeps it up to date by itself.</summary>
    View MakeView();

    /// <summary>The view is gone.</summary>
    void Leave();
}
