/*
 * Feeds the fish page and answers its clicks. OpenView loads the collection, flattens all places
 * into one list of spots, lets Choose pick one and then opens the view. After that each handler
 * changes current, fish, selected or isInfoOpen and calls Refresh, for which GetData builds the
 * view's data anew from these fields. Choose has to run before GetData, as it fills the fish that
 * belong to the current spot.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Quests;

/// <summary>The journal's page with the fish: spot by spot, who lives there and what the player knows of them.</summary>
public sealed class FishpediaViewController(
    ScreenServices services, FishpediaController fishpedia, IGameWorldService world, SessionData session, IIconMapProxy icons)
    : ScreenController<FishpediaView, FishpediaViewData>(services), IViewBehaviour, IBegins
{
    /// <summary>
    /// Spot is the index within the place's own FishingSpots; current is the index in this list.
    /// </summary>
    List<(DestinationMapDto Place, int Spot)> spots = [];
    List<FishFamilyType> fish = [];
    /// <summary>
    /// selected points into fish, so the two must change together, as they do in Choose.
    /// </summary>
    int current, selected;
    bool isInfoOpen;

    void IBegins.Begin()
    {
        // Listens whether or not the page is open. A match that isn't won loads nothing.
        Events.AddListener(EventType.Gameplay_FishingEnd, news =>
        {
            if (news.ParseData<MatchResult>().Status == EndGameStatus.Win) UIManager.Run(fishpedia.LoadData, key: "fishpedia"); // the server alone knows what is caught
        });
    }

    public int GetNotificationCount() => fishpedia.GetTotalModifiedCount();

    public void OpenView(Action onBackKey) => UIManager.Run(async () =>
    {
        // A failed load turns the player back only if no earlier one has left any destinations;
        // otherwise the page opens with what is known.
        if (!await Requests.Do(fishpedia.LoadData) && fishpedia.GetDestinationData.Count == 0)
        {
            onBackKey(); // there is nothing to show, as the player has been told
            return;
        }
        // The order comes from DestinationOrder, not from the loaded data, and a place missing
        // there is left out. If the first place has 3 spots and the second 2, index 3 is the
        // second place's spot 0.
        spots = [.. from id in FishingTripUtility.DestinationOrder
                    from place in fishpedia.GetDestinationData.Where(place => place.DestinationID == id)
                    from spot in Enumerable.Range(0, place.FishingSpots.Count)
                    select (place, spot)];
        isInfoOpen = false;
        // The status belongs to the place, so this finds its first spot. FindIndex gives -1 if
        // there is none, which Max turns into the first spot of all.
        Choose(Math.Max(0, spots.FindIndex(spot => spot.Place.DestinationStatusType == DestinationStatusType.Fishing)));
        Open(GetData, view =>
        {
            view.OnClose = onBackKey;
            view.DestiantionDropAction = DropDownAction;
            view.OnStep = Step;
            view.OnFish = OnFishButtonAction;
            view.OnInfoButton = OnInfoButton;
            Sounds.PlayAudioClip(UISfxType.SND_FX_TEXT_ENTER);
        });
    });

    /// <summary>What the player has looked at is new no more.</summary>
    public override void CloseView()
    {
        // Not awaited: the page closes without waiting for the server.
        UIManager.Run(fishpedia.SaveModifiedFlagOnServer);
        base.CloseView();
    }

    // ---- spots

    bool IsLocked((DestinationMapDto Place, int Spot) spot) => fishpedia.IsLocked(spot.Place, spot.Spot);

    /// <summary>
    /// Selects the first caught fish, or the first of all if none is caught. It doesn't refresh,
    /// which is left to the caller. The place's ID must be a whole number in text, or Parse throws.
    /// </summary>
    void Choose(int spot)
    {
        (current, fish) = (spot, [.. world.GetAllFamiliesFromSpot(spots[spot].Place.FishingSpots[spots[spot].Spot])]);
        selected = Math.Max(0, fish.FindIndex(family => fishpedia.GetFishpediaState(family) == FishpediaStateEnum.Caught));
        Events.Dispatch(EventType.OnFishpediaDestinationChange, int.Parse(spots[spot].Place.DestinationID));
    }

    void DropDownAction(int spot)
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_CLICK_V2);
        Choose(spot);
        Refresh();
    }

    /// <summary>To the next spot that is open.</summary>
    void Step(int direction)
    {
        int next = current;
        // Adding the count keeps the remainder from going negative: from spot 0 of 5, a step of -1
        // gives 4. The loop ends at an open spot or back where it began, so it also ends when all
        // others are locked.
        do next = (next + direction + spots.Count) % spots.Count;
        while (next != current && IsLocked(spots[next]));
        DropDownAction(next);
    }

    // ---- fish

    void OnFishButtonAction(int place)
    {
        selected = place;
        // Before Refresh, so that the badges are counted without this fish. The server hears of it
        // in CloseView.
        fishpedia.ResetModifiedFlag(fish[place]);
        Refresh();
    }

    void OnInfoButton(bool isOpen)
    {
        // Opening is reported, closing is not.
        if (isOpen) Events.Dispatch(EventType.OnJournalSectionVisit, "CollectionInfo");
        isInfoOpen = isOpen;
        Refresh();
    }

    // ---- what it shows

    FishpediaViewData GetData() => new([.. spots.Select(OptionOf)], current, [.. fish.Select(Show)], selected)
    {
        Picture = Art.Spot(spots[current].Place.DestinationID, spots[current].Spot), NewFish = GetNotificationCount(), IsInfoOpen = isInfoOpen,
    };

    DropDownOption OptionOf((DestinationMapDto Place, int Spot) spot) => new(LocalizationTexts.GetSpotName(spot.Place.DestinationID, $"{spot.Spot}"))
    {
        Note = LocalizationTexts.GetDestinationName(spot.Place.DestinationID), Picture = Art.Spot(spot.Place.DestinationID, spot.Spot),
        Badge = $"{fishpedia.GetNewFish(spot.Place, spot.Spot).Count()}", IsEnabled = !IsLocked(spot),
    };

    FishpediaFish Show(FishFamilyType family)
    {
        // In a locked spot each fish counts as unknown, whatever is recorded of it elsewhere.
        var state = IsLocked(spots[current]) ? FishpediaStateEnum.Unknown : fishpedia.GetFishpediaState(family);
        var card = new FishCardData(Texts.GetTranslation(session.FindFishFamily(family).DisplayName), Art.Fish(family), state switch
        {
            FishpediaStateEnum.Caught => FishState.Caught, FishpediaStateEnum.Known => FishState.Seen, _ => FishState.Unknown,
        }) { IsNew = fishpedia.IsFishpediaModified(family) };
        // Without a record the texts stay empty, and the view shows dashes.
        return fishpedia.GetFishRecord(family) is not { } best ? new(card) : new(card)
        {
            Rarity = icons.GetFishRarity(best.FishRarity), Weight = ConverterUtility.GetCurrentCultureWeight((int)best.Weight),
            Time = FishSlotCard.GetFormattedTime(best.Seconds), Score = $"{best.Score:N0}",
        };
    }
}
