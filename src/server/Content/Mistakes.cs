namespace Kestro.Server.Content;

/// <summary>Everything wrong with the content, each with its file and row, so that one run names it all.</summary>
public sealed class Mistakes
{
    readonly List<string> found = [];

    public IReadOnlyList<string> Found => found;

    /// <summary>Reports a mistake; the same one again counts once.</summary>
    public void Add(string place, string text)
    {
        string mistake = $"{place}: {text}";
        if (!found.Contains(mistake)) found.Add(mistake);
    }
}

/// <summary>The content can't be used. The message lists every mistake on a line of its own.</summary>
public sealed class ContentException(IReadOnlyList<string> mistakes)
    : Exception($"The content has {mistakes.Count} mistake{(mistakes.Count == 1 ? "" : "s")}:\n{string.Join('\n', mistakes)}")
{
    public IReadOnlyList<string> Mistakes => mistakes;
}
