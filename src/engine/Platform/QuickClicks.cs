using System.Runtime.InteropServices;

namespace Kestro.Engine;

/// <summary>Tells which presses the window library has missed. Its own reports and the server's may arrive one poll apart.</summary>
sealed class MissedPress
{
    long poll, seenDown = -1, pressed; // numbers of polls
    bool isOver;

    /// <summary>The server tells of a press, or of its end.</summary>
    public void Hear(bool press)
    {
        if (press) pressed = poll + 1;
        isOver = !press;
    }

    /// <summary>Once for each poll, after all that was heard.</summary>
    /// <param name="down">what the window library says</param>
    /// <returns>whether there was a short press that it hasn't told of, and won't</returns>
    public bool Step(bool down)
    {
        poll++;
        if (down) seenDown = poll;
        if (pressed == 0 || pressed == poll && !down) return false;
        bool isMissed = seenDown < pressed - 1 && isOver; // one that goes on without being seen is meant for another window
        pressed = 0;
        return isMissed;
    }
}

/// <summary>
/// Clicks so short that the window library has seen the button up before and up after them: touchpads, pointing aids and remote desktops
/// make such, and on Windows every tap on a touch screen is one. An X server tells everybody who asks about each press, Windows tells it the thread
/// of the window. On a Mac they are lost.
/// </summary>
sealed unsafe class QuickClicks
{
    const int LeftButton = 1, AllPointers = 1, Press = 15, Release = 16, GenericEvent = 35;

    [StructLayout(LayoutKind.Sequential)]
    struct EventMask { public int Device, Length; public byte* Bits; }

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    struct Event
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(32)] public int Extension;
        [FieldOffset(36)] public int Kind;
        [FieldOffset(48)] public RawPress* Data;
    }

    [StructLayout(LayoutKind.Explicit)]
    struct RawPress
    {
        [FieldOffset(56)] public int Button;
    }

    readonly nint server;
    readonly int extension;
    readonly MissedPress missed = new();

    /// <summary>To be made on the thread that polls.</summary>
    public QuickClicks()
    {
        if (OperatingSystem.IsWindows())
        {
            listener = missed;
            hook = SetWindowsHookExW(MouseHook, &Hear, 0, GetCurrentThreadId());
        }
        if (!OperatingSystem.IsLinux() || nint.Size != 8) return;
        try
        {
            nint opened = XOpenDisplay(null);
            if (opened == 0) return;
            int major = 2, minor = 2;
            if (XQueryExtension(opened, "XInputExtension", out extension, out _, out _) == 0 || XIQueryVersion(opened, ref major, ref minor) != 0)
            {
                XCloseDisplay(opened);
                return;
            }
            byte* bits = stackalloc byte[4];
            foreach (int kind in (ReadOnlySpan<int>)[Press, Release]) bits[kind >> 3] |= (byte)(1 << (kind & 7));
            var mask = new EventMask { Device = AllPointers, Length = 4, Bits = bits };
            XISelectEvents(opened, XDefaultRootWindow(opened), &mask, 1);
            XFlush(opened);
            server = opened;
        }
        catch (Exception missing) when (missing is DllNotFoundException or EntryPointNotFoundException)
        {
            // Without these libraries the window library's word has to do.
        }
    }

    /// <summary>To be called once after each poll.</summary>
    /// <param name="down">what the window library says</param>
    public bool Find(bool down)
    {
        if (server == 0 && hook == 0) return false;
        while (server != 0 && XPending(server) > 0)
        {
            Event next;
            XNextEvent(server, &next);
            if (next.Type != GenericEvent || next.Extension != extension || XGetEventData(server, &next) == 0) continue;
            if (next.Data->Button == LeftButton) missed.Hear(next.Kind == Press);
            XFreeEventData(server, &next);
        }
        return missed.Step(down);
    }

    public void Close()
    {
        if (server != 0) XCloseDisplay(server);
        if (hook != 0) UnhookWindowsHookEx(hook);
    }

    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(string? name);
    [DllImport("libX11.so.6")] static extern int XCloseDisplay(nint server);
    [DllImport("libX11.so.6")] static extern nint XDefaultRootWindow(nint server);
    [DllImport("libX11.so.6")] static extern int XQueryExtension(nint server, string name, out int code, out int firstEvent, out int firstError);
    [DllImport("libX11.so.6")] static extern int XFlush(nint server);
    [DllImport("libX11.so.6")] static extern int XPending(nint server);
    [DllImport("libX11.so.6")] static extern int XNextEvent(nint server, Event* next);
    [DllImport("libX11.so.6")] static extern int XGetEventData(nint server, Event* cookie);
    [DllImport("libX11.so.6")] static extern void XFreeEventData(nint server, Event* cookie);
    [DllImport("libXi.so.6")] static extern int XIQueryVersion(nint server, ref int major, ref int minor);
    [DllImport("libXi.so.6")] static extern int XISelectEvents(nint server, nint window, EventMask* masks, int count);

    // ---- Windows

    const int MouseHook = 7, IsTaken = 0;
    const nint LeftDown = 0x201, LeftUp = 0x202;

    static MissedPress? listener; // a hook can't carry an object
    readonly nint hook;

    /// <summary>Called in the middle of a poll, for each message of the mouse that it takes.</summary>
    [UnmanagedCallersOnly]
    static nint Hear(int code, nint message, nint details)
    {
        if (code == IsTaken && message is LeftDown or LeftUp) listener!.Hear(message == LeftDown);
        return CallNextHookEx(0, code, message, details);
    }

    [DllImport("user32")] static extern nint SetWindowsHookExW(int kind, delegate* unmanaged<int, nint, nint, nint> function, nint module, uint thread);
    [DllImport("user32")] static extern nint CallNextHookEx(nint hook, int code, nint message, nint details);
    [DllImport("user32")] static extern int UnhookWindowsHookEx(nint hook);
    [DllImport("kernel32")] static extern uint GetCurrentThreadId();
}
