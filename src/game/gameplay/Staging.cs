/*
 * Holds the settings and camera shots of numbers.txt and renews them while the game runs. The
 * constructor reads the file once, then a timer compares its write time twice a second and reads
 * it again if that has changed. Lookups go to the current tables, so a value that a caller has
 * stored doesn't follow a later save.
 */
using System.Numerics;
using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>Where the camera stands in one moment of the story, and how it comes there.</summary>
public sealed record Shot(string Name, Vector3 At, Vector3 Look, float View, float Glide, float Lag, float Sway);

/// <summary>How the story under water looks and feels: numbers.txt, read again whenever it is saved.</summary>
public sealed class Staging : Owner
{
    readonly string file = Path.Combine(AppContext.BaseDirectory, "numbers.txt");
    Dictionary<string, float> settings = [];
    Dictionary<string, Shot> shots = [];
    DateTime readAt;

    public Staging() : base("Staging")
    {
        // Not caught here, unlike in the timer: there are no earlier values to go on with.
        Read();
        Every(0.5f, () =>
        {
            if (File.GetLastWriteTimeUtc(file) == readAt) return;
            try
            {
                Read();
            }
            catch (Exception error) when (error is FormatException or IOException)
            {
                // The values from the last good read stay in use.
                Game.Log.Warn(error.Message);
            }
        });
    }

    public float this[string setting] =>
        settings.TryGetValue(setting, out float value) ? value : throw new KeyNotFoundException($"[settings] lacks '{setting}'");
    public Shot Shot(string name) => shots.TryGetValue(name, out var shot) ? shot : throw new KeyNotFoundException($"[shots] lacks '{name}'");

    void Read()
    {
        // Noted before parsing, so a faulty file is reported once and not tried again until it is
        // saved again.
        readAt = File.GetLastWriteTimeUtc(file);
        var table = new Table(File.ReadAllText(file));
        var newSettings = table["settings"].ToDictionary(row => row["name"], row => row.Number("value"));
        shots = table["shots"].Select(row => new Shot(row["name"], Vector(row.Numbers("stands")), Vector(row.Numbers("looks")),
            row.Number("view"), row.Number("glide"), row.Number("lag"), row.Number("sway"))).ToDictionary(shot => shot.Name);
        // Assigned only after the shots have been parsed too, so a format error leaves both old
        // tables in place.
        settings = newSettings;
    }

    static Vector3 Vector(float[] numbers) => new(numbers[0], numbers[1], numbers[2]);
}
