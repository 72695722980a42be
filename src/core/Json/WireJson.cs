using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Kestro.Core;

/// <summary>
/// The one JSON form of everything that leaves the process: requests, answers, stored documents.
/// A record's public fields travel under their exact names, in declared order; properties stay at home.
/// Enumerations are integers, maps are lists of {Key, Value}; a key that is absent keeps the constructor's value.
/// </summary>
public static class WireJson
{
    public static readonly JsonSerializerOptions Options = Make();

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, Options);

    /// <summary>Reads a record. Throws <see cref="JsonException"/> on anything that is not one.</summary>
    public static T Read<T>(string text) => JsonSerializer.Deserialize<T>(text, Options) ?? throw new JsonException($"No {typeof(T).Name} in this text.");

    static JsonSerializerOptions Make()
    {
        var options = new JsonSerializerOptions
        {
            IncludeFields = true,
            Encoder = new PlainEncoder(),
            TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepFieldsOnly } },
        };
        options.Converters.Add(new MapConverterFactory());
        options.MakeReadOnly();
        return options;
    }

    /// <summary>A property travels only if it is marked with <see cref="JsonIncludeAttribute"/>; so does a non-public field.</summary>
    static void KeepFieldsOnly(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object || type.Type.Namespace == "System.Collections.Generic") return;
        for (int i = type.Properties.Count - 1; i >= 0; i--)
            if (type.Properties[i].AttributeProvider is PropertyInfo property && !property.IsDefined(typeof(JsonIncludeAttribute), true))
                type.Properties.RemoveAt(i);
    }
}
