using Kestro.Core;
using Kestro.Runtime.Tutorial;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Tutorial;

public sealed class GearLessonTests : AppTest
{
    /// <summary>He has looked at his lures, then at something else: the hand shows him the way back.</summary>
    [Theory]
    [InlineData(EventType.Inventory_OnDashboardTabClick), InlineData(EventType.Inventory_OnConsumablesTabClick)]
    public void Who_leaves_the_lures_is_led_back_to_them(EventType elsewhere)
    {
        const string lesson = "EquipLureTutorial";
        Begin();
        var lessons = Get<ITutorialManager>();
        lessons.UncompleteSection(lesson);
        lessons.StartSection(lesson);
        while (Name() != "Other") lessons.SkipSectionStep(lesson);
        lessons.SendCommand(elsewhere);
        Assert.Equal("Lures", Name());

        string Name() => lessons.GetSectionData(lesson)!.Steps[lessons.GetActiveSections()[lesson]].Name;
    }
}
