namespace Kestro.Engine;

/// <summary>
/// A text file to which lines are added beside the game, so that a slow disk holds up no frame. When it is full it becomes the old one, in the place of the one
/// before. What can't be written is lost, and the log says so.
/// </summary>
public sealed class LineFile(string path, long fullAt, Log log) : IDisposable
{
    readonly Lock order = new();
    Task last = Task.CompletedTask;

    string Old => path + ".old";

    /// <param name="line">makes the line, beside the game, too</param>
    public void Add(Func<string> line) => Next(() =>
    {
        if (new FileInfo(path) is { Exists: true } file && file.Length >= fullAt) File.Move(path, Old, overwrite: true);
        File.AppendAllText(path, line() + "\n");
    });

    /// <summary>Nothing is left of it, nor of the old one.</summary>
    public void Delete() => Next(() =>
    {
        File.Delete(path);
        File.Delete(Old);
    });

    /// <summary>Ends what is being written.</summary>
    public void Dispose() => last.Wait();

    void Next(Action work)
    {
        lock (order) last = last.ContinueWith(_ => Try(work), TaskScheduler.Default);
    }

    void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception error)
        {
            log.Warn($"{Path.GetFileName(path)} can't be written: {error.Message}");
        }
    }
}
