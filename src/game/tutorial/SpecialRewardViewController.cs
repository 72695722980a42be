/*
 * Shows the reward for finishing the lessons and tells the rest of the game about the payment.
 * Pressing claim only dispatches TutorialFinishedRewardCollect; the window stays open. Begin has
 * registered a listener for the server's word that sections are saved, and that listener announces
 * the transaction and then closes the view. The amounts shown and the amounts announced both come
 * from the same config entry.
 */
using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>The last lesson's reward. The server pays it with the memory of the lessons, so the screen stays until that is stored.</summary>
public sealed class SpecialRewardViewController(ScreenServices services, IGameRemoteData numbers, GearInfoPopUpViewController facts)
    : ScreenController<SpecialRewardView, SpecialRewardViewData>(services, ViewType.PopUp), IBegins
{
    RewardDto Reward => numbers.GlobalConfigsDto.FTUESystem.FTUEFinishRewards;

    void IBegins.Begin() => Events.AddListener(EventType.TutorialSectionSavedOnServer, news =>
    {
        // A missing list gives null here, and null differs from true, so it is passed over just
        // like a list without the finishing section.
        if (news.GetParam<List<string>>(0)?.Contains(TutorialScript.Finish) != true) return;
        ShowCurrencyAccuaralEvent("ftueCompletionReward");
        CloseView();
    });

    public void OpenView() => Open(() => new(Reward.SC, Reward.HC, Reward.Tickets)
    {
        Title = "UI_FTUE_FINISH_TITLE", Message = "UI_FTUE_FINISH_DESC", OnSound = Sounds.PlayAudioClip,
        ScButtonAction = () => facts.OpenViewCurrency(KestroCurrency.Soft, Reward.SC), HcButtonAction = () => facts.OpenViewCurrency(KestroCurrency.Hard, Reward.HC),
        TicketButtonAction = () => facts.OpenViewCurrency(KestroCurrency.BookingTickets, Reward.Tickets),
        OnClaim = () => Events.Dispatch(EventType.TutorialFinishedRewardCollect),
    });

    /// <summary>Tells where the money came from.</summary>
    public void ShowCurrencyAccuaralEvent(string source)
    {
        // Silent only if all three amounts are below 1: with 0, 0 and 2 tickets the event still
        // goes out.
        if (Reward is { SC: < 1, HC: < 1, Tickets: < 1 }) return;
        Events.Dispatch(EventType.OnFinishTransaction, new TransactionEventData(source, source) { SoftEarned = Reward.SC, HardEarned = Reward.HC, TicketsEarned = Reward.Tickets });
    }
}
