using Autofac;
using Kestro.Runtime.Home;

namespace Kestro.Runtime.Account;

/// <summary>Binds what belongs to the player's account and device: sign-in, consent, inbox, reminders.</summary>
public sealed class AccountInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<Reminders>().AsImplementedInterfaces().SingleInstance();
        builder.RegisterTypes(typeof(SocialLoginManager), typeof(InboxController), typeof(InboxViewController), typeof(GDPRComplianceViewController), typeof(LoginViewController)).SingleInstance();
        builder.RegisterType<InboxDoor>().As<IMainMenuDoor>().SingleInstance();
    }
}
