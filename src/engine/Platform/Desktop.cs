using System.ComponentModel;
using System.Diagnostics;
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;

namespace Kestro.Engine;

static class Desktop
{
    /// <summary>What the game takes from a Linux, by the package that brings it. One of its libraries is enough.</summary>
    static readonly (string Package, string[] Libraries)[] Needs = [("libgl1", ["libGLX.so.0", "libGL.so.1"]), ("libssl3", ["libssl.so.3", "libssl.so.1.1"])];

    /// <summary>Packages that a window needs and this computer lacks. The other systems bring all of it.</summary>
    public static string[] Missing =>
        OperatingSystem.IsLinux() ? [.. Needs.Where(need => !need.Libraries.Any(library => NativeLibrary.TryLoad(library, out _))).Select(need => need.Package)] : [];

    static nint server;

    /// <summary>Whether a window can be opened. Only a Linux may be without a display, and there the window library would crash.</summary>
    /// <remarks>
    /// An X server whose last visitor leaves may begin anew, and then it turns away whoever comes next: that would be the window.
    /// So who has asked stays connected until the program ends.
    /// </remarks>
    public static bool HasDisplay => !OperatingSystem.IsLinux() || server != 0 || (server = Connect()) != 0;

    static nint Connect()
    {
        _ = XInitThreads(); // has to come before all other calls; the window library makes it, too
        return XOpenDisplay(null);
    }

    /// <summary>The window system's own saver and the monitor's rest wait until it is taken back.</summary>
    public static void KeepLit(bool isKept)
    {
        XScreenSaverSuspend(server, isKept ? 1 : 0);
        _ = XFlush(server);
    }

    [DllImport("libX11.so.6")] static extern int XInitThreads();
    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(string? name);
    [DllImport("libX11.so.6")] static extern int XFlush(nint server);
    [DllImport("libXss.so.1")] static extern void XScreenSaverSuspend(nint server, int isSuspended);

    /// <summary>Hands an address to the program that the player has chosen for it.</summary>
    public static bool Open(Uri address)
    {
        try
        {
            Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose(); // none if the browser runs already
            return true;
        }
        catch (Exception error) when (error is Win32Exception or PlatformNotSupportedException)
        {
            return false;
        }
    }
}

/// <summary>Whether there is a network. The system takes its time to say so, so it is asked beside the game, and its last answer counts.</summary>
sealed class Network
{
    const long Fresh = 3000;

    long asked;
    volatile bool isThere = true;

    public Network() => Ask();

    public bool IsThere
    {
        get
        {
            if (Environment.TickCount64 - Interlocked.Read(ref asked) > Fresh) Ask();
            return isThere;
        }
    }

    void Ask()
    {
        Interlocked.Exchange(ref asked, Environment.TickCount64);
        ThreadPool.QueueUserWorkItem(static network => network.Look(), this, preferLocal: false);
    }

    void Look()
    {
        try
        {
            isThere = NetworkInterface.GetIsNetworkAvailable();
        }
        catch (Exception error) when (error is NetworkInformationException or IOException or UnauthorizedAccessException or PlatformNotSupportedException)
        {
            // The system won't say: the last answer stays. Out here a failure would end the game.
        }
    }
}
