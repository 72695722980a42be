/*
 * Sends letters to a player and checks over the backend routes what can be claimed, deleted and
 * sent again. A test has to await Join first, since player and developer are null until then. Ask
 * unwraps the answer and throws a BackendException when it failed, and Refused compares the status
 * of that exception. The content is loaded once for the class, while xUnit builds a new instance,
 * and so a new server, for each test.
 */
using Kestro.Core;
using Kestro.Server.Content;
using Kestro.Server.Player;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>Letters on the game's own content: what comes, what pays, and what goes.</summary>
public sealed class InboxTests : IDisposable
{
    static readonly GameContent Content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));

    readonly TestServer server = new(Content);
    TestPlayer player = null!, developer = null!;

    public void Dispose() => server.Dispose();

    async Task Join()
    {
        player = await server.Join();
        developer = await server.Join(developer: true);
        await player.Ask<PlayerDataDto>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
        // With this letter left in the box, the checks for an empty list or a single letter would
        // count it too.
        await Delete("Welcome");
    }

    async Task<T> Ask<T>(string route, object? arguments = null)
    {
        var answer = await player.Ask<BackendResponse<T>>("PlayerMicroService", route, arguments);
        return answer.IsCompletedSuccessfully() ? answer.Result! : throw new BackendException(answer.ExceptionMsg ?? "", answer.StatusCode);
    }

    async Task<List<InboxMessage>> Letters() => (await Ask<InboxMessagesResponse>("GetAllPlayerMessage")).MessageList;

    Task<InboxMessagesUpdateResponse> Claim(params string[] ids) =>
        Ask<InboxMessagesUpdateResponse>("UpdateMessagesState", new { messageIdListToRead = (string[]?)null, messageIdListToClaim = ids });

    Task<InboxMessagesUpdateResponse> Delete(params string[] ids) => Ask<InboxMessagesUpdateResponse>("DeleteMessagesState", new { messageIdListToDelete = ids });

    /// <summary>
    /// The letter goes to player whoever sends it, so the same helper tests both a developer and a
    /// player writing to himself.
    /// </summary>
    Task<string> Send(TestPlayer sender, string id, RewardDto rewards, string url = "") => sender.Ask<string>("PlayerMicroService", "AddMessagePersonalWithObject",
        new { playerId = player.Id, messageItem = new InboxMessageInfoDto { Id = id, Title = "Hello", Rewards = rewards, Url = url } });

    async Task<long> Coins() => (await player.Hosted<IHostedInventory>().GetBalances([ContentIdFinder.Currency(KestroCurrency.Soft)])).Values.Single();

    static async Task Refused(ResponseStatusType status, Func<Task> request) =>
        Assert.Equal(status, (await Assert.ThrowsAsync<BackendException>(request)).Status);

    [Fact]
    public async Task A_letter_pays_once_whatever_is_pressed_again()
    {
        await Join();
        long before = await Coins();
        foreach (string id in new[] { "1", "2", "3" }) await Send(developer, id, new() { SC = 100, XP = 7, RewardList = ["ID_Lure_RiverSpoon"] });

        // The var pattern matches whatever comes, so the 0 is not used; it only names the answer,
        // so that coins and XP are read from one and the same claim.
        Assert.Equal((100, 7), (await Claim("1") is var one ? one.Rewards.SC : 0, one.Rewards.XP));
        // Letter 1 is paid already, 3 is named twice and "gone" does not exist, so only 2 and 3
        // pay: 2 x 100 coins and two lures.
        var all = await Claim("1", "2", "3", "3", "gone");
        Assert.Equal((200, 2), (all.Rewards.SC, all.Rewards.RewardList!.Length));
        Assert.All(all.MessageList, letter => Assert.True(letter is { IsClaimed: true, IsRead: true, IsRewarded: true }));
        // What was claimed has to outlive the server's memory, or a restart would let the three
        // letters pay again.
        server.Restart();
        Assert.False((await Claim("1", "2", "3")).Rewards.HasAnyReward());
        Assert.Equal(before + 300, await Coins());
        // Three letters of 7 XP, each counted once, make 21.
        Assert.Equal(21, (await player.Ask<PlayerDataDto>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() })).Xp);
    }

    [Fact]
    public async Task What_was_deleted_or_is_too_old_is_gone_and_never_comes_again()
    {
        await Join();
        await Send(developer, "1", new() { SC = 100 });
        await Send(developer, "2", new() { SC = 100 });
        Assert.Equal("2", Assert.Single((await Delete("1")).MessageList).Id);
        // Letter 2 was not deleted, it disappears by age alone.
        server.Running.Clock.Advance(TimeSpan.FromDays(31));
        Assert.Empty(await Letters());
        Assert.False((await Claim("1", "2")).Rewards.HasAnyReward());
        // An id stays used after its letter is gone, whether by deletion (1) or by age (2);
        // otherwise the same reward could be sent twice.
        await Refused(ResponseStatusType.Invalid_Operation, () => Send(developer, "1", new() { SC = 100 }));
        await Refused(ResponseStatusType.Invalid_Operation, () => Send(developer, "2", new() { SC = 100 }));
    }

    [Fact]
    public async Task Only_developers_write_and_only_what_can_be_claimed()
    {
        await Join();
        await Refused(ResponseStatusType.Forbidden, () => Send(player, "1", new() { SC = 100 }));
        await Refused(ResponseStatusType.Bad_Request, () => Send(developer, "1", new() { RewardList = ["ID_Rod_OfNobody"] }));
        await Refused(ResponseStatusType.Bad_Request, () => Send(developer, "1", new() { SC = -100 }));
        await Refused(ResponseStatusType.Bad_Request, () => Send(developer, "1", new(), "file:///etc/passwd"));
        Assert.Empty(await Letters());
    }

    [Fact]
    public async Task The_end_of_a_season_brings_one_letter_with_the_rewards_of_all_boards()
    {
        await Join();
        var ranks = new LESeasonRankRewardResponse
        {
            ItemList = [new() { DestId = "2", Rank = 1, Rewards = new() { HC = 30 } }, new() { DestId = "2", SpotId = 1, Rank = 4, Rewards = new() { HC = 10, Tickets = 2 } }],
        };
        // The second round sends the same season again and must return false, as the letter is
        // already there.
        foreach (bool isNews in new[] { true, false })
            Assert.Equal(isNews, await server.Running.Perform(player.Id, call => new Letters(call).Send(ContestLetters.OfSeason(7, "Spring", ranks))));
        var letter = Assert.Single(await Letters());
        Assert.Equal("7_S_L", letter.Id);
        // The ranks travel as JSON in the first message parameter, with the order of the boards
        // kept.
        Assert.Equal(4, WireJson.Read<LESeasonRankRewardResponse>(letter.MessageParams[0]).ItemList[1].Rank);
        var won = (await Claim("7_S_L")).Rewards;
        // The claim adds up both boards: 30 + 10 HC, and the 2 tickets of the second.
        Assert.Equal((40, 2), (won.HC, won.Tickets));
    }
}
