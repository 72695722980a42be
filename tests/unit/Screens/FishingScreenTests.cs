/*
 * Drives the views of a fishing trip without a window: a Stage is resized, shown a view and
 * stepped by hand, and the tests read the result from fields, descriptions or pixels. The fight is
 * measured for memory use per frame, and the shoal dial is stepped through two seconds of
 * swinging. PadCoach and FishCardData need no stage and are checked by their values alone.
 */
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Trip;
using Kestro.Ui;
using SkiaSharp;
using Xunit;

namespace Kestro.Tests.Screens;

public sealed class FishingScreenTests
{
    /// <summary>
    /// Distance, tension and the green area drift with the frame, so consecutive frames differ,
    /// while Metres and ComboCount stay as they are. The highest frame played is 799, where tension
    /// is about 0.8 and the green area's first value 339.8, still below its second, 340.
    /// </summary>
    static ReelPhaseViewData Fight(int frame) => new()
    {
        CanShowUi = true, FishDistance = 0.4f + 0.0001f * frame, FishDistanceState = DistanceState.Neutral, Metres = 17, IsReeling = true, ReelingSpeed = -3,
        ComboCount = 4, RodState = RodIndicatorState.Great, Tension = 0.4f + 0.0005f * frame, TensionState = TensionState.Optimal,
        GreenArea = new(180 + 0.2f * frame, 340), RodIndicator = new(270, 400),
    };

    [Fact]
    public void Steady_frames_of_the_fight_allocate_nothing()
    {
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        using var stage = new Stage();
        stage.Resize(540, 960);
        var meters = new ReelPhaseView();
        var pads = new InputControllerView();
        stage.Show(pads, Transition.None);
        stage.Show(meters, Transition.None);
        meters.UpdateData(Fight(0));
        meters.OnFinishApplyDistanceBonus(isExpertModeActive: true);
        var advice = new InputControllerViewData("", WarningType.Pressing, "", WarningType.Pressing, IsReeling: true, HasRodPad: true);

        void Play(int from, int to)
        {
            for (int frame = from; frame < to; frame++)
            {
                meters.UpdateData(Fight(frame));
                pads.UpdateData(advice);
                stage.Step(1 / 60f);
                stage.Draw(surface.Canvas);
            }
        }

        // Averages the bytes this thread allocates over 100 frames. The division is between whole
        // numbers, so a remainder below 100 bytes for the whole run disappears.
        long Cost(int from)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Play(from, from + 100);
            return (GC.GetAllocatedBytesForCurrentThread() - before) / 100;
        }

