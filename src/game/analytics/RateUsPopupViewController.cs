using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Analytics;

/// <summary>
/// Asks for a rating when a trip's end says that it is time (<see cref="EventType.RateUs_Open"/>): as soon as nothing else wants anything of the player. Where the
/// game is in no store, nobody is asked.
/// </summary>
public sealed class RateUsPopupViewController(ScreenServices services, FishingTripManager trip, AppSettings settings)
    : ScreenController<RateUsPopupView, RateUsPopupViewData>(services, ViewType.PopUp), IBegins
{
    const double Rest = 1.5, SecondsOfStars = 0.5;

    bool isReady;

    void IBegins.Begin() => Events.AddListener(EventType.RateUs_Open, _ =>
    {
        if (settings.StorePage != "") UIManager.Run(OpenAtRest, key: "rating");
    });

    /// <summary>Called after the popup has closed.</summary>
    public Action? OnClose { get; set; }

    /// <summary>In the main menu, with nothing over it.</summary>
    bool IsAtRest => UIManager.GetUIViewData(ViewType.View) is [.., { View: MainMenuView }] && UIManager.GetUIViewData(ViewType.PopUp).Count == 0
        && UIManager.Find<NewGearboxView>() == null && !Game.Stage.Views.Any(view => view is Toast);

    async Task OpenAtRest()
    {
        do
        {
            await Wait.Until(() => IsAtRest);
            await Wait.RealSeconds(Rest);
        }
        while (!IsAtRest);
        OpenView();
    }

    public void OpenView()
    {
        isReady = false;
        var place = Game.Art.Spot(trip.RewardDestinationId, trip.RewardSpotIndex, trip.RewardTimeOfDay, trip.RewardWeather);
        Navigation.Follow("RateUsPopup", Open(() => new(place) { IsReady = isReady, OnClickRateUsButton = RateUsButtonAction, OnClose = Decline }, view => view.Run(Greet)));
    }

    async Task Greet()
    {
        await Wait.Seconds(SecondsOfStars);
        isReady = true;
        Refresh();
        Sounds.PlayAudioClip(UISfxType.SND_FX_TEXT_ENTER);
    }

    public override void CloseView()
    {
        base.CloseView();
        OnClose?.Invoke();
    }

    public void SetRateUSButtonInteractable(bool isInteractable) => View?.SetRateUSButtonInteractable(isInteractable);

    /// <summary>Who has seen the store's page isn't asked again. If it can't be shown, the popup stays.</summary>
    public void RateUsButtonAction(bool isRated)
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_CLAIM);
        if (!Game.Platform.OpenAddress(settings.StorePage))
        {
            ToastMessage.ShowToastMessage("STARS_NO_PAGE");
            return;
        }
        Game.Store.Set(PlayerPrefsIdFinder.RATE_US_VISITED_KEY, $"{true}");
        SetRateUSButtonInteractable(false);
        CloseView();
        Events.Dispatch(EventType.RateUs_Close, "Yes");
    }

    void Decline()
    {
        Events.Dispatch(EventType.RateUs_Close, "No");
        CloseView();
    }
}
