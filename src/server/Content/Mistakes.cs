namespace Kestro.Server.Content;

/// <summary>Everything wrong with the content, each with its file and row, so that one run names it all.</summary>
public sealed class Mistakes
{
    readonly List<string> found = [];

    public IReadOnlyList<string> Found => found;

    public void Add(string place, string text) => found.Add($"{place}: {text}");
}

/// <summary>The content can't be used. The message lists every mistake on a line of its own.</summary>
public sealed class ContentException(IReadOnlyList<string> mistakes)
    : Exception($"The content has {mistakes.Count} mistake{(mistakes.Count == 1 ? "" : "s")}:\n{string.Join('\n', mistakes)}")
{
    public IReadOnlyList<string> Mistakes => mistakes;
}
