namespace Kestro.Engine;

/// <summary>A rectangle of the desktop, in pixels.</summary>
public readonly record struct DesktopArea(int X, int Y, int Width, int Height)
{
    public int Right => X + Width;
    public int Bottom => Y + Height;

    internal DesktopArea Common(DesktopArea other)
    {
        int x = Math.Max(X, other.X), y = Math.Max(Y, other.Y);
        return new(x, y, Math.Max(0, Math.Min(Right, other.Right) - x), Math.Max(0, Math.Min(Bottom, other.Bottom) - y));
    }
}

/// <summary>Finds a place for the window on the monitors that are there now.</summary>
public static class WindowPlace
{
    const int TitleBar = 40, Grip = 120;
    const double Share = 0.86; // leaves room for the window's frame and the desktop's bars

    /// <summary>As large as the monitor allows, in its middle: wide on a wide one, so that the places show all they have, and upright on one that stands.</summary>
    public static DesktopArea Fitting(DesktopArea monitor)
    {
        double height = Math.Min(monitor.Height * Share, monitor.Width * Share * 16 / 9);
        int wide = (int)(monitor.Width > monitor.Height ? Math.Min(monitor.Width * Share, height * 16 / 9) : height * 9 / 16), tall = (int)height;
        return new(monitor.X + (monitor.Width - wide) / 2, monitor.Y + (monitor.Height - tall) / 2, wide, tall);
    }

    /// <summary>Where the window was, if its title bar can still be seen and gripped; a monitor may have been unplugged.</summary>
    /// <param name="monitors">the main one first</param>
    public static DesktopArea Restored(DesktopArea last, IReadOnlyList<DesktopArea> monitors)
    {
        if (last is { Width: >= Grip, Height: >= Grip })
            foreach (var monitor in monitors)
                if ((last with { Height = TitleBar }).Common(monitor) is { Width: >= Grip, Height: TitleBar })
                    return last with { Width = Math.Min(last.Width, monitor.Width), Height = Math.Min(last.Height, monitor.Height) };
        return Fitting(monitors[0]);
    }
}
