/*
 * Edits a single line of text by keys and pointer, and paints it with its selection and blinking
 * caret. Caret and anchor are indices into Text, counted in chars. Typing and deleting go through
 * Replace, which sets the text, moves the caret and then tells OnChange; keys and drags move the
 * caret through Go. The caret blinks and shows only between TakeFocus and Leave. Paint also
 * settles the scroll, which LetterUnder needs to turn a pointer's place into an index.
 */
using System.Globalization;
using SkiaSharp;

namespace Kestro.Ui;

/// <summary>What the keyboard can do in a text, beside letters.</summary>
public enum EditKey { Left, Right, Home, End, Backspace, Delete, Enter, SelectAll, Copy, Cut, Paste }

/// <summary>One line of typed text. The host hands letters and keys to the one that has the <see cref="Stage.Focus"/>.</summary>
public sealed class TextField : Element
{
    const float Inset = 18, LetterSize = 20, DoubleClickSeconds = 0.35f;

    /// <summary>
    /// Equal when nothing is selected. The anchor stays while a selection grows, so the caret may
    /// be the smaller of the two.
    /// </summary>
    int caret, anchor; // the selection lies between them
    /// <summary>
    /// Seconds since Go or TakeFocus last set time to zero drive both the blinking and the double
    /// click. With pressedAt at negative infinity the span is infinite, so the next press can't
    /// count as a second one.
    /// </summary>
    float scroll, time, pressedAt = float.NegativeInfinity;

    public TextField() => Height = 60;

    public string Text
    {
        get;
        set
        {
            if (field == value) return;
            // Shorter text must pull both ends in, or Selected would slice past its end. OnChange
            // isn't told here, so its handler can set Text without being called again.
            field = value;
            (caret, anchor) = (Math.Min(caret, value.Length), Math.Min(anchor, value.Length));
            Invalidate(Change.Paint);
        }
    } = "";

    public string Placeholder { get; set => Set(ref field, value, Change.Paint); } = "";
    /// <summary>Shows dots, and gives nothing to the clipboard.</summary>
    public bool IsPassword { get; set => Set(ref field, value, Change.Paint); }
    /// <summary>
    /// Counted in chars and kept by Type alone: text set from code isn't cut.
    /// </summary>
    public int MaxLength { get; set; } = 24;
    public Action<string>? OnChange { get; set; }
    public Action<string>? OnSubmit { get; set; }

    public int Caret => caret;
    public string Selected => Text[Math.Min(caret, anchor)..Math.Max(caret, anchor)];
    bool HasFocus => Stage?.Focus == this;

    public void Select(int from, int to) => (anchor, caret) = (Math.Clamp(from, 0, Text.Length), Math.Clamp(to, 0, Text.Length));

    /// <summary>Types into this field from now on.</summary>
    public void TakeFocus()
    {
        if (Stage == null || HasFocus) return;
        Stage.Focus?.Leave();
        Stage.Focus = this;
        time = 0;
        pressedAt = float.NegativeInfinity;
        EveryFrame("caret", Blink);
    }

    internal void Leave()
    {
        if (HasFocus) Stage!.Focus = null;
        StopMotion("caret");
        anchor = caret;
        Invalidate(Change.Paint);
    }

    bool IsCaretOn => time % 1 < 0.5f;

    bool Blink(float seconds)
    {
        bool before = IsCaretOn;
        time += seconds;
        if (IsCaretOn != before) Invalidate(Change.Paint);
        return true;
    }

    // ---- keyboard

    /// <summary>Puts letters in the place of the selection, as far as there is room for them.</summary>
    public void Type(string letters)
    {
        // The selection makes way, so its length counts as room: 20 of 24 chars with 3 selected
        // leave 7.
        int start = Math.Min(caret, anchor), room = MaxLength - Text.Length + Selected.Length, taken = 0;
        // Line feeds and tabs become spaces and other control characters go, so a pasted Windows
        // line break leaves one space.
        letters = string.Concat(letters.Select(letter => letter is '\n' or '\t' ? ' ' : letter).Where(letter => !char.IsControl(letter)));
        while (taken < letters.Length && taken + LetterAt(letters, taken) is var next && next <= room) taken = next;
        // Only whole letters were taken: an emoji of two chars stays out where one is free. Even
        // if nothing fits, the selection is deleted.
        Replace(letters[..taken], start + taken);
    }

