/*
 * Brings a lesson to a chosen step in a running test game, sends one event that leads elsewhere,
 * and checks the name of the step on which the lesson stands then.
 */
using Kestro.Core;
using Kestro.Runtime.Tutorial;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Tutorial;

public sealed class GearLessonTests : AppTest
{
    /// <summary>He has got as far as the step, and then does something else: the hand shows him the way back.</summary>
    [Theory]
    [InlineData("EquipLureTutorial", "Other", EventType.Inventory_OnDashboardTabClick, "Lures")]
    [InlineData("EquipLureTutorial", "Other", EventType.Inventory_OnConsumablesTabClick, "Lures")]
    [InlineData("UpgradeLineTutorial", "Sure", EventType.Ftue_OnUpgradeSelectMaterial, "Melt")]
    public void Who_leaves_the_way_is_led_back_to_it(string lesson, string step, EventType elsewhere, string next)
    {
        Begin();
        var lessons = Get<ITutorialManager>();
        // The section may already count as finished in the new game, so that is taken back before
        // it is started.
        lessons.UncompleteSection(lesson);
        lessons.StartSection(lesson);
        while (Name() != step) lessons.SkipSectionStep(lesson);
        lessons.SendCommand(elsewhere);
        Assert.Equal(next, Name());

        // Asks the manager anew at each call, so it tells the step both before and after the
        // event.
        string Name() => lessons.GetSectionData(lesson)!.Steps[lessons.GetActiveSections()[lesson]].Name;
    }
}
