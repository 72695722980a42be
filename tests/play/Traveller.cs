using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Ui;

namespace Kestro.Play;

/// <summary>Plays whole trips from wherever the game stands: each frame it looks at the screen, answers what is asked, and fishes as well as it can.</summary>
sealed class Traveller(Player player, Backstage backstage)
{
    const double Patience = 1800, PatienceWithFish = 60, PatienceWithScreen = 8;

    /// <summary>What to press, the topmost view first to be found.</summary>
    static readonly Dictionary<string, string[]> Answers = new()
    {
        ["GenericPopupView"] = ["yes"],
        ["LoginView"] = ["guest"],
        ["GDPRComplianceView"] = ["accept"],
        ["FishingSpotSelectorView"] = ["travel"],
        ["LureEquippedWarningView"] = ["playAnyway", "travel", "toGear"],
        ["ShoalSelectionView"] = ["cast"],
        ["TryAgainView"] = ["leave"],
        ["LevelUpView"] = ["goOn"],
        ["ChangeNamePopView"] = ["done"],
        ["EventStartPopupView"] = ["close"],
        ["LESeasonStartPopupView"] = ["close"],
        ["EventEndPopupView"] = ["close"],
        ["LESeasonEndPopupView"] = ["close"],
        ["ResultsView"] = ["continue"],
        ["FishingSlotsReceiveRewardsView"] = ["goOn"],
        ["PromotionalView"] = ["close"], // comes over the tackle box
    };

    /// <summary>The same for what comes up in lessons alone. Some of them come long after the first ones.</summary>
    static readonly (string View, string Button)[] Lessons =
        [("DialogueView", "goOn"), ("SpecialRewardView", "claim"), ("StoreRewardView", "goOn"), ("GearboxView", "goOn"), ("GearboxSlotInfo", "openNow"),
            ("GearboxSlotInfo", "close"), ("VideoTutorialView", "close")];

    /// <summary>How often the player has been at a place.</summary>
    readonly Dictionary<string, int> visits = [];
    /// <summary>How much the fish of the place like each lure that was looked at.</summary>
    readonly Dictionary<string, float> liking = [];
    string place = "";
    bool reels, isAiming, hasChosenLure;
    double fishingSince, idleSince;

    /// <summary>How often the lure has come into the water on this trip, as the player has seen it.</summary>
    public int Casts { get; private set; }

    /// <summary>What the server owes for the trip, as it stood before its end.</summary>
    public long Reward { get; private set; }

    public bool HasSeenReward { get; private set; }

    /// <summary>One trip after the other; between them every place has time to open again.</summary>
    public void TravelAround(int casts, int trips)
    {
        for (int trip = 0; trip < trips; trip++)
        {
            if (trip > 0) backstage.MoveClock("+3h");
            Travel(casts);
            Console.WriteLine($"== {Casts} casts at place {place} were worth {Reward} coins");
        }
    }

    /// <summary>Plays the captain's lessons to their end, wherever they stand.</summary>
    public void Learn()
    {
        float? cursor = null;
        for (double start = player.Game.Clock.RealSeconds; !player.IsThroughLessons;)
        {
            if (player.Game.Clock.RealSeconds > start + Patience) throw new ScriptException($"the lessons have no end. {player.OpenViews}");
            Travel(casts: int.MaxValue, stops: () =>
            {
                var hook = Open<CatchPhaseView>();
                if (hook != null && hook.Cursor == cursor) Press(hook, "hook"); // time stands still in the gold
                cursor = hook?.Cursor;
                return player.IsThroughLessons;
            });
        }
    }

    /// <summary>Until a trip has ended and its end was seen.</summary>
    /// <param name="casts">after so many casts the trip is ended; the server ends it after its last one</param>
    /// <param name="stops">asked in every frame: whether it stops here, wherever the game is</param>
    /// <returns>whether the trip has ended</returns>
    public bool Travel(int casts, Func<bool>? stops = null)
    {
        bool hasTravelled = false;
        (Casts, Reward) = (0, 0);
        liking.Clear();
        HasSeenReward = reels = hasChosenLure = false;
        double start = idleSince = player.Game.Clock.RealSeconds;
        while (stops?.Invoke() != true)
        {
            if (player.Game.Clock.RealSeconds > start + Patience) throw new ScriptException($"the trip has no end. {player.OpenViews}");
            switch (Top())
            {
                case MainMenuView menu:
                    bool isOnTrip = backstage.Text("destination") != "none";
                    if (hasTravelled && !isOnTrip) return true;
                    if (isOnTrip) Reward = backstage.Number("reward");
                    Press(menu, isOnTrip && backstage.Number("casts") >= casts ? "quitTrip" : "play");
                    hasTravelled |= isOnTrip;
                    break;
                case WorldMapView map:
                    hasChosenLure = false;
                    Choose(map);
                    break;
                case FishingSpotSelectorView spot when !hasChosenLure && spot.Data.SpotGearData != null: Press(spot, "gear"); break;
                case InventoryDashboardView when hasChosenLure: GoBack(); break;
                case InventoryDashboardView sets: Press(sets, "lure"); break;
                case InventoryGearListView box: Choose(box); break;
                case { } view: Answer(view); break;
            }
            foreach (var (name, button) in Lessons)
                if (player.Game.Stage.Views.LastOrDefault(view => view.GetType().Name == name) is { } view) Press(view, button);
            Fish();
            if (player.Game.Clock.RealSeconds > idleSince + PatienceWithScreen)
            {
                hasChosenLure |= Top() is InventoryGearListView; // the next lure lies below the screen's edge
                GoBack();
            }
            player.Step();
        }
        return false;
    }

