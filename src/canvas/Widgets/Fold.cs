namespace Kestro.Ui;

/// <summary>
/// Something that can be folded into a line, or away, so that what lies beside it has the room.
/// <code>fold = new Fold(details, line); ... fold.IsFolded = !fold.IsFolded;</code>
/// </summary>
public sealed class Fold : Panel
{
    public const float Seconds = 0.3f;

    readonly Element content;
    readonly Element? line;
    float unfolded;

    /// <param name="line">stands for it while it is folded; it needs a height</param>
    public Fold(Element content, Element? line = null)
    {
        (this.content, this.line) = (content, line);
        Children = [content, line];
        Rest();
    }

    public bool IsFolded
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value && !Clip) unfolded = Size.Height;
            Move(from: Size.Height, to: value ? line?.Height ?? 0 : unfolded);
        }
    }

    void Move(float from, float to)
    {
        if (Stage == null || unfolded == 0) // nobody has seen it unfolded: how high it will be isn't known
        {
            Rest();
            return;
        }
        Clip = content.Visible = true;
        line?.Visible = IsFolded;
        this.Animate("fold", Seconds, t =>
        {
            Height = from + (to - from) * t;
            line?.Alpha = t;
        }, Theme.Ease.InOut).Then(Rest);
    }

    void Rest()
    {
        (Clip, Height, content.Visible) = (false, float.NaN, !IsFolded);
        line?.Visible = IsFolded;
        line?.Alpha = 1;
    }
}
