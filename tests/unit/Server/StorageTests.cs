/*
 * Damages, removes or replaces the saved database and checks what the server makes of it at its
 * next start. The usual course is to play, dispose of the running server, change server.db or its
 * copies, call Restart, and look at RestoredFrom, SetAside and what the players still have. The
 * server must be stopped before the file is touched. Other tests count the stored answers, or
 * start the server where it has to refuse.
 */
using System.IO.Compression;
using System.Text;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server;
using Kestro.Server.Content;
using Kestro.Server.Storage;
using Microsoft.Data.Sqlite;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>The saved progress on a bad disk.</summary>
public sealed class StorageTests : IDisposable
{
    readonly TestServer server = new(new GameContent { Catalogue = new Catalogue(), Documents = new Dictionary<string, string>(), Stores = [], TermSheet = "" });

    /// <summary>
    /// Cast anew at each use, not kept, because a restart may put another object there.
    /// </summary>
    EmbeddedServer Running => (EmbeddedServer)server.Running;

    /// <summary>
    /// Within this class the name hides System.IO.File, which is therefore written out in full.
    /// </summary>
    string File => Path.Combine(server.Folder, "server.db");

    public void Dispose() => server.Dispose();

    /// <summary>What happens to the database, with a copy beside it or without one.</summary>
    [Theory]
    [InlineData("emptied", true), InlineData("emptied", false)]
    [InlineData("gone", true), InlineData("gone", false)]
    [InlineData("cut off", true), InlineData("cut off", false)]
    [InlineData("spoilt head", true), InlineData("spoilt head", false)]
    [InlineData("spoilt version", true)]
    [InlineData("spoilt middle", true), InlineData("spoilt middle", false)]
    [InlineData("spoilt text", true)]
    [InlineData("another program's", true), InlineData("another program's", false)]
    [InlineData("no tables", true)]
    public async Task Progress_comes_back_from_the_newest_copy(string damage, bool hasCopy)
    {
        var player = await server.Join(developer: true);
        var inventory = player.Hosted<IHostedInventory>();
        await inventory.Update(new() { Currencies = [new() { CurrencyId = "currency.Soft", Amount = 100 }] });
        // The long name gives "spoilt text" a run of x to find in the file.
        await server.Running.Perform(player.Id, call => call.Player.Get<PlayerDataDto>().Name = new string('x', 20_000));
        server.Running.Dispose();
        // What lies there after the damage, to be compared with what the server sets aside.
        byte[] lost = Spoil(damage);
        if (!hasCopy) foreach (string copy in Directory.GetFiles(server.Folder, "copy*")) System.IO.File.Delete(copy);

        server.Restart();
        if (hasCopy)
        {
            // The balance shows that the copy includes the last gift. Without a copy a new game
            // has begun, which doesn't know the player's token: hence Unauthorized.
            Assert.NotNull(Running.RestoredFrom);
            Assert.Equal(100, (await inventory.GetBalances(["currency.Soft"]))["currency.Soft"]);
        }
        else Assert.Equal(ResponseStatusType.Unauthorized, (await Assert.ThrowsAsync<BackendException>(() => inventory.GetBalances([]))).Status);
        // A spoilt file must be kept byte for byte. For "emptied" and "gone" there is nothing to
        // compare.
        if (lost.Length > 0) Assert.Equal(lost, System.IO.File.ReadAllBytes(Path.Combine(Assert.IsType<string>(Running.SetAside), "server.db")));

        // The repaired database must itself be sound: after new play and another start nothing is
        // set aside or restored again.
        await server.Join();
        server.Restart();
        Assert.Equal((null, null), (Running.SetAside, Running.RestoredFrom));
    }

    /// <summary>Answers what lies there now.</summary>
    byte[] Spoil(string damage)
    {
        byte[] bytes = System.IO.File.ReadAllBytes(File);
        switch (damage)
        {
            case "emptied": bytes = []; break;
            // Returns at once, because the write at the end would create the file again.
            case "gone": System.IO.File.Delete(File); return [];
            case "cut off": bytes = bytes[..(bytes.Length / 2)]; break;
            // SQLite's header is 100 bytes long and begins with a fixed text, which is wiped out
            // here.
            case "spoilt head": bytes.AsSpan(0, 40).Clear(); break;
            // Bytes 60 to 63 of SQLite's header hold user_version. Four times x makes 2021161080,
            // which looks like a far newer game but has to be treated as damage.
            case "spoilt version": Array.Fill(bytes, (byte)'x', 60, 4); break;
            // Of 40,000 bytes, those from 10,000 to 29,999 are overwritten; header and end stay
            // whole.
            case "spoilt middle": Array.Fill(bytes, (byte)'x', bytes.Length / 4, bytes.Length / 2); break;
            // Six quotes replace the first x's of the long name, so the database keeps its
            // structure and only a text in it is broken. If no x were found, the index would be -1
            // and the slice would throw.
            case "spoilt text": Encoding.UTF8.GetBytes("\"\"\"\"\"\"").CopyTo(bytes, bytes.AsSpan().IndexOf("xxxxxxxx"u8)); break;
            default:
                System.IO.File.Delete(File);
                // SQLite creates the missing file on opening. One variant has a version but no
                // tables, the other a table of the same name with foreign columns.
                Sql(damage == "no tables" ? "pragma user_version = 1" : "create table account (bank text); insert into account values ('mine')");
                bytes = System.IO.File.ReadAllBytes(File);
                break;
        }
        System.IO.File.WriteAllBytes(File, bytes);
        return bytes;
    }

