using System.Runtime.InteropServices;

namespace Kestro.Engine;

/// <summary>What the graphics driver can do beyond what raylib passes on.</summary>
static unsafe class Driver
{
    const uint Renderer = 0x1F01;

    /// <summary>Whether there is no graphics card, so that the processor draws everything.</summary>
    public static bool IsProcessor
    {
        get
        {
            var describe = (delegate* unmanaged<uint, nint>)Find("glGetString");
            string name = describe == null ? "" : Marshal.PtrToStringUTF8(describe(Renderer)) ?? "";
            return name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("swrast");
        }
    }

    /// <summary>
    /// Without a graphics card Mesa works out the corners on the thread that draws. From the next window on it has one of its own for them,
    /// and the interface is painted meanwhile.
    /// </summary>
    public static void WorkBeside()
    {
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/dri")) setenv("mesa_glthread", "true", 0);
    }

    [DllImport("libc")]
    static extern int setenv(string name, string value, int overwrite); // .NET's own variables don't reach the driver

    /// <summary>Each system wants to be asked in its own way. 0: it isn't there.</summary>
    public static nint Find(string function)
    {
        var (library, search) = OperatingSystem.IsWindows() ? ("opengl32.dll", "wglGetProcAddress")
            : OperatingSystem.IsMacOS() ? ("/System/Library/Frameworks/OpenGL.framework/OpenGL", null)
            : (NativeLibrary.TryLoad("libGLX.so.0", out _) ? "libGLX.so.0" : "libGL.so.1", "glXGetProcAddressARB");
        if (!NativeLibrary.TryLoad(library, out nint driver)) return 0;
        if (NativeLibrary.TryGetExport(driver, function, out nint found)) return found; // Windows tells of the oldest functions in no other way
        if (search == null || !NativeLibrary.TryGetExport(driver, search, out nint ask)) return 0;
        nint name = Marshal.StringToHGlobalAnsi(function);
        try
        {
            return ((delegate* unmanaged<nint, nint>)ask)(name);
        }
        finally
        {
            Marshal.FreeHGlobal(name);
        }
    }
}
