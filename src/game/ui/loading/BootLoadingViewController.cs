/*
 * Keeps the last reported loading step and builds the screen's record from it; steps are heard
 * only while the view is open.
 */
using Kestro.Core;

namespace Kestro.Runtime.Ui;

/// <summary>Shows how far the start has come, as the steps report it.</summary>
public sealed class BootLoadingViewController(ScreenServices services)
    : ScreenController<BootLoadingView, BootLoadingViewData>(services, ViewType.AutoManaged, ViewPresetType.Overlay)
{
    /// <summary>
    /// A total of 0 would show a full bar before the first report.
    /// </summary>
    LoadingStepData step = new() { TotalSteps = 1 };

    /// <summary>Ends when the screen stands.</summary>
    public Task OpenView() => Open(GetData, view => view.Listen(Events, EventType.GameLoadingStepChange, ShowStep)).HasLoaded();

    /// <summary>
    /// Index 3 of 12 gives 0.25, shown as 25%; the wide picture is a function, fetched only when
    /// the window has room beside the stage.
    /// </summary>
    BootLoadingViewData GetData() => new(Art.Picture("places/title"), Art.Picture("fish/thumbnails/06-YellowPerch"), BuildInfo.Version)
    {
        WidePicture = () => Art.Picture("places/title-wide"),
        Progress = step.TotalSteps > 0 ? step.Index / (float)step.TotalSteps : 1, Description = Texts.GetTranslation(step.DescriptionKey),
    };

    void ShowStep(EventData news)
    {
        step = news.ParseData<LoadingStepData>();
        Refresh();
    }
}
