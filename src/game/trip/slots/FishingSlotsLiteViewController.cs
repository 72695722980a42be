/*
 * Loads the trip's places after a catch and opens the view with them. The server's list already
 * holds the new fish, so GetData puts the place back as it was and hands the fish over separately,
 * for the view to drop in.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Player;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>Shows over the results what the catch has done to the trip.</summary>
public sealed class FishingSlotsLiteViewController(
    ScreenServices services, SlotViews slotViews, ILiveOpsContentService contents, ICachedPlayerStats cachedPlayerStats, FishingSlotScaleViewController scale)
    : ScreenController<FishingSlotsLiteView, FishingSlotsLiteViewData>(services)
{
    /// <summary>
    /// Kept so that CloseView can stop the loading; otherwise the view could open after it was
    /// closed.
    /// </summary>
    Job? reading;

    /// <summary>
    /// OpenView doesn't check this itself.
    /// </summary>
    public bool AreShown => slotViews.AreShown;

    /// <param name="isBrief">the fish is nothing special: nobody needs to wait</param>
    public void OpenView(FinishFishingResponse response, bool isBrief) => reading = Game.App.Run(async () =>
    {
        var data = await GetData(response) with { IsBrief = isBrief };
        Open(() => data);
    });

    public override void CloseView()
    {
        reading?.Stop(); // the results can be left before the data has come
        base.CloseView();
    }

    async Task<FishingSlotsLiteViewData> GetData(FinishFishingResponse response)
    {
        var destination = await contents.GetContent<FishingDestinationContent>(ContentIdFinder.FishingDestination(response.DestinationStatus.DestinationId));
        var slots = await slotViews.GetFishSlots(response.FishingSlotList);
        // This score includes the new fish; ScoreBefore takes it off again.
        var data = new FishingSlotsLiteViewData(slots, FishingSlotsUtility.GetFishingSlotScore(response.FishingSlotList),
            FishingSlotsUtility.GetTierScoreThresholds(destination))
        {
            TierButton = scale.OpenView, OnSound = Sounds.PlayAudioClip,
        };
        // A lost fight brings no fish, so the places are shown as they are.
        if (!response.ProgressionSystemResponseDto.PlayerWon) return data;
        var (place, beaten) = CatchPlace.Of(response.ResultFishingSlot, cachedPlayerStats.LastFishingSlotList, response.FishingSlotList);
        if (place < 0) return data;
        // Taken out before the next line overwrites its place with the beaten fish, or with an
        // empty place if none was beaten.
        var newFish = slots[place];
        slots[place] = beaten == null ? new() : await slotViews.CreateFishSlotViewData(beaten);
        return data with { NewFish = newFish, NewFishSlotIndex = place };
    }
}
