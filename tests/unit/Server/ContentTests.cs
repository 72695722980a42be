using System.Runtime.CompilerServices;
using Kestro.Core;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

public class ContentTests
{
    static string Project([CallerFilePath] string here = "") => Path.GetFullPath(Path.Combine(here, "../../../.."));

    [Fact]
    public void TheGamesContentHasNoMistakes() => GameContent.Load(Path.Combine(Project(), "content"), Path.Combine(Project(), "assets"));

    [Fact]
    public void SheetsAreReadAsSpreadsheetsWriteThem()
    {
        var rows = Csv.Read("Key,English\r\n\r\nA,\"Hello, \"\"you\"\"\nthere\"\r\nB,x");
        Assert.Equal([1, 3, 5], rows.Select(row => row.Line));
        Assert.Equal(["A", "Hello, \"you\"\nthere"], rows[1].Cells);
    }
}
