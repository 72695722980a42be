using Kestro.Core;

namespace Kestro.Runtime.Shop;

/// <summary>The way to the store for all that leads there.</summary>
public interface IShop
{
    /// <summary>Takes the place of the screen that is open, by the <see cref="Home.HomeWay"/>: back leads to that screen again.</summary>
    /// <param name="tab"><see cref="StoreProductType.None"/>: the one that the store shows first</param>
    /// <param name="onReturn">when the player has come back from it</param>
    /// <param name="item">the id of what the player wants to see, such as "ID_HeadSkin_8": it is chosen already</param>
    void Open(StoreProductType tab, Action? onReturn = null, string item = "");
}
