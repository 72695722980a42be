using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.World;

namespace Kestro.Runtime.Home;

/// <summary>Keeps the scenery of the shore: the spot of the trip, and the harbour while there is none.</summary>
public sealed class FishingSpotSceneryManager(GameLoop game, IEventSystem events, EnvironmentManager environment) : IBegins
{
    int wanted;
    /// <summary>The last spot that was asked for, and which of its destination's sceneries it has.</summary>
    (string Destination, int Spot, int Scenery) shown = ("", -1, -1);

    void IBegins.Begin() => environment.OnLookChanged += look => Place?.Look = look;

    /// <summary>Holds the scenery. The shore shows it.</summary>
    public SceneObject Root { get; } = new("Environment");

    /// <summary>What stands there now. None until the first has been built.</summary>
    public Place? Place { get; private set; }

    /// <summary>The spot whose scenery the player has seen there; in the lessons it may be another one's.</summary>
    public int SeenSpot(string destinationId, int spot) => shown.Destination == destinationId && shown.Spot == spot ? shown.Scenery : spot;

    /// <summary>A new place has taken the old one's: angler and cameras find theirs anew.</summary>
    public event Action<Place>? OnPlaceChanged;

    /// <summary>Builds a spot and shows it in place of the one before, which stays until then: the shore is never empty.</summary>
    /// <param name="name">appears in the log</param>
    public Task LoadScenery(string destinationId, int spotIndex, string name)
    {
        bool isLesson = destinationId == LessonPlace.Id;
        if (int.TryParse(isLesson ? LessonPlace.Mere : destinationId, out int number) && Atlas.Destinations.ElementAtOrDefault(number) is { } destination
            && destination.Spots.ElementAtOrDefault(isLesson ? LessonScenery(spotIndex, destination.Spots.Length) : spotIndex) is { } spot)
        {
            shown = (destinationId, spotIndex, Array.IndexOf(destination.Spots, spot));
            return Show(() => new Place(destination, spot));
        }
        game.Log.Warn($"There is no scenery for spot {spotIndex} of {name} ({destinationId}): the player fishes at the harbour");
        return ShowHarbour();
    }

    /// <summary>The lessons have more spots than the lake has sceneries: whoever goes on to another spot sees another one.</summary>
    int LessonScenery(int spot, int count)
    {
        if (shown.Destination == LessonPlace.Id && shown.Spot == spot) return shown.Scenery;
        bool isThereAlready = shown.Destination == LessonPlace.Id && Place != null && shown.Scenery == spot % count;
        return spot >= count && isThereAlready ? (spot + 1) % count : spot % count;
    }

    /// <param name="covered">the shore may change when it has ended; null for as soon as the harbour is ready</param>
    public Task ShowHarbour(Task? covered = null) => Show(() => new Place(Harbour.Place), covered);

    async Task Show(Func<Place> make, Task? covered = null)
    {
        int number = ++wanted;
        var next = make();
        await game.Scenes.LoadArt(next);
        if (covered != null) await Wait.Until(() => covered.IsCompleted);
        if (number != wanted) // another journey has begun meanwhile
        {
            next.End();
            return;
        }
        Place?.End();
        Place = Root.Add(next);
        next.Look = environment.Look;
        OnPlaceChanged?.Invoke(next);
        Announce(next);
    }

    void Announce(Place place) =>
        events.Dispatch(EventType.OnShoalsDataSet, place.Shoals.Groups.Select(group => new ShoalsGroupData(group.Count, [.. group])).ToList(), place.Festival);
}

/// <summary>The markers of a spot that has so many shoals, in the shoals' order.</summary>
public sealed record ShoalsGroupData(int Quantity, List<ShoalMarker> ShoalObjects);
