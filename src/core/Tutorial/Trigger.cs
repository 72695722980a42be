/*
 * Fires a callback when a game event meets a trigger's conditions. StartListen arms it; TryTrigger
 * then looks up the command's argument sets, one of which must pass ArgumentComparer in full.
 * Firing disarms it, so it has to be armed again for the next event.
 */
using System.Globalization;

namespace Kestro.Core;

/// <summary>Waits for one of its events, and fires once. It listens only when it is told to.</summary>
public sealed class Trigger(TriggerData data)
{
    /// <summary>
    /// A command listed twice keeps both sets as alternatives; an unlisted one yields no set and
    /// can't fire.
    /// </summary>
    readonly ILookup<int, ArgumentData[]> conditions = data.Commands.ToLookup(command => (int)command.Command, command => command.Args);
    Action<Trigger>? callback;
    bool isListening;

    /// <returns>false if it listens already, and for the old callback</returns>
    public bool StartListen(Action<Trigger>? callback)
    {
        if (isListening || callback == null) return false;
        (this.callback, isListening) = (callback, true);
        return true;
    }

    public bool StopListen(bool force = false)
    {
        // Firing leaves the callback in place; force drops it even then.
        if (!isListening && !force) return false;
        (callback, isListening) = (null, false);
        return true;
    }

    /// <summary>Fires if the event is one that it waits for.</summary>
    public bool TryTrigger(int command, object?[] entries)
    {
        // An empty set passes with any entries.
        if (!isListening || !conditions[command].Any(all => Array.TrueForAll(all, argument => ArgumentComparer.CompareArgumentData(entries, argument)))) return false;
        ForceTrigger();
        return true;
    }

    /// <summary>Fires without any event.</summary>
    public void ForceTrigger()
    {
        // Disarmed before the call, so that the callback can arm it again.
        isListening = false;
        callback?.Invoke(this);
    }
}

public static class ArgumentComparer
{
    static readonly CultureInfo Plain = CultureInfo.InvariantCulture;

    public static bool CompareArgumentData(object?[] entries, ArgumentData argument)
    {
        if (argument.Index < 0 || argument.Index >= entries.Length) return false;
        string entry = Convert.ToString(entries[argument.Index], Plain) ?? "";
        // Mode plays no part for texts.
        if (!argument.IsNumber) return entry == argument.Value;
        if (!float.TryParse(entry, Plain, out float number) || !float.TryParse(argument.Value, Plain, out float value)) return false;
        // The tolerance grows with the numbers: about 0.001 at 1000. Its tiny minimum lets 0 equal
        // 0, since the comparison is strict.
        bool isEqual = MathF.Abs(number - value) < MathF.Max(0.000001f * MathF.Max(MathF.Abs(number), MathF.Abs(value)), 8 * float.Epsilon);
        return argument.Mode switch
        {
            ComparationMode.Equal => isEqual,
            ComparationMode.Greater => number > value,
            ComparationMode.Less => number < value,
            ComparationMode.GreaterOrEqual => number > value || isEqual,
            ComparationMode.LessOrEqual => number < value || isEqual,
            _ => false,
        };
    }
}
