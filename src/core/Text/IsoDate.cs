using System.Globalization;

namespace Kestro.Core;

/// <summary>Dates as the catalogue and the server write them.</summary>
public static class IsoDate
{
    /// <summary>An ISO 8601 text in UTC; one without a time zone is in UTC already. An empty text is the earliest date there is.</summary>
    public static DateTime Parse(string text) => text.Length == 0 ? new DateTime(0, DateTimeKind.Utc)
        : DateTime.Parse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);
}