    /// <param name="selects">with Shift: the selection grows or shrinks</param>
    /// <param name="words">with Control: goes on by whole words</param>
    public void Press(EditKey key, bool selects = false, bool words = false)
    {
        switch (key)
        {
            // Must come before the next case: a plain arrow ends a selection at its edge instead
            // of going one letter on.
            case EditKey.Left or EditKey.Right when caret != anchor && !selects && !words:
                Go(key == EditKey.Left ? Math.Min(caret, anchor) : Math.Max(caret, anchor));
                break;
            case EditKey.Left or EditKey.Right: Go(Beside(key, words), selects); break;
            case EditKey.Home: Go(0, selects); break;
            case EditKey.End: Go(Text.Length, selects); break;
            case EditKey.SelectAll:
                // Brings the anchor to the start, where the second step leaves it.
                Go(0);
                Go(Text.Length, selects: true);
                break;
            case EditKey.Backspace or EditKey.Delete:
                // With nothing selected, the neighbouring letter or word becomes the selection. At
                // the text's edge that is empty, and Replace changes nothing.
                if (caret == anchor) anchor = Beside(key == EditKey.Delete ? EditKey.Right : EditKey.Left, words);
                Replace("", Math.Min(caret, anchor));
                break;
            case EditKey.Copy or EditKey.Cut:
                // For a password even a cut leaves the text as it is.
                if (Selected == "" || IsPassword) break;
                Stage?.WriteClipboard(Selected);
                if (key == EditKey.Cut) Replace("", Math.Min(caret, anchor));
                break;
            case EditKey.Paste: Type(Stage?.ReadClipboard() ?? ""); break;
            case EditKey.Enter:
                string text = Text;
                // Leaves before the handler runs, so that a handler which takes the focus back for
                // this field keeps it.
                Leave();
                OnSubmit?.Invoke(text);
                break;
        }
    }

    /// <summary>
    /// Setting time to zero shows the caret at once after each move, wherever it was in its
    /// blinking.
    /// </summary>
    void Go(int to, bool selects = false)
    {
        (caret, time) = (to, 0);
        if (!selects) anchor = to;
        Invalidate(Change.Paint);
    }

    /// <summary>
    /// In "abcd" with "bc" selected, "x" and 2 give "axd" with the caret after the x. OnChange
    /// comes last, when text and caret agree, and not if the text stayed the same.
    /// </summary>
    void Replace(string letters, int newCaret)
    {
        string before = Text, text = before[..Math.Min(caret, anchor)] + letters + before[Math.Max(caret, anchor)..];
        Text = text;
        Go(newCaret);
        if (text != before) OnChange?.Invoke(text);
    }

    /// <summary>What the player takes for one letter may be made of several.</summary>
    static int LetterAt(string text, int index) => StringInfo.GetNextTextElementLength(text, index);

    int Beside(EditKey side, bool words)
    {
        if (words) return side == EditKey.Left ? WordStart(caret) : WordEnd(caret);
        if (side == EditKey.Right) return caret < Text.Length ? caret + LetterAt(Text, caret) : caret;
        // Letters can be measured only forwards, so this walks from the start to the last one that
        // begins before the caret.
        int at = 0;
        while (at < caret && at + LetterAt(Text, at) is var next && next < caret) at = next;
        return at;
    }

    /// <summary>
    /// Skips what is no letter or digit, then the word itself: in "foo, bar" it goes from 5 to 0.
    /// WordEnd mirrors it.
    /// </summary>
    int WordStart(int from)
    {
        while (from > 0 && !char.IsLetterOrDigit(Text[from - 1])) from--;
        while (from > 0 && char.IsLetterOrDigit(Text[from - 1])) from--;
        return from;
    }

    int WordEnd(int from)
    {
        while (from < Text.Length && !char.IsLetterOrDigit(Text[from])) from++;
        while (from < Text.Length && char.IsLetterOrDigit(Text[from])) from++;
        return from;
    }

    // ---- finger

    protected override bool TakesPresses => true;

    protected internal override bool WantsDrag(Pointer pointer) => MathF.Abs(pointer.Travel.X) > MathF.Abs(pointer.Travel.Y);

