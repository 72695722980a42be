using SkiaSharp;

namespace Kestro.Ui;

/// <summary>
/// All buttons by keyboard. One key presses the main button of what is on top; others choose a button, which then has a ring, and press it.
/// What a finger couldn't press, a key can't either.
/// </summary>
sealed class KeyFocus(Stage stage, Panel root)
{
    /// <summary>Whose finger still taps a key from before pays nothing.</summary>
    const float SecondsToThink = 0.7f;

    readonly List<Button> buttons = [];
    /// <summary>What was chosen last on each screen: who comes back goes on from there.</summary>
    readonly Dictionary<Type, string> latest = [];
    SKRect place;
    float chosenAt;

    public Button? Chosen { get; private set; }

    /// <summary>From one button to the next in the order in which they are read.</summary>
    public void Next(bool back)
    {
        Collect();
        if (buttons.Count == 0) return;
        buttons.Sort(static (a, b) => PlaceInText(a).CompareTo(PlaceInText(b)));
        int at = Chosen == null ? back ? 0 : -1 : buttons.IndexOf(Chosen);
        Choose(buttons[(at + (back ? -1 : 1) + buttons.Count) % buttons.Count]);
    }

    /// <summary>Line after line; two pages side by side one after the other.</summary>
    static (int Line, int Page, int LineOnPage, float Left) PlaceInText(Button button)
    {
        int line = Line(button.StageBounds.MidY);
        for (Element at = button; at.Parent != null; at = at.Parent)
            if (at.Parent is Spread { HasWideRoom: true } pages)
                return (Line(pages.StageBounds.Top), 1 + pages.Inner.TakeWhile(page => page != at).Count(), line, button.StageBounds.Left);
        return (line, 0, 0, button.StageBounds.Left);

        static int Line(float y) => (int)(y / 40);
    }

    /// <summary>To the nearest button in a direction. False if the keys are free to steer the game: nothing here waits for an answer.</summary>
    public bool Move(int right, int down)
    {
        Collect();
        if (Chosen == null || !buttons.Contains(Chosen))
        {
            if ((Latest() ?? Main() ?? FirstOnTop()) is not { } first) return false;
            Choose(first);
            return true;
        }
        Button? best = null;
        float least = float.MaxValue;
        foreach (var button in buttons)
        {
            if (button == Chosen || Way(Chosen.StageBounds, button.StageBounds, right, down) is not { } way || way >= least) continue;
            (best, least) = (button, way);
        }
        if (best != null) Choose(best);
        return true;
    }

    /// <summary>How far it seems to be: what lies straight ahead is near. Null for what isn't in that direction at all.</summary>
    static float? Way(SKRect from, SKRect to, int right, int down)
    {
        var (x, y) = (to.MidX - from.MidX, to.MidY - from.MidY);
        float along = x * right + y * down, aside = MathF.Abs(right != 0 ? y : x);
        float gap = MathF.Max(0, right != 0 ? MathF.Max(to.Top - from.Bottom, from.Top - to.Bottom) : MathF.Max(to.Left - from.Right, from.Left - to.Right));
        return along < 8 || gap > 3 * along ? null : along + 2.5f * gap + 0.4f * aside;
    }

    /// <summary>The chosen button, or else the main one.</summary>
    public bool Press()
    {
        Collect();
        return Chosen != null && buttons.Contains(Chosen) ? Press(Chosen) : PressMain(Main());
    }

    public bool PressMain()
    {
        Collect();
        return PressMain(Main(isNamed: true));
    }

