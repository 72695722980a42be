using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kestro.Engine;

/// <summary>How the program deals with the memory that isn't .NET's own. Linux alone needs to be told.</summary>
static unsafe class Memory
{
    const int TrimThreshold = -1, MapThreshold = -3, Kept = 16 << 20;

    /// <summary>
    /// A processor that draws asks for some megabytes in every frame. If they went back to the system each time, a quarter of the
    /// frame would be spent on getting them again.
    /// </summary>
    public static void KeepBetweenFrames()
    {
        Set(MapThreshold, 16 << 20);
        Set(TrimThreshold, Kept);
    }

    static void Set(int what, int value)
    {
        var set = (delegate* unmanaged<int, int, int>)Find("mallopt");
        if (set != null) set(what, value);
    }

    /// <summary>Hands back what a closed scene has left. It takes some hundredths of a second.</summary>
    public static void GiveBack()
    {
        SKGraphics.PurgeResourceCache();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, true, true);
        Task.Run(() =>
        {
            GC.WaitForPendingFinalizers(); // only they free the pictures that nobody shows any more
            Trim();
        });
    }

    /// <summary>Hands back what has been freed, down to the smallest piece. May run on any thread.</summary>
    public static void Trim()
    {
        var trim = (delegate* unmanaged<nuint, int>)Find("malloc_trim");
        if (trim != null) trim(0);
    }

    static nint Find(string function) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out nint system) && NativeLibrary.TryGetExport(system, function, out nint found) ? found : 0;
}
