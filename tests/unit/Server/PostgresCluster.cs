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

    /// <summary>How long processors have worked for it, as Linux counts it; 0 elsewhere.</summary>
    public static TimeSpan Work
    {
        get
        {
            if (!Folder.IsValueCreated || !OperatingSystem.IsLinux()) return default;
            string first = File.ReadLines(Path.Combine(Folder.Value, "data", "postmaster.pid")).First();
            long ticks = 0;
            foreach (string id in Directory.GetDirectories("/proc").Select(Path.GetFileName).Where(name => int.TryParse(name, out _))!)
            {
                try
                {
                    // After the program's name: its state, its parent ... its own time twice and that of its children that have ended.
                    string[] values = File.ReadAllText($"/proc/{id}/stat").Split(") ")[^1].Split(' ');
                    if (id == first || values[1] == first) ticks += values[11..(id == first ? 15 : 13)].Sum(long.Parse);
                }
                catch (IOException)
                {
                    // It has just ended.
                }
            }
            return TimeSpan.FromSeconds(ticks / 100.0);
        }
    }

    static string Start()
    {
        string folder = Directory.CreateTempSubdirectory("kestro-postgres").FullName, data = Path.Combine(folder, "data");
        if (IsRoot) Run("chown", User, folder);
        Run("initdb", "-A", "trust", "-U", User, "-E", "UTF8", "--no-locale", "-D", data);
        Run("pg_ctl", "-w", "-D", data, "-l", Path.Combine(folder, "log"), "-o", $"-k {folder} -c listen_addresses='' -c fsync={(IsDurable ? "on" : "off")} -c max_connections=300",
            "start");
        // It ends after this process, also if that is killed.
        Shell("while kill -0 \"$1\"; do sleep 1; done; folder=$2; shift 2; \"$@\"; rm -rf \"$folder\"",
            [$"{Environment.ProcessId}", folder, .. Command("pg_ctl", "-D", data, "-m", "immediate", "stop")]).Dispose();
        return folder;
    }

    static bool IsRoot => Environment.UserName == "root";

    static void Run(string program, params string[] arguments)
    {
        using var process = Shell("\"$@\"", Command(program, arguments));
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException($"{program} has failed: {process.ExitCode}");
    }

    static string[] Command(string program, params string[] arguments)
    {
        string path = Path.Combine(Programs ?? throw new InvalidOperationException("PostgreSQL isn't installed."), program);
        return !File.Exists(path) ? [program, .. arguments] : IsRoot ? ["setpriv", $"--reuid={User}", $"--regid={User}", "--clear-groups", path, .. arguments]
            : [path, .. arguments];
    }

    /// <summary>What is started this way may outlive the tests, so it holds nothing open that was open here: neither a pipe nor somebody's lock.</summary>
    static Process Shell(string script, string[] arguments) =>
        Process.Start(new ProcessStartInfo("/bin/sh",
            ["-c", "exec >/dev/null 2>&1 </dev/null 3>&- 4>&- 5>&- 6>&- 7>&- 8>&- 9>&-; " + script, "", .. arguments]) { WorkingDirectory = "/" })!;
}
