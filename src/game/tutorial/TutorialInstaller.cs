using Autofac;

namespace Kestro.Runtime.Tutorial;

/// <summary>Binds the first lessons.</summary>
public sealed class TutorialInstaller : Module
{
    protected override void Load(ContainerBuilder builder) => builder.RegisterType<FtueGeneralModule>().SingleInstance();
}
