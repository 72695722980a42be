/*
 * Shows the spots of one destination with the hour, the weather and the travel button. The data
 * record is a snapshot made by SpotChoice and completed with the money by the controller. The view
 * keeps no choice of its own: a press goes out through a callback, the controller changes the
 * choice and refreshes, and the Bind, Each and Switch callbacks read the new Data. Two flags
 * decide what is visible: CanOnlyWait leaves the waiting panel and plain cards, IsOnTrip replaces
 * the condition cards with the sky of the trip.
 */
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Home;
using Kestro.Ui;
using SkiaSharp;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Travel;

/// <param name="Offer">what the travel button says, and what a press on it asks for</param>
public sealed record FishingSpotSelectorViewData(
    DestinationMapDto Destination, IReadOnlyList<SpotInfoCardData> SpotInfoCards, int SelectedSpot, TravelOffer Offer)
{
    /// <summary>
    /// The hour that the player has picked, which may differ from Destination.TimeOfDay, the one
    /// that the place has now. The cards compare themselves with both: one marks the selection, the
    /// other tells what is free. The weather below works likewise.
    /// </summary>
    public TimeOfDay SelectedTimeOfDay { get; init; }
    public WeatherCondition SelectedWeatherCondition { get; init; }
    public int Tickets { get; init; }
    /// <summary>
    /// SpotChoice leaves this out, and the controller adds it with a copy of the record; until then
    /// the purse is empty rather than null.
    /// </summary>
    public Purse Money { get; init; } = Purse.Empty;
    public SKImage? DestinationPicture { get; init; }
    /// <summary>Seconds until a destination that rests opens again.</summary>
    public double ReopensIn { get; init; }
    /// <summary>Null while the lessons go on: they bring their own gear.</summary>
    public SpotGearData? SpotGearData { get; init; }

    /// <summary>
    /// SelectedSpot must be a valid index into SpotInfoCards. That holds because SpotChoice makes
    /// one card for each fishing spot, in the same order; an index outside the list throws here.
    /// </summary>
    public SpotInfoCardData Spot => SpotInfoCards[SelectedSpot];
    public bool IsOnTrip => Destination.DestinationStatusType == DestinationStatusType.Fishing;
    /// <summary>Without a ticket there is nothing to choose at a destination that rests.</summary>
    public bool CanOnlyWait => Destination.DestinationStatusType == DestinationStatusType.Closed && Tickets < 1;
}

/// <summary>The equipped lure, and how many of the same kind and level the player owns.</summary>
public sealed record SpotGearData(SKImage Lure, Rarity LureRarity, int LureAmount);

/// <summary>Pick a spot, a time of day and the weather, then travel.</summary>
public sealed class FishingSpotSelectorView : HomeScreenView<FishingSpotSelectorViewData>
{
    static readonly Skin Dusk = new() { Fill = (Theme.Deep.WithAlpha(70), Theme.Night.WithAlpha(235)), Radius = 18 };

    /// <summary>
    /// The controller sets these callbacks in Prepare. They are called through a null check, so a
    /// press without a listener does nothing.
    /// </summary>
    public Action<int>? OnSpotSelected { get; set; }
    public Action<TimeOfDay>? OnTimeOfDayChange { get; set; }
    public Action<WeatherCondition>? OnWeatherConditionChange { get; set; }
    public Action? OnGearButton { get; set; }
    public Action? OnTravelButton { get; set; }
    /// <summary>For what needs a ticket when there is none.</summary>
    public Action? OnGetTickets { get; set; }

    public override bool FillsWindow => true;

    /// <summary>
    /// A narrow window stacks all parts in one column; a wide one puts the spots side by side above
    /// a row with the conditions and the footer, and adds the legend. Both arrangements contain the
    /// parts for resting, travelling and choosing, since each hides itself through its own binding.
    /// The title starts empty because the name and the money come from Data in the binding at the
    /// end.
    /// </summary>
    protected override Element Build() => new ScreenFrame("", OnBack, OnHomeButton)
    {
        Ways = ((int)UIElementIdentity.SpotViewBackButton, (int)UIElementIdentity.SpotViewHomeButton),
        Content =
        [
            new Panel { Grow = 1 }.Switch(() => HasWideRoom, isWide => new Column
            {
                Gap = Theme.Space.M,
                Children = !isWide ? [Resting(), Spots(), Sky(), Conditions(), Footer()] :
                [
                    new Row { Grow = 1, Gap = Theme.Space.L, AlignItems = Align.Fill, Children = [Resting(), SpotsSideBySide()] },
                    new Row
                    {
                        Gap = Theme.Space.XL, AlignItems = Align.BottomLeft, Children =
                        [
                            new Column { Grow = 1, Gap = Theme.Space.M, Children = [SpotInfoCard.Legend(), Sky(), Conditions()] }, Footer().With(footer => footer.Grow = 1),
                        ],
                    },
                ],
            }),
        ],
    }.Bind(frame =>
        (frame.Title, frame.Money) = (LocalizationTexts.GetDestinationName(Data.Destination.DestinationID), Data.Money));

