using Kestro.Ui;

namespace Kestro.Runtime.Home;

/// <summary>Where the main menu can lead.</summary>
public enum MainMenuButton { Cast, WorldMap, Inventory, Store, BattlePass, Profile, DailyLogin, Journal, Inbox, Settings, Offer, Event, SeasonLeaderboard, Film }

/// <summary>
/// A way from the main menu to another subsystem's screen. Whoever has such a screen binds one (<c>.As&lt;IMainMenuDoor>()</c>); a button without a door
/// isn't shown. A screen is entered, and left again, by the <see cref="Home.HomeWay"/>.
/// </summary>
public interface IMainMenuDoor
{
    MainMenuButton Button { get; }

    /// <summary>False hides the button for now.</summary>
    bool IsOpen => true;

    /// <summary>Above 0: it shows a lock and this level. Whoever presses it is told more.</summary>
    int OpensAt => 0;

    /// <summary>What is new behind it: a count or a sign, empty for nothing.</summary>
    string Badge => "";

    /// <summary>Something behind it would make the player stronger at once.</summary>
    bool HasBetter => false;

    /// <summary>What the player has gained for it since he was last shown: it flies up from the button. 0 for nothing.</summary>
    int TakeGain() => 0;

    /// <summary>When what waits behind it ends or begins, for a countdown on the button.</summary>
    DateTime? Until => null;

    /// <summary>The words before that countdown; empty for none.</summary>
    Term UntilText => "";

    /// <summary>A popup stands over the menu. A screen takes its place, as soon as it has something to show.</summary>
    void Open(MainMenuViewController menu);
}
