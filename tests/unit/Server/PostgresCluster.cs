using System.Diagnostics;
using Npgsql;

namespace Kestro.Tests.Server;

/// <summary>A PostgreSQL of the tests' own in a temporary folder, for as long as this process runs. It doesn't run as root: then its package's user starts it.</summary>
static class PostgresCluster
{
    const string User = "postgres";
    static readonly Lazy<string> Folder = new(Start);
    static int databases;

    /// <summary>Null if it isn't installed.</summary>
    static string? Programs { get; } = ((string[])
    [
        .. (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator),
        .. Directory.Exists("/usr/lib/postgresql") ? Directory.GetDirectories("/usr/lib/postgresql").OrderDescending().Select(version => Path.Combine(version, "bin")) : [],
    ]).FirstOrDefault(folder => File.Exists(Path.Combine(folder, "initdb")) && File.Exists(Path.Combine(folder, "pg_ctl")));

    public static bool IsInstalled => Programs != null;

    /// <summary>Whether it waits for the disk, as it does for operators. What tests lose in a power cut nobody misses. Set it before the first use.</summary>
    public static bool IsDurable { get; set; }

    /// <summary>Where a new, empty database is: a schema of the one that they all share.</summary>
    public static string NewDatabase()
    {
        string server = $"Host={Folder.Value};Username={User};Database=postgres;", name = $"test{Interlocked.Increment(ref databases)}";
        using var source = NpgsqlDataSource.Create(server + "Pooling=false");
        using var command = source.CreateCommand($"create schema {name}");
        command.ExecuteNonQuery();
        return $"{server}Search Path={name};Maximum Pool Size=8";
    }

    static string Start()
    {
        string folder = Directory.CreateTempSubdirectory("kestro-postgres").FullName, data = Path.Combine(folder, "data");
        if (IsRoot) Run("chown", User, folder);
        Run("initdb", "-A", "trust", "-U", User, "-E", "UTF8", "--no-locale", "-D", data);
        Run("pg_ctl", "-w", "-D", data, "-l", Path.Combine(folder, "log"), "-o", $"-k {folder} -c listen_addresses='' -c fsync={(IsDurable ? "on" : "off")} -c max_connections=300", "start");
        // It goes with this process, also if that is killed: then the keeper's input ends.
        var keeper = Begin("trap '' INT TERM; read -r _; \"$@\"; rm -rf \"$0\"", folder, Words("pg_ctl", "-D", data, "-m", "immediate", "stop"), hasInput: true);
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            keeper.StandardInput.Close();
            keeper.WaitForExit();
        };
        return folder;
    }

    static bool IsRoot => Environment.UserName == "root";

    static void Run(string program, params string[] arguments)
    {
        using var process = Begin("exec \"$@\"", "", Words(program, arguments));
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException($"{program} has failed: {process.ExitCode}");
    }

    static string[] Words(string program, params string[] arguments)
    {
        string path = Path.Combine(Programs ?? throw new InvalidOperationException("PostgreSQL isn't installed."), program);
        return !File.Exists(path) ? [program, .. arguments] : IsRoot ? ["setpriv", $"--reuid={User}", $"--regid={User}", "--clear-groups", path, .. arguments] : [path, .. arguments];
    }

    /// <summary>Without output: the server that is started this way would hold its pipe open for ever.</summary>
    static Process Begin(string script, string name, string[] words, bool hasInput = false) =>
        Process.Start(new ProcessStartInfo("/bin/sh", ["-c", $"exec >/dev/null 2>&1; {script}", name, .. words]) { WorkingDirectory = "/", RedirectStandardInput = hasInput })!;
}
