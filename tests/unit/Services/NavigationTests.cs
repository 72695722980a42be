/*
 * Checks what NavigationRecorder dispatches when views change and a popup opens and closes over
 * them. A listener writes each RecordNavigation event as one line of text, with origin, target,
 * seconds and clicks, and the test compares the whole list at the end.
 */
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.Services;

public sealed class NavigationTests : GameTest
{
    [Fact]
    public void A_popup_is_told_as_a_way_there_and_a_way_back()
    {
        var events = new EventSystem();
        var told = new List<string>();
        events.AddListener(EventType.RecordNavigation, news =>
        {
            var step = news.ParseData<RecordNavigationData>();
            told.Add($"{step.CameFrom}>{step.WentTo} {step.TimeInSeconds:0} {step.ItemTimesClicked}");
        });
        var recorder = new NavigationRecorder(Game, events, new FPSMeasurerUtility(Game));
        ((IBegins)recorder).Begin();
        recorder.Record("Menu");
        Step(20);
        events.Dispatch(EventType.Store_Item_Click);
        recorder.StartRecordAdditiveView("Store");
        Step(30);
        recorder.EndRecordAdditiveView();
        recorder.EndRecordAdditiveView(); // a second close tells nothing
        // Menu is already the current view after the popup has closed, so this tells nothing.
        recorder.Record("Menu");
        Step(10);
        recorder.Record("Map");
        recorder.StartRecordAdditiveView("Store");
        Step(20);
        recorder.Record("Menu"); // the popup leads elsewhere, and is left with that
        // Twenty steps make 2 seconds. The one click is told on the way to the store and on the
        // way back, and the count is 0 again from the next line on.
        Assert.Equal(["Menu>Store 2 1", "Store>Menu 3 1", "Menu>Map 1 0", "Map>Store 0 0", "Store>Menu 2 0"], told);
    }
}
