/*
 * Registers the lessons' services with Autofac, nearly all as single instances, because they share
 * running state such as the manager's live sections. TutorialScript supplies both the lesson data
 * and the actors of the dialogue database.
 */
using Autofac;
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Tutorial;

/// <summary>Binds the first lessons.</summary>
public sealed class TutorialInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<FtueGameplayController>().As<IMatchDisplay>().InstancePerScene(SceneName.UnderwaterScenario);
        builder.RegisterType<FilmDoor>().As<IMainMenuDoor>().SingleInstance();
        builder.Register(services => services.Resolve<TutorialScript>().Data).As<ITutorialData>().SingleInstance();
        builder.Register(services => new Database { Actors = [.. services.Resolve<TutorialScript>().Actors] }).SingleInstance();
        builder.RegisterType<StateSync>().As<IStateSync>().SingleInstance();
        // AsSelf and the interface lead to the same object. The listeners here take the concrete
        // class, and with a second instance they would subscribe to sections that nobody moves.
        builder.RegisterType<TutorialManager>().AsSelf().As<ITutorialManager>().SingleInstance();
        builder.RegisterType<DialogueManager>().As<IDialogueManager>().SingleInstance();
        builder.RegisterTypes(
            typeof(TutorialStateListener), typeof(TutorialModulesController), typeof(ReinforcementController), typeof(FtueRewardViewController),
            typeof(LessonRequests), typeof(LessonCast), typeof(LessonPay), typeof(LessonMirror)).SingleInstance();
        // Takes two questions rather than the manager itself, so a factory hands over its methods
        // as delegates.
        builder.Register(services =>
        {
            var lessons = services.Resolve<TutorialManager>();
            return new FtueGeneralModule(lessons.HasCompletedSection, lessons.HasStartededSection);
        }).SingleInstance();
        // TutorialModulesController collects these through ITutorialModule and keys them by
        // DataType, so two modules with the same DataType would make its ToDictionary throw. Step
        // data whose type has no module is passed over silently.
        builder.RegisterTypes(typeof(FtueGeneralSteps), typeof(FtueOverlayModule), typeof(FtueDialogueModule), typeof(FtueFishControllerModule), typeof(FtueSpotModule),
            typeof(FtueViewsModule),
                typeof(FtueQuestModule_V2), typeof(FtueVideoModule))
            .AsSelf().As<ITutorialModule>().SingleInstance();
    }
}
