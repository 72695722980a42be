using Kestro.Core;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Tutorial;

/// <summary>Nothing of it is stored: who practises again begins anew.</summary>
public sealed class Practice
{
    public int Done;
}

/// <summary>Something that newcomers practise in the water.</summary>
public abstract class PracticeObjective : CountingObjective<Practice>
{
    protected PracticeObjective(IEventSystem events, ILocalizationService texts, ObjectiveType type, int amount) : base(events, type, amount) => Describe(texts, []);

    protected override ref int Count => ref Progression.Done;

    public override string GetProgression() => $"({Progress}/{Target})";
}

/// <summary>A wave of whichever kind.</summary>
public sealed class EmitWaveObjectiveFTUE(IEventSystem events, ILocalizationService texts) : PracticeObjective(events, texts, ObjectiveType.EmitWave, 1)
{
    public override void Start()
    {
        Listen(EventType.Gameplay_OnRadialAttention, _ => CountOne());
        Listen(EventType.Gameplay_OnDirectionalAttention, _ => CountOne());
    }
}

/// <summary>A look to the side that isn't a slip of the finger.</summary>
/// <param name="frame">seconds of the current one</param>
public sealed class MoveCameraObjectiveFTUE(IEventSystem events, ILocalizationService texts, Func<float> frame) : PracticeObjective(events, texts, ObjectiveType.MoveCamera, 1)
{
    const float Seconds = 0.2f;

    float moved;

    public override void Start() => Listen(EventType.Gameplay_LureCameraMove, _ =>
    {
        if (moved < Seconds) moved += frame();
        else CountOne();
    });
}

/// <summary>A second of reeling, three times.</summary>
/// <param name="frame">seconds of the current one</param>
public sealed class ReelingObjectiveFTUE(IEventSystem events, ILocalizationService texts, Func<float> frame) : PracticeObjective(events, texts, ObjectiveType.ReelFish, 3)
{
    const float Seconds = 1;

    float reeled;

    public override void Start() => Listen(EventType.Input_Reeling, news =>
    {
        if (!news.GetParam<bool>(0)) return;
        if (reeled < Seconds)
        {
            reeled += frame();
            return;
        }
        reeled = 0;
        CountOne();
    });
}

/// <summary>To let go while reeling.</summary>
public sealed class ReleaseTensionFTUE(IEventSystem events, ILocalizationService texts) : PracticeObjective(events, texts, ObjectiveType.TensionRelase, 1)
{
    bool isReeling;

    public override void Start() => Listen(EventType.Input_Reeling, news =>
    {
        bool wasReeling = isReeling;
        isReeling = news.GetParam<bool>(0);
        if (wasReeling && !isReeling) CountOne();
    });
}
