/*
 * Feeds a loading view from step events. The latest state is kept in data whether or not a view
 * stands, and each step replaces it and passes it on. CloseView ends both the listening and the
 * view.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Ui;

/// <summary>Shows how far the start has come, as the steps report it.</summary>
public sealed class BootLoadingViewController(UIManager uiManager, Artwork art, IEventSystem events, ILocalizationService texts) : BaseViewController(uiManager)
{
    BootLoadingViewData data = new(art.Picture("places/title"), art.Picture("fish/thumbnails/06-YellowPerch"), BuildInfo.Version);
    BootLoadingView? view;

    /// <summary>Ends when the screen stands.</summary>
    public async Task OpenView()
    {
        // Listening starts before the view has loaded: steps that come meanwhile change only data,
        // which the view gets on loading.
        events.AddListener(EventType.GameLoadingStepChange, ShowStep);
        UIManager.OpenSingleView<BootLoadingView>(ViewType.AutoManaged, ViewPresetType.Overlay).RegisterOnLoadViewScene(loaded =>
        {
            view = loaded;
            loaded.UpdateData(data);
        });
        await Wait.Until(() => view != null);
    }

    public void CloseView()
    {
        events.RemoveListener(EventType.GameLoadingStepChange, ShowStep);
        UIManager.CloseView(view);
        view = null;
    }

    void ShowStep(EventData news)
    {
        var step = news.ParseData<LoadingStepData>();
        // Index 3 of 12 gives 0.25; a total of 0 gives 1 instead of a division by zero.
        data = data with { Progress = step.TotalSteps > 0 ? step.Index / (float)step.TotalSteps : 1, Description = texts.GetTranslation(step.DescriptionKey) };
        view?.UpdateData(data);
    }
}