    /// <summary>
    /// For use while the server is stopped. Pooling is off so that the file is released on return
    /// and can be read, replaced or deleted. Answers the first column of the first row, or null
    /// without rows.
    /// </summary>
    object? Sql(string text)
    {
        using var connection = new SqliteConnection($"Data Source={File};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = text;
        return command.ExecuteScalar();
    }

    [Fact]
    public async Task A_damaged_copy_gives_way_to_the_one_before()
    {
        var player = await server.Join();
        // Two rounds an hour apart, so that there is an older copy besides copy.db.
        for (int i = 0; i < 2; i++)
        {
            server.Now += TimeSpan.FromHours(1);
            await player.Hosted<IHostedStatistics>().SetStatistics("public", new() { ["hour"] = $"{i}" });
        }
        server.Running.Dispose();
        System.IO.File.WriteAllText(File, "spoilt");
        System.IO.File.WriteAllText(Path.Combine(server.Folder, "copy.db"), "spoilt, too");
        server.Restart();
        // Asks only for something, not for the last hour's value, which the older copy may lack.
        Assert.NotEmpty(await player.Hosted<IHostedStatistics>().GetStatistics("client", "public", "player", player.Id));
    }

    [Fact]
    public async Task Without_any_good_copy_a_new_game_begins()
    {
        await server.Join();
        server.Running.Dispose();
        // Takes in server.db and all copies alike, so there is nothing left to restore from.
        foreach (string file in Directory.GetFiles(server.Folder, "*.db")) System.IO.File.WriteAllBytes(file, new byte[5000]);
        server.Restart();
        Assert.NotNull(Running.SetAside);
        Assert.Null(Running.RestoredFrom);
        await server.Join();
    }

    [Fact]
    public async Task No_copy_brings_a_deleted_account_back()
    {
        var (player, other) = (await server.Join(), await server.Join());
        // An hour and somebody's request later, there is a copy that still holds the account
        // deleted next.
        server.Now += TimeSpan.FromHours(1);
        await other.Hosted<IHostedInventory>().GetBalances([]);
        await player.Ask<object>("PlayerMicroService", "ForgetUserAccount", new { authCode = "" });
        server.Running.Dispose();
        System.IO.File.Delete(File);
        server.Restart();
        // That the other player is still known proves that a copy was restored; only then does the
        // refusal below mean anything.
        await other.Hosted<IHostedInventory>().GetBalances([]);
        Assert.Equal(ResponseStatusType.Unauthorized, (await Assert.ThrowsAsync<BackendException>(() => player.Hosted<IHostedInventory>().GetBalances([]))).Status);
    }

    /// <summary>Each copy takes everybody's time. What is deleted meanwhile goes with the next one.</summary>
    [Fact]
    public async Task Who_deletes_one_account_after_another_causes_no_more_copies()
    {
        await server.Join();
        await Forget();
        byte[] copy = Copy();
        await Forget();
        await Forget();
        // The clock stood still meanwhile, so two more deletions must leave the copy byte for byte
        // as it was. Five minutes later the next request brings a new one.
        Assert.Equal(copy, Copy());
        server.Now += TimeSpan.FromMinutes(5);
        await server.Join();
        Assert.NotEqual(copy, Copy());

        byte[] Copy() => System.IO.File.ReadAllBytes(Path.Combine(server.Folder, "copy.db"));
        async Task Forget() => await (await server.Join()).Ask<object>("PlayerMicroService", "ForgetUserAccount", new { authCode = "" });
    }

    [Fact]
    public async Task Who_asks_and_asks_leaves_only_so_many_answers_behind()
    {
        var player = await server.Join();
        for (int i = 0; i < 1200; i++)
        {
            // A number of its own for each request, so that each leaves an answer of its own.
            player.RequestId = $"{i}";
            await player.Hosted<IHostedStatistics>().SetStatistics("public", new() { ["number"] = $"{i}" });
        }
        server.Running.Dispose();
        // Fewer than 1200 shows that old answers go, at least 300 that not too many do. The
        // newest, 1199, must still be there.
        Assert.InRange((long)Sql("select count(*) from answer")!, 300, 1100); // chance decides when the oldest go
        Assert.Equal(1L, Sql("select count(*) from answer where request like '1199 %'"));
    }

