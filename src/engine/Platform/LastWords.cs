using System.Runtime.InteropServices;

namespace Kestro.Engine;

/// <summary>Tells the player why the game ends, where there is no window to say it.</summary>
public static class LastWords
{
    public static void Say(string message)
    {
        Console.Error.WriteLine(message);
        if (OperatingSystem.IsWindows()) MessageBoxW(0, message, "Kestro", 0); // programs with a window have no console there
    }

    [DllImport("user32", CharSet = CharSet.Unicode)]
    static extern int MessageBoxW(nint owner, string text, string title, uint buttons);
}
