/*
 * Checks the remaining time of offers, what becomes of a linked offer once its parent ends, and
 * which message links count as web links.
 */
using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Core;

public class OfferTests
{
    static readonly long Start = new DateTime(2026, 3, 1).Ticks;

    /// <summary>
    /// The 24 hours are 86,400 seconds. After 3599.9 of them 82,800.1 are left, given as 82,801. A
    /// late look gives zero, and a start still 10 seconds ahead adds to the time.
    /// </summary>
    [Theory]
    [InlineData(3599.9, 82801)]
    [InlineData(90000, 0)]
    [InlineData(-10, 86410)]
    public void An_offer_lasts_for_its_hours(double secondsLater, long remaining)
    {
        long now = Start + (long)(secondsLater * TimeSpan.TicksPerSecond);
        Assert.Equal(remaining, new StoreOfferStateDto { startTime = Start, duration = 24 }.GetRemainingTime(now));
        // This type has no start set, so the full duration comes back whatever the time.
        Assert.Equal(86400, new OfferResponseDto { duration = 24 }.GetRemainingTime(now));
    }

    /// <summary>
    /// A start of 0 counts as not begun and leaves the whole 300. From 1000 to 1100.9 leaves 199.1,
    /// rounded up to 200.
    /// </summary>
    [Theory]
    [InlineData(0, 300)]
    [InlineData(1000, 200)]
    [InlineData(500, 0)]
    public void The_clients_own_offer_counts_in_seconds(long start, long remaining) =>
        Assert.Equal(remaining, new OfferStateDto { StartTime = start, Duration = 300 }.GetRemainingTime(1100.9));

    [Theory]
    [InlineData(StoreOfferState.Purchased, "p")]
    [InlineData(StoreOfferState.Expired, "")]
    [InlineData(StoreOfferState.None, "")]
    public void An_offer_that_is_over_leads_to_no_other(StoreOfferState state, string parent)
    {
        var offer = new StoreOfferStateDto { storeofferState = state, ParentOfferId = "p", ChildOfferId = "c" };
        // Clears the parent id unless the offer was purchased; the child flag follows from the
        // same state.
        offer.ValidChildOffer();
        Assert.Equal((parent, parent != ""), (offer.ParentOfferId, offer.IsChildAssgined));
    }

    /// <summary>
    /// The link must be absolute with http or https, in any case of letters, and have a host after
    /// two slashes; anything else here gives null.
    /// </summary>
    [Theory]
    [InlineData("https://example.com/news?a=1", true)]
    [InlineData("HTTP://example.com", true)]
    [InlineData("", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("example.com", false)]
    [InlineData("https:example", false)]
    public void Only_links_of_the_web_are_opened(string url, bool opens) => Assert.Equal(opens, new InboxMessage { Url = url }.Link is not null);
}
