using SkiaSharp;

namespace Kestro.Ui;

/// <summary>
/// All buttons by keyboard. One key presses the main button of what is on top; others choose a button, which then has a ring, and press it.
/// What a finger couldn't press, a key can't either.
/// </summary>
sealed class KeyFocus(Stage stage, Panel root)
{
    readonly List<Button> buttons = [];

    public Button? Chosen { get; private set; }

    /// <summary>From one button to the next in the order in which they are read.</summary>
    public void Next(bool back)
    {
        Collect();
        if (buttons.Count == 0) return;
        buttons.Sort(static (a, b) => (Row(a), a.StageBounds.Left).CompareTo((Row(b), b.StageBounds.Left)));
        int at = Chosen == null ? back ? 0 : -1 : buttons.IndexOf(Chosen);
        Choose(buttons[(at + (back ? -1 : 1) + buttons.Count) % buttons.Count]);

        static int Row(Button button) => (int)(button.StageBounds.MidY / 40);
    }

    /// <summary>To the nearest button in a direction. False if the keys are free to steer the game: nothing here waits for an answer.</summary>
    public bool Move(int right, int down)
    {
        Collect();
        if (Chosen == null || !buttons.Contains(Chosen))
        {
            if (Main() is not { } main) return false;
            Choose(main);
            return true;
        }
        var from = Center(Chosen);
        Button? best = null;
        float least = float.MaxValue;
        foreach (var button in buttons)
        {
            var way = Center(button) - from;
            float along = way.X * right + way.Y * down, aside = MathF.Abs(way.X * down) + MathF.Abs(way.Y * right);
            if (button == Chosen || along < 8 || along + 2.5f * aside >= least) continue;
            (best, least) = (button, along + 2.5f * aside);
        }
        if (best != null) Choose(best);
        return true;
    }

    /// <summary>The chosen button, or else the main one.</summary>
    public bool Press()
    {
        Collect();
        return Press(Chosen != null && buttons.Contains(Chosen) ? Chosen : Main());
    }

    public bool PressMain()
    {
        Collect();
        return Press(Main());
    }

    /// <summary>A finger is at work again.</summary>
    public void Forget()
    {
        if (Chosen == null) return;
        Chosen = null;
        stage.Changed = true;
    }

    public void Draw(SKCanvas canvas)
    {
        if (Chosen is not { Stage: not null, IsEnabled: true }) return;
        var place = SKRect.Inflate(Chosen.StageBounds, 7, 7);
        float radius = Math.Min((Chosen.Skin?.Radius ?? 16) + 7, Math.Min(place.Width, place.Height) / 2);
        canvas.DrawRoundRect(place, radius, radius, Brush.Line(Theme.Night, 9));
        canvas.DrawRoundRect(place, radius, radius, Brush.Line(Theme.Amber, 5));
    }

    bool Press(Button? button)
    {
        if (button == null) return false;
        var at = Center(button);
        stage.Press(Stage.KeyPointer, at);
        stage.Release(Stage.KeyPointer, at);
        return true;
    }

    Button? Main()
    {
        var led = stage.Pointed?.Invoke() is { } place ? buttons.FindLast(button => IsWithin(button, place) || IsWithin(place, button)) : null;
        var topmost = led ?? buttons.FindLast(static button => button.IsMain);
        return topmost != null && stage.Time - topmost.ShownAt >= topmost.ReadingTime ? topmost : null;
    }

    static bool IsWithin(Element inner, Element outer)
    {
        for (Element? at = inner; at != null; at = at.Parent) if (at == outer) return true;
        return false;
    }

    void Choose(Button button) => (Chosen, stage.Changed) = (button, true);

    void Collect()
    {
        buttons.Clear();
        stage.Layout();
        Collect(root);
    }

    void Collect(Element element)
    {
        if (!element.Visible || !element.Touchable || element.Alpha < 0.01f) return;
        if (element is Button { IsEnabled: true, OnTap: not null } button && IsWithinReach(button)) buttons.Add(button);
        var inner = element.Inner;
        for (int i = 0; i < inner.Count; i++) Collect(inner[i]);
    }

    bool IsWithinReach(Button button)
    {
        for (var hit = stage.HitAt(Center(button)); hit != null; hit = hit.Parent) if (hit == button) return true;
        return false;
    }

    static SKPoint Center(Button button) => new(button.StageBounds.MidX, button.StageBounds.MidY);
}
