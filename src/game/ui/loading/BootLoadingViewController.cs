using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Ui;

/// <summary>Shows how far the start has come, as the steps report it.</summary>
public sealed class BootLoadingViewController(UIManager uiManager, Artwork art, IEventSystem events, ILocalizationService texts)
    : ScreenController<BootLoadingView, BootLoadingViewData>(uiManager, ViewType.AutoManaged, ViewPresetType.Overlay)
{
    BootLoadingViewData data = new(art.Picture("places/title"), art.Picture("fish/thumbnails/06-YellowPerch"), BuildInfo.Version)
    {
        WidePicture = () => art.Picture("places/title-wide"),
    };

    /// <summary>Ends when the screen stands.</summary>
    public Task OpenView() => Open(() => data, view => view.Listen(events, EventType.GameLoadingStepChange, ShowStep)).HasLoaded();

    void ShowStep(EventData news)
    {
        var step = news.ParseData<LoadingStepData>();
        data = data with { Progress = step.TotalSteps > 0 ? step.Index / (float)step.TotalSteps : 1, Description = texts.GetTranslation(step.DescriptionKey) };
        Refresh();
    }
}
