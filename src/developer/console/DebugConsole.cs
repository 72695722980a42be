using System.Reflection;

namespace Kestro.Developer;

/// <summary>
/// Makes a method without parameters a command of the console, and says what it does. A text that it returns, now or later, is shown as its answer.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CommandAttribute(string help) : Attribute
{
    public string Help => help;
}

/// <summary>Runs what its handlers offer: their methods that bear a <see cref="CommandAttribute"/>, by name.</summary>
public sealed class DebugConsole
{
    readonly List<object> handlers = [];

    /// <summary>Each with what it does.</summary>
    public IEnumerable<(string Name, string Help)> Commands =>
        from command in All orderby command.Method.Name select (command.Method.Name, command.Method.GetCustomAttribute<CommandAttribute>()!.Help);

    IEnumerable<(object Handler, MethodInfo Method)> All =>
        from handler in handlers from method in handler.GetType().GetMethods() where method.IsDefined(typeof(CommandAttribute)) select (handler, method);

    public void Register(object handler) => handlers.Add(handler);

    public void Unregister(object handler) => handlers.Remove(handler);

    /// <summary>Null if there is no such command; else its answer, which is empty if it has nothing to say.</summary>
    public Task<string>? Run(string name)
    {
        if (All.FirstOrDefault(command => command.Method.Name.Equals(name.Trim(), StringComparison.OrdinalIgnoreCase)) is not { Handler: { } handler, Method: { } method })
            return null;
        return method.Invoke(handler, BindingFlags.DoNotWrapExceptions, null, null, null) switch
        {
            Task<string> later => later,
            Task work => End(work),
            string answer => Task.FromResult(answer),
            _ => Task.FromResult(""),
        };
    }

    static async Task<string> End(Task work)
    {
        await work;
        return "";
    }
}
