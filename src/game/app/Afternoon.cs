/*
 * Plays the game as a loop without an end: Play begins behind a curtain, then repeats GoOn, the
 * hub and the wish chosen there. Two fields carry the state from round to round: ending holds a
 * finished trip whose summary is still to be shown, and isOnTrip says whether there is a trip to
 * fish on. Fish and EndTrip change them through FinishTrip, and GoOn deals with them before the
 * hub opens again. Begin must have succeeded first, since it fills the services, the player and
 * the scene that the rest reads.
 */
using Autofac;
using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay.Outings;
using Kestro.Runtime.Screens;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Server.Storage;
using Kestro.Ui;

namespace Kestro.Runtime.App;

/// <summary>The whole story: start, a trip to the lake, cast after cast, and what the trip has brought.</summary>
public sealed class Afternoon(GameLoop game, KestroGame app)
{
    IBackend backend = null!;
    IErrorUtility errors = null!;
    IGameRemoteData numbers = null!;
    ILocalizationService texts = null!;
    ISoundController sounds = null!;
    IIconMapProxy icons = null!;
    /// <summary>
    /// Each Player_UpdateData event puts another object here, so read the field again after an
    /// await instead of keeping a reference.
    /// </summary>
    PlayerData player = null!;
    LiveOpsStatsUtility statistics = null!;
    ZKServerTime time = null!;
    Outing outing = null!;
    /// <summary>A trip's end that the player hasn't seen.</summary>
    TripEnding? ending;
    /// <summary>
    /// False from FinishTrip until Travel has succeeded; as long as it is false, GoOn travels
    /// before the hub is shown.
    /// </summary>
    bool isOnTrip;
    SpotScene? home;
    MainMenuView? hub;
    /// <summary>
    /// Ends the hub's ShowUntil with an answer. The buttons in HubData look it up when they are
    /// pressed, so data built before Hub has set it works too.
    /// </summary>
    Action<Wish>? wished;

    IGameWorldService World => backend.GameWorldService;
    DestinationStatusDto Trip => World.CurrentDestinationStatusDto!;

    public async Task Play()
    {
        var loading = new Curtain(withBar: true);
        await game.Stage.Behind(loading, () => BeginUntilItWorks(loading), seconds: 0);
        while (true)
        {
            // The try stands inside the loop, so a failed request costs one round and not the
            // game. If Travel is refused, for example, isOnTrip is still false and the next GoOn
            // travels again.
            try
            {
                await GoOn();
                var wish = await Hub();
                if (wish == Wish.EndTrip) await EndTrip();
                else await Fish();
            }
            catch (BackendException refusal)
            {
                await errors.ShowError(refusal);
            }
            catch (HttpRequestException silence)
            {
                await errors.ShowError(silence);
            }
        }
    }

    enum Wish { Fish, EndTrip }

    /// <summary>
    /// Trip is the status of the ended trip, held apart from the world's current one, so the
    /// summary names the right place and spot.
    /// </summary>
    sealed record TripEnding(DestinationStatusDto Trip, List<FishingSlotDto> Slots, FishingTripScoreRewardWonDto Won);

    /// <summary>Without its backend there is no game, so the player is told and it is tried again.</summary>
    async Task BeginUntilItWorks(Curtain loading)
    {
        while (true)
        {
            try
            {
                await Begin(loading);
                return;
            }
            catch (Exception failure) when (failure is HttpRequestException or BackendException)
            {
                game.Log.Warn($"The game can't begin: {failure.Message}");
                // A failure that the player has already seen isn't shown a second time, only
                // logged.
                if (!failure.WasShown()) await errors.ShowError(ResponseStatusType.Generic_NoConnection);
                await Wait.RealSeconds(1);
            }
            catch (StorageException failure)
            {
                var popups = new GenericPopupViewController(new(view => (IView)Activator.CreateInstance(view)!)); // there are no services yet
                await popups.Ask(new(GenericPopupType.Info, "Kestro", failure.Message) { PopupSprite = "anchor" });
                game.Quit();
                // Quit returns before the game has closed. Without this wait the loop would call
                // Begin again in the meantime.
                await Wait.RealSeconds(60);
            }
        }
    }

