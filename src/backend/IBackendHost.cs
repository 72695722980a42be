using Kestro.Core;

namespace Kestro.Backend;

/// <summary>The little that the road to the backend needs of the game around it.</summary>
public interface IBackendHost
{
    /// <summary>Starts work that belongs to the game and not to the screen that asked for it. What it throws is logged.</summary>
    void Run(Func<Task> work);

    /// <summary>Ends in the next frame.</summary>
    Task Frame();

    /// <summary>Ends after some seconds of real time, whatever the game's speed.</summary>
    Task Seconds(double seconds);

    /// <summary>The server's clock, UTC.</summary>
    DateTime Now { get; }

    DeviceInfo Device { get; }

    /// <summary>Whether the device has any network at all.</summary>
    bool HasNetwork { get; }

    /// <summary>
    /// The key to this device's account, kept between two runs, and behind it what a second copy says if that is another one; none before the first run.
    /// They are secrets: never log them.
    /// </summary>
    IReadOnlyList<string> AccountTokens { get; }

    /// <summary>From now on this is the device's account, and no other can come back; null for none.</summary>
    void KeepAccount(string? token);

    /// <summary>
    /// The key of the guest who played on this device before somebody signed in: signing out leads back to him. Null if there is none. It is a secret as well.
    /// </summary>
    string? GuestToken { get; set; }

    /// <summary>No key of this device is good. They are put aside, and the player knows of it when this ends.</summary>
    Task GiveUpAccount();

    /// <summary>What was claimed or paid for and hasn't come to its end, kept between two runs; empty if there is nothing. It is on the disk once it is set.</summary>
    string Receipts { get; set; }

    void Log(string line);

    void LogError(string line, Exception? failure = null);
}
