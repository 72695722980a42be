using System.Runtime.InteropServices;

namespace Kestro.Engine;

/// <summary>
/// Keeps the display from going dark while nobody touches anything. Every system has a way of its own, and ends it by itself if the game crashes.
/// Where a library is missing, the display sleeps as ever.
/// </summary>
sealed unsafe class WakefulDisplay
{
    const string Reason = "Kestro", Saver = "org.freedesktop.ScreenSaver";

    readonly DesktopRequest desktop = new();
    uint assertion;

    public bool IsKept
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            try
            {
                if (OperatingSystem.IsWindows()) _ = SetThreadExecutionState(value ? Continuous | NeedsSystem | NeedsDisplay : Continuous);
                else if (OperatingSystem.IsMacOS()) Assert(value);
                else if (OperatingSystem.IsLinux())
                {
                    desktop.Send(value);
                    if (Desktop.HasDisplay) Desktop.KeepLit(value);
                }
            }
            catch (Exception missing) when (missing is DllNotFoundException or EntryPointNotFoundException)
            {
                // Nobody can be asked.
            }
        }
    }

    // ---- Windows: for as long as the thread lives that asks

    const uint Continuous = 0x80000000, NeedsSystem = 1, NeedsDisplay = 2;

    [DllImport("kernel32")] static extern uint SetThreadExecutionState(uint flags);

    // ---- macOS

    const uint Utf8 = 0x08000100, On = 255;
    const string PowerManagement = "/System/Library/Frameworks/IOKit.framework/IOKit", Foundation = "/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation";

    void Assert(bool isKept)
    {
        if (!isKept)
        {
            if (assertion != 0) _ = IOPMAssertionRelease(assertion);
            assertion = 0;
            return;
        }
        nint type = CFStringCreateWithCString(0, "PreventUserIdleDisplaySleep", Utf8), name = CFStringCreateWithCString(0, Reason, Utf8);
        if (IOPMAssertionCreateWithName(type, On, name, out assertion) != 0) assertion = 0;
        CFRelease(type);
        CFRelease(name);
    }

    [DllImport(PowerManagement)] static extern int IOPMAssertionCreateWithName(nint type, uint level, nint name, out uint id);
    [DllImport(PowerManagement)] static extern int IOPMAssertionRelease(uint id);
    [DllImport(Foundation)] static extern nint CFStringCreateWithCString(nint allocator, string text, uint encoding);
    [DllImport(Foundation)] static extern void CFRelease(nint thing);

    // ---- Linux: desktops have an idle clock of their own, and listen on the user's bus

    /// <summary>The wish holds as long as the connection that has brought it. A bus may take its time, so it is spoken to beside the game, one thing after another.</summary>
    sealed class DesktopRequest
    {
        const int SessionBus = 0, LargestIterator = 256;

        Task errands = Task.CompletedTask;
        nint bus;

        /// <summary>Where there is none, the library would start one.</summary>
        static bool IsThere => Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") is { Length: > 0 }
            || File.Exists(Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/run/user/none", "bus"));

        public void Send(bool isKept)
        {
            if (!IsThere) return;
            errands = errands.ContinueWith(_ =>
            {
                try
                {
                    if (isKept) Ask();
                    else TakeBack();
                }
                catch (Exception missing) when (missing is DllNotFoundException or EntryPointNotFoundException)
                {
                    // Desktops bring the library; a bare window system has none, and no idle clock either.
                }
            }, TaskScheduler.Default);
        }

        void Ask()
        {
            bus = dbus_bus_get_private(SessionBus, 0);
            if (bus == 0) return;
            dbus_connection_set_exit_on_disconnect(bus, 0); // or the game would end with the bus
            nint wish = dbus_message_new_method_call(Saver, "/org/freedesktop/ScreenSaver", Saver, "Inhibit");
            byte* words = stackalloc byte[LargestIterator];
            dbus_message_iter_init_append(wish, words);
            foreach (string word in (ReadOnlySpan<string>)[Reason, "Fishing"])
            {
                nint text = Marshal.StringToCoTaskMemUTF8(word);
                _ = dbus_message_iter_append_basic(words, 's', &text);
                Marshal.FreeCoTaskMem(text);
            }
            _ = dbus_connection_send(bus, wish, 0);
            dbus_connection_flush(bus);
            dbus_message_unref(wish);
        }

        void TakeBack()
        {
            if (bus == 0) return;
            dbus_connection_close(bus);
            dbus_connection_unref(bus);
            bus = 0;
        }

        const string Library = "libdbus-1.so.3";

        [DllImport(Library)] static extern nint dbus_bus_get_private(int bus, nint error);
        [DllImport(Library)] static extern void dbus_connection_set_exit_on_disconnect(nint bus, uint exits);
        [DllImport(Library)] static extern nint dbus_message_new_method_call(string receiver, string path, string group, string method);
        [DllImport(Library)] static extern void dbus_message_iter_init_append(nint message, byte* iterator);
        [DllImport(Library)] static extern uint dbus_message_iter_append_basic(byte* iterator, int type, nint* value);
        [DllImport(Library)] static extern uint dbus_connection_send(nint bus, nint message, nint serial);
        [DllImport(Library)] static extern void dbus_connection_flush(nint bus);
        [DllImport(Library)] static extern void dbus_message_unref(nint message);
        [DllImport(Library)] static extern void dbus_connection_close(nint bus);
        [DllImport(Library)] static extern void dbus_connection_unref(nint bus);
    }
}
