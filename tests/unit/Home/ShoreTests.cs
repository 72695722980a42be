/*
 * Drives the home scene through a fishing trip and checks what is seen there: shoal markers,
 * cameras, menu, angler and rod. Most tests call BeginTrip or Begin, change something through Do
 * or Finish, let the game run with Step and then look at the objects got from the container. Two
 * of them also walk through all destinations of the Atlas and compute with a Lens where things
 * fall in the picture. States are left and entered by hand here, so a test that goes from the menu
 * to the cast has to call ExitState before EnterState.
 */
using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Tests.App;
using Kestro.World;
using Xunit;
using Shot = Kestro.Runtime.Home.Shot;

namespace Kestro.Tests.Home;

public sealed class ShoreTests : AppTest
{
    /// <summary>
    /// The trip goes to the first spot of destination "2". The home scene is reset only after the
    /// change of destination has been awaited, so that it is set up for the new place.
    /// </summary>
    void BeginTrip()
    {
        Begin();
        Finish(async () =>
        {
            await Get<FishingTripManager>().ChangeDestination("2", 0);
            Get<HomeController>().Reset();
        });
    }

    /// <summary>
    /// Wraps plain work in a finished task, so that it goes through Finish like asynchronous work.
    /// A task that the work itself returns is dropped, not awaited.
    /// </summary>
    void Do(Action work) => Finish(() =>
    {
        work();
        return Task.CompletedTask;
    });

    [Fact]
    public void Each_shoal_has_its_mark_until_the_lure_flies()
    {
        BeginTrip();
        var trip = Get<FishingTripManager>();
        // Asks for the place anew at each call and counts over all groups. The sum can equal the
        // shoals of the first spot only if the markers of other spots are inactive.
        int Marks() => Get<FishingSpotSceneryManager>().Place!.Shoals.Groups.Sum(group => group.Count(marker => marker.Active));
        Assert.Equal(trip.FishingDestination!.Spots[0].Shoals.Count, Marks());
        Do(() => Get<IEventSystem>().Dispatch(EventType.OnShoalsVisualizationStateChanged, false, 1));
        Assert.Equal(0, Marks());
    }

    [Fact]
    public void At_every_spot_the_aim_shows_the_whole_angler_and_beside_him_the_shoals_in_the_order_of_the_dial()
    {
        // The picture is measured from its top left corner, so a smaller Y is higher. The dial
        // covers everything from 580 down to 960.
        const int wide = 540, tall = 960, dial = 580, apart = 100; // where the dial begins, and how wide a shoal is seen
        foreach (var destination in Atlas.Destinations)
            foreach (var spot in destination.Spots)
            {
                var plan = new Place(destination, spot.Number).Plan;
                // The shot gives two points and an angle. The lens wants a direction, hence the
                // difference between the point looked at and the eye.
                var (eye, lookAt, view) = Shot.Cast(plan);
                var lens = new Lens(new(eye, Facing.Towards(lookAt - eye), view), wide, tall);
                var (feet, head) = (lens.ToPicture(plan.Stand), lens.ToPicture(plan.Stand + new Vector3(0, 1.7f, 0)));
                foreach (var seen in new[] { feet, head }) Assert.True(seen is { X: > 0 and < wide, Y: > 0 and < dial, Z: > 0 }, $"{spot.Name}: {seen}");
                foreach (var group in new ShoalMarkers(plan, new(destination.Colours), null!).Groups)
                {
                    // The left edge for the first shoal. It starts again for each group, because
                    // only shoals of one group are seen together.
                    float before = 0;
                    foreach (var seen in group.Select(shoal => lens.ToPicture(shoal.Position)))
                    {
                        // Half a shoal is 50 wide, so the first centre must lie beyond 50 and the
                        // last before 490. A centre at 120 moves the edge to 170, and the next one
                        // must lie beyond 220: 100 apart, and further right in the order of the
                        // group.
                        Assert.True(seen.X > before + apart / 2 && seen.X < wide - apart / 2, $"{spot.Name}: {seen}");
                        // A shoal may stand over the angler if it is higher than his head.
                        // Otherwise it has to be more than 100 to the right of him.
                        Assert.True(seen.Y < head.Y || seen.X > head.X + apart, $"{spot.Name}: the angler hides {seen}");
                        before = seen.X + apart / 2;
                    }
                }
            }
    }

