using Autofac;
using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Tutorial;

public sealed class FirstBoxTests : AppTest
{
    protected override void Replace(ContainerBuilder builder) =>
        builder.RegisterInstance(new FtueGeneralModule(section => section != TutorialScript.BoxOpened, _ => false));

    GearboxSlotStatus Status => Get<GearBoxManager>().GetSlot(0).SlotStatus;

    /// <summary>The lesson has the box opened at once, and so asks nobody for its timer. Who leaves the box shut must not lose the time.</summary>
    [Theory]
    [InlineData(false, 0, GearboxSlotStatus.Available)]
    [InlineData(true, 0, GearboxSlotStatus.Opening)]
    [InlineData(true, 9, GearboxSlotStatus.Opening)] // with a dead line it hears of it later
    public void The_server_hears_of_the_timer_when_the_box_is_left_shut(bool isLeft, int deadRequests, GearboxSlotStatus afterRestart)
    {
        Begin();
        Finish(() => Server.Perform(Get<LiveOpsContext>().PlayerId, call =>
            call.Player.Get<PlayerDataDto>().GearBoxSlots!.Slots[0] = new() { GearBoxId = "ID_Gearbox_27", Duration = 3600 }));
        Finish(() => Get<IPlayerService>().DispatchUpdateEvent(null));
        var ui = Get<UIManager>();
        Get<GearboxSlotsViewController>().GetData(() => { }).OnTap!(0, null!);
        StepUntil(() => ui.Find<GearboxSlotInfo>() != null);
        Step(20); // until it shows something
        ui.Find<GearboxSlotInfo>()!.Data.OnStart!();
        StepUntil(() => Status == GearboxSlotStatus.Opening);
        Server.Faults.Fail(deadRequests, "StartGearboxTimer");
        if (isLeft) ui.Find<GearboxSlotInfo>()!.Data.OnClose!();
        for (int i = 0; i < 60 + 200 * deadRequests; i++)
        {
            if (ui.Find<GenericPopupView>() is { } trouble && trouble.Find("yes") != null) trouble.OnBackKey(); // he won't try again himself
            Step();
        }
        Begin();
        Assert.Equal(afterRestart, Status);
    }
}