    /// <summary>Each says all that is new to a player.</summary>
    [Fact]
    public async Task Who_has_himself_told_long_stories_doesnt_fill_the_disk()
    {
        const int most = 5_000_000;
        var player = await server.Join();
        await Running.Perform(player.Id, call =>
        {
            // 3000 entries differ in InstanceId only, and each request below marks one as seen.
            // After 300 requests 2700 are left, whose ids alone make 135,000 characters in an
            // answer; 300 such answers would be over 40 million.
            call.Player.Get<NotificationListDto>().Items.AddRange(Enumerable.Range(0, 3000).Select(i => new NotificationDto { Type = "Rod", Id = new('x', 50), InstanceId = i }));
            return true;
        });
        // && binds before ||: 300 rounds in any case, then up to 1500 while the answers take too
        // much room, which is measured only from round 300 on.
        for (int i = 0; i < 300 || i < 1500 && await Room() > most; i++) // chance decides when the oldest go
        {
            player.RequestId = $"{i}";
            await player.Ask<object>("PlayerMicroService", "ViewNewEntities", new
            {
                itemsViewed = new NotificationListDto { Items = [new() { Type = "Rod", Id = new('x', 50), InstanceId = i }] },
            });
        }
        // At least 1, because throwing all answers away would be no solution.
        Assert.InRange(await Room(), 1, most);

        Task<long> Room() => Running.Ask(database => database.Value<long>($"select sum(length(body)) from answer"));
    }

    [Fact]
    public void Progress_of_a_newer_game_is_left_alone()
    {
        server.Running.Dispose();
        Sql("pragma user_version = 99");
        Assert.Equal(StorageTrouble.Newer, Assert.Throws<StorageException>(server.Start).Trouble);
        // Spoilt files are set aside in a folder; that there is none shows the newer progress
        // wasn't taken for damage.
        Assert.Empty(Directory.GetDirectories(server.Folder));
    }

    [Fact]
    public void Only_a_folder_that_another_game_holds_is_called_so()
    {
        // The fixture's server is still running on this folder, so a second start meets its hold.
        Assert.Equal(StorageTrouble.InUse, Assert.Throws<StorageException>(server.Start).Trouble);
        server.Running.Dispose();
        System.IO.File.Delete(Path.Combine(server.Folder, "in-use"));
        // A folder in the place of the file can't be opened as one, though no other game is there:
        // the trouble must have another name.
        Directory.CreateDirectory(Path.Combine(server.Folder, "in-use"));
        Assert.Equal(StorageTrouble.NotAllowed, Assert.Throws<StorageException>(server.Start).Trouble);
        Directory.Delete(Path.Combine(server.Folder, "in-use"));
    }

    /// <summary>A week of somebody's life from before the lakes were numbered anew: he had opened the forest lake, which was number 0 then.</summary>
    [Fact]
    public async Task Who_played_before_the_lakes_had_new_numbers_still_knows_his_lakes()
    {
        const long player = 1487015216263570;
        const string season = "S20300520";
        using var old = new TestServer(GameContent.Load(Path.Combine(ContentTests.Project(), "content"))) { Now = new(2030, 6, 7, 12, 0, 0, DateTimeKind.Utc) };
        // The constructor has already begun a new game, which must be stopped and cleared away
        // before the old save takes its place.
        old.Running.Dispose();
        // The pattern ends in a star to catch SQLite's side files too, such as a -wal, which
        // mustn't be left beside a different database.
        foreach (string file in Directory.GetFiles(old.Folder, "*.db*")) System.IO.File.Delete(file);
        using (var packed = new GZipStream(System.IO.File.OpenRead(Path.Combine(ContentTests.Project(), "tests/unit/Server/saves/week.db.gz")), CompressionMode.Decompress))
        using (var save = System.IO.File.Create(Path.Combine(old.Folder, "server.db"))) packed.CopyTo(save);
        old.Restart();

        // Keeps the first spot of each lake, leaves out the lesson's, and takes the lake's number
        // from the feature's name.
        Assert.Equal(["2", "3"], await old.Running.Perform(player, call => call.Player.Get<PlayerDataDto>().UnlockedFeatures
            .Where(feature => feature.EndsWith("_Spot.0", StringComparison.Ordinal) && !feature.Contains(LessonPlace.Id))
                .Select(feature => $"{RewardDto.GetDestinationAndSpotIds(feature).Item1}").ToList()));
        Assert.Equal([("2", 8), ("3", 6)], await old.Running.Perform(player, call =>
            call.Player.Get<PlayerRecordsDto>().FavoriteDestinations.Select(place => (place.DestinationId, place.TimesVisited)).ToList()));
        // The score set at lake 0 must now stand on the board of lake 3, and none may be left on
        // the old one.
        Assert.Equal((true, false),
            await old.Running.Perform(player, call => (call.Boards.ScoreOf(season + "_3_0", player) > 0, call.Boards.ScoreOf(season + "_0_0", player) > 0)));
    }
}
