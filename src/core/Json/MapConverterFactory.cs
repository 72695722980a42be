using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestro.Core;

/// <summary>Writes a dictionary as a list of {Key, Value}, in the dictionary's order.</summary>
sealed class MapConverterFactory : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(MapConverter<,>).MakeGenericType(type.GetGenericArguments()))!;

    sealed class MapConverter<TKey, TValue> : JsonConverter<Dictionary<TKey, TValue>> where TKey : notnull
    {
        public override Dictionary<TKey, TValue> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var map = new Dictionary<TKey, TValue>();
            foreach (var (key, value) in JsonSerializer.Deserialize<List<KeyValuePair<TKey, TValue>>>(ref reader, options) ?? [])
                map[key] = value;
            return map;
        }

        public override void Write(Utf8JsonWriter writer, Dictionary<TKey, TValue> map, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, map.ToList(), options);
    }
}
