using System.Runtime.InteropServices;

namespace Kestro.Engine;

/// <summary>Skia leaves its own rules for repeating and shrinking textures on the card's units, where they overrule those of raylib's textures.</summary>
sealed unsafe class TextureUnits
{
    const uint Count = 8;

    readonly delegate* unmanaged<uint, uint, void> bindSampler = (delegate* unmanaged<uint, uint, void>)Find("glBindSampler");

    /// <summary>From here on each texture decides for itself again.</summary>
    public void Free()
    {
        if (bindSampler == null) return;
        for (uint unit = 0; unit < Count; unit++) bindSampler(unit, 0);
    }

    /// <summary>Raylib doesn't pass this function on, so the driver is asked as each system wants it.</summary>
    static nint Find(string function)
    {
        var (library, search) = OperatingSystem.IsWindows() ? ("opengl32.dll", "wglGetProcAddress")
            : OperatingSystem.IsMacOS() ? ("/System/Library/Frameworks/OpenGL.framework/OpenGL", null) : ("libGL.so.1", "glXGetProcAddressARB");
        if (!NativeLibrary.TryLoad(library, out nint driver)) return 0;
        if (search == null) return NativeLibrary.TryGetExport(driver, function, out nint found) ? found : 0;
        if (!NativeLibrary.TryGetExport(driver, search, out nint ask)) return 0;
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
