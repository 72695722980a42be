using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Kestro.Core;

/// <summary>
/// The one JSON form of everything that leaves the process: requests, answers, stored documents.
/// A record's public fields travel under their exact names, in declared order and those of its base first; properties stay at home.
/// Enumerations are integers, maps are lists of {Key, Value}. A field whose key is absent keeps the constructor's value,
/// and so does one that can't be null when the JSON says null.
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
            TypeInfoResolver = new RecordResolver { Modifiers = { KeepFieldsOnly, KeepNullsOut } },
        };
        options.Converters.Add(new MapConverterFactory());
        options.MakeReadOnly();
        return options;
    }

    // The serializer asks what follows only about types that RecordResolver leaves to it, such as those whose constructor wants their values.

    static void KeepFieldsOnly(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object || type.Type.Namespace == "System.Collections.Generic") return;
        for (int i = type.Properties.Count - 1; i >= 0; i--)
        {
            var member = (MemberInfo?)type.Properties[i].AttributeProvider;
            if (member is PropertyInfo) type.Properties.RemoveAt(i);
            else type.Properties[i].Order = Ancestors(member?.DeclaringType);
        }
    }

    static int Ancestors(Type? type) => type is null ? 0 : 1 + Ancestors(type.BaseType);

    static void KeepNullsOut(JsonTypeInfo type)
    {
        foreach (var field in type.Properties)
            if (!field.PropertyType.IsValueType && !field.IsSetNullable && field.Set is { } set)
                field.Set = (record, value) =>
                {
                    if (value is not null) set(record, value);
                };
    }
}
