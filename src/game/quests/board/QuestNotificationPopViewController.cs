/*
 * Queues finished quests and shows them through a single view. OpenView adds to the queue and
 * starts ShowAll unless it is running already; ShowAll waits for the win to pass, opens the view,
 * empties the queue and closes the view.
 */
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Quests;

/// <summary>Tells of quests that are done, one after the other. None is passed over.</summary>
public sealed class QuestNotificationPopViewController(ScreenServices services, QuestPictures pictures, FishingData match) : ServedViewController(services)
{
    readonly Queue<QuestNotificationPopViewData> items = new();
    bool isOpen;

    public void OpenView(IQuest quest) => OpenView(new QuestNotificationPopViewData(quest.Title) { Picture = pictures.Of(quest), Text = quest.DescriptionKey });

    public void OpenView(QuestNotificationPopViewData data)
    {
        items.Enqueue(data);
        if (!isOpen) UIManager.Run(ShowAll);
    }

    async Task ShowAll()
    {
        isOpen = true;
        await Wait.Until(() => match.EndGameStatus != EndGameStatus.Win); // a catch has its own moment, and its words where the sign hangs
        var opening = UIManager.OpenAdditiveView<QuestNotificationPopView>(ViewType.PopUp, ViewPresetType.Overlay);
        // Peek leaves the quest in the queue: it fills the view before the first slide, and the
        // loop below still takes it out and shows it.
        opening.RegisterOnLoadViewScene(view => view.UpdateData(items.Peek()));
        await opening.HasLoaded();
        // The queue is asked again after each sign, so quests added meanwhile, even by a callback,
        // are shown in the same run.
        while (opening.View is { } view && items.TryDequeue(out var next))
        {
            Sounds.PlayAudioClip(UISfxType.SND_FX_NEWITEM);
            await view.Show(next);
            next.Callback?.Invoke();
        }
        UIManager.CloseView(opening);
        isOpen = false;
    }
}
