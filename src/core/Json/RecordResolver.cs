/*
 * Builds the serializer's metadata for this program's record classes and leaves other types to the
 * base resolver. GetTypeInfo collects the fields through Fields and has Describe give each one a
 * getter and, unless it is readonly, a setter. Metadata built here doesn't pass through the
 * modifiers set in WireJson, so Describe keeps nulls out itself.
 */
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Kestro.Core;

/// <summary>
/// Reads and writes the fields of our records by plain reflection. The serializer's own way compiles two small methods for each field:
/// at every start that is fifteen hundred, most of them used once.
/// </summary>
sealed class RecordResolver : DefaultJsonTypeInfoResolver
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public override JsonTypeInfo GetTypeInfo(Type type, JsonSerializerOptions options)
    {
        // A class without a public parameterless constructor goes to the base, which can pass
        // values to a constructor.
        if (!type.IsClass || type.Namespace?.StartsWith("Kestro") != true || type.GetConstructor([]) == null) return base.GetTypeInfo(type, options);
        var record = JsonTypeInfo.CreateJsonTypeInfo(type, options);
        if (record.Kind != JsonTypeInfoKind.Object) return base.GetTypeInfo(type, options);
        record.PreferredPropertyObjectCreationHandling = type.GetCustomAttribute<JsonObjectCreationHandlingAttribute>()?.Handling;
        // Running the constructor sets the field initialisers, which is how an absent key keeps
        // its default.
        record.CreateObject = () => Activator.CreateInstance(type)!;
        var nullability = new NullabilityInfoContext();
        foreach (var field in Fields(type)) record.Properties.Add(Describe(record, field, nullability));
        return record;
    }

    /// <summary>
    /// Recursion puts the base's fields first: InboxMessage starts with Id from InboxMessageBase.
    /// DeclaredOnly keeps inherited fields from being listed twice.
    /// </summary>
    static IEnumerable<FieldInfo> Fields(Type type) => type == typeof(object) ? [] : Fields(type.BaseType!)
        .Concat(type.GetFields(Declared).Where(field => (field.IsPublic || field.IsDefined(typeof(JsonIncludeAttribute))) && !field.IsDefined(typeof(JsonIgnoreAttribute))));

    static JsonPropertyInfo Describe(JsonTypeInfo record, FieldInfo field, NullabilityInfoContext nullability)
    {
        bool isNumber = field.FieldType.IsEnum; // as its own type it would cost forty compiled methods
        var info = record.CreateJsonPropertyInfo(isNumber ? typeof(int) : field.FieldType, field.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? field.Name);
        bool takesNull = field.FieldType.IsValueType || nullability.Create(field).WriteState != NullabilityState.NotNull;
        // Unboxing to int works only for an enum whose underlying type is int; another would throw
        // here.
        info.Get = isNumber ? it => (int)field.GetValue(it)! : field.GetValue;
        if (field.IsInitOnly) return info;
        // Enum.ToObject accepts undefined numbers too. For a field declared non-nullable, a null
        // is dropped and the constructor's value stays.
        info.Set = isNumber ? (it, value) => field.SetValue(it, Enum.ToObject(field.FieldType, value!)) : takesNull ? field.SetValue : (it, value) =>
        {
            if (value is not null) field.SetValue(it, value);
        };
        return info;
    }
}