    /// <summary>When there is nothing to do but to wait, the player is told how long.</summary>
    Panel Resting() => new Panel
    {
        Grow = 1,
        Children =
        [
            new Image { Fit = Fit.Cover, Radius = 18 }.Bind(image => image.Source = Data.DestinationPicture),
            new Panel { Skin = Dusk },
            new Column
            {
                Align = Align.Bottom, AlignItems = Align.Center, Gap = Theme.Space.S, Padding = 18,
                Children =
                [
                    new Image("hourglass-done", 104) { Align = Align.Center },
                    new ReopeningLabel(Theme.OnPicture.Sized(30)) { Align = Align.Center }.Bind(label => label.SecondsLeft = Data.ReopensIn),
                    new Label(Theme.Body.OnDark) { Term = "FSS_DESTINATION_COOLDOWN", Wrap = true, Align = Align.Center, MaxWidth = 380 },
                ],
            },
        ],
    }.Bind(panel => panel.Visible = Data.CanOnlyWait);

    /// <summary>
    /// While the player can only wait, the cards lose their pictures and the column stops growing,
    /// which leaves the room to the Resting panel. Whether a card is selected is asked of the card
    /// as it stands in Data, not of the copy without a picture, so that dropping the picture cannot
    /// unmark it.
    /// </summary>
    Column Spots() => new Column { Gap = Theme.Space.M }
        .Each(() => Data.SpotInfoCards.Select(spot => (Spot: Data.CanOnlyWait ? spot with { Picture = null } : spot, IsSelected: spot == Data.Spot)),
            card => new SpotInfoCard(card.Spot, card.IsSelected, index => OnSpotSelected?.Invoke(index)))
        .Bind(spots => spots.Grow = Data.CanOnlyWait ? 0 : 1);

    /// <summary>Where there is room, none of them hides another.</summary>
    Panel SpotsSideBySide() => new Panel { Grow = 1 }.Switch(() => Data.CanOnlyWait, canOnlyWait => canOnlyWait ? Spots() : new Row { Gap = Theme.Space.L, AlignItems = Align.Fill }
        .Each(() => Data.SpotInfoCards.Select(spot => (Spot: spot, IsSelected: spot == Data.Spot)),
            card => new SpotInfoCard(card.Spot, card.IsSelected, index => OnSpotSelected?.Invoke(index), Data.SpotInfoCards.Count)));

    /// <summary>A trip keeps its sky until it ends.</summary>
    Row Sky() => new Row
    {
        Height = 52, Gap = Theme.Space.S, AlignItems = Align.Center, Skin = Theme.Well,
        Children =
        [
            new Image("sun", 32).Bind(image => image.Icon = SkyIcons.Of(Data.Destination.TimeOfDay)),
            new Label(Theme.Strong).Bind(label => label.Term = LocalizationTexts.GetTimeOfDayKey(Data.Destination.TimeOfDay)),
            new Spacer(20),
            new Image("cloud", 32).Bind(image => image.Icon = SkyIcons.Of(Data.Destination.WeatherCondition)),
            new Label(Theme.Strong).Bind(label => label.Term = LocalizationTexts.GetWeatherKey(Data.Destination.WeatherCondition)),
        ],
    }.Bind(row => row.Visible = Data.IsOnTrip);

    /// <summary>
    /// Hidden while the player can only wait, as nothing can be chosen, and during a trip, when Sky
    /// takes its place. Selection and present sky are handed over as functions, not values, so that
    /// each card asks the current Data when it is bound.
    /// </summary>
    Row Conditions() => new Row
    {
        Gap = 12, Height = 72, Margin = new(0, 6, 0, 0), AlignItems = Align.Center,
        Children =
        [
            Choices(UIElementIdentity.SpotViewTimePanel,
                FishingTripUtility.TimeOfDayAvailable.Select(time => Choice(time, LocalizationTexts.GetTimeOfDayKey(time), SkyIcons.Of(time),
                () => OnTimeOfDayChange?.Invoke(time), () => Data.SelectedTimeOfDay == time, () => Data.Destination.TimeOfDay == time))),
            Choices(UIElementIdentity.SpotViewWeatherPanel, Enum.GetValues<WeatherCondition>()
                .Select(weather => Choice(weather, LocalizationTexts.GetWeatherKey(weather), SkyIcons.Of(weather),
                () => OnWeatherConditionChange?.Invoke(weather), () => Data.SelectedWeatherCondition == weather,
                () => Data.Destination.WeatherCondition == weather))),
        ],
    }.Bind(row => row.Visible = !Data.CanOnlyWait && !Data.IsOnTrip);

    /// <summary>All cards are as wide, on either side.</summary>
    static Row Choices(UIElementIdentity identity, IEnumerable<TimeWeatherCard> cards)
    {
        var row = new Row { Identity = (int)identity, Gap = 6, Children = [.. cards] };
        // The row grows by its number of cards, which must be in place before they are counted.
        // Four cards beside two, for example, share the free width 4 to 2.
        row.Grow = row.Children.Count;
        return row;
    }