        // The first 200 frames are not measured, so that first-time work is done. Six runs follow,
        // starting at frames 200 to 700, and the cheapest counts: a single allocation in one of
        // them can't fail the test, one in each frame can.
        Play(0, 200);
        long each = Enumerable.Range(2, 6).Min(hundred => Cost(hundred * 100)); // what happens only once may cost something
        Assert.True(each < 64, $"{each} bytes a frame");
    }

    /// <summary>An event's player is in a hurry: his experience stands there as it has become.</summary>
    [Theory, InlineData(1, false, "20"), InlineData(2, true, "50")]
    public void At_an_event_a_catch_holds_nobody_up(float multiplier, bool goesOnAtOnce, string experience)
    {
        using var stage = new Stage();
        stage.Resize(540, 960);
        bool mayGoOn = false;
        stage.Show(new ResultsView
        {
            Data = new("Great catch!", true, "Yellow Perch", Rarity.Common)
            {
                ScoreMultiplier = multiplier, FishScore = 300, OnEnableHomeButton = () => mayGoOn = true,
                ProgressBefore = new() { Level = 1, NormalizedXp = 0.2f, XpNeededToNextLevel = 100 }, Progress = new()
                {
                    Level = 1, NormalizedXp = 0.5f, XpNeededToNextLevel = 100, AmountXpEarned = 30,
                },
            },
        }, Transition.None);
        // A single short step tells the cases apart. With multiplier 1 the text still shows the
        // start, 0.2 of 100, and going on isn't allowed yet; with 2 it already shows the end, 0.5
        // of 100, and the home button has been enabled.
        stage.Step(0.1f);
        Assert.Equal((goesOnAtOnce, true), (mayGoOn, stage.Describe().Contains($"\"{experience}<size=80%>/100")));
    }

    /// <summary>
    /// Each row plays its steps on a coach that has just begun. The order of calls matters: a tight
    /// line asks for release even after the reel was let go, until the tension is back at Optimal.
    /// When the fish runs and the line is tight at once, the tension wins.
    /// </summary>
    public static TheoryData<string, Action<PadCoach>, string, WarningType> Advice => new()
    {
        { "at first", _ => { }, "RP_HOLD_REEL", WarningType.Warning },
        { "reels", coach => coach.Reel(true), "", WarningType.Pressing },
        { "reels too long", coach => { coach.Reel(true); coach.Tighten(TensionState.High); }, "RP_RELEASE_REEL", WarningType.Caution },
        { "lets go, but the line is still tight", coach => { coach.Reel(true); coach.Tighten(TensionState.Dangerous); coach.Reel(false); }, "RP_RELEASE_REEL",
            WarningType.Caution },
        { "the line has calmed down", coach => { coach.Tighten(TensionState.High); coach.Reel(false); coach.Tighten(TensionState.Optimal); }, "",
            WarningType.Normal },
        { "the fish runs and nobody reels", coach => { coach.Reel(false); coach.RunAway(DistanceState.Bad); }, "RP_HOLD_REEL", WarningType.Warning },
        { "the fish runs, but the line would break", coach => { coach.Tighten(TensionState.Dangerous); coach.RunAway(DistanceState.Critical); },
            "RP_RELEASE_REEL", WarningType.Caution },
    };

    [Theory, MemberData(nameof(Advice))]
    public void The_reel_tells_what_to_do(string when, Action<PadCoach> play, string label, WarningType warning)
    {
        var coach = new PadCoach();
        coach.Begin(hasRodPad: false);
        play(coach);
        // The row's name stands on both sides, so it can't fail the comparison but appears in the
        // message when something else does.
        Assert.Equal((when, label, warning), (when, coach.Advice.ReelLabel, coach.Advice.ReelWarningType));
    }

    /// <summary>
    /// Only a power of exactly 0 gives the bad "X" here. 0.5 is shown as "00" and is not bad, and
    /// 2.5 as "02", with two digits.
    /// </summary>
    [Theory, InlineData(0.5f, "00", false), InlineData(2.5f, "02", false), InlineData(24, "24", false), InlineData(0, "X", true)]
    public void A_fish_card_tells_the_lures_power(float power, string note, bool isBad)
    {
        var card = new FishCardData("Perch", null).WithPower(power);
        Assert.Equal((note, isBad), (card.Note, card.NoteIsBad));
    }

    [Fact]
    public void The_needle_reaches_every_shoal_and_stays_where_it_was_stopped()
    {
        using var stage = new Stage();
        int? cast = null;
        int casts = 0;
        // The callback records the shoal and counts the calls, so a second cast would show even if
        // it hit the same shoal.
        var view = new ShoalSelectionView { Data = new(5, 100) { CastButtonOnClick = shoal => (cast, casts) = (shoal, casts + 1) } };
        stage.Show(view, Transition.None);
        var needle = (ShoalIndicatorSlider)view.Find("dial")!;
        var reached = new HashSet<int>();
        // 120 frames of a sixtieth are two seconds, within which the needle has to pass over all
        // five shoals.
        for (int frame = 0; frame < 120; frame++)
        {
            stage.Step(1 / 60f);
            reached.Add(needle.GetShoalIndex());
        }
        Assert.Equal(5, reached.Count);
        // The aim is read before the tap. The second tap must not cast again, and half a second
        // later the needle must still be at the same shoal.
        int aimed = needle.GetShoalIndex();
        stage.Tap("cast");
        stage.Tap("cast");
        for (int frame = 0; frame < 30; frame++) stage.Step(1 / 60f);
        Assert.Equal((aimed, 1, aimed), (cast, casts, needle.GetShoalIndex()));
    }

    [Fact]
    public void What_is_said_of_a_lone_shoal_stays_whole_while_the_needle_swings()
    {
        using var stage = new Stage();
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        using var fish = surface.Snapshot();
        var view = new ShoalSelectionView { Data = new(1, 100) { Shoals = [new(fish, 1, Rarity.Common)] } };
        stage.Show(view, Transition.None);
        for (int frame = 0; frame < 120; frame++) // the needle swings on
        {
            stage.Step(1 / 60f);
            // Without clearing, pixels of earlier frames would remain, and a label cut off in the
            // last frame could still pass.
            surface.Canvas.Clear();
            stage.Draw(surface.Canvas);
        }
        var dial = (ShoalIndicatorSlider)view.Find("dial")!;
        // BeyondRim answers in the dial's own coordinates. Adding the dial's place on the stage
        // gives the pixel to look at on the surface.
        var label = dial.BeyondRim(0, new(100, 42)) + dial.StageBounds.Location;
        using var seen = surface.PeekPixels();
        // Three points are probed, one at the label's position and one 16 pixels to either side
        // vertically, so a label that lost its upper or lower part is noticed.
        Assert.All([-16, 0, 16], y => Assert.NotEqual(0, seen.GetPixelColor((int)label.X, (int)label.Y + y).Alpha));
    }
}
