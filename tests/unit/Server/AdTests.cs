/*
 * Checks that a gift for a watched video needs a receipt which the server can confirm.
 * Server.Receipts holds the receipts that exist, HandIn gives one to the server, and Gift or
 * TryAgain then uses it up. Watch does the first two steps together.
 */
using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Server;

public sealed class AdTests : TripStory
{
    [Fact]
    public async Task A_receipt_is_worth_one_reward()
    {
        await Join();
        await Refused(ResponseStatusType.Forbidden, Gift);
        await Refused(ResponseStatusType.Forbidden, () => HandIn("made up"));
        // This receipt exists but names another player, so the refusal is about its owner.
        Server.Receipts["a friend's"] = new("a friend's", "Store_Coins", Player.Id + 1);
        await Refused(ResponseStatusType.Forbidden, () => HandIn("a friend's"));

        await Watch("1", "Store_Coins");
        await Refused(ResponseStatusType.Forbidden, () => HandIn("1"));
        // The receipt covers 100 coins, not 101. Refused claims don't use it up, since the proper
        // gift still succeeds afterwards.
        await Refused(ResponseStatusType.Forbidden, () => Earn(soft: 101));
        await Refused(ResponseStatusType.Forbidden, () => Earn(soft: 0, tickets: 1)); // that is another gift
        long soft = await Balance(KestroCurrency.Soft);
        await Gift();
        Assert.Equal(soft + 100, await Balance(KestroCurrency.Soft));
        await Refused(ResponseStatusType.Forbidden, Gift);
    }

    [Fact]
    public async Task There_are_only_so_many_a_day()
    {
        await Join();
        foreach (string id in (string[])["1", "2", "3"]) await Watch(id, "Store_Coins");
        // Three receipts for one placement are the day's limit. Another placement is counted by
        // itself, so number 5 is still accepted.
        await Refused(ResponseStatusType.Forbidden, () => Watch("4", "Store_Coins"));
        await Watch("5", "Quest_Daily");
        Server.Now = Server.Now.AddDays(1);
        // The receipt refused yesterday is still good today, while one that was accepted stays
        // used on the new day.
        await HandIn("4");
        await Refused(ResponseStatusType.Forbidden, () => HandIn("1"));
    }

    [Fact]
    public async Task A_lost_fish_comes_back_for_the_video_that_was_watched_for_it()
    {
        await Join();
        await Travel();
        await Cast();
        await Watch("1", "Quest_Daily");
        await Refused(ResponseStatusType.Forbidden, TryAgain);
        await Watch("2", "Try_Again");
        long soft = await Balance(KestroCurrency.Soft);
        // The count of 2 includes the first try. The coins must stay the same, as the video pays
        // for it.
        Assert.Equal(2, (await TryAgain()).TryCount);
        await Refused(ResponseStatusType.Forbidden, TryAgain);
        Assert.Equal(soft, await Balance(KestroCurrency.Soft));

        Task<TryAgainResponse> TryAgain() => Ask<TryAgainResponse>("DoTryAgainV2", new { WithAds = true });
    }

    Task Watch(string receipt, string placement)
    {
        Server.Receipts[receipt] = new(receipt, placement, Player.Id);
        return HandIn(receipt);
    }

    Task<bool> HandIn(string receipt) => Player.Ask<bool>("PlayerMicroService", "HandInAdReceipt", new { receipt });

    Task Gift() => Earn(soft: 100);

    Task Earn(long soft, long tickets = 0) => Player.Ask<object>("PlayerMicroService", "AddPlayerCurrencies", new { soft, hard = 0, tickets });
}
