using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kestro.Engine;

/// <summary>What the program holds of the computer's memory.</summary>
static class Memory
{
    /// <summary>Hands back what a closed scene has left. It takes some hundredths of a second.</summary>
    public static void GiveBack()
    {
        SKGraphics.PurgeResourceCache();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, true, true);
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out nint system) && NativeLibrary.TryGetExport(system, "malloc_trim", out nint trim)) Trim(trim);
    }

    static unsafe void Trim(nint trim) => ((delegate* unmanaged<nuint, int>)trim)(0);
}
