namespace Kestro.Runtime.Home;

/// <summary>What may greet the player in the main menu, in this order.</summary>
public enum LaunchPopup
{
    LevelUp, OpenedBox, UnseenRewards, LastWeekRewards, LastSeasonRewards, StarterPack, Promotions, Name, EventResults, SeasonResults, SeasonStart, EventStart,
}

/// <summary>A greeting that another subsystem brings: bind it <c>.As&lt;ILaunchPopup>()</c>. It is asked whenever the menu opens.</summary>
public interface ILaunchPopup
{
    LaunchPopup Turn { get; }

    /// <summary>Something has come up in the menu that the player should see now, not only when he comes back.</summary>
    bool HasNews => false;

    /// <summary>Ends at once if there is nothing to show, else when the player has closed it.</summary>
    Task Show(MainMenuViewController menu);
}
