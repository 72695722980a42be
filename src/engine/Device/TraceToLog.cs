using System.Diagnostics;

namespace Kestro.Engine;

/// <summary>Brings what projects without a log of their own have to say into the game's: add it to <see cref="Trace.Listeners"/> once, at the start.</summary>
public sealed class TraceToLog(Log log) : TraceListener
{
    public override void TraceEvent(TraceEventCache? eventCache, string source, TraceEventType eventType, int id, string? message)
    {
        if (eventType <= TraceEventType.Error) log.Error(message ?? "");
        else if (eventType == TraceEventType.Warning) log.Warn(message ?? "");
        else log.Info(message ?? "");
    }

    public override void Write(string? message) => log.Info(message ?? "");

    public override void WriteLine(string? message) => log.Info(message ?? "");
}
