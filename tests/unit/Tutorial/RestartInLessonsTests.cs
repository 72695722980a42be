/*
 * Starts the game, moves to another destination in the middle of the lessons and starts it again,
 * to check that the second start leads to a place with shoals.
 */
using Autofac;
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Tutorial;

public sealed class RestartInLessonsTests : AppTest
{
    protected override void Replace(ContainerBuilder builder) =>
        builder.RegisterInstance(new FtueGeneralModule(section => section == TutorialScript.FirstResult, _ => false));

    [Fact]
    public void Between_the_first_two_fish_a_start_leads_back_to_the_lake()
    {
        Begin();
        // Without this trip away the second start could look right just because the player had
        // never left.
        Finish(() => Get<FishingTripManager>().ChangeDestination("2", 0));
        Begin();
        Assert.NotEmpty(Get<FishingSpotSceneryManager>().Place!.Shoals.Groups); // the harbour has none
    }
}
