using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Account;

/// <summary>Asks for consent until the player has given it once on this device.</summary>
public sealed class GDPRComplianceViewController(ScreenServices services, EventGate gate, Store device, AppSettings app)
    : ScreenController<GDPRComplianceView, GDPRComplianceViewData>(services, ViewType.PopUp)
{
    public async Task AskGDPRCompliance()
    {
        bool isChecked = gate is { IsCounting: true, StaysHere: true }, isConfirmed = false; // what leaves the computer needs a yes of one's own
        Navigation.Record(nameof(GDPRComplianceViewController));
        await Open(() => new(gate.IsCounting ? isChecked : null)
        {
            StaysHere = gate.StaysHere, Pages = [.. Pages], OnPage = page => UIManager.Game.Platform.OpenAddress(page), OnCheckChanged = Check, OnConfirmButton = Confirm,
        }).HasClosed();
        if (!isConfirmed) return; // asked again at the next start
        device.Set(PlayerPrefsIdFinder.GDPR_COMPLIANCE_CONFIRMED_KEY, 1);
        if (gate.IsCounting) gate.HasConsent = isChecked;
        Navigation.Record(nameof(BootLoadingViewController));

        void Check(bool wanted)
        {
            isChecked = wanted;
            Refresh();
        }

        void Confirm()
        {
            isConfirmed = true;
            CloseView();
        }
    }

    /// <summary>What can be read before one agrees.</summary>
    IEnumerable<Term> Pages
    {
        get
        {
            if (app.PrivacyPage != "") yield return new("UI_GDPR_PRIVACY", app.PrivacyPage);
            if (app.TermsPage != "") yield return new("UI_GDPR_TERMS", app.TermsPage);
        }
    }
}
