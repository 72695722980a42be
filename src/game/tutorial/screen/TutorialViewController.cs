using Kestro.Core;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>The lessons' own screen: hands that show what to do, and a layer that one press takes away.</summary>
public sealed class TutorialViewController(UIManager uiManager, ITutorialManager lessons, IEventSystem events)
    : ScreenController<TutorialView, TutorialViewData>(uiManager, ViewType.AutoManaged, ViewPresetType.Overlay)
{
    TutorialViewData shown = new("");

    /// <summary>Takes the place of what was shown before.</summary>
    public void OpenView(TutorialViewData data)
    {
        CloseView();
        shown = data with { OnClickButton = OnClickButton, OnChangeSpotAnimation = () => events.Dispatch(EventType.UI_ChangeSpotAnimation) };
        Open(() => shown);
    }

    /// <summary>Closes it if it still shows that.</summary>
    public void CloseView(TutorialViewData data)
    {
        if (data.Shows(shown)) CloseView();
    }

    void OnClickButton(string value) => lessons.SendCommand(EventType.UI, value);
}
