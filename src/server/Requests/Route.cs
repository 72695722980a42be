using System.Reflection;
using System.Text.Json;
using Kestro.Core;

namespace Kestro.Server.Requests;

/// <summary>One route: a method, found once, that is called with the members of a request by the names of its parameters.</summary>
sealed class Route
{
    /// <summary>More entries than a player can own of anything, or see at once.</summary>
    const int LongestList = 1000;

    readonly ConstructorInfo constructor;
    readonly MethodInfo method;
    readonly Parameter[] parameters;
    readonly Type? result;

    /// <param name="constructor">Makes the object for one request.</param>
    /// <param name="method">What to call on it.</param>
    /// <param name="declaration">The method that says what the route is like: the same, or the contract's.</param>
    public Route(ConstructorInfo constructor, MethodInfo method, MethodInfo declaration)
    {
        (this.constructor, this.method) = (constructor, method);
        var nullability = new NullabilityInfoContext();
        parameters =
        [
            .. declaration.GetParameters().Select(p =>
                new Parameter(p.Name!, p.ParameterType, nullability.Create(p).WriteState == NullabilityState.Nullable)),
        ];
        Type answer = declaration.ReturnType;
        result = answer == typeof(void) || answer == typeof(Task) ? null
            : answer.IsGenericType && answer.GetGenericTypeDefinition() == typeof(Task<>) ? answer.GetGenericArguments()[0]
            : answer;
        HasEnvelope = result is { IsGenericType: true } && result.GetGenericTypeDefinition() == typeof(BackendResponse<>);
        IsOpen = declaration.IsDefined(typeof(WithoutTokenAttribute));
        IsForDevelopers = declaration.IsDefined(typeof(DevelopersOnlyAttribute)) || declaration.DeclaringType!.IsDefined(typeof(DevelopersOnlyAttribute));
    }

    /// <summary>Whether refusals travel in the answer's envelope.</summary>
    public bool HasEnvelope { get; }

    /// <summary>Then the same request can be carried out again.</summary>
    public bool IsLook => BackendWire.IsLook(method.Name);

    /// <summary>Whether it needs no caller.</summary>
    public bool IsOpen { get; }

    public bool IsForDevelopers { get; }

    /// <summary>Runs the route and writes its result.</summary>
    public byte[] Run(Call call, byte[] body)
    {
        object?[] arguments = Read(body);
        object service = constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, [call], null);
        object? value = method.Invoke(service, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        if (value is Task task)
        {
            task.GetAwaiter().GetResult();
            value = result == null ? null : method.ReturnType.GetProperty(nameof(Task<>.Result))!.GetValue(task);
        }
        return result == null ? "{}"u8.ToArray() : JsonSerializer.SerializeToUtf8Bytes(value, result, WireJson.Options);
    }

    object?[] Read(byte[] body)
    {
        if (body.AsSpan().IndexOf("\\u0000"u8) >= 0) throw Bad("The request has a text with a zero in it"); // not every database can keep it
        JsonDocument members;
        try
        {
            members = JsonDocument.Parse(body);
        }
        catch (JsonException)
        {
            throw Bad("The request's body is no JSON");
        }
        using (members)
        {
            if (members.RootElement.ValueKind != JsonValueKind.Object) throw Bad("The request's body is no JSON object");
            CheckLists(members.RootElement);
            return [.. parameters.Select(p => Read(members.RootElement, p))];
        }
    }

    /// <summary>No list is longer than one can be, and none has an empty place.</summary>
    public static void CheckLists(JsonElement element)
    {
        if (element.ValueKind == JsonValueKind.Array)
        {
            if (element.GetArrayLength() > LongestList) throw Bad($"The request has a list of {element.GetArrayLength()} entries");
            foreach (var entry in element.EnumerateArray())
            {
                if (entry.ValueKind == JsonValueKind.Null) throw Bad("The request has a list with an entry that is null");
                CheckLists(entry);
            }
        }
        else if (element.ValueKind == JsonValueKind.Object)
            foreach (var member in element.EnumerateObject()) CheckLists(member.Value);
    }

    static object? Read(JsonElement members, Parameter parameter)
    {
        try
        {
            if (!members.TryGetProperty(parameter.Name, out var member)) throw Bad($"The request lacks \"{parameter.Name}\"");
            object? value = member.Deserialize(parameter.Type, WireJson.Options);
            if (value == null && !parameter.MayBeNull) throw Bad($"\"{parameter.Name}\" is null");
            return value;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException) // the latter: half a character
        {
            throw Bad($"\"{parameter.Name}\" isn't what it should be");
        }
    }

    static BackendException Bad(string message) => new(message, ResponseStatusType.Bad_Request);

    sealed record Parameter(string Name, Type Type, bool MayBeNull);
}
