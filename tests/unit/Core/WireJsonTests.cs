using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Core;

public class WireJsonTests
{
    enum Kind { First, Second }
    sealed class Inner { public int Gain = 5, Other = 1; }
    sealed class Sample
    {
        public string? Name;
        public Kind Kind;
        public Dictionary<Kind, int> Counts = [];
        public (string, long) Pair;
        public Inner Inner = new();
        public int Derived => 7;
    }

    [Fact]
    public void A_record_travels_as_its_fields_and_comes_back()
    {
        var sample = new Sample { Name = "Zo\u00eb \"<\\\ud83d\udc1f\n", Kind = Kind.Second, Counts = { [Kind.Second] = 3 }, Pair = ("a", 4) };
        string text = WireJson.Write(sample);
        Assert.Equal("""{"Name":"Zo\u00eb \"<\\\ud83d\udc1f\n","Kind":1,"Counts":[{"Key":1,"Value":3}],"Pair":{"Item1":"a","Item2":4},"Inner":{"Gain":5,"Other":1}}""", text);
        Assert.Equal(text, WireJson.Write(WireJson.Read<Sample>(text)));
        Assert.Equal(5, WireJson.Read<Sample>("""{"Inner":{"Other":2},"Unknown":1}""").Inner.Gain);
    }
}
