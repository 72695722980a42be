using System.ComponentModel;
using System.Diagnostics;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Runtime.InteropServices;

namespace Kestro.Engine;

static class Desktop
{
    /// <summary>Whether a window can be opened. Only a Linux without a desktop says no: where somebody else's screen is meant, it isn't tried.</summary>
    public static bool HasDisplay
    {
        get
        {
            if (!OperatingSystem.IsLinux() || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"))) return true;
            if (Environment.GetEnvironmentVariable("DISPLAY") is not { Length: > 0 } display) return false;
            if (!display.StartsWith(':')) return true;
            string place = "/tmp/.X11-unix/X" + display[1..].Split('.')[0];
            return Answers(place) || Answers('\0' + place);
        }
    }

    /// <summary>What the game takes from a Linux, by the package that brings it. One of its libraries is enough.</summary>
    static readonly (string Package, string[] Libraries)[] Needs = [("libgl1", ["libGLX.so.0", "libGL.so.1"]), ("libssl3", ["libssl.so.3", "libssl.so.1.1"])];

    /// <summary>Packages that a window needs and this computer lacks. The other systems bring all of it.</summary>
    public static string[] Missing =>
        OperatingSystem.IsLinux() ? [.. Needs.Where(need => !need.Libraries.Any(library => NativeLibrary.TryLoad(library, out _))).Select(need => need.Package)] : [];

    static bool Answers(string socketPath)
    {
        using var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        try
        {
            socket.Connect(new UnixDomainSocketEndPoint(socketPath));
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }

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