    View? Top() => player.Game.Stage.Views.LastOrDefault(view =>
        view is MainMenuView or WorldMapView or InventoryDashboardView or InventoryGearListView || Answers.ContainsKey(view.GetType().Name));

    /// <summary>The trip that goes on, or the open place that was seen least.</summary>
    void Choose(WorldMapView map)
    {
        var places = map.Data.Destinations;
        var wanted = places.FirstOrDefault(place => place.Status == DestinationStatusType.Fishing)
            ?? places.Where(place => place.Status == DestinationStatusType.Open).MinBy(place => visits.GetValueOrDefault(place.Id));
        if (wanted != null && wanted != map.Data.Current) Press(map, "next");
        else if (Press(map, "enter")) visits[place = map.Data.Current.Id] = visits.GetValueOrDefault(place) + 1;
    }

    /// <summary>Looks at each lure that can be used here, and takes the one that the fish of the place like most.</summary>
    void Choose(InventoryGearListView box)
    {
        var lures = box.Data.AvailableGears;
        string selected = "";
        if (lures.FirstOrDefault(lure => lure.IsSelected) is { } seen)
            liking[selected = seen.Id] = box.Data.Info.Fishes.Where(fish => !fish.IsElsewhere).Sum(fish => float.TryParse(fish.Note, out float power) ? power : 0);
        string? next = lures.FirstOrDefault(lure => !liking.ContainsKey(lure.Id))?.Id ?? lures.MaxBy(lure => liking[lure.Id])?.Id;
        if (hasChosenLure || next == null || lures.Any(lure => lure.IsSelected && lure.IsEquipped && lure.Id == next))
        {
            hasChosenLure = true;
            GoBack();
        }
        else if (next != selected) Press(box, next);
        else hasChosenLure = Press(box, "equip");
    }

    /// <summary>Presses what a traveller presses there.</summary>
    /// <returns>false if he doesn't know the view</returns>
    public bool Answer(View view)
    {
        if (!Answers.TryGetValue(view.GetType().Name, out string[]? names)) return false;
        isAiming |= view is ShoalSelectionView;
        HasSeenReward |= view is FishingSlotsReceiveRewardsView;
        return names.Any(name => Press(view, name));
    }

    bool Press(View view, string name)
    {
        if (view.Find(name) is not { IsEnabled: true } button || !player.Press(button)) return false;
        idleSince = player.Game.Clock.RealSeconds;
        return true;
    }

    /// <summary>Out of any screen that nobody on a trip needs.</summary>
    void GoBack()
    {
        // Where a lesson points at something the key leads nowhere, and says so. The screen's own button does.
        bool isHeld = player.Game.Stage.Views.Any(view => view is Toast);
        if (!isHeld || player.Game.Stage.Views.LastOrDefault(view => view.Find("home") != null) is not { } screen || !Press(screen, "home")) player.Hold("Escape", 0);
        idleSince = player.Game.Clock.RealSeconds;
    }

    void Fish()
    {
        var input = player.Game.Input;
        if (Open<CatchPhaseView>() is { } hook)
        {
            if (hook.Data.ShowTips) Press(hook, "release"); // the lure is lost
            else if (hook.Cursor is > 0.46f and < 0.54f) player.Hold("Space", 0);
        }
        bool isSteering = Open<LureHUDView>() != null;
        if (isSteering && isAiming) (Casts, isAiming) = (Casts + 1, false);
        if (isSteering || Open<CatchPhaseView>() != null || Open<ReelPhaseView>() != null) idleSince = player.Game.Clock.RealSeconds;
        if (!isSteering) fishingSince = player.Game.Clock.Seconds;
        else if (player.Game.Clock.Seconds - fishingSince > PatienceWithFish) Press(Open<LureHUDView>()!, "home"); // nobody here likes the lure
        bool wants = isSteering || Open<ReelPhaseView>() is { Data.CanShowUi: true } meters && meters.Data.Tension < (reels ? Fisher.LetsGoAt : Fisher.PullsAt);
        if (wants == reels) return;
        reels = wants;
        if (reels) input.KeyDown(Key.Space);
        else input.KeyUp(Key.Space);
    }

    T? Open<T>() where T : View => player.Game.Stage.Views.OfType<T>().FirstOrDefault();
}
