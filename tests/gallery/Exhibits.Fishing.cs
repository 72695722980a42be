/*
 * Holds the exhibits of a trip, from the cast through lure and hook to a caught or lost fish, and
 * gathers all exhibits by name. Each entry puts views with sample data on the stage when it is
 * called; Lure and Hook build the screens that several entries share with small differences. Views
 * are shown from the back to the front, scenery first.
 */
using Kestro.Gallery.Samples;
using Kestro.Ui;
using SkiaSharp;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Gallery;

static partial class Exhibits
{
    static SKImage Water => Scenery.Underwater;

    static readonly LureData Popper = new("Galaxy Popper", Art.Lure(4), Rarity.Epic, 7, 10, 2) { MaxShields = 3 };
    static readonly FishCardData Tarpon = new("Tarpon", Art.Fish("Tarpon"));

    /// <summary>
    /// Runs after the static fields of all parts of the class are set. Between parts their order
    /// isn't fixed, so a field initializer couldn't count on the other tables being filled.
    /// </summary>
    static Exhibits()
    {
        foreach (var (name, show) in Fishing.Concat(Reeling).Concat(Tools)) All.Add(name, show);
    }

    static readonly Dictionary<string, Action<Stage>> Fishing = new()
    {
        ["cast"] = stage => Show(stage, Lake, new ShoalSelectionView { Data = Sample.Cast with { UselessShoals = [1, 3] } }),
        ["cast-first"] = stage =>
            Show(stage, Lake, new ShoalSelectionView { Data = Sample.Cast with { IsFTUEDone = false, ShoalsCount = 3, Shoals = [.. Sample.Cast.Shoals.Take(3)] } }),
        ["lure"] = stage => Lure(stage, showsControls: false),
        ["lure-first"] = stage => Lure(stage, showsControls: true),
        ["hook"] = stage => Hook(stage, 0.27f),
        ["hook-great"] = stage => Hook(stage, 0.4f),
        ["hook-perfect"] = stage => Hook(stage, 0.5f),
        ["hook-lost"] = stage => Hook(stage, 0, isLost: true),
        ["caught"] = stage =>
        {
            var effects = new GameplayEffectsView { Data = new() };
            Show(stage, Water, effects);
            // Called once the view is on the stage; the long time keeps the word there to be
            // looked at.
            effects.Shout("UW_LANDED", Theme.Gold.Top, 92, seconds: 12);
        },
        ["lost-line"] = stage => Show(stage, Water, new TryAgainView { Data = Sample.LostFish }),
        ["lost-fish"] = stage => Show(stage, Water,
            new TryAgainView { Data = Sample.LostFish with { LineBreaks = false, HasCurrency = false, Balance = 60, DistanceLeft = 1, MetresLeft = 30 } }),
        ["lost-last"] = stage => Show(stage, Water, new TryAgainView { Data = Sample.LostFish with { RemainingRetries = 0 } }),
    };

    /// <summary>
    /// Shows three layers: the water, the marks and the HUD.
    /// </summary>
    static void Lure(Stage stage, bool showsControls)
    {
        stage.Show(new Backdrop(Water), Transition.None);
        var marks = new Panel { Touchable = false };
        foreach (var (x, y, attention, points) in ((float, float, float, float?)[])
            [(150, 330, 0, null), (290, 300, 0.3f, null), (400, 420, 0.62f, null), (210, 520, 0.9f, null), (330, 610, 1, null), (44, 700, 0.4f, 180)])
        {
            // The place is moved by 29 both ways: the mark for (150, 330) has its top left corner
            // at (121, 301).
            var alert = new UIAlert(0) { Align = Align.TopLeft, Offset = new(x - 29, y - 29), PointsTo = points };
            alert.UpdateAlertBar(attention);
            marks.Add(alert);
        }
        stage.Show(new Sheet(marks), Transition.None);
        stage.Show(new LureHUDView
        {
            Data = new(Popper, [Tarpon, Sample.Seen("Yellow Perch"), Sample.Unseen("Hogfish")]) { ShowsControls = showsControls, ShowsAiming = showsControls },
        });
    }

    /// <summary>
    /// Makes a view of an element that is already built, so that the stage can show it.
    /// </summary>
    sealed class Sheet(Element content) : View
    {
        protected override Element Build() => content;
    }

    /// <summary>
    /// Shows the moment of hooking with the slider at the cursor, or, if the fish is lost, tips and
    /// other buttons in place of the bar.
    /// </summary>
    static void Hook(Stage stage, float cursor, bool isLost = false)
    {
        var screen = new CatchPhaseView
        {
            Data = new()
            {
                ShowPrecisionBar = !isLost, GreatArea = 0.42f, PerfectArea = 0.14f, SliderInitialPosition = cursor, ShowRedButton = true,
                RedButtonShowIcon = !isLost, RedButtonText = isLost ? "CP_HOME" : "CP_RELEASE", GreenButtonText = isLost ? "CP_LETS_GO" : "CP_HOOK",
                ShowTips = isLost, Text = isLost ? "" : "Tarpon, 12.4 kg",
            },
        };
        // A lost fish leaves the lure without endurance and shields. The copy made by with keeps
        // Popper as it is for other exhibits.
        Show(stage, Water, new CatchHUDView { Data = new(isLost ? Popper with { Endurance = 0, Shields = 0 } : Popper, Tarpon) });
        stage.Show(screen);
        // There is no precision bar then, so no slider to move.
        if (isLost) return;
        // Leads the slider up to the cursor in six steps and ends right on it: for 0.5 it goes
        // 0.44, 0.452 and so on to 0.5.
        for (int i = 5; i >= 0; i--) screen.UpdateSlider(cursor - i * 0.012f);
    }
}
