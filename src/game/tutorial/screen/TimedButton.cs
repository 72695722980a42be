using Kestro.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>Tells the lessons that it has been held for a while: <c>UI(TimedButton)</c>. Who goes on and pulls is heard, too: <c>UI(DragButton)</c>.</summary>
/// <param name="onClick">hears the word</param>
public sealed class TimedButton(Action<string> onClick) : Panel
{
    public string Param { get; init; } = "TimedButton";
    public string DragParam { get; init; } = "DragButton";
    /// <summary>Seconds.</summary>
    public float Duration { get; init; } = 2;

    bool isCounting;

    protected override bool TakesPresses => true;

    protected override void PointerDown(Pointer pointer)
    {
        isCounting = true;
        this.Animate("hold", Duration, _ => { }).Then(() =>
        {
            isCounting = false;
            onClick(Param);
        });
    }

    protected override void PointerMove(Pointer pointer)
    {
        if (!isCounting) onClick(DragParam);
    }

    protected override void PointerUp(Pointer pointer) => PointerLost(pointer);

    protected override void PointerLost(Pointer pointer)
    {
        isCounting = false;
        StopMotion("hold");
    }
}