    /// <summary>Each spot's recipe composes a picture of its own, and the menu is highest with a gear box in it.</summary>
    [Fact]
    public void At_every_spot_the_whole_angler_stands_above_what_the_menu_says_of_his_trip()
    {
        BeginTrip();
        Step(20);
        var menu = See<MainMenuView>();
        menu.UpdateData(menu.Data with { Boxes = menu.Data.Boxes with { HaveNewGearBox = true } });
        // The new data need some steps to change the layout. Bounds read before that would be
        // those of the lower menu.
        Step(2);
        var (score, window) = (menu.Find("tripScore")!.StageBounds, menu.StageBounds);
        foreach (var destination in Atlas.Destinations)
            foreach (var spot in destination.Spots)
            {
                var plan = new Place(destination, spot.Number).Plan;
                var (eye, lookAt, view) = Shot.Menu(plan);
                // The lens gets the size of the menu's window, so that the feet and the top of the
                // score are measured on the same scale.
                var feet = new Lens(new(eye, Facing.Towards(lookAt - eye), view), (int)window.Width, (int)window.Height).ToPicture(plan.Stand);
                Assert.True(feet.Y < score.Top, $"{spot.Name}: {feet} isn't above {score.Top}");
            }
    }

    [Fact]
    public void The_water_shows_to_which_shoal_the_needle_points_until_the_aim_is_left()
    {
        BeginTrip();
        Do(() =>
        {
            Get<MainMenuStateController>().ExitState();
            Get<CastController>().EnterState();
        });
        Step(60);
        // Single also demands that only one group has active markers, the one of the spot where
        // the angler stands.
        var shoals = Get<FishingSpotSceneryManager>().Place!.Shoals.Groups.Single(group => group.Any(marker => marker.Active));
        var ringed = new HashSet<int>();
        for (int i = 0; i < 200; i++)
        {
            Step();
            // Single throws if no shoal or more than one is ringed, so each of the 200 steps
            // checks that there is exactly one. The set then shows that the needle has come to all
            // of them.
            ringed.Add(shoals.Index().Single(shoal => shoal.Item.IsAimedAt).Index);
        }
        Assert.Equal(shoals.Count, ringed.Count);
        Do(Get<CastController>().ExitState);
        Assert.DoesNotContain(shoals, marker => marker.IsAimedAt);
    }

    [Fact]
    public void A_shoal_is_known_by_fish_that_like_the_lure()
    {
        BeginTrip();
        var (player, here) = (Get<SessionData>().PlayerData, Get<TripSpot>());
        var lure = (Lure)player.GetEquippedGear(GearType.Lure)!;
        foreach (var family in here.FishFamilies)
        {
            // With one family on the lure, a shoal that likes it at all must name that very family
            // as its typical one.
            lure.FishFamilies = [$"{family}"];
            Assert.All(here.CompareShoals(2).Where(shoal => shoal.Liking > 0), shoal => Assert.Equal(family, shoal.Typical));
        }
        var shoal = Get<FishingTripManager>().GetTripFishes(0);
        // These are the fish that the comparison reads as well, so changing them here changes its
        // answer. One legendary fish among common ones makes the difference visible.
        foreach (var fish in shoal) fish.FishRarity = FishRarityType.Common;
        shoal[0].FishRarity = FishRarityType.Legendary;
        lure.FishFamilies = [];
        // The legendary fish is in the shoal, but the lure attracts no family, so it doesn't show.
        // With its family on the lure it does.
        Assert.Equal(FishRarityType.Common, here.CompareShoals(2)[0].Rarest);
        lure.FishFamilies = [$"{shoal[0].FishFamily}"];
        Assert.Equal(FishRarityType.Legendary, here.CompareShoals(2)[0].Rarest);
    }

    [Fact]
    public void A_cast_that_is_left_at_once_opens_no_screen_later()
    {
        BeginTrip();
        var (cast, ui) = (Get<CastController>(), Get<UIManager>());
        Do(() =>
        {
            Get<MainMenuStateController>().ExitState();
            cast.EnterState();
        });
        Step(2);
        // Makes sure that the cast is left while the camera is still on its way, before the screen
        // could open.
        Assert.True(Game.Cameras.IsBlending);
        Do(() =>
        {
            cast.ExitState();
            Get<MainMenuStateController>().EnterState();
        });
        Step(40);
        Assert.Null(ui.Find<ShoalSelectionView>());
        // The counterpart: the same 40 steps are enough for the screen to open if the cast isn't
        // left. Without this, the check above could pass merely because it looked too early.
        Do(cast.EnterState);
        Step(40);
        Assert.NotNull(ui.Find<ShoalSelectionView>());
    }

    [Fact]
    public void The_picture_cuts_from_the_water_to_the_shore()
    {
        BeginTrip();
        Do(() => Get<HomeController>().SetEnvironmentActive(false));
        Do(Get<HomeController>().ReturnToCastPhase);
        Step();
        // After one step the camera of the cast is already the current one and no blend is
        // running, so it was a cut and not a slow move.
        Assert.Same(Get<CastController>().Camera, Game.Cameras.Current);
        Assert.False(Game.Cameras.IsBlending);
    }

