using Kestro.Core;

namespace Kestro.Runtime.Shop;

/// <summary>The way to the shop for screens that lead there. While there is none, nothing is bound and those ways aren't offered.</summary>
public interface IShop
{
    /// <param name="onReturn">when the player leaves it again</param>
    void Open(StoreProductType tab, Action onReturn);
}
