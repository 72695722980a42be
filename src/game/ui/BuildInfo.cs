/*
 * Takes the assembly's informational version once and drops everything from the first plus sign,
 * so 1.2.3+abc becomes 1.2.3.
 */
using System.Reflection;

namespace Kestro.Runtime.Ui;

/// <summary>What this program is.</summary>
public static class BuildInfo
{
    public static string Version { get; } = typeof(BuildInfo).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()!.InformationalVersion.Split('+')[0];
}
