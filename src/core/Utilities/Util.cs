using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;

namespace Kestro.Core;

/// <summary>
/// Texts from outside as values, and the log. What can't be read is logged and gives the default. The lines go to <see cref="Trace"/>, so that this project
/// needs no log of its own.
/// </summary>
public static class Util
{
    static readonly CultureInfo Plain = CultureInfo.InvariantCulture;

    public static T ConvertStringTo<T>(string? text, T defaultValue) => Read(text, defaultValue,
        value => (T)TypeDescriptor.GetConverter(typeof(T)).ConvertFromInvariantString(value)!, failure => DebugLogException(failure, "Error"));

    public static int ConvertStringToInt(string? text, int defaultValue) => Read(text, defaultValue, value => int.Parse(value, Plain), LogNumber);

    public static long ConvertStringToLong(string? text, long defaultValue) => Read(text, defaultValue, value => long.Parse(value, Plain), LogNumber);

    public static double ConvertStringToDouble(string? text, double defaultValue) => double.TryParse(text, Plain, out double value) ? value : defaultValue;

    /// <summary>The words true and false, in any letter case.</summary>
    public static bool ConvertStringToBool(string? text, bool defaultValue) => bool.TryParse(text, out bool value) ? value : defaultValue;

    /// <summary>The member with exactly this name, or with this number.</summary>
    public static T ParseEnum<T>(string text) where T : struct, Enum
    {
        if (Enum.TryParse(text, out T value)) return value;
        DebugLogError($"Util->>ParseEnum->>Exception:There is no such {typeof(T).Name}.,stringValue:{text}");
        return default;
    }

    // ---- a JSON object that was read as a map: what it lacks is the default

    public static string GetValueFromDictonary(IReadOnlyDictionary<string, object?> json, string key) => $"{json.GetValueOrDefault(key)}";

    public static object? GetObjectFromJson(IReadOnlyDictionary<string, object?> json, string key, object? defaultValue) =>
        json.TryGetValue(key, out object? value) ? value : defaultValue;

    public static float GetFloatFromJson(IReadOnlyDictionary<string, object?> json, string key, float defaultValue) =>
        Convert.ToSingle(GetObjectFromJson(json, key, defaultValue), Plain);

    public static int GetIntFromJson(IReadOnlyDictionary<string, object?> json, string key, int defaultValue) =>
        Convert.ToInt32(GetObjectFromJson(json, key, defaultValue), Plain);

    public static long GetLongFromJson(IReadOnlyDictionary<string, object?> json, string key, long defaultValue) => (long)GetObjectFromJson(json, key, defaultValue)!;

    public static string GetStringFromJson(IReadOnlyDictionary<string, object?> json, string key, string defaultValue) =>
        GetValueFromDictonary(json, key) is { Length: > 0 } text ? text : defaultValue;

    public static bool GetBoolFromJson(IReadOnlyDictionary<string, object?> json, string key, bool defaultValue) =>
        ConvertStringTo(GetValueFromDictonary(json, key), defaultValue);

    /// <summary>It is there and not empty.</summary>
    public static bool IsFileExist(string path) => new FileInfo(path) is { Exists: true, Length: > 0 };

    public static bool IsDirectoryExist(string path) => Directory.Exists(path);

    /// <summary>Milliseconds from 1970 to what the date's clock shows, whatever its time zone.</summary>
    public static long GetMilliSeconds(DateTime date) => (date.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerMillisecond;

    public static DateTime GetDateFromMillis(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);

    /// <summary>A date as internet messages write it, in milliseconds since 1970; 0 if it isn't one.</summary>
    public static long GetMillisFromServerTime(string text) =>
        Read(text, 0, value => GetMilliSeconds(DateTime.ParseExact(value, "r", Plain)), failure => DebugLogException(failure, text));

    /// <summary>Year, month, day, hour, minute, second and its ten-thousandths, in digits.</summary>
    public static string GetTimestamp(DateTime now) => now.ToString("yyyyMMddHHmmssffff", Plain);

    public static string GetTimeStampWithDate(DateTime now) => $"{now.Day}_{now.Hour}_{now.Minute}_{now.Second}";

    public static void DebugLog(string message) => Trace.TraceInformation(message);

    public static void DebugLogError(string message) => Trace.TraceError(message);

    public static void DebugLogException(Exception? failure, string message) => DebugLogError($"{message}>>{failure?.Message}");

    static void LogNumber(Exception failure) => DebugLogError($"QV_Util.ConvertStringToInt->>Exception: {failure.Message}");

    static T Read<T>(string? text, T defaultValue, Func<string, T> parse, Action<Exception> log)
    {
        if (string.IsNullOrEmpty(text)) return defaultValue;
        try
        {
            return parse(text);
        }
        catch (Exception failure)
        {
            log(failure);
            return defaultValue;
        }
    }
}
