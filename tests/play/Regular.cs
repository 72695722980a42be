using System.Text.RegularExpressions;
using Kestro.Runtime.Home;
using Kestro.Runtime.Shop;
using Kestro.Ui;

namespace Kestro.Play;

/// <summary>
/// Comes by every day for a quarter of an hour: looks behind every door, takes what is his, fishes, and spends a part of it. He does it by looking at the
/// screen and pressing what is there, and takes a picture of all that he opens.
/// </summary>
sealed class Regular(Player player, Backstage backstage, Traveller traveller)
{
    const double Visit = 900;
    const int Casts = 12;
    /// <summary>A season that begins on the same day as an event, and an offer.</summary>
    const int MostGreetings = 3;

    static readonly MainMenuButton[] Doors =
    [
        MainMenuButton.DailyLogin, MainMenuButton.Inbox, MainMenuButton.Journal, MainMenuButton.Event, MainMenuButton.SeasonLeaderboard, MainMenuButton.BattlePass,
        MainMenuButton.Offer, MainMenuButton.Store, MainMenuButton.Inventory, MainMenuButton.Profile, MainMenuButton.WorldMap,
    ];

    /// <summary>What one takes when it is there: these buttons give something and cost nothing.</summary>
    static readonly Regex Gifts = new(@"^(claim.*|milestone\d+|ID_.*_Free)$");

    /// <summary>Says hello by itself, when nobody has asked for it.</summary>
    static readonly string[] Greetings = ["OfferPopupView", "PromotionalView", "EventStartPopupView", "LESeasonStartPopupView"];

    /// <summary>What lies over a screen for a moment and wants nothing.</summary>
    static readonly string[] Passing =
    [
        "BubblesLoadingView", "ConsumablesNotificationView", "QuestNotificationPopView", "OverlayView", "TooltipView",
        "AnnouncementView", "Windfall", "GameplayEffectsView", "InputControllerView",
    ];

    readonly Ledger ledger = new(backstage);
    int day;

    /// <summary>Starts the game anew, and leaves it as it is in the evening.</summary>
    public void ComeBy()
    {
        day++;
        player.Restart();
        double until = player.Game.Clock.RealSeconds + Visit;
        player.EveryFrame = ledger.Look;
        int greetings = Arrive();
        player.Shot($"day{day}-harbour");
        LookBehindAll();
        int trips = 0;
        for (; trips == 0 || player.Game.Clock.RealSeconds < until; trips++)
        {
            traveller.Travel(Casts);
            Arrive();
            OpenBoxes();
        }
        foreach (var door in new[] { MainMenuButton.Journal, MainMenuButton.Event, MainMenuButton.BattlePass }) LookBehind(door, "evening-");
        Spend();
        player.Shot($"day{day}-evening");
        Compare();
        Console.WriteLine($"== day {day}: {greetings} greetings, {trips} trips, level {backstage.Number("level")}, {string.Join(", ", backstage.Balances())}");
        if (greetings > MostGreetings) throw new ScriptException($"{greetings} popups stood between the player and the harbour");
        player.EveryFrame = null;
    }

    /// <summary>From the harbour behind each of its doors, and back.</summary>
    public void LookBehindAll()
    {
        Arrive();
        foreach (var door in Doors) LookBehind(door);
    }

    public void Count() => ledger.Print();

    public void Explain(long[] counted, string[] uncounted) => ledger.Explain(counted, uncounted);

    /// <summary>Until nothing but the harbour is there.</summary>
    /// <returns>how many popups greeted on the way</returns>
    public int Arrive()
    {
        int greetings = 0;
        string last = "";
        var seen = new HashSet<View>();
        double calm = player.Game.Clock.RealSeconds;
        bool HasCome()
        {
            var top = Top();
            string name = top?.GetType().Name ?? "";
            if (name != last)
            {
                if (Greetings.Contains(name)) greetings++;
                (last, calm) = (name, player.Game.Clock.RealSeconds);
            }
            if (top is MainMenuView) return player.Game.Clock.RealSeconds > calm + 1.5;
            if (player.Game.Clock.RealSeconds > calm + 0.7 && !IsLoading(top) && top != null)
            {
                if (!seen.Contains(top)) Remember(name);
                seen.Add(top);
                GetOn(top);
            }
            return false;
        }
        if (!player.Until(120, HasCome) && !player.Comes(20, HasCome)) throw new ScriptException($"the harbour doesn't come. {player.OpenViews}");
        return greetings;
    }

    View? Top() => player.Game.Stage.Views.LastOrDefault(view => !Passing.Contains(view.GetType().Name));

