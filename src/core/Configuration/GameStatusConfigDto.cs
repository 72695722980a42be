using System.Globalization;

namespace Kestro.Core;

/// <summary>The document "GameStatusConfig": whether the game is open, and from which version on.</summary>
public sealed class GameStatusConfigDto
{
    public bool Maintenance;
    public GameVersion Version = new();

    /// <summary>Whether a version of the game is too old for its platform. Only phones are asked.</summary>
    public bool NeedUpdate(Platform platform, Version installed, out Version required)
    {
        required = GameVersion.Parse(platform switch
        {
            Platform.IPhonePlayer => Version.Apple,
            Platform.Android => Version.Android,
            _ => 0,
        });
        return installed < required;
    }
}

/// <summary>The version that each platform needs; 0 means any. Written as a number, and read part by part: 1.10 is newer than 1.9.</summary>
public sealed class GameVersion
{
    public decimal Android;
    public decimal Apple;

    /// <summary>A decimal keeps the zero at its end, which makes the difference between 1.1 and 1.10.</summary>
    internal static Version Parse(decimal number)
    {
        string text = number.ToString(CultureInfo.InvariantCulture);
        return Version.Parse(text.Contains('.') ? text : text + ".0");
    }
}
