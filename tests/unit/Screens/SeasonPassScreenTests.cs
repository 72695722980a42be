using Autofac;
using Kestro.Backend.Services;
using Kestro.Runtime.Pass;
using Kestro.Runtime.Ui;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Screens;

public sealed class SeasonPassScreenTests : AppTest
{
    [Fact]
    public void What_another_computer_of_the_player_has_collected_is_known_after_a_refusal()
    {
        Begin();
        Finish(() => Services.Resolve<IPlayerService>().CollectBattlePassReward(1)); // the screen doesn't hear of it
        Services.Resolve<BattlePassViewController>().OpenView();
        var ui = Services.Resolve<UIManager>();
        StepUntil(() => ui.Find<BattlePassView>() is { Interactable: true }, seconds: 0.02);
        var view = ui.Find<BattlePassView>()!;
        Assert.False(view.Data.Items[0].IsClaimed);
        view.OnClaimClick!(view.Data.Items[0]);
        StepUntil(() => view.Data.Items[0].IsClaimed, seconds: 0.02);
    }
}
