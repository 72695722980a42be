using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Kestro.Ui;
using Raylib_cs;
using static Raylib_cs.Raylib;

namespace Kestro.Engine;

/// <summary>No window can be opened here. The message tells the player why.</summary>
public sealed class NoDisplayException(string message) : Exception(message);

/// <summary>The window on the desktop: where it stands, whether it fills the screen, and whether it shall close.</summary>
sealed class GameWindow
{
    readonly Store? memory;
    DesktopArea place;
    bool togglesFullScreen;

    /// <param name="memory">Keeps the place from one start to the next. Without one, the window has just the size it is given.</param>
    public GameWindow(string title, int width, int height, bool waitsForScreen, Store? memory)
    {
        this.memory = memory;
        SetTraceLogLevel(TraceLogLevel.Warning);
        SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | (waitsForScreen ? ConfigFlags.VSyncHint : 0) | (memory != null ? ConfigFlags.HiddenWindow : 0));
        // Without these the window library would crash.
        if (Desktop.Missing is { Length: > 0 } missing)
            throw new NoDisplayException($"The game lacks something to open its window. On Debian and Ubuntu this brings it: sudo apt-get install {string.Join(' ', missing)}");
        if (!Desktop.HasDisplay) throw new NoDisplayException("There is no display to open a window on. Start the game from a desktop, or with xvfb-run.");
        OpenOrEnd(width, height, title);
        ShowIcon();
        SetExitKey(KeyboardKey.Null);
        SetWindowMinSize(270, 480);
        if (memory == null) return;
        var last = new DesktopArea(memory.Get("X", 0), memory.Get("Y", 0), memory.Get("Width", 0), memory.Get("Height", 0));
        place = WindowPlace.Restored(last, [.. Enumerable.Range(0, GetMonitorCount()).Select(MonitorAt).DefaultIfEmpty(new(0, 0, width, height))]);
        SetWindowSize(place.Width, place.Height);
        SetWindowPosition(place.X, place.Y);
        ClearWindowState(ConfigFlags.HiddenWindow);
        if (memory.Get("FullScreen", 0) == 1) ToggleBorderlessWindowed();
    }

    /// <summary>A Mac takes the icon from the program.</summary>
    static void ShowIcon()
    {
        string file = Assets.PathOf("icon.png");
        if (OperatingSystem.IsMacOS() || !File.Exists(file)) return;
        var icon = LoadImageFromMemory(".png", File.ReadAllBytes(file));
        SetWindowIcon(icon);
        UnloadImage(icon);
    }

    /// <summary>Without a window raylib goes on, and crashes. It complains before that: the only moment to say what is missing and to end.</summary>
    static unsafe void OpenOrEnd(int width, int height, string title)
    {
        SetTraceLogCallback(&Hear);
        InitWindow(width, height, title);
        SetTraceLogCallback(null);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static unsafe void Hear(int level, sbyte* text, sbyte* values)
    {
        const int noOpenGl = 65542, tooOld = 65543, noFormat = 65545; // the window library's numbers
        string complaint = Logging.GetLogMessage((nint)text, (nint)values);
        Console.Error.WriteLine(complaint);
        if (!new[] { noOpenGl, tooOld, noFormat }.Any(number => complaint.Contains($"Error: {number} "))) return;
        LastWords.Say("The game needs a graphics driver with OpenGL 3.3.");
        Environment.Exit(1);
    }

    static DesktopArea MonitorAt(int index)
    {
        var corner = GetMonitorPosition(index);
        return new((int)corner.X, (int)corner.Y, GetMonitorWidth(index), GetMonitorHeight(index));
    }

    static bool IsFullScreen => IsWindowState(ConfigFlags.BorderlessWindowMode);

    /// <summary>A change comes with the next step.</summary>
    public bool FillsScreen { get => IsFullScreen ^ togglesFullScreen; set => togglesFullScreen = value != IsFullScreen; }

    /// <summary>The player has pressed the close button. The window library tells it once, in the poll after the press.</summary>
    public bool WantsToClose { get; private set; }

    public static bool IsMinimized => IsWindowMinimized() || IsWindowHidden();

    /// <summary>Asks the desktop what has happened since the last call.</summary>
    public void Poll()
    {
        PollInputEvents();
        Polled();
    }

    /// <summary>The window library has polled by itself.</summary>
    public void Polled() => WantsToClose |= WindowShouldClose();

    /// <summary>Between two frames, when nobody draws.</summary>
    public void Step(float seconds)
    {
        if (togglesFullScreen) ToggleBorderlessWindowed();
        togglesFullScreen = false;
        if (memory == null) return;
        Remember();
        memory.Step(seconds);
    }

    void Remember()
    {
        memory!.Set("FullScreen", IsFullScreen ? 1 : 0);
        if (IsFullScreen || IsMinimized || IsWindowMaximized()) return;
        var corner = GetWindowPosition();
        var now = new DesktopArea((int)corner.X, (int)corner.Y, GetScreenWidth(), GetScreenHeight());
        if (now == place) return;
        place = now;
        memory.Set("X", now.X);
        memory.Set("Y", now.Y);
        memory.Set("Width", now.Width);
        memory.Set("Height", now.Height);
    }

    public void Close()
    {
        memory?.Close(save: true);
        if (OperatingSystem.IsWindows()) NativeLibrary.TryLoad("xinput1_4.dll", out _); // or closing the window unloads it, and Wine 8 still has a thread in there
        CloseWindow();
    }
}
