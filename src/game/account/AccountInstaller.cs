/*
 * Registers the account services with Autofac, choosing some of them by system and settings. A
 * sign-in kind gets a browser login if a service is configured for it, else a local login if a
 * folder is named, else no provider at all.
 */
using Autofac;
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Account;

/// <summary>Binds what belongs to the player's account and device: sign-in, consent, inbox, reminders.</summary>
public sealed class AccountInstaller(AppSettings settings) : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        // Anything but an unscripted run on Linux gets the NoScheduler. A missing PATH is handed
        // on as an empty string.
        builder.RegisterInstance<INotificationScheduler>(OperatingSystem.IsLinux() && !settings.IsScripted
            ? new LinuxScheduler(Assets.PathOf("achievements/Catch_Fish.png"), Environment.GetEnvironmentVariable("PATH") ?? "") : new NoScheduler());
        builder.RegisterType<PushNotificationsSystem>().AsSelf().AsImplementedInterfaces().SingleInstance();
        builder.RegisterTypes(typeof(SocialLoginManager), typeof(AccountTalk), typeof(InboxController)).SingleInstance();
        builder.RegisterType<AccountSettings>().As<IAccountSettings>().SingleInstance();
        foreach (var kind in (AuthThirdParty[])[AuthThirdParty.GoogleGamesServices, AuthThirdParty.Google])
        {
            // Each pass makes a registration of its own, so there is one provider per kind; the
            // service reaches its constructor by parameter type.
            if (settings.SignIns.FirstOrDefault(service => service.Kind == kind) is { } service)
                builder.RegisterType<BrowserLoginProvider>().WithParameter(TypedParameter.From(service)).As<ISocialLoginProvider>().SingleInstance();
            else if (settings.SignInFolder != "") builder.RegisterInstance(new LocalLoginProvider(kind, settings.SignInFolder)).As<ISocialLoginProvider>();
        }
        builder.RegisterType<InboxDoor>().As<IMainMenuDoor>().SingleInstance();
    }
}
