using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Account;

/// <summary>Asks for consent until the player has given it once on this device.</summary>
public sealed class GDPRComplianceViewController(UIManager uiManager, NavigationRecorder navigation, Store device) : BaseViewController(uiManager)
{
    public async Task AskGDPRCompliance()
    {
        GDPRComplianceView? view = null;
        var data = new GDPRComplianceViewData(IsChecked: true);
        navigation.Record(nameof(GDPRComplianceViewController));
        await Wait.Call(confirm =>
        {
            data = data with { OnCheckChanged = Check, OnConfirmButton = confirm };
            UIManager.OpenAdditiveView<GDPRComplianceView>(ViewType.PopUp, ViewPresetType.Overlay).RegisterOnLoadViewScene(loaded => (view = loaded).UpdateData(data));
        });
        device.Set(PlayerPrefsIdFinder.GDPR_COMPLIANCE_CONFIRMED_KEY, 1);
        device.Set(PlayerPrefsIdFinder.STATISTICS_ALLOWED_KEY, data.IsChecked ? 1 : 0);
        device.Save();
        navigation.Record(nameof(BootLoadingViewController));
        UIManager.CloseView(view);

        void Check(bool isChecked) => view!.UpdateData(data = data with { IsChecked = isChecked });
    }
}
