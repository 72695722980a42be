using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Kestro.Developer;

/// <summary>Fails in all the ways in which a program can, to see what is left to read of it. Each time in a process of its own, so that the game goes on.</summary>
public sealed class CrashUtilities : ICommands
{
    const string Option = "--crash=";
    const uint ExceptionCode = 13;

    [Command("a process of its own uses what isn't there")]
    public string Crash_ByNullPointer() => Watch(nameof(Crash_ByNullPointer));

    [Command("a process of its own gives back memory that it never had")]
    public string Crash_ByMarshalCalling() => Watch(nameof(Crash_ByMarshalCalling));

    [Command("a process of its own is ended by the operating system")]
    public string Crash_ByExternalCall() => Watch(nameof(Crash_ByExternalCall));

    [Command("a process of its own throws an exception")]
    public string Crash_ByLoops() => Watch(nameof(Crash_ByLoops));

    /// <summary>For who wants to call one that harms nobody: the program goes on.</summary>
    public static bool Crash_ByLoop() => false;

    /// <summary>For the program's first line: if it was started for such a failure, it goes no further.</summary>
    public static void FailIfAsked(string[] arguments)
    {
        if (arguments is not [var argument] || !argument.StartsWith(Option, StringComparison.Ordinal)) return;
        string name = argument[Option.Length..];
        Console.Error.WriteLine($"CrashUtility.{name}");
        switch (name)
        {
            case nameof(Crash_ByNullPointer):
                object? nothing = null;
                nothing!.GetHashCode();
                break;
            case nameof(Crash_ByMarshalCalling): Marshal.FreeHGlobal(1); break;
            case nameof(Crash_ByExternalCall): End(); break;
            case nameof(Crash_ByLoops): throw new InvalidOperationException($"CrashUtility.{name}");
        }
    }

    static void End()
    {
        if (OperatingSystem.IsWindows()) RaiseException(ExceptionCode, 0, 0, 0);
        Environment.FailFast($"Exception {ExceptionCode}");
    }

    [DllImport("kernel32.dll"), DefaultDllImportSearchPaths(DllImportSearchPath.System32)]
    static extern void RaiseException(uint exceptionCode, uint flags, uint argumentCount, nint arguments);

    /// <summary>What a failing process has left: how it ended, and its last words. The game stands still for it.</summary>
    static string Watch(string name)
    {
        using var process = Process.Start(new ProcessStartInfo("dotnet", [typeof(CrashUtilities).Assembly.Location, Option + name]) { RedirectStandardError = true })
            ?? throw new InvalidOperationException("There is no process.");
        string[] words = process.StandardError.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        process.WaitForExit();
        return $"It ended with {process.ExitCode}. {string.Join(' ', words.Take(3))}";
    }
}
