using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kestro.Engine;

/// <summary>How the program deals with the memory that isn't .NET's own. Linux alone needs to be told.</summary>
static unsafe class Memory
{
    const int TrimThreshold = -1, MapThreshold = -3;

    /// <summary>
    /// A processor that draws asks for some megabytes in every frame. If they went back to the system each time, a quarter of the
    /// frame would be spent on getting them again.
    /// </summary>
    public static void KeepBetweenFrames()
    {
        var set = (delegate* unmanaged<int, int, int>)Find("mallopt");
        if (set == null) return;
        set(MapThreshold, 16 << 20);
        set(TrimThreshold, 64 << 20);
    }

    /// <summary>Hands back what a closed scene has left. It takes some hundredths of a second.</summary>
    public static void GiveBack()
    {
        SKGraphics.PurgeResourceCache();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, true, true);
        Trim();
    }

    /// <summary>The small part of it: some thousandths of a second, on any thread.</summary>
    public static void Trim()
    {
        var trim = (delegate* unmanaged<nuint, int>)Find("malloc_trim");
        if (trim != null) trim(0);
    }

    static nint Find(string function) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out nint system) && NativeLibrary.TryGetExport(system, function, out nint found) ? found : 0;
}
