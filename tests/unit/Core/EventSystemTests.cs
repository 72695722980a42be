/*
 * Checks the event bus and the data it carries. The first tests register handlers that write their
 * names into a shared list, dispatch, and compare the list, so both the order and the number of
 * calls are pinned. The later ones cover EventData, which holds either loose entries or a typed
 * record and converts between them. xUnit creates a new instance per test, so bus and list start
 * empty.
 */
using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Core;

public class EventSystemTests
{
    readonly EventSystem events = new();
    readonly List<string> heard = [];

    /// <summary>
    /// Makes a new delegate per call that equals no earlier one, even for the same name. A test
    /// that wants to remove a handler must therefore keep it in a variable.
    /// </summary>
    ListenerHandler Hear(string name) => _ => heard.Add(name);

    [Fact]
    public void Whoever_is_high_is_called_first_and_a_handler_as_often_as_it_was_added()
    {
        var twice = Hear("twice");
        events.AddListener(EventType.GamePause, twice);
        // Added second but called first, because priority goes before the order of adding; equal
        // priorities keep that order.
        events.AddListener(EventType.GamePause, Hear("high"), EventPriority.High);
        events.AddListener(EventType.GamePause, twice);
        events.Dispatch(EventType.GamePause);
        Assert.Equal(["high", "twice", "twice"], heard);

        // One removal takes back one of the two registrations. Removing an unknown handler, or one
        // from an event without listeners, does nothing.
        events.RemoveListener(EventType.GamePause, twice);
        events.RemoveListener(EventType.GamePause, Hear("a stranger"));
        events.RemoveListener(EventType.GameLoadFail, twice);
        events.Dispatch(EventType.GamePause);
        Assert.Equal(["high", "twice", "twice", "high", "twice"], heard);
    }

    [Fact]
    public void A_fresh_handler_over_the_same_method_takes_the_old_one_back()
    {
        // These are two delegate objects that are equal by target and method, so the bus has to
        // compare by equality and not by reference.
        events.AddListener(EventType.GamePause, new ListenerHandler(Count));
        events.RemoveListener(EventType.GamePause, new ListenerHandler(Count));
        events.Dispatch(EventType.GamePause);
        Assert.Empty(heard);

        void Count(EventData data) => heard.Add("count");
    }

    [Fact]
    public void Listeners_come_and_go_while_the_bus_speaks()
    {
        // The handler refers to itself, so the variable needs a value before the lambda is
        // assigned.
        ListenerHandler last = Hear("last"), newcomer = Hear("newcomer"), once = null!;
        once = _ =>
        {
            // Changes made during a dispatch differ in when they take effect: the removed "last"
            // is skipped in this very round, whereas the newcomer waits for the next one despite
            // its high priority. Removing the running handler must not make the bus skip "middle".
            heard.Add("once");
            events.RemoveListener(EventType.GamePause, once);
            events.RemoveListener(EventType.GamePause, last);
            events.AddListener(EventType.GamePause, newcomer, EventPriority.High);
        };
        events.AddListener(EventType.GamePause, once);
        events.AddListener(EventType.GamePause, Hear("middle"));
        events.AddListener(EventType.GamePause, last);

        events.Dispatch(EventType.GamePause);
        Assert.Equal(["once", "middle"], heard);
        heard.Clear();
        events.Dispatch(EventType.GamePause);
        Assert.Equal(["newcomer", "middle"], heard);
    }

    [Fact]
    public void After_the_game_was_torn_down_nobody_is_called_any_more()
    {
        // The first listener clears the bus in mid-dispatch, and the second must not be called in
        // that same round.
        events.AddListener(EventType.GamePause, _ => events.RemoveAllListeners());
        events.AddListener(EventType.GamePause, Hear("gone"));
        events.Dispatch(EventType.GamePause);
        Assert.Empty(heard);
    }

    [Fact]
    public void One_listener_that_throws_does_not_silence_the_others()
    {
        // The exception is held back until the remaining listeners have run. A single one comes
        // out as its own type, which Assert.Throws checks exactly, without a wrapper.
        events.AddListener(EventType.GamePause, _ => throw new FormatException("first"));
        events.AddListener(EventType.GamePause, Hear("second"));
        Assert.Equal("first", Assert.Throws<FormatException>(() => events.Dispatch(EventType.GamePause)).Message);
        // The first thrower is still registered, so this dispatch collects two exceptions and has
        // to wrap them in an AggregateException.
        events.AddListener(EventType.GamePause, _ => throw new FormatException("third"));
        Assert.Equal(2, Assert.Throws<AggregateException>(() => events.Dispatch(EventType.GamePause)).InnerExceptions.Count);
        Assert.Equal(["second", "second"], heard);
    }

