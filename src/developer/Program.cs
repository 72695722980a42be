using Autofac;
using Kestro.Developer;
using Kestro.Runtime.App;

return DesktopGame.Run(args, settings => settings with
{
    IsForDevelopers = true, Replace = builder => builder.RegisterModule(new DeveloperInstaller(isMessageTool: args.Contains("--message-tool"))),
});