    [Fact]
    public void On_the_way_home_nobody_sees_a_shore_that_has_changed_only_in_part()
    {
        BeginTrip();
        Step(20); // the menu of the trip comes in
        var (scenery, ui) = (Get<FishingSpotSceneryManager>(), Get<UIManager>());
        var lake = scenery.Place;
        // Started but not awaited, so that the steps below can look at each moment of the way
        // home.
        var way = Game.App.Run(() => Get<FishingSlotsReceiveRewardsViewController>().FinishTrip(Get<MainMenuViewController>().Refresh));
        StepUntil(() =>
        {
            // While the loader covers the picture entirely, anything may be half changed. In all
            // other steps the place, the angler and the trip in the menu must agree: all of the
            // lake or all of home.
            if (Game.Stage.Views.Any(view => view is UniversalLoaderView { Alpha: 1, Data.LoaderType: LoaderType.Animation_2 })) return false;
            bool isAtLake = scenery.Place == lake;
            Assert.Equal(isAtLake, Get<Character>().Active);
            Assert.Equal(isAtLake, ui.Find<MainMenuView>()!.Data.Trip != null);
            return !way.IsRunning;
        }, seconds: 0.1);
        Assert.NotSame(lake, scenery.Place);
    }

    [Fact]
    public void A_lesson_can_end_a_trip_without_a_word_about_it()
    {
        BeginTrip();
        Step(20);
        // Neither the trip in the menu nor the view of the fish slots may be left once this is
        // finished.
        Finish(() => Get<ResultsViewController>().ForceFinishTrip(ignoreFishSlot: true));
        Assert.False(Get<FishingTripManager>().IsOnTrip);
        Assert.Null(Get<UIManager>().Find<MainMenuView>()!.Data.Trip);
        Assert.Null(Get<UIManager>().Find<FishingSlotsReceiveRewardsView>());
    }

    [Fact]
    public void After_a_match_that_was_given_up_the_angler_faces_the_player()
    {
        BeginTrip();
        Do(Get<CastController>().EnterState);
        Step(30);
        Do(Get<HomeController>().ReturnFromUnderwater);
        Assert.Equal("MainMenu-Idle", Get<Character>().Animator.State);
    }

    [Fact]
    public void The_rod_changes_only_what_the_player_has_changed()
    {
        Begin();
        var (rod, player) = (Get<FishingRod>(), Get<SessionData>().PlayerData);
        var (lure, blank) = (rod.Find<LureModel>(), rod.Find<RodModel>());
        // Nothing has changed yet, so the same lure model must stay. Then only the art of the lure
        // changes, and the rod model has to survive that.
        Do(() => rod.UpdateGear(player));
        Assert.Same(lure, rod.Find<LureModel>());
        player.GetEquippedGear(GearType.Lure)!.ArtID = 9;
        Do(() => rod.UpdateGear(player));
        Assert.NotSame(lure, rod.Find<LureModel>());
        Assert.Same(blank, rod.Find<RodModel>());
    }

    [Fact]
    public void A_look_that_the_player_may_not_wear_stays_a_preview()
    {
        Begin();
        var character = Get<Character>();
        string before = character.GetSavedId(CosmeticType.OutfitSkin);
        Finish(() => character.ChangeOutfit("ID_OutfitSkin_8", 0));
        // The server refuses to save the look. After that both the saved id and the worn one are
        // those from before, so the refusal also takes the preview off.
        Finish(async () => await Assert.ThrowsAsync<BackendException>(() => character.SaveId(CosmeticType.OutfitSkin, "ID_OutfitSkin_8")));
        Assert.Equal(before, character.GetSavedId(CosmeticType.OutfitSkin));
        Assert.Equal(before, character.CharacterPartsIds[CosmeticType.OutfitSkin]);
    }

    [Fact]
    public void The_avatar_hides_only_for_what_it_has_not_worn_yet()
    {
        Begin();
        var character = Get<Character>();
        int hidden = 0;
        // Counts how often a change begins that hides the avatar: once for skin 3 and once for
        // skin 4. The return to skin 3 adds nothing, because it has been worn before.
        character.OnBeginChangePart += () => hidden++;
        // Do drops the task of the change, so the change is still under way at the next line.
        Do(() => character.ChangeHeadSkin("ID_HeadSkin_3", 500));
        Assert.True(character.IsChangingPart);
        Finish(() => character.ChangeHeadSkin("ID_HeadSkin_4", 500)); // one after the other
        Assert.Equal("ID_HeadSkin_4", character.CharacterPartsIds[CosmeticType.HeadSkin]);
        Do(() => character.ResetSkin(CosmeticType.HeadSkin));
        Do(() => character.ChangeHeadSkin("ID_HeadSkin_3", 500));
        Assert.Equal("ID_HeadSkin_3", character.CharacterPartsIds[CosmeticType.HeadSkin]);
        Assert.Equal(2, hidden);
    }
}
