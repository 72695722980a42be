using System.Numerics;

namespace Kestro.Runtime.Gameplay;

/// <param name="Length">in the water's units: a lure is about a third of one</param>
/// <param name="Speed">metres a second away from the angler while it rests</param>
/// <param name="Force">how hard it pushes the rod mark, for experts</param>
/// <param name="Moves">the profile of its actions</param>
public sealed record FishKind(string Name, string Model, string Place, string Rarity, float Length, (float From, float To) Kilos,
    float Speed, float Force, float Stamina, float Temper, string Moves)
{
    public string Friends { get; init; } = "";
    public int RandomGrams(Random chance) => (int)(1000 * float.Lerp(Kilos.From, Kilos.To, MathF.Pow(chance.NextSingle(), 1.6f)));
}

/// <summary>An action: steps on the grid that the fish swims one after the other.</summary>
/// <param name="Speed">its speed against that at rest</param>
/// <param name="Rest">seconds before the next one</param>
public sealed record FishMove(string Profile, string Name, int Chance, float Speed, float Rest, float Cost, (int Right, int Up)[] Steps);

/// <summary>What rod, reel, line and lure come to together.</summary>
public sealed record Gear(string Name, float Strength, float Recovery, float Reel, float Calms, float Hand, float Steadies,
    int Lure, int Endurance, float Power, float WaveEvery, float WaveRange);

/// <summary>A ring around the lure on which fish swim.</summary>
public sealed record Orbit(float Radius, float Width, float Height, float Speed, (float From, float To) Sector, Vector3 Offset);

/// <summary>Where the camera stands in one moment of the story, and how it comes there.</summary>
public sealed record Shot(string Name, Vector3 At, Vector3 Look, float View, float Glide, float Lag, float Sway);

/// <summary>All numbers of the fight, read from one file.</summary>
public sealed class Numbers
{
    readonly Dictionary<string, float> settings = [];
    readonly Dictionary<string, Shot> shots;

    public Numbers(string text)
    {
        var table = new Table(text);
        foreach (var row in table["settings"]) settings[row["name"]] = row.Number("value");
        Fish = [.. table["fish"].Select(row => new FishKind(row["name"], row["model"], row["place"], row["rarity"], row.Number("length"), row.Range("kilos"),
            row.Number("speed"), row.Number("force"), row.Number("stamina"), row.Number("temper"), row["moves"]) { Friends = row["friends"] })];
        Moves = [.. table["moves"].Select(row => new FishMove(row["profile"], row["name"], (int)row.Number("chance"), row.Number("speed"), row.Number("rest"),
            row.Number("cost"), [.. row.Numbers("steps").Chunk(2).Select(step => ((int)step[0], (int)step[1]))]))];
        Gear = [.. table["gear"].Select(row => new Gear(row["name"], row.Number("strength"), row.Number("recovery"), row.Number("reel"), row.Number("calms"),
            row.Number("hand"), row.Number("steadies"), (int)row.Number("lure"), (int)row.Number("endurance"),
            row.Number("power"), row.Number("wave every"), row.Number("range")))];
        Orbits = [.. table["orbits"].Select(row => new Orbit(row.Number("radius"), row.Number("width"), row.Number("height"), row.Number("speed"),
            row.Range("sector"), Vector(row.Numbers("offset"))))];
        shots = table["shots"].Select(row => new Shot(row["name"], Vector(row.Numbers("stands")), Vector(row.Numbers("looks")), row.Number("view"),
            row.Number("glide"), row.Number("lag"), row.Number("sway"))).ToDictionary(shot => shot.Name);
    }

    public static Numbers Read(string file) => new(File.ReadAllText(file));

    public FishKind[] Fish { get; }
    public FishMove[] Moves { get; }
    public Gear[] Gear { get; }
    public Orbit[] Orbits { get; }

    /// <summary>The first gear with which a fish doesn't tear the line at once.</summary>
    public int GearFor(FishKind fish) => Array.FindIndex(Gear, gear => fish.Kilos.To * 1000 / gear.Strength < this["gear suits"] || gear == Gear[^1]);

    public float this[string setting] => settings.TryGetValue(setting, out float value) ? value : throw new KeyNotFoundException($"[settings] lacks '{setting}'");
    public Shot Shot(string name) => shots.TryGetValue(name, out var shot) ? shot : throw new KeyNotFoundException($"[shots] lacks '{name}'");

    static Vector3 Vector(float[] numbers) => new(numbers[0], numbers[1], numbers[2]);
}
