using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>The lessons' own screen: hands that show what to do, and a layer that one press takes away.</summary>
public sealed class TutorialViewController(ScreenServices services, ITutorialManager lessons, IPlayerService players, RewardTiles tiles)
    : ScreenController<TutorialView, TutorialViewData>(services, ViewType.AutoManaged, ViewPresetType.Overlay)
{
    TutorialViewData shown = new("");

    /// <summary>Takes the place of what was shown before.</summary>
    public void OpenView(TutorialViewData data)
    {
        CloseView();
        shown = data with
        {
            OnClickButton = OnClickButton, OnChangeSpotAnimation = () => Events.Dispatch(EventType.UI_ChangeSpotAnimation), OnGive = Give,
            GetTile = gift => tiles.GetReward(new EquipamentRewardData(gift.GearId, $"{gift.GearType}", gift.Amount)),
        };
        Open(() => shown);
    }

    /// <summary>Closes it if it still shows that.</summary>
    public void CloseView(TutorialViewData data)
    {
        if (data.Shows(shown)) CloseView();
    }

    async Task Give(TutorialGift gift)
    {
        try
        {
            await players.GrantGear(gift.GearId, gift.GearType);
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            Util.DebugLog($"The lesson's {gift.GearId} isn't given: {failure.Message}");
        }
    }

    void OnClickButton(string value) => lessons.SendCommand(EventType.UI, value);
}
