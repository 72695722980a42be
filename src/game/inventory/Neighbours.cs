namespace Kestro.Runtime.Inventory;

// What the tackle box leads to. A button is there as soon as somebody is behind it.

/// <summary>Makes a piece of gear stronger.</summary>
public interface IGearUpgrade
{
    /// <param name="onReturn">when the player leaves it again: with the piece as it is by then</param>
    void OpenView(GearViewData gear, Action<GearViewData> onReturn);

    /// <summary>Without a return: the player has left for somewhere else.</summary>
    void CloseView();
}

/// <summary>The bag as it opens over the cast screen.</summary>
public interface ICastBag
{
    /// <returns>ends when it is closed; the server knows by then what the player has packed. False: he has been to the store, and wants home from there</returns>
    Task<bool> OpenView(int slot);
}
