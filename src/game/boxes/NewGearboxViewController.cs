using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Boxes;

/// <summary>Shows a gear box that was won on its way into its slot.</summary>
public sealed class NewGearboxViewController(UIManager uiManager, GearBoxManager boxes, FishingTripManager trip, ISoundController sounds)
{
    const double PauseBeforeNewBox = 0.6;

    Job? placing;

    /// <summary>Nothing happens without one, or before its trip's end was seen.</summary>
    /// <param name="menu">where the slot is</param>
    /// <param name="refresh">has the main menu show the box</param>
    public void Place(MainMenuView menu, Action refresh)
    {
        if (boxes.HaveNewGearBox && !trip.HasUnseenEnd && placing is not { IsRunning: true }) placing = uiManager.Run(() => AddToAvailableSlot(menu, refresh));
    }

    async Task AddToAvailableSlot(MainMenuView menu, Action refresh)
    {
        await Wait.RealSeconds(PauseBeforeNewBox);
        if (trip.HasUnseenEnd) return; // the menu heard of the box before it heard of the end that has paid it
        if (boxes.NewGearBoxAvailable is not { } won) return; // the player has gone on meanwhile
        if (won.NoFreeSlotsAvailable)
        {
            boxes.ForgetNewGearBox();
            ToastMessage.ShowToastMessage("GBV_NO_ROOM", ToastDuration.LENGTH_LONG);
        }
        else if (menu.Find($"box{won.SlotIndex}") is { Stage: not null } place)
        {
            await Show(boxes.LoadContent(won.GearBox!.GearBoxId!), place, refresh);
        }
    }

    async Task Show(GearBoxContent box, Element place, Action refresh)
    {
        await uiManager.OpenAdditiveView<NewGearboxView>(ViewType.AutoManaged, ViewPresetType.Overlay).RegisterOnLoadViewScene(view => view.UpdateData(
            new(box.Id, boxes.LoadGearSprite(box), place)
            {
                OnSound = sounds.PlayAudioClip,
                OnPlaced = () =>
                {
                    boxes.ForgetNewGearBox();
                    refresh(); // it lies in its place before the flying one has gone
                    uiManager.CloseView(view);
                },
            })).HasClosed();
    }
}
