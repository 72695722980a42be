/*
 * Starts the desktop game for developers and tells DeveloperInstaller whether --message-tool was
 * among the arguments.
 */
using Autofac;
using Kestro.Developer;
using Kestro.Runtime.App;

CrashUtilities.FailIfAsked(args);
return DesktopGame.Run(args, settings => settings with
{
    IsForDevelopers = true, Replace = builder => builder.RegisterModule(new DeveloperInstaller(isMessageTool: args.Contains("--message-tool"))),
});
