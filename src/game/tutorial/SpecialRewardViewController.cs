using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>The last lesson's reward. The server pays it with the memory of the lessons, so the screen stays until that is stored.</summary>
public sealed class SpecialRewardViewController(UIManager uiManager, IGameRemoteData numbers, ISoundController sounds, IEventSystem events)
    : ScreenController<SpecialRewardView, SpecialRewardViewData>(uiManager, ViewType.PopUp), IBegins
{
    void IBegins.Begin() => events.AddListener(EventType.TutorialSectionSavedOnServer, news =>
    {
        if (news.GetParam<List<string>>(0)?.Contains(TutorialScript.Finish) == true) CloseView();
    });

    public void OpenView() => Open(() =>
    {
        var reward = numbers.GlobalConfigsDto.FTUESystem.FTUEFinishRewards;
        return new(reward.SC, reward.HC, reward.Tickets)
        {
            Title = "UI_FTUE_FINISH_TITLE", Message = "UI_FTUE_FINISH_DESC", OnSound = sounds.PlayAudioClip,
            OnClaim = () => events.Dispatch(EventType.TutorialFinishedRewardCollect),
        };
    });
}