    /// <summary>
    /// Makes one card for an hour or a weather. Its id is the value's name in small letters, such
    /// as "day"; only Day and Clear carry an identity of their own, and other values get None.
    /// </summary>
    TimeWeatherCard Choice(Enum value, Term name, string icon, Action onTap, Func<bool> isSelected, Func<bool> isNow) =>
        new TimeWeatherCard(name, icon)
        {
            Id = value.ToString().ToLowerInvariant(), Identity = (int)(value switch
            {
                TimeOfDay.Day => UIElementIdentity.SpotViewDayButton, WeatherCondition.Clear => UIElementIdentity.SpotViewSunnyButton, _ => UIElementIdentity.None,
            }),
        }.Bind(card =>
        {
            // Free is only what an open destination has at this moment; anything else needs a
            // ticket. With no tickets at an open place where it is Day, the Day card can be
            // chosen, while a press on Dusk leads to OnGetTickets. With one ticket both can be
            // chosen, but Dusk is not marked as free.
            bool isFree = isNow() && Data.Destination.DestinationStatusType == DestinationStatusType.Open, canHave = isFree || Data.Tickets > 0;
            card.Configure(isSelected(), isFree, canHave);
            card.OnTap = canHave ? onTap : OnGetTickets;
        });

    /// <summary>
    /// The gear button and, beside it, the travel button with the note about the free journey laid
    /// over its panel.
    /// </summary>
    Row Footer() => new()
    {
        Gap = Theme.Space.M, Height = 84,
        Children =
        [
            new Button(() => OnGearButton?.Invoke())
            {
                // The warning badge appears when no fish at the selected spot has a lure power of
                // at least 1, and so also when the spot has no fish cards. Without gear data the
                // whole button is hidden, so the fallback amount of 0 and the default rarity are
                // not seen.
                Id = "gear", Width = 92, Height = 84,
                Children =
                [
                    new Image { Margin = new(8, 6, 8, 14) }.Bind(image => image.Source = Data.SpotGearData?.Lure),
                    new AmountLabel().Bind(label => label.Amount = Data.SpotGearData?.LureAmount ?? 0),
                    new Badge("!") { Align = Align.TopRight, Margin = new(0, -9, -7, 0) }
                        .Bind(badge => badge.Visible = Data.Spot.FishCards.All(fish => fish.LurePower < 1)),
                ],
            }.Bind(button => (button.Visible, button.Skin) = (Data.SpotGearData != null, Theme.Of(Data.SpotGearData?.LureRarity ?? default).Frame)),
            new Panel { Grow = 1, Height = 84, Children = [TravelButton(), WithoutTicket()] },
        ],
    };

    /// <summary>What the ticket saves: the wait until the water has rested.</summary>
    Row WithoutTicket() => new Row
    {
        Id = "later", Align = Align.TopLeft, Margin = new(16, -13, 0, 0), Height = 30, Padding = new(14, 0, 4, 0), Gap = 6, AlignItems = Align.Center, Touchable = false,
        Skin = Theme.Glass with { Radius = 15 }, Children =
        [
            new Label((Term)"FSS_FREE", Theme.Strong.OnDark.Sized(17)), new CountdownChip { Skin = null }.Bind(chip => chip.SecondsLeft = Data.ReopensIn),
        ],
    }.Bind(row => row.Visible = Data.Offer.Kind == TravelKind.Paid && Data.Destination.DestinationStatusType == DestinationStatusType.Closed && Data.ReopensIn > 0);

    PrimaryButton TravelButton() => new PrimaryButton("", TravelButtonAction)
    {
        Id = "travel", Identity = (int)UIElementIdentity.SpotViewChangeButton, Align = Align.Fill, TextSize = 38, Sound = "click_v2",
    }.Bind(button =>
    {
        // Text, look and price all follow from the same offer, so they change together when the
        // choice does.
        button.Term = Data.Offer.Text;
        button.Look = Data.Offer.Kind switch
        {
            TravelKind.Continue or TravelKind.Move => Theme.BlueButton,
            TravelKind.NoTickets => Theme.BlueButton,
            _ => Theme.GreenButton,
        };
        // Only a paid journey shows a price, one ticket. The null is needed because the button
        // outlives a choice: it takes the price away when the next offer is not a paid one.
        button.Cost = Data.Offer.Kind == TravelKind.Paid ? new("admission-tickets", 1) : null;
    });

    void TravelButtonAction()
    {
        // The kind is read at the press, not when the button is built. Without tickets the press
        // asks for some instead of travelling; the other kinds, Continue among them, go to
        // OnTravelButton, where the controller tells them apart.
        if (Data.Offer.Kind == TravelKind.NoTickets) OnGetTickets?.Invoke();
        else OnTravelButton?.Invoke();
    }
}
