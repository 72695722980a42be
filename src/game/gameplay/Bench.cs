using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>What is tried out: the numbers, read again whenever their file is saved, and the choice of fish and gear.</summary>
public sealed class Bench : Owner
{
    readonly string file = Path.Combine(AppContext.BaseDirectory, "numbers.txt");
    DateTime readAt;

    public Bench() : base("Bench")
    {
        Read();
        Every(0.5f, () => { if (File.GetLastWriteTimeUtc(file) != readAt) Read(); });
    }

    public Numbers Numbers { get; private set; } = null!;
    public int FishIndex { get; set => field = (value + Numbers.Fish.Length) % Numbers.Fish.Length; }
    public int GearIndex { get; set => field = (value + Numbers.Gear.Length) % Numbers.Gear.Length; }
    public bool IsExpert { get; set; }
    /// <summary>Begins with the bite, to try out hook and fight again and again.</summary>
    public bool SkipsLure { get; set; }
    public FishKind Fish => Numbers.Fish[FishIndex];
    public Gear Gear => Numbers.Gear[GearIndex];
    /// <summary>Hints are for the first fish only.</summary>
    public bool IsFirst { get; set; } = true;

    void Read()
    {
        readAt = File.GetLastWriteTimeUtc(file);
        try
        {
            Numbers = Numbers.Read(file);
        }
        catch (Exception error) when (error is FormatException or IOException && Numbers != null)
        {
            Game.Log.Warn(error.Message);
        }
    }
}
