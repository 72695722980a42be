using System.Numerics;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// Experts keep a mark on the fish with the rod. The fish pushes it about; outside of the green area the reel is weaker and the
/// line suffers. For everybody else the mark is always inside. Reeling inside without a pause builds a combo.
/// </summary>
public sealed class RodArea(Numbers numbers, FishKind kind, Gear gear, Random chance, bool expert)
{
    public static readonly Vector2 Size = new(176, 132);

    Vector2 push, noise, noiseGoal;
    float newPush, noisePart, reeling;
    bool holds = true;

    public bool IsExpert => expert;
    /// <summary>The rod's mark, as <see cref="FishMoves.Place"/>.</summary>
    public Vector2 Mark { get; private set; }
    public bool IsInside { get; private set; } = true;
    public int Combo => reeling > 0 ? (int)MathF.Ceiling(reeling) : 0;
    public int BestCombo { get; private set; }
    public Gains Gains { get; private set; }

    public void Step(float seconds, bool isReeling, Vector2 rod, Vector2 fish, bool fishRests)
    {
        if (expert) Steer(seconds, rod, fish, fishRests);
        reeling = isReeling && IsInside ? reeling + seconds : 0;
        BestCombo = Math.Max(BestCombo, Combo);
        Gains = !expert ? new(1, numbers["tension"], 1)
            : IsInside ? new(numbers["inside reel"], numbers["inside tension"], 1)
            : new(numbers["outside reel"], numbers["outside tension"], 1);
    }

    void Steer(float seconds, Vector2 rod, Vector2 fish, bool fishRests)
    {
        if (newPush <= 0)
        {
            newPush = chance.Between(0.5f, 1.4f);
            push = Vector2.Distance(fish, Mark) < 0.001f ? default : Vector2.Normalize(fish - Mark);
            noiseGoal = new(chance.Between(-1, 1), chance.Between(-1, 1));
            noisePart = 0;
        }
        newPush -= seconds;
        noisePart += seconds;
        noise = Vector2.Lerp(noise, noiseGoal * numbers["rod noise"], Math.Clamp(noisePart, 0, 1));
        var hand = rod * gear.Hand * numbers["rod speed"];
        Mark += (hand + push * kind.Force * (1 - gear.Steadies) + push * noise) * seconds;
        var gap = Mark - fish;
        float most = numbers["rod radius"];
        if (hand != default && gap.Length() <= most) holds = true;
        if (hand == default && !fishRests) holds = false;
        if (holds && gap.Length() > most) Mark = fish + Vector2.Normalize(gap) * most;
        Mark = Vector2.Clamp(Mark, -FishMoves.Area / 2, FishMoves.Area / 2);
        gap = Vector2.Abs(Mark - fish);
        IsInside = gap.X <= Size.X / 2 && gap.Y <= Size.Y / 2;
    }
}
