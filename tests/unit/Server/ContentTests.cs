/*
 * Loads the game's real content to show that it is free of mistakes, then damages copies of it to
 * show that mistakes are found and named. Tests that change something first call CopyContent,
 * which fills a temporary folder, then edit files there and load that folder. Replace returns the
 * row it changed, and the expected messages are built from it. Mistakes arrive together in one
 * ContentException, while missing translations are only listed on the loaded content. xUnit makes
 * a new instance for each test, so each has its own folder, which Dispose deletes.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Services;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

public sealed class ContentTests : IDisposable
{
    static readonly string Content = Path.Combine(Project(), "content");
    /// <summary>
    /// Created empty; CopyContent has to run before anything is replaced or loaded here.
    /// </summary>
    readonly string copy = Directory.CreateTempSubdirectory("kestro-content-").FullName;

    /// <summary>
    /// The compiler fills in the path of the calling source file. Four steps up take away the file
    /// name, Server, unit and tests, which leaves the project's root. That is right only for
    /// callers in this folder; one at another depth would get a different directory.
    /// </summary>
    internal static string Project([CallerFilePath] string here = "") => Path.GetFullPath(Path.Combine(here, "../../../.."));

    public void Dispose() => Directory.Delete(copy, true);

    /// <summary>
    /// Needs no assertion, because loading throws a ContentException when there are mistakes. The
    /// assets folder is passed here as well, which the other tests leave out.
    /// </summary>
    [Fact]
    public void TheGamesContentHasNoMistakes() => GameContent.Load(Content, Path.Combine(Project(), "assets"));

    /// <summary>The server lives in the game's process, where numbers are written as the player reads them.</summary>
    [Fact]
    public void The_players_language_changes_no_number_in_the_content()
    {
        // Turns the parts that hold many numbers into one text, so that two loads can be compared
        // as a whole.
        string Read()
        {
            var content = GameContent.Load(Content);
            return string.Join('\n', WireJson.Write(content.Catalogue.All<FishActionsContent>()), WireJson.Write(content.Catalogue.All<ItemContent>().Cast<object>()),
                WireJson.Write(content.Stores),
                WireJson.Write(TutorialTables.Read(Content).Data.Sections));
        }
        string plain = Read();
        CultureInfo.CurrentCulture = WrittenNumbers.Like("1.234,5"); // for this test alone
        // Makes sure the decimal comma is really in force; otherwise the comparison below would
        // pass without testing anything.
        Assert.Equal("2,5", $"{2.5}");
        Assert.Equal(plain, Read());
    }

    [Fact]
    public void TheFirstLakePaysGearThatABeginnerCanUse()
    {
        var content = GameContent.Load(Content);
        // A reward is written as kind and rarity with a colon between them; tiers without gear are
        // left out.
        var gear = content.Catalogue.Get<FishingDestinationContent>(ContentIdFinder.FishingDestination("2")).ScoreRewardList
            .Where(tier => tier.GearBoxRewards != "").Select(tier => tier.GearBoxRewards.Split(':')).ToList();
        // Needed because Assert.All passes on an empty list.
        Assert.NotEmpty(gear);
        // The kind is the second part of the content id, as Reel is in
        // items.Reel.ID_Reel_WoodenWheel. At least one sold item of that kind and rarity must be
        // usable from level 1.
        Assert.All(gear, wanted => Assert.Contains(content.Sold, item => item.ContentId.Split('.')[1] == wanted[0] && $"{item.Rarity}" == wanted[1] && item.UsableFrom <= 1));
    }

    void CopyContent()
    {
        foreach (string file in Directory.EnumerateFiles(Content, "*", SearchOption.AllDirectories))
        {
            string target = Path.Combine(copy, Path.GetRelativePath(Content, file));
            // Files can come from subfolders that don't exist in the copy yet. File.Copy refuses
            // to overwrite, so a test can call this only once.
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
    }

    [Fact]
    public void ADocumentThatEndsInTheMiddleIsNamed()
    {
        CopyContent();
        string[] documents = Directory.GetFiles(Path.Combine(copy, "configuration"), "*.json");
        // Cuts the last ten characters off each document directly in the folder; those in
        // subfolders stay whole. The one exception must then name them all, not just the first.
        foreach (string file in documents) File.WriteAllText(file, File.ReadAllText(file)[..^10]);
        var mistakes = Assert.Throws<ContentException>(() => GameContent.Load(copy)).Mistakes;
        Assert.All(documents, file => Assert.Contains(mistakes, mistake => mistake.StartsWith($"configuration/{Path.GetFileName(file)} row ")));
    }

    [Fact]
    public void A_version_for_a_test_says_only_what_is_different()
    {
        CopyContent();
        string few = Directory.CreateDirectory(Path.Combine(copy, "configuration", "trials", "casts", "few")).FullName;
        // Holds two settings and a comment after the JSON, which the reader has to accept.
        File.WriteAllText(Path.Combine(few, "GlobalConfigs.json"), """{ "DestinationSystem": { "PlayerCastAmount": 5 }, "TryAgainSystem": { "Cost": [1] } } // fewer""");
        var content = GameContent.Load(copy);
        // Single demands that this is the only variant, so a trial added to the game's own content
        // would make this test fail.
        var (usual, other) = (Read(content.Documents["GlobalConfigs"]), Read(content.Variants.Single().Text));
        Assert.Equal(5, other.DestinationSystem.PlayerCastAmount);
        Assert.Equal([1], other.TryAgainSystem.Cost);
        (other.DestinationSystem.PlayerCastAmount, other.TryAgainSystem.Cost) = (usual.DestinationSystem.PlayerCastAmount, usual.TryAgainSystem.Cost);
        Assert.Equal(WireJson.Write(usual), WireJson.Write(other));

        static GlobalConfigsDto Read(string text) => WireJson.Read<GlobalConfigsDto>(text)!;
    }

    [Fact]
    public void ALanguageMayBeUnfinished()
    {
        CopyContent();
        // Has to come first: the header must end with English for the two new columns to follow it
        // directly.
        ForgetOtherLanguages();
        Replace("terms.csv", "Key,Type,Desc,English", "Key,Type,Desc,English,German,pl");
        // Only this term gets a Polish text, and its German cell stays empty. So German lacks one
        // term more than Polish, which the difference of the counts checks.
        Replace("terms.csv", "UI_TRY_AGAIN,Text,,Try again", "UI_TRY_AGAIN,Text,,Try again,,Jeszcze raz");
        var left = GameContent.Load(copy).Untranslated;
        Assert.Collection(left, german => Assert.StartsWith("German: ", german), polish => Assert.StartsWith("pl: ", polish));
        Assert.Equal(1, Count(left[0]) - Count(left[1]));

        Replace("terms.csv", "English,German,pl", "English,Gorman,pl");
        // English has no {0} in this term, so a translation with one has a place that no value
        // belongs to. Unlike a missing text, this stops the load.
        int row = Replace("terms.csv", ",,Jeszcze raz", ",,{0} raz");
        var mistakes = Assert.Throws<ContentException>(() => GameContent.Load(copy)).Mistakes;
        Assert.Contains(mistakes, mistake => mistake.StartsWith("terms.csv: 'Gorman' over a column is no language"));
        Assert.Contains(mistakes, mistake => mistake.StartsWith($"terms.csv row {row}: 'UI_TRY_AGAIN' has other places for values in pl"));

        // The number is the second word, after the language and its colon.
        static int Count(string sentence) => int.Parse(sentence.Split(' ')[1], CultureInfo.InvariantCulture);
    }

    /// <summary>Whatever the game has been translated into by now.</summary>
    void ForgetOtherLanguages()
    {
        string sheet = Path.Combine(copy, "terms.csv");
        // Keeps the first four columns, key to English. Cells are quoted again where needed, or a
        // comma inside a text would shift the columns: say "hi" is written as "say ""hi""".
        File.WriteAllLines(sheet, Csv.Read(File.ReadAllText(sheet)).Select(row => string.Join(',', row.Cells.Take(4).Select(Cell))));

        static string Cell(string text) => text.IndexOfAny([',', '"', '\n']) < 0 ? text : $"\"{text.Replace("\"", "\"\"")}\"";
    }

    [Fact]
    public void EveryMistakeIsNamedAtOnceWithItsRow()
    {
        CopyContent();
        // None of the replacements adds or removes a line, so the rows returned stay right however
        // many edits a file gets.
        int reference = Replace("fish/families.csv", "YellowPerch,10,,Nibbler,", "YellowPerch,10,,Dreamer,");
        // Gives this reel the id of the one in the row above, which is why the message expects the
        // earlier row to be one less.
        int twice = Replace("gear/reels.csv", "ID_Reel_LeafSpinner,", "ID_Reel_WoodenWheel,");
        Replace("terms.csv", "ID_Rod_LakeRunner,", "ID_Rod_LakeWalker,");
        // Replaces the text with itself, only to learn the rod's row. The mistake was made in
        // terms.csv the line before, but is reported where the term is used.
        int rod = Replace("gear/rods.csv", "ID_Rod_LakeRunner,", "ID_Rod_LakeRunner,");
        Replace("configuration/GlobalConfigs.json", "\"PlayerCastAmount\"", "\"PlayerCasts\"");
        Replace("gear/lures.csv", "YellowPerch GreenSunfish WhiteCrappie BlackCrappie SpottedBass", "WhiteShark");
        int planned = Replace("events/events.csv", "YellowPerch SpottedBass", "WhiteShark");
        Replace("gear/rarities.csv", "Common,", "Rare,");
        Replace("gear/upgrades.csv", "3,25,", "2,25,");
        Replace("new-player.json", "\"SC\": 500", "\"SC\": -500");
        // Puts a minus before whatever number stands there, so the check below compares only the
        // beginning of the message.
        Replace("configuration/GlobalConfigs.json", "\"DestinationCooldown\": ", "\"DestinationCooldown\": -");
        int vague = Replace("quests.csv", "CatchFishSize,700 3", "CatchFishSize,700"), lesson = Replace("quests.csv", "SpendTicket,1", "EmitWave,1");
        int free = Replace("levels.csv", "2,70,100,", "2,70,-100,");
        Replace("configuration/StoreOffers.json", "ID_bundle_picnic", "ID_bundle_picknick");
        Replace("configuration/HookPhaseConfigs.json", "\"Precision\": 2", "\"Precision\": 1");

        // One load has to collect all of these mistakes; stopping at the first would leave the
        // later assertions without their messages.
        var mistakes = Assert.Throws<ContentException>(() => GameContent.Load(copy)).Mistakes;
        Assert.Contains($"fish/families.csv row {reference}: there is no 'FishActionProfiles.Dreamer'", mistakes);
        Assert.Contains($"gear/reels.csv row {twice}: 'items.Reel.ID_Reel_WoodenWheel' stands in gear/reels.csv row {twice - 1} already", mistakes);
        Assert.Contains($"gear/rods.csv row {rod}: terms.csv has no term 'ID_Rod_LakeRunner'", mistakes);
        Assert.Contains(mistakes, mistake => mistake.Contains("ID_Lure_RiverSpoon attracts only 0"));
        Assert.Contains($"events/events.csv row {planned}: WhiteShark doesn't live at FishingDestination.2_Spot.1", mistakes);
        Assert.Contains("StoreOffers: packs.csv has no 'ID_bundle_picknick'", mistakes);
        Assert.Contains("HookPhaseConfigs: $.PrecisionBar has Precision 1 more than once", mistakes);
        Assert.Contains("gear/rarities.csv: there is no Common", mistakes);
        Assert.Contains("gear/upgrades.csv: there is no level 3, which gear/rarities.csv lets gear reach", mistakes);
        Assert.Contains("new-player.json: 'SC' is -500, and can't be below 0", mistakes);
        Assert.Contains(mistakes, mistake => mistake.StartsWith("configuration/GlobalConfigs.json: 'DestinationSystem.DestinationCooldown' is -"));
        Assert.Contains($"levels.csv row {free}: 'Coins' should be a number, not '-100'", mistakes);
        Assert.Contains($"quests.csv row {vague}: '700' doesn't say what CatchFishSize wants", mistakes);
        Assert.Contains($"quests.csv row {lesson}: EmitWave is nothing for a daily or weekly quest", mistakes);
        Assert.Contains("configuration/GlobalConfigs.json: there is no setting 'DestinationSystem.PlayerCasts'", mistakes);
    }

    /// <summary>Changes a text that stands once in a file, and says in which row.</summary>
    int Replace(string file, string text, string other)
    {
        string path = Path.Combine(copy, file), old = File.ReadAllText(path);
        int at = old.IndexOf(text, StringComparison.Ordinal);
        // Fails at once when the content no longer has the text, instead of letting a test go on
        // with an unchanged file.
        Assert.True(at >= 0, $"{file} has no {text}");
        File.WriteAllText(path, old[..at] + other + old[(at + text.Length)..]);
        // Counts the line breaks before the place: with two of them, the text stands in row 3.
        return old[..at].Count(c => c == '\n') + 1;
    }

    [Fact]
    public void SheetsAreReadAsSpreadsheetsWriteThem()
    {
        var rows = Csv.Read("Key,English\r\n\r\nA,\"Hello, \"\"you\"\"\nthere\"\r\nB,x");
        Assert.Equal([1, 3, 5], rows.Select(row => row.Line));
        Assert.Equal(["A", "Hello, \"you\"\nthere"], rows[1].Cells);
    }
}