    /// <summary>A press can make a list anew: then the choice stays on the button that has come in the place of the old one. It never goes on into a match.</summary>
    Button? Successor()
    {
        Collect();
        return buttons.Find(button => button.Id == Chosen!.Id && button.StageBounds.Contains(place.MidX, place.MidY) && ViewOf(button) is { LeavesArrows: false });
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
        if (Chosen is { Stage: null }) Chosen = Successor();
        if (Chosen is not { IsEnabled: true, SpansStage: false } || !IsWithinReach(Chosen)) return;
        place = Chosen.StageBounds;
        var ring = SKRect.Inflate(place, 7, 7);
        ring.Intersect(SKRect.Inflate(Root.FilledBy(stage), -3, -3)); // whole, also at the window's edge
        float radius = Math.Min((Chosen.Skin?.Radius ?? 16) + 7, Math.Min(ring.Width, ring.Height) / 2);
        int before = canvas.Save();
        if (KeyOn(Chosen) is { } key) canvas.ClipRoundRect(new(key.StageBounds, KeyCap.Radius), SKClipOperation.Difference, antialias: true); // stays whole
        canvas.DrawRoundRect(ring, radius, radius, Brush.Line(Theme.Night, 9));
        canvas.DrawRoundRect(ring, radius, radius, Brush.Line(Theme.Amber, 5));
        canvas.RestoreToCount(before);
    }

    bool PressMain(Button? button)
    {
        if (button == null) return false;
        if (!button.NeedsChoice || button == Chosen && stage.Time - chosenAt > SecondsToThink) return Press(button);
        if (button != Chosen) Choose(button);
        return true;
    }

    bool Press(Button button)
    {
        var at = Center(button);
        stage.Press(Stage.KeyPointer, at);
        stage.Release(Stage.KeyPointer, at);
        return true;
    }

    /// <param name="isNamed">the key is pressed whose name may stand on a button: that holds, whatever a lesson points at</param>
    Button? Main(bool isNamed = false)
    {
        var main = buttons.FindLast(static button => button.IsMain);
        var led = stage.Pointed?.Invoke().Select(place => buttons.Find(button => IsWithin(button, place) || IsWithin(place, button))).FirstOrDefault(button => button != null);
        var topmost = isNamed && main != null && KeyOn(main) != null ? main : led ?? main;
        return topmost != null && stage.Time - topmost.ShownAt >= topmost.ReadingTime ? topmost : null;
    }

    /// <summary>The name of its key, which lies on a button's edge.</summary>
    static Element? KeyOn(Button button)
    {
        foreach (var neighbour in button.Parent!.Inner) if (neighbour is KeyCap { Visible: true }) return neighbour;
        return null;
    }

    static bool IsWithin(Element inner, Element outer)
    {
        for (Element? at = inner; at != null; at = at.Parent) if (at == outer) return true;
        return false;
    }

    /// <summary>The screen that waits for an answer, with a main button or without one. A match doesn't: it is steered.</summary>
    View? Top => buttons.Count > 0 && ViewOf(buttons[^1]) is { LeavesArrows: false } top ? top : null;

    Button? Latest() => Top is { Modal: false } top && latest.TryGetValue(top.GetType(), out string? id) && stage.Pointed?.Invoke() == null
        ? buttons.Find(button => button.Id == id && ViewOf(button) == top) : null;

    Button? FirstOnTop() => Top is { } top ? buttons.Find(button => ViewOf(button) == top) : null;

    static View? ViewOf(Element? element)
    {
        while (element is not (null or View { Parent: Root })) element = element.Parent;
        return element as View;
    }

    /// <summary>In a list it comes to the middle, so that what is next to it can be chosen, too.</summary>
    void Choose(Button button)
    {
        (Chosen, chosenAt, stage.Changed) = (button, stage.Time, true);
        if (button.Id != null && ViewOf(button) is { } screen) latest[screen.GetType()] = button.Id;
        for (var around = button.Parent; around != null; around = around.Parent)
            if (around is ScrollView { IsHeld: false } list) list.ScrollTo(button, Theme.Time.Fast);
    }

    void Collect()
    {
        buttons.Clear();
        stage.Layout();
        Collect(root);
    }

    void Collect(Element element)
    {
        if (!element.Visible || !element.Touchable || element.Alpha < 0.01f) return;
        if (element is Button { IsEnabled: true, HasAnswer: true } button && IsWithinReach(button)) buttons.Add(button);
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
