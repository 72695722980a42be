using System.Text;
using Kestro.Engine;
using Kestro.Server.Storage;

namespace Kestro.Runtime.App;

/// <summary>
/// A key to an account of this device, in a small file with a copy beside it. Who has it has the account, so only this user can read either. It is on the disk
/// before it takes the old one's place: a power cut leaves at least one good key.
/// </summary>
sealed class AccountKey(string folder, Log log, string name = "account.key")
{
    const int Longest = 1000;

    string[] Files => [Path.Combine(folder, name), Path.Combine(folder, name + ".copy")];

    /// <summary>Whether there is any file, however spoilt.</summary>
    public bool HasFiles => Files.Any(File.Exists);

    /// <summary>The keys that can be read, the latest first; both files mostly say the same.</summary>
    public IReadOnlyList<string> Found => [.. Files.Select(Read).OfType<string>().Distinct()];

    /// <summary>Puts a key into both files, or removes both for none. Another key's copy goes first: it could come back later.</summary>
    public void Write(string? key)
    {
        bool isSafe = key != null && Found.Contains(key);
        try
        {
            Directory.CreateDirectory(folder);
            if (Read(Files[1]) != key) File.Delete(Files[1]);
            if (key == null) File.Delete(Files[0]);
            else foreach (string file in Files.Where(file => !IsExactly(file, key))) Write(file, key);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            if (!isSafe) throw new StorageException(StorageException.TroubleOf(failure), folder, failure);
            log.Warn($"The account's key has no second copy: {failure.Message}");
        }
    }

    /// <summary>Keeps whatever there is under other names, and answers the folder.</summary>
    public string PutAside(DateTime now)
    {
        string aside = Path.Combine(folder, $"old-account-{now:yyyyMMdd-HHmmss}");
        Directory.CreateDirectory(aside);
        foreach (string file in Files.Where(File.Exists)) File.Move(file, Path.Combine(aside, Path.GetFileName(file)), overwrite: true);
        return aside;
    }

    /// <summary>Null if there is no key in it. Editors and copying tools add blanks, line ends and byte order marks.</summary>
    string? Read(string file)
    {
        try
        {
            if (!File.Exists(file) || new FileInfo(file).Length > Longest) return null;
            string key = string.Concat(File.ReadAllText(file).Where(sign => !char.IsWhiteSpace(sign) && sign != '\uFEFF'));
            return key != "" && key.All(sign => sign is > ' ' and <= '~') ? key : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            log.Warn($"{file} can't be read: {failure.Message}");
            return null;
        }
    }

    static bool IsExactly(string file, string key) => File.Exists(file) && File.ReadAllBytes(file).AsSpan().SequenceEqual(Encoding.ASCII.GetBytes(key));

    void Write(string file, string key)
    {
        string fresh = file + ".new";
        File.Delete(fresh); // an old one would keep its rights
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var stream = new FileStream(fresh, options))
        {
            stream.Write(Encoding.ASCII.GetBytes(key));
            stream.Flush(flushToDisk: true);
        }
        File.Move(fresh, file, overwrite: true);
    }
}
