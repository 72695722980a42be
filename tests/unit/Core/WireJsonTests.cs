/*
 * Fixes the JSON format that WireJson writes and reads: which members travel, how enums, maps and
 * tuples look, and what missing, null or malformed input does. Small private types show the single
 * rules, and a reflection test then runs a round trip over the record types of the WireJson
 * assembly. The last tests check real records whose field names or nested defaults must survive.
 */
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Core;

public class WireJsonTests
{
    enum Kind { First, Second }
    /// <summary>
    /// The non-zero initial values make it visible whether a missing member keeps its default or is
    /// reset.
    /// </summary>
    sealed class Inner { public int Gain = 5, Other = 1; }
    class Base
    {
        public long Id;
        /// <summary>
        /// A private field travels only because of JsonInclude; Kept lets the tests read it back.
        /// </summary>
        [JsonInclude] int kept = 1;
        public int Kept() => kept;
    }
    sealed class Sample : Base
    {
        public string? Name;
        public Kind Kind;
        public Dictionary<Kind, int> Counts = [];
        public (string, long) Pair;
        public Inner Inner = new();
        /// <summary>
        /// A computed property must not appear in the written text.
        /// </summary>
        public int Derived => 7;
    }

    [Fact]
    public void A_record_travels_as_its_fields_and_comes_back()
    {
        var sample = new Sample { Id = 9, Name = "Zo\u00eb \"<\\\ud83d\udc1f\n", Kind = Kind.Second, Counts = { [Kind.Second] = 3 }, Pair = ("a", 4) };
        string text = WireJson.Write(sample);
        // Base fields come first, enums are numbers, and a map is a list of Key and Value pairs.
        // This is a raw literal, so its backslashes are part of the expected text: non-ASCII
        // characters are written as lowercase escapes, while < stays as it is.
        Assert.Equal("""{"Id":9,"kept":1,"Name":"Zo\u00eb \"<\\\ud83d\udc1f\n","Kind":1,"Counts":[{"Key":1,"Value":3}],"Pair":{"Item1":"a","Item2":4},"Inner":{"Gain":5,"Other":1}}""", text);
        Assert.Equal(text, WireJson.Write(WireJson.Read<Sample>(text)));
        // Gain is absent and keeps 5, and the unknown member is ignored.
        Assert.Equal(5, WireJson.Read<Sample>("""{"Inner":{"Other":2},"Unknown":1}""").Inner.Gain);
        Assert.Equal(8, WireJson.Read<Sample>("""{"kept":8}""").Kept());
    }

    [Fact]
    public void Null_reaches_only_what_can_be_null()
    {
        // Null is stored only in the nullable Name; the other two members keep their initial
        // values.
        var sample = WireJson.Read<Sample>("""{"Name":null,"Counts":null,"Inner":null}""");
        Assert.Null(sample.Name);
        Assert.Empty(sample.Counts);
        Assert.Equal(5, sample.Inner.Gain);
    }

    /// <summary>
    /// Wrong shapes, cut-off text and a bare null all surface as JsonException, so a caller has one
    /// type to catch.
    /// </summary>
    [Theory]
    [InlineData("""{"Counts":{"First":1}}""")]
    [InlineData("""{"Counts":[{"Key":1""")]
    [InlineData("""{"Kind":"Second"}""")]
    [InlineData("""[]""")]
    [InlineData("""null""")]
    public void What_is_no_record_is_refused_as_such(string text) => Assert.Throws<JsonException>(() => WireJson.Read<Sample>(text));

    [Fact]
    public void A_map_needs_its_keys() =>
        Assert.Throws<JsonException>(() => WireJson.Read<Dictionary<string, int>>("""[{"Value":1}]"""));

    /// <summary>Finds keys that occur twice, types that can't be written, and records that hold themselves.</summary>
    [Fact]
    public void Every_record_comes_back_as_it_was()
    {
        // Picks concrete classes with a parameterless constructor and public instance fields.
        // Those holding a JsonElement are left out because an unset one can't be serialized.
        var records = typeof(WireJson).Assembly.GetExportedTypes().Where(type =>
            type is { IsClass: true, IsAbstract: false, IsGenericTypeDefinition: false } && type.GetConstructor([]) is not null
            && type.GetFields(BindingFlags.Public | BindingFlags.Instance) is { Length: > 0 } fields && !fields.Any(field => field.FieldType == typeof(JsonElement)));
        Assert.All(records, type =>
        {
            string fresh = JsonSerializer.Serialize(Activator.CreateInstance(type), type, WireJson.Options);
            // Reading "{}" must give the same text as a new instance, which proves that missing
            // members keep their defaults.
            foreach (string text in new[] { fresh, "{}" })
                Assert.Equal(fresh, JsonSerializer.Serialize(JsonSerializer.Deserialize(text, type, WireJson.Options), type, WireJson.Options));
        });
    }

    [Fact]
    public void A_season_travels_under_the_names_of_its_fields()
    {
        var season = new SeasonDto { Id = "ID_Season_3", Levels = [new() { Level = 1 }] };
        using var json = JsonDocument.Parse(WireJson.Write(season));
        Assert.Equal(["_id", "_number", "_name", "_startDate", "_endDate", "_price", "_eliteAdd", "_currency", "_levels", "_maxLevel"],
            json.RootElement.EnumerateObject().Select(member => member.Name));
        // LevelAmountReward isn't in the text and keeps its default of 2.
        Assert.Equal(2, WireJson.Read<SeasonDto>("""{"_maxLevel":{"RequiredXP":100}}""").MaxLevel.LevelAmountReward);
    }

    [Fact]
    public void Gains_that_the_reel_document_leaves_out_keep_their_values()
    {
        Assert.Equal(0.75f, WireJson.Read<ReelPhaseConfigsDto>("{}").RodReelGainConfig.NotReelingOutsideArea.TensionRecovery);
        // Defaults survive at each depth: the named gain becomes 3, its neighbour stays 0.75, and
        // the section left out keeps its own 1.5.
        var gains = WireJson.Read<ReelPhaseConfigsDto>("""{"RodReelGainConfig":{"ReelInsideArea":{"ReelSpeedGain":3}}}""").RodReelGainConfig;
        Assert.Equal((3, 0.75f), (gains.ReelInsideArea.ReelSpeedGain, gains.ReelInsideArea.TensionGain));
        Assert.Equal(1.5f, gains.ReelOutsideArea.TensionGain);
    }
}
