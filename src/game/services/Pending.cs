using System.Text.Json;
using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Services;

/// <summary>
/// What has begun and must come to its end, also if the game ends before: it lies on the device until it is set to null. A power cut leaves either the old
/// or the new state.
/// </summary>
public sealed class Pending<T>(Store device, string name) where T : class
{
    public T? Value
    {
        get;
        set
        {
            field = value;
            if (value == null) device.Delete(name);
            else device.Set(name, WireJson.Write(value));
            device.Save();
        }
    } = Read(device, name);

    static T? Read(Store device, string name)
    {
        if (!device.Has(name)) return null;
        try
        {
            return WireJson.Read<T>(device.Get(name));
        }
        catch (JsonException failure)
        {
            Util.DebugLogError($"'{name}' can't be read, and is forgotten: {failure.Message}");
            return null;
        }
    }
}
