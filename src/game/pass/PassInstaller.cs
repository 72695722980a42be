/*
 * Registers SeasonRewards and BattlePassDoor as single instances, so its launch popup and its own
 * type resolve to the same SeasonRewards.
 */
using Autofac;
using Kestro.Runtime.Home;

namespace Kestro.Runtime.Pass;

/// <summary>Binds the season pass.</summary>
public sealed class PassInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<SeasonRewards>().AsSelf().As<ILaunchPopup>().SingleInstance();
        builder.RegisterType<BattlePassDoor>().As<IMainMenuDoor>().SingleInstance();
    }
}
