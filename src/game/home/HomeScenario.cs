using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.World;

namespace Kestro.Runtime.Home;

/// <summary>The shore, open as long as the game runs: the place of the trip, the angler with the rod, and all states that can be shown there.</summary>
public sealed class HomeScenario(FishingSpotSceneryManager scenery, Character character, FishingRod rod, IEnumerable<IHomeState> states) : Scene, IBegins
{
    GroundShadow? shadow;

    void IBegins.Begin()
    {
        Add(scenery.Root);
        Add(character).Joint("Rod").Add(rod);
        foreach (var state in states.OfType<HomeState>()) Add(state);
        scenery.OnPlaceChanged += StandIn;
        if (scenery.Place is { } place) StandIn(place);
    }

    protected override async Task Build()
    {
        if (scenery.Place == null) await scenery.ShowHarbour();
    }

    protected override void Ended() => scenery.OnPlaceChanged -= StandIn;

    void StandIn(Place place)
    {
        (character.Position, character.Rotation) = (place.Stand, place.Facing);
        shadow?.End();
        shadow = character.Add(new GroundShadow(place.Air));
        place.Water.Mirrored = character;
    }
}
