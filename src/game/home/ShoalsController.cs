using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Ui;
using RarityLook = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Home;

/// <summary>Marks the shoals of the spot on the water while the player looks for one, and decorates a spot with a live event.</summary>
public sealed class ShoalsController(IEventSystem events, FishingTripManager trip, FishingSpotSceneryManager scenery, TripSpot spot) : IBegins
{
    List<ShoalsGroupData> shoalsData = [];
    SceneObject? decoration;

    void IBegins.Begin()
    {
        events.AddListener(EventType.OnShoalsDataSet, news =>
        {
            (shoalsData, decoration) = (news.GetParam(0, shoalsData), news.GetParam<SceneObject>(1));
            Initialize();
        });
        events.AddListener(EventType.OnShoalsVisualizationStateChanged, news =>
        {
            if (news.GetParam<bool>(0)) Initialize();
            else ResetObjects();
        });
        events.AddListener(EventType.LiveEvent_Fetched, _ => RefreshLiveEventDecoration());
    }

    int Quantity => trip.IsOnTrip ? trip.FishingDestination?.Spots[trip.CurrentSpotStatusDto.CurrentSpotIndex].Shoals.Count ?? 0 : 0;

    /// <summary>The markers of a spot with as many shoals as this one, or those of the next larger.</summary>
    ShoalsGroupData? Group => Quantity == 0 ? null : shoalsData.Find(group => group.Quantity >= Quantity) ?? shoalsData.LastOrDefault();

    /// <summary>The marker of the shoal to which the lure is thrown.</summary>
    public SceneObject? GetSelectedShoal()
    {
        Util.DebugLog($"shoals Quantity -=-=-=-=-=-=>{Quantity}");
        return Group is { } group ? group.ShoalObjects[Math.Clamp(trip.SelectedShoal, 0, group.ShoalObjects.Count - 1)] : null;
    }

    void Initialize()
    {
        RefreshLiveEventDecoration();
        ResetObjects();
        if (Group is not { } group) return;
        foreach (var marker in group.ShoalObjects) marker.Active = true;
        foreach (var (marker, shoal) in group.ShoalObjects.Zip(spot.CompareShoals(Quantity))) marker.Gleam = GleamOf((RarityLook)shoal.Rarest);
        foreach (var fish in trip.GetTripFishes(-1).DistinctBy(fish => fish.ShoalIndex)) // one of its own leaps out of each
            if (group.ShoalObjects.ElementAtOrDefault(fish.ShoalIndex) is { } home) scenery.Place?.Shoals.Settle(home, FishLooks.ModelOf(fish.FishFamily));
    }

    static Vector3? GleamOf(RarityLook rarity)
    {
        if (rarity == RarityLook.Common) return null;
        var color = Theme.Of(rarity).Color;
        return new(color.Red, color.Green, color.Blue);
    }

    /// <summary>Rings the shoal to which the lure would fly now; -1 for none.</summary>
    public void PointTo(int shoal)
    {
        var markers = Group?.ShoalObjects;
        for (int i = 0; i < markers?.Count; i++) markers[i].IsAimedAt = i == shoal;
    }

    void ResetObjects()
    {
        foreach (var marker in shoalsData.SelectMany(group => group.ShoalObjects)) marker.Active = false;
    }

    void RefreshLiveEventDecoration() => decoration?.Active = trip.IsOnTrip && trip.GetEventResponseItem != null;
}