    async Task Begin(Curtain loading)
    {
        // After a failed attempt the services may be there already; then the app isn't started a
        // second time.
        var services = app.Services ?? await app.Start();
        (backend, errors, numbers) = (services.Resolve<IBackend>(), services.Resolve<IErrorUtility>(), services.Resolve<IGameRemoteData>());
        (texts, icons) = (services.Resolve<ILocalizationService>(), services.Resolve<IIconMapProxy>());
        await texts.Initialize();
        sounds = services.Resolve<ISoundController>();
        sounds.Init();
        time = services.Resolve<ZKServerTime>();
        await time.Init();
        await numbers.UpdateGameRemoteData();
        var levels = await backend.ContentService.GetContent<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression());
        // No player at all is not a matter of the connection: BeginUntilItWorks doesn't catch this
        // exception, so it isn't tried again.
        player = await backend.PlayerService.Login(retryCount: 3) ?? throw new InvalidOperationException("The backend has no player for this account.");
        player.SetLevelProgression(new() { Progression = levels.Progression });
        await time.InitTimeZoneOffest();
        statistics = services.Resolve<LiveOpsStatsUtility>();
        await statistics.LoadPlayerStat();
        services.Resolve<IEventSystem>().AddListener(EventType.Player_UpdateData, news =>
        {
            // The event brings a whole new player, so the level progression has to be set on it
            // again; the closure keeps the levels loaded above. With no hub on the screen only the
            // field changes.
            player = news.ParseData<PlayerUpdateDataEventData>().PlayerData;
            player.SetLevelProgression(new() { Progression = levels.Progression });
            hub?.Update(HubData);
        });
        await backend.PlayerService.AddInventoryUpdateListenerAsync(inventory =>
        {
            player.SetPlayerInventory(inventory);
            hub?.Update(HubData);
        });
        await backend.ContentService.FilterContent("FishFamily", "FishActions", "FishActionProfiles", "ZoneSystem", "FishingDestination", "items.GearBox");
        // The phase numbers are read here, once, so UpdateGameRemoteData must have run before.
        outing = new(game, sounds, new(numbers.LurePhaseConfigsDto, numbers.HookPhaseConfigsDto, numbers.ReelPhaseConfigsDto, backend.ContentService.Known), texts.GetTranslation);
        var status = await World.GetPlayerTripStatus();
        if (status.TripEnded)
        {
            // A trip that the server reports as ended is only noted here. The first GoOn shows its
            // summary.
            ending = new(status.DestinationStatus, status.FishingSlotList, status.FishingTripScoreRewardWon);
            World.FinishedTripBehaviour(null);
        }
        isOnTrip = status.IsOnTrip;
        // Arrive builds its scene from the current trip, so there must be one first. As this sets
        // isOnTrip, the first GoOn doesn't travel again, even if it has an ending to show.
        if (!isOnTrip) await Travel();
        await Arrive(loading.Show);
    }

    /// <summary>To the first place on the map that is open, or else to the first of all.</summary>
    async Task Travel()
    {
        var map = await World.GetWorldMapDestinationsInformation(new Dictionary<string, LurePower>());
        // With closed, open, open it takes the second place; with nothing but closed ones the
        // first, for which the time of day and the weather are sent along. The map must have at
        // least one place.
        var place = map.Find(place => place.DestinationStatusType == DestinationStatusType.Open) ?? map[0];
        bool rests = place.DestinationStatusType == DestinationStatusType.Closed; // then a ticket opens it
        await World.ChangeDestination(place.DestinationID, 0, rests ? place.TimeOfDay : null, rests ? place.WeatherCondition : null);
        // Set only when the server has agreed; a refusal leaves it false.
        isOnTrip = true;
    }

    async Task Arrive(Action<float>? progress = null)
    {
        var before = home;
        // The new scene is opened before the old one is closed, so if opening fails, home still
        // holds a scene that is open.
        home = await game.Scenes.Open(new SpotScene(Trip), progress);
        if (before != null) game.Scenes.Close(before);
        sounds.PlayAudioClip(sounds.EnvironmentAmbience);
        sounds.PlayAudioClip(MusicType.SND_MSC_MAINMENU);
    }

    MainMenuViewData HubData => new(player.Name, player.Level, player.GetNormalizedXp(), game.Art.Picture("angler/thumbs/heads/5"))
    {
        Currencies = [("coin", player.Inventory.Currencies[KestroCurrency.Soft]), ("gem-stone", player.Inventory.Currencies[KestroCurrency.Hard])],
        OnPlayButton = () => wished?.Invoke(Wish.Fish), OnQuitTripButton = () => wished?.Invoke(Wish.EndTrip),
        Trip = new(texts.GetTranslation(LocalizationTexts.GetDestinationName(Trip.DestinationId)), texts.GetTranslation(LocalizationTexts.GetSpotName(Trip.DestinationId, $"{Trip.CurrentSpotIndex}")),
            new Term("UI_AVAILABLE_CAST", $"{MostCasts - Trip.PlayerCasts:00}").In(texts.GetTranslation), IsUselessLureToSpot: false),
        Boxes = [.. player.GearBoxSlots.Slots.Select(Box)],
    };

    BoxSlot Box(GearBoxDto box)
    {
        if (string.IsNullOrEmpty(box.GearBoxId)) return new(BoxState.Empty);
        double now = time.ServerTimeInSeconds;
        long left = box.GetRemainingTime(now);
        // A start time below 1 means that the timer hasn't been started, whatever time is left.
        // Once started, 90 seconds left give Opening and 0 give Ready.
        var state = box.TimerStartedAt < 1 ? BoxState.Waiting : left > 0 ? BoxState.Opening : BoxState.Ready;
        // A box that the known content doesn't list gets picture 1.
        int picture = backend.ContentService.Known.Find<GearBoxContent>(ContentIdFinder.GearBox(box.GearBoxId))?.ArtId ?? 1;
        return new(state, icons.GetItemRarity(box.Rarity), left) { Picture = game.Art.Picture($"angler/thumbs/chests/{picture}") };
    }

    /// <summary>
    /// HubData takes the casts already made from this and writes two digits: 20 allowed and 13 made
    /// would show 07.
    /// </summary>
    int MostCasts => numbers.GlobalConfigsDto.DestinationSystem.PlayerCastAmount;

    async Task<Wish> Hub()
    {
        home!.Angler.Animator.Play("MainMenu-Idle");
        hub = new() { Data = HubData };
        var wish = await game.Stage.ShowUntil<Wish>(hub, call => wished = call);
        // From here on the listeners set up in Begin have no view to update.
        hub = null;
        return wish;
    }

    async Task Fish()
    {
        player.RequireFullSet();
        var angler = home!.Angler;
        angler.Animator.Play("Cast-Turn");
        var fish = World.GetFishTripFishes();
        // Shoals count from 0, so the highest index plus one is their number: indices 0 and 2 make
        // three shoals, the middle one without fish.
        int shoals = fish.Max(one => one.ShoalIndex) + 1;
        var aim = new CastScreen { Data = new(shoals, 0.4f, []) };
        // Home and back answer -1, which no shoal has. The method then returns before
        // DoPlayerCast, and no cast is used up.
        int shoal = await game.Stage.ShowUntil<int>(aim, call => (aim.OnCast, aim.OnHome, aim.OnBack) = (call, () => call(-1), () => call(-1)));
        if (shoal < 0) return;
        // The server hears of the cast before the angler throws, so a refusal ends the round
        // before anything has moved.
        await World.DoPlayerCast([]);
        await angler.Cast(shoal);

        FinishFishingResponse? report = null;
        await outing.Play(home, new(Trip, fish, shoal, EquippedGear.Of(player))
        {
            ShowsHints = player is { Level: 1, Xp: 0 },
            TryAgainCost = numbers.GlobalConfigsDto.TryAgainSystem.Cost,
            TryAgain = TryAgain,
            Report = async outcome =>
            {
                foreach (string id in outcome.FishToReplace) World.AddFishToReplace(id);
                report = await World.FinishFishing(outcome.FishId, outcome.Seconds, [], outcome.KnownFishes);
                return Results(outcome, report);
            },
        });
        // Report has filled this during the outing. The trip is finished only now, when the outing
        // is over, because FinishTrip still reads the current trip.
        if (report!.TripEnded) FinishTrip(report.FishingSlotList, report.FishingTripScoreRewardWon);
    }

    /// <summary>Pays for another fight with the lost fish.</summary>
    async Task<bool> TryAgain()
    {
        // A refusal comes back as a status, is shown here and means no further fight; an exception
        // goes on to Play instead.
        var answer = await World.DoTryAgain(withads: false);
        if (answer.IsCompletedSuccessfully()) return true;
        await errors.ShowError(answer.StatusCode);
        return false;
    }

    /// <summary>
    /// Null if nothing was caught. The XP before is reckoned back and held at 0: 120 now with 30
    /// earned give 90, but 10 now with 50 earned, after a new level, would give -40 and so give 0.
    /// </summary>
    static CatchData? Results(CastOutcome outcome, FinishFishingResponse report) => outcome.Catch is not { } landed ? null : landed with
    {
        Score = report.ResultFishingSlot.Score,
        Level = report.ProgressionSystemResponseDto.Level,
        XpBefore = Math.Max(0, report.ProgressionSystemResponseDto.Xp - report.ProgressionSystemResponseDto.AmountXpEarned),
        XpNow = report.ProgressionSystemResponseDto.Xp,
        XpNext = report.ProgressionSystemResponseDto.XpNeededToNextLevel,
    };

    async Task EndTrip()
    {
        var end = await World.PutDestinationToCooldown();
        FinishTrip(end.FishingSlotList, end.FishingTripScoreRewardWon);
    }

    void FinishTrip(List<FishingSlotDto> slots, FishingTripScoreRewardWonDto won)
    {
        // Takes the trip's status before the world is told that the trip is over and before Travel
        // changes the destination.
        ending = new(Trip, slots, won);
        isOnTrip = false;
        World.FinishedTripBehaviour(null);
    }

    /// <summary>After a trip: shows what it has brought and travels on. What fails here is tried again before anything else.</summary>
    async Task GoOn()
    {
        if (ending != null)
        {
            await ShowEnd(ending);
            // Cleared only after the summary has been shown: if ShowEnd fails, the next round
            // shows it again.
            ending = null;
        }
        if (isOnTrip) return;
        await game.Stage.Behind(new Curtain(), async () =>
        {
            await Travel();
            await Arrive();
        });
    }

    async Task ShowEnd(TripEnding end)
    {
        var contents = await new TripSummary(backend.ContentService, texts, icons, game.Art).Of(end.Trip.DestinationId, end.Trip.CurrentSpotIndex, end.Slots, end.Won);
        var summary = new TierRewardScreen { Data = contents };
        // Runs as a job of its own beside the summary, so the player needn't wait for the server.
        // It starts after the contents have been fetched: a failure there doesn't count the trip.
        game.App.Run(CountTrip);
        await game.Stage.ShowUntil(summary, call => summary.OnClose = call);
    }

    /// <summary>Tells the server that the trip's end has been seen. Until then it is told again at every start.</summary>
    async Task CountTrip() =>
        await Wait.For(statistics.UpdatePlayerStat(new() { [StatsKeys.CompletedTrips] = $"{statistics.GetStat(StatsKeys.CompletedTrips, 0) + 1}" }));
}