    protected internal override void PointerDown(Pointer pointer)
    {
        TakeFocus();
        int at = LetterUnder(pointer);
        // Compared before Go, which resets the time and moves the caret.
        bool again = time - pressedAt is >= 0 and < DoubleClickSeconds && at == caret;
        Go(at);
        pressedAt = time;
        // Dots show no words, so a double click on a password only places the caret.
        if (!again || IsPassword) return;
        anchor = WordStart(at);
        caret = WordEnd(anchor);
    }

    protected internal override void PointerMove(Pointer pointer)
    {
        // Small tremors don't select. Beyond them the anchor stays where the press put it.
        if (pointer.Travel.Length > 4) Go(LetterUnder(pointer), selects: true);
    }

    /// <summary>
    /// The caret goes to the nearer side of a letter: if it spans 10 to 20, x = 14 gives the place
    /// before it and 16 the one after. In leftward text positions fall as the index rises, so the
    /// comparison is turned round.
    /// </summary>
    int LetterUnder(Pointer pointer)
    {
        float x = ToLocal(pointer.Position).X - Inset + scroll;
        int at = 0;
        while (at < Text.Length && at + LetterAt(Text, at) is var next && (Along(at) + Along(next)) / 2 < x != IsLeftward) at = next;
        return at;
    }

    // ---- looks

    SKFont Font => Fonts.Get(Theme.Body.Face, LetterSize, Shown, Shown);

    /// <summary>
    /// One dot for each char, so that an index into Text also fits here.
    /// </summary>
    string Shown => IsPassword ? new string('•', Text.Length) : Text;

    /// <summary>What is written from right to left alone is typed so, too. Among other words its letters stand side by side until the field is left.</summary>
    bool IsLeftward => JoinedLetters.AreAlone(Shown) && JoinedLetters.RunLeft(Shown);

    /// <summary>
    /// The whole text decides, not the piece, so that pieces are measured in the way Paint sets the
    /// letters.
    /// </summary>
    float Measure(string text) => JoinedLetters.AreAlone(Shown) ? JoinedLetters.Measure(text, Font) : Font.MeasureText(text);

    /// <summary>Where the caret stands before a letter.</summary>
    float Along(int index) => IsLeftward ? Measure(Shown) - Measure(Shown[..index]) : Measure(Shown[..index]);

    protected override SKSize MeasureContent(SKSize room) => new(room.Width, 60);

    protected override void Paint(SKCanvas canvas)
    {
        (HasFocus ? Theme.Field with { Border = Theme.Sky } : Theme.Field).Paint(canvas, Bounds);
        float room = Size.Width - 2 * Inset, at = Along(caret), middle = Size.Height / 2;
        // Follows the caret: with 200 of room and the caret at 250, a scroll of 0 becomes 50.
        if (HasFocus) scroll = Math.Clamp(scroll, at - room, at);
        // Takes back scroll that is no longer needed after deleting; text that fits lies at 0.
        scroll = Math.Clamp(scroll, 0, Math.Max(0, Measure(Shown) - room));
        // Slightly wider than the text's room, or a caret at either end would be cut.
        canvas.ClipRect(SKRect.Create(Inset - 3, 0, room + 6, Size.Height), antialias: true);
        canvas.Translate(Inset - scroll, 0);
        if (caret != anchor)
        {
            float other = Along(anchor);
            canvas.DrawRoundRect(new SKRect(Math.Min(at, other), middle - 15, Math.Max(at, other), middle + 15), 4, 4, Brush.Of(Theme.Sky.WithAlpha(90)));
        }
        bool hints = Text == "" && !HasFocus;
        string text = hints ? Placeholder : Shown;
        using var letters = JoinedLetters.AreAlone(text) ? JoinedLetters.Paint(text, Font) : SKTextBlob.Create(text, Font);
        // The baseline lies half a capital's height below the middle, which centres capitals.
        if (letters != null) canvas.DrawText(letters, 0, middle + Font.Metrics.CapHeight / 2, Brush.Of(hints ? Theme.InkSoft : Theme.Ink));
        if (HasFocus && IsCaretOn) canvas.DrawRoundRect(SKRect.Create(at - 1, middle - 14, 2.5f, 28), 1, 1, Brush.Of(Theme.Sky));
    }
}
