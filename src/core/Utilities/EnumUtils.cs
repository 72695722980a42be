using System.ComponentModel;
using System.Reflection;

namespace Kestro.Core;

/// <summary>The members of an enumeration, and the words that a <see cref="DescriptionAttribute"/> gives them.</summary>
public static class EnumUtils
{
    public static IEnumerable<T> GetValues<T>() where T : struct, Enum => Enum.GetValues<T>();

    /// <summary>"None" for a member without one, and for a value without a member.</summary>
    public static string GetDescription(Enum value) =>
        value.GetType().GetField(value.ToString())?.GetCustomAttribute<DescriptionAttribute>()?.Description ?? "None";

    /// <summary>The first member with these words.</summary>
    public static T FromDescription<T>(string description) where T : struct, Enum =>
        Array.Find(typeof(T).GetFields(BindingFlags.Public | BindingFlags.Static), member => member.GetCustomAttribute<DescriptionAttribute>()?.Description == description)
            ?.GetValue(null) is T found ? found : default;
}
