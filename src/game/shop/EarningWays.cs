using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>Something to do that brings money.</summary>
public sealed record EarningWay(string Id, string Icon, Term Text, Action Go);

/// <summary>What helps who can't pay: today's gift, quests, a trip. A way is there only where the player can go it: from the main menu and its screens, not from a match.</summary>
public sealed class EarningWays(UIManager uiManager, HomeWay way, FishingTripManager trip, Lazy<MainMenuViewController> menu)
{
    public IReadOnlyList<EarningWay> To(KestroCurrency currency)
    {
        var ways = new List<EarningWay>();
        if (!way.IsHome) return ways;
        if (menu.Value.FindDoor(MainMenuButton.DailyLogin) is { Badge: not "" } gift) ways.Add(new("gift", "gift", "EW_GIFT", () => Go(gift)));
        if (menu.Value.FindDoor(MainMenuButton.Journal) is { } journal) ways.Add(new("quests", "quests", "EW_QUESTS", () => Go(journal)));
        if (currency == KestroCurrency.Soft && menu.Value.FindDoor(MainMenuButton.WorldMap) is { } map)
            ways.Add(new("trip", "perch", "EW_TRIP", () => Go(trip.IsOnTrip ? null : map)));
        return ways;
    }

    /// <param name="door">null: to the main menu, where the trip goes on</param>
    void Go(IMainMenuDoor? door)
    {
        foreach (var popup in uiManager.GetUIViewData(ViewType.PopUp).Where(open => open.View is View { Modal: true }).Reverse().ToList()) uiManager.CloseView(popup);
        if (door != null) door.Open(menu.Value);
        else if (!menu.Value.IsViewOpen()) way.GoHome();
    }
}

/// <summary>The ways to money side by side, each a button.</summary>
public sealed class EarningTiles : Column
{
    public EarningTiles(IReadOnlyList<EarningWay> ways)
    {
        (Gap, Visible) = (Theme.Space.S, ways.Count > 0);
        Children = [new SectionHeader("EW_TITLE"), new Row { Gap = Theme.Space.M, Children = [.. ways.Select(Tile)] }];
    }

    static Button Tile(EarningWay way) => new(way.Go)
    {
        Id = way.Id, Grow = 1, Height = 112, Skin = Theme.CardButton,
        Child = new Column
        {
            Align = Align.Center, AlignItems = Align.Top, Gap = Theme.Space.XS, Children = [new Image(way.Icon, 60), new Label(way.Text, Theme.Strong.Sized(17))],
        },
    };
}
