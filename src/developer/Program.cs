using Autofac;
using Kestro.Developer;
using Kestro.Runtime.App;

return DesktopGame.Run(args, settings => settings with
{
    IsForDevelopers = true, IsMessageTool = args.Contains("--message-tool"), Replace = builder => builder.RegisterModule<DeveloperInstaller>(),
});