    static bool IsLoading(View? view) => view?.GetType().Name is "BootLoadingView" or "UniversalLoaderView" or "ChangeDestinationLoadView";

    /// <summary>Answers what asks, closes what only tells.</summary>
    void GetOn(View view)
    {
        if (!traveller.Answer(view) && !(view.Find("goOn") is { } next && player.Press(next))) player.Hold("Escape", 0);
        player.Until(0.3, () => false);
    }

    void LookBehind(MainMenuButton door, string when = "")
    {
        if (Top() is not MainMenuView menu || menu.Find($"{door}") is not { IsEnabled: true } button) return;
        if (!player.Until(1, () => player.Press(button))) return;
        if (!player.Until(8, () => Top() is not MainMenuView)) return; // it isn't open yet, and says so
        player.Until(1.2, () => false);
        Remember($"{when}{door}");
        Take();
        Arrive();
    }

    /// <summary>Whatever is a gift, until there is none left.</summary>
    void Take()
    {
        var taken = new HashSet<string>();
        while (Top() is { } view and not MainMenuView && Presents().FirstOrDefault(path => !taken.Contains(path)) is { } gift)
        {
            taken.Add(gift);
            if (player.Game.Stage.Find(gift) is not { IsEnabled: true } button || !player.Until(0.5, () => player.Press(button))) continue;
            player.Until(1.5, () => false);
            for (double end = player.Game.Clock.RealSeconds + 30; Top() is { } now && now != view && now is not MainMenuView && player.Game.Clock.RealSeconds < end;)
            {
                Remember(now.GetType().Name);
                GetOn(now);
            }
        }
    }

    IEnumerable<string> Presents() => player.Game.Stage.Describe().Split('\n')
        .Select(line => line.Split(' ')[0].Trim('/'))
        .Where(path => !path.StartsWith(nameof(MainMenuView), StringComparison.Ordinal) && Gifts.IsMatch(path.Split('/')[^1]))
        .Select(path => $"{path.Split('/')[0]}/{path.Split('/')[^1]}");

    /// <summary>Takes what is in an open gear box, and starts the timer of the next one.</summary>
    void OpenBoxes()
    {
        for (int slot = 0; slot < 4; slot++)
        {
            if (Top() is not MainMenuView menu || menu.Find($"box{slot}") is not { IsEnabled: true } box || !player.Until(0.5, () => player.Press(box))) continue;
            player.Until(1, () => false);
            if (Top()?.Find("start") is { IsEnabled: true } start) player.Until(0.5, () => player.Press(start));
            Arrive();
        }
    }

    /// <summary>The best new gear that the purse allows: half of it stays.</summary>
    void Spend()
    {
        foreach (string tab in new[] { "gear", "lures" })
        {
            player.Tap("MainMenuView.Store");
            player.Tap($"StoreScreen.{tab}");
            player.Until(2, () => false);
            long coins = backstage.Balances()[0];
            var wanted = Shop()?.Data.Products.Where(product => product.Prices.Any(price => price.Currency == "coin" && price.Amount <= coins / 2))
                .MaxBy(product => product.Prices[0].Amount);
            if (wanted != null)
            {
                var shelf = (ListView<ProductData, ProductCard>)player.Game.Stage.Find("StoreScreen/products")!;
                shelf.ScrollToItem(shelf.Items.ToList().IndexOf(wanted));
                player.Until(1, () => false);
                player.Tap($"StoreScreen.{wanted.Id}");
                player.Tap("StoreScreen.buy");
                player.Until(1, () => false);
                Remember("buy");
                player.Tap("StoreBuyItemPopupView.coin");
                player.Until(2, () => false);
            }
            Arrive();
        }
    }

    ProductShop? Shop()
    {
        var part = player.Game.Stage.Find("StoreScreen/buy");
        while (part is not (null or ProductShop)) part = part.Parent;
        return part as ProductShop;
    }

    /// <summary>What the player sees is what the server has stored.</summary>
    public void Compare()
    {
        if (!IsPurseTrue()) throw new ScriptException($"the purse shows {string.Join(", ", Shown())}, and holds {string.Join(", ", backstage.Balances())}");
    }

    public bool IsPurseTrue() => Shown().SequenceEqual(backstage.Balances());

    IEnumerable<long> Shown() => player.Game.Stage.Views.OfType<MainMenuView>().Single().Data.Money.Amounts.Select(money => (long)money.Amount);

    void Remember(string what)
    {
        if (day > 0) player.Shot($"day{day}-{what}");
    }
}