    [Fact]
    public void An_event_that_nobody_hears_allocates_nothing()
    {
        // A listener for another event keeps the bus from being wholly empty.
        events.AddListener(EventType.GamePause, Hear("other"));
        // One call before measuring keeps first-use allocations out of the count.
        events.Dispatch(EventType.Input_Reeling, true);
        // The counter covers this thread alone, so tests running in parallel don't disturb it. The
        // bool passed below must not be boxed when nobody listens.
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++)
        {
            events.Dispatch(EventType.Input_Reeling, i % 2 == 0);
            events.Dispatch(EventType.Gameplay_OnCatchFish);
        }
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Entries_are_read_with_exactly_their_type()
    {
        // Entries aren't converted: a boxed byte 3 is not an int, nor is an enum value. Asking for
        // an int at any of these places, at the null, or at -1 and 5 outside the array gives the
        // default or the given fallback.
        EventData data = new([(byte)3, ConsumableUsage.HookPhase, null, true, "text"]);
        Assert.Equal(3, data.GetParam<byte>(0));
        Assert.Equal(ConsumableUsage.HookPhase, data.GetParam<ConsumableUsage>(1));
        Assert.Equal("text", data.GetParam<string>(4));
        foreach (int index in new[] { -1, 0, 1, 2, 3, 4, 5 })
        {
            Assert.Equal(0, data.GetParam<int>(index));
            Assert.Equal(7, data.GetParam(index, 7));
        }
    }

    [Fact]
    public void A_record_is_heard_as_itself_or_read_from_entries_in_its_order()
    {
        EventData last = null!;
        events.AddListener(EventType.GameLoadingStepChange, data => last = data);

        events.Dispatch(EventType.GameLoadingStepChange, 3, 10, "Login");
        // The record is built from the entries in their order on the first call and kept, so the
        // second call returns the same object.
        var read = last.ParseData<LoadingStepData>();
        Assert.Equal((3, 10, "Login"), (read.Index, read.TotalSteps, read.DescriptionKey));
        Assert.Same(read, last.ParseData<LoadingStepData>());

        // Sent as a record, the same instance comes out again, and GetParams writes it as entries
        // on request.
        events.Dispatch(EventType.GameLoadingStepChange, read);
        Assert.Same(read, last.ParseData<LoadingStepData>());
        Assert.Equal([3, 10, "Login"], last.GetParams());
    }

    /// <summary>
    /// Properties of the same type within a record have different values, so that a mix-up between
    /// writing and reading changes the result.
    /// </summary>
    public static TheoryData<IEventDataType> Records => new()
    {
        new ConversationEventData("intro", true, false),
        new GameLoadData { StepName = "Login", StepTime = 1.5f },
        new LoadingStepData { Index = 3, TotalSteps = 10, DescriptionKey = "Login" },
        new TutorialEventData { SectionName = "Cast", SectionIndex = 2, StepName = "Hook", StepIndex = 4, IsBack = true },
        new Vector2EventData { Vector2Data = new(1, 2) },
        new RecordPlayerStepData { StepName = "a", StepId = "b", StepValue = "c", TimeInSeconds = 4 },
        new FtuePlayerStepData { SectionName = "a", SectionId = "b", StepName = "c", StepId = "d", TimeInSeconds = 5, IsStartEvent = true },
        new RecordNavigationData { CameFrom = "a", WentTo = "b", NavigationType = "c", TimeInSeconds = 4, AverageFPS = 5, MedianFPS = 6, ItemTimesClicked = 7 },
        new RecordError { ErrorName = "a", ErrorStackTrace = "b" },
    };

    /// <summary>
    /// With discovery enumeration off, xUnit creates the records when the test runs and not while
    /// listing tests.
    /// </summary>
    [Theory, MemberData(nameof(Records), DisableDiscoveryEnumeration = true)]
    public void Each_record_reads_back_what_it_writes(IEventDataType record)
    {
        var entries = record.ToObjectArray();
        Assert.DoesNotContain(null, entries);
        // Parsing nulls first wipes the record. Without this step the last assertion would pass
        // even if ParseEventData did nothing.
        record.ParseEventData(new(new object?[entries.Length]));
        Assert.NotEqual(entries, record.ToObjectArray());
        record.ParseEventData(new(entries));
        Assert.Equal(entries, record.ToObjectArray());
    }
}
