using Kestro.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>Prints a phrase letter after letter, and page after page where it is long. A press shows the rest of the page, or turns it.</summary>
/// <param name="maxLines">on one page</param>
sealed class TextPrinter(Label label, int maxLines)
{
    const float SecondsToRead = 2.5f;

    IReadOnlyList<(int First, int Count)> lines = [];
    int line;
    bool endsByItself, hasEnded;

    /// <summary>A page can be read as a whole: a press goes on.</summary>
    public event Action? OnPageWritten;
    public event Action? OnPageStarted;
    /// <summary>The phrase is over.</summary>
    public event Action? OnEnded;

    bool IsWriting => label.VisibleCount < PageLength;
    int PageLength => Page.Sum(line => line.Count);
    IEnumerable<(int First, int Count)> Page => lines.Skip(line).Take(maxLines);

    /// <param name="endsByItself">nobody presses: pages turn after a while, and the last one stays</param>
    public void SetText(string text, bool endsByItself)
    {
        (this.endsByItself, hasEnded, line) = (endsByItself, false, 0);
        label.Text = text;
        label.Height = float.NaN;
        label.FirstVisible = 0;
        label.VisibleCount = int.MaxValue;
        label.Stage?.Layout();
        lines = label.LettersOfLines;
        if (lines.Count > maxLines) label.Height = label.Size.Height * maxLines / lines.Count;
        Print();
    }

    void Print()
    {
        int length = PageLength;
        (label.FirstVisible, label.VisibleCount) = (lines.Count > 0 ? lines[line].First : 0, 0);
        OnPageStarted?.Invoke();
        label.Animate("type", length / LettersPerSecond, t => label.VisibleCount = (int)(t * length), Theme.Ease.Linear).Then(EndPage);
    }

    const float LettersPerSecond = 40;

    void EndPage()
    {
        label.VisibleCount = PageLength;
        OnPageWritten?.Invoke();
        if (!endsByItself) return;
        if (line + maxLines >= lines.Count) End();
        else label.Animate("read", SecondsToRead, _ => { }).Then(Turn);
    }

    public void NextLines()
    {
        if (IsWriting)
        {
            label.StopMotion("type");
            EndPage();
        }
        else if (line + maxLines >= lines.Count) End();
        else Turn();
    }

    void Turn()
    {
        line += maxLines;
        Print();
    }

    void End()
    {
        if (hasEnded) return;
        hasEnded = true;
        OnEnded?.Invoke();
    }
}
