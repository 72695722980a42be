/*
 * Registers the services of the quests with Autofac, each as one instance shared by all who ask.
 * The doors and the popup are known only by their interfaces, so they can't be resolved by their
 * own class.
 */
using Autofac;
using Kestro.Runtime.Home;

namespace Kestro.Runtime.Quests;

/// <summary>Binds what gives the fishing a reason: quests and the fish book.</summary>
public sealed class QuestsInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        // QuestProgressionLoadSave keeps progress and running uploads in memory, so it has to stay
        // a single instance: a second would hold and upload a state of its own.
        builder.RegisterTypes(
            typeof(DailyQuestController), typeof(WeeklyQuestController), typeof(QuestSurroundings), typeof(FirstLessons), typeof(QuestPictures), typeof(QuestProgressionLoadSave),
            typeof(ObjectiveFactory), typeof(QuestMaker), typeof(QuestOffice), typeof(QuestCards), typeof(UnclaimedRewards), typeof(LoginWeek), typeof(GiftRewards),
            typeof(FishpediaController)).SingleInstance();
        builder.RegisterTypes(typeof(JournalDoor), typeof(DailyLoginDoor)).As<IMainMenuDoor>().SingleInstance();
        builder.RegisterType<LastWeekRewards>().As<ILaunchPopup>().SingleInstance();
    }
}
