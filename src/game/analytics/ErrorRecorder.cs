using System.Text.RegularExpressions;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Analytics;

/// <summary>Tells the bus of every error in the log, without the folders that stand in it: they name the player.</summary>
public sealed partial class ErrorRecorder(GameLoop game, IEventSystem events) : IBegins, IDisposable
{
    void IBegins.Begin() => game.Log.Written += Hear;

    public void Dispose() => game.Log.Written -= Hear;

    /// <summary>On any thread.</summary>
    void Hear(LogLine line)
    {
        if (line.Level != LogLevel.Error) return;
        var error = new RecordError { ErrorName = WithoutFolders(line.Text), ErrorStackTrace = WithoutFolders($"{line.Error}") };
        game.Post(() => events.Dispatch(EventType.RecordError, error));
    }

    /// <summary>"/home/anna/game/Boot.cs:line 3" is "Boot.cs:line 3".</summary>
    public static string WithoutFolders(string text)
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile); // may hold spaces
        return Folders().Replace(home.Length > 1 ? text.Replace(home, "/~") : text, "");
    }

    [GeneratedRegex(@"([A-Za-z]:)?([/\\][^/\\\s:'""]+)+[/\\]")]
    private static partial Regex Folders();
}
