/*
 * Moves the trip to the destination, spot and shoal that a starting step names, or changes only
 * the shoal.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Trip;

namespace Kestro.Runtime.Tutorial;

/// <summary>Takes the trip to the spot of a lesson.</summary>
public sealed class FtueSpotModule(FishingTripManager trip, LessonRequests server, IEventSystem events, GameLoop game) : TutorialModule<TutorialSpotModuleData>
{
    protected override void Do(TutorialSpotModuleData step, string section)
    {
        // An empty destination means the lesson place. ChangeSpot goes first, as it sets the shoal
        // too.
        if (step.ChangeSpot) game.App.Run(() => ChangeDestination(step.Destination == "" ? LessonPlace.Id : step.Destination, step.SpotIndex, step.ShoalIndex));
        else if (step.ChangeShoal) trip.SelectedShoal = step.ShoalIndex;
    }

    public async Task ChangeDestination(string destination, int spot, int shoal)
    {
        // Asks the server only if there is no trip yet or if destination or spot differ.
        if (!trip.IsOnTrip || (trip.CurrentSpotStatusDto.DestinationId, trip.CurrentSpotStatusDto.CurrentSpotIndex) != (destination, spot))
            await server.Insist(() => trip.ChangeDestination(destination, spot));
        // Set after the move has been awaited, so it applies to the new spot.
        trip.SelectedShoal = shoal;
        events.Dispatch(EventType.Ftue_UpdateMainmenuUI); // also for who was there already
    }
}
