using System.Runtime.Loader;

/// <summary>
/// Plays scripts inside the program that players are given: with play.dll in DOTNET_STARTUP_HOOKS, kestro takes the arguments of play.
/// .NET looks for this class by its name, without a namespace.
/// </summary>
static class StartupHook
{
    public static void Initialize()
    {
        var play = typeof(StartupHook).Assembly;
        string folder = Path.GetDirectoryName(play.Location)!;
        AssemblyLoadContext.Default.Resolving += (program, name) => // what players don't get, such as the developers' tools
            Path.Combine(folder, $"{name.Name}.dll") is var file && File.Exists(file) ? program.LoadFromAssemblyPath(file) : null;
        Environment.Exit((int)play.EntryPoint!.Invoke(null, [Environment.GetCommandLineArgs()[1..]])!);
    }
}
