/*
 * Checks that QuickStart learns on its first run, uses that on the next, and starts over when its
 * file is damaged.
 */
using Kestro.Engine;
using Xunit;

namespace Kestro.Tests.Engine;

public sealed class QuickStartTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    string Known => Path.Combine(folder, "start.known");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// The files are counted while the QuickStart is still open; one that ends in .now means that
    /// the known start is in use.
    /// </summary>
    bool IsUsed()
    {
        using var start = new QuickStart(folder);
        return Directory.GetFiles(folder, "start.*.now").Length > 0;
    }

    [Fact]
    public void What_a_power_cut_has_damaged_is_learned_anew()
    {
        Assert.False(IsUsed());
        Assert.True(IsUsed());

        byte[] file = File.ReadAllBytes(Known);
        foreach (byte[] damaged in new[] { new byte[file.Length], file[..(file.Length / 2)], file[..9], [] })
        {
            File.WriteAllBytes(Known, damaged);
            Assert.False(IsUsed());
            Assert.True(IsUsed());
        }
    }
}
