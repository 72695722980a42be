/*
 * Turns a Dictionary into its wire form and back once WireJson has added it to its options. The
 * factory closes MapConverter over a dictionary's key and value types, and that converter hands
 * each entry to the serializer as a KeyValuePair under the same options. Key and Value are
 * properties, so they survive only because WireJson's KeepFieldsOnly skips types of
 * System.Collections.Generic.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Kestro.Core;

/// <summary>Writes a dictionary as a list of {Key, Value}, in the dictionary's order. Of two entries with one key the later one is read.</summary>
sealed class MapConverterFactory : JsonConverterFactory
{
    /// <summary>
    /// Matches Dictionary itself only; a subclass or an interface such as IDictionary isn't handled
    /// here.
    /// </summary>
    public override bool CanConvert(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(MapConverter<,>).MakeGenericType(type.GetGenericArguments()))!;

    sealed class MapConverter<TKey, TValue> : JsonConverter<Dictionary<TKey, TValue>> where TKey : notnull
    {
        JsonTypeInfo<KeyValuePair<TKey, TValue>>? _entry;

        public override Dictionary<TKey, TValue> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType != JsonTokenType.StartArray) throw new JsonException("A map is a list of {Key, Value}.");
            var map = new Dictionary<TKey, TValue>();
            // Deserialize leaves the reader on an entry's last token, so each Read steps to the
            // next entry or to the closing bracket, where a converter has to stop.
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            {
                var (key, value) = JsonSerializer.Deserialize(ref reader, Entry(options));
                // Only a reference-type key can be null here; a missing number key arrives as 0.
                map[key ?? throw new JsonException("An entry of a map has no key.")] = value;
            }
            return map;
        }

        public override void Write(Utf8JsonWriter writer, Dictionary<TKey, TValue> map, JsonSerializerOptions options)
        {
            writer.WriteStartArray();
            foreach (var entry in map) JsonSerializer.Serialize(writer, entry, Entry(options));
            writer.WriteEndArray();
        }

        // Asked for late: a value can hold a map of its own kind.
        JsonTypeInfo<KeyValuePair<TKey, TValue>> Entry(JsonSerializerOptions options) =>
            _entry ??= (JsonTypeInfo<KeyValuePair<TKey, TValue>>)options.GetTypeInfo(typeof(KeyValuePair<TKey, TValue>));
    }
}
