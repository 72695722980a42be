namespace Kestro.Runtime.Gameplay;

public enum DistanceState { Great, Neutral, Bad, Critical }

/// <summary>How far out the fish is. At 0 it is landed, at the other end it is gone.</summary>
public sealed class DistanceMeter
{
    readonly Numbers numbers;

    public DistanceMeter(Numbers numbers, Random chance)
    {
        this.numbers = numbers;
        Start = Metres = Farthest * chance.Between(numbers["start from"], numbers["start to"]);
    }

    public float Farthest => numbers["flees at"];
    public float Start { get; }
    public float Metres { get; private set; }
    /// <summary>0 landed, 1 gone.</summary>
    public float Part => Math.Clamp(Metres / Farthest, 0, 1);
    public DistanceState State => Part < numbers["near"] ? DistanceState.Great : Part < numbers["far"] ? DistanceState.Neutral
        : Part < numbers["very far"] ? DistanceState.Bad : DistanceState.Critical;

    public void Step(float seconds, float fishSpeed) => Metres = Math.Clamp(Metres + fishSpeed * seconds, 0, Farthest);

    /// <summary>A good hook brings the fish nearer before the fight begins.</summary>
    public void Shorten(float part) => Metres = MathF.Max(Metres - part * Farthest, 0);
}
