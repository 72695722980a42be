/*
 * Decides which links the settings offer and acts on a press on one. All yields the ids that lead
 * somewhere, Open takes such an id back and carries it out, so a new link needs an entry in both.
 * Pages go to the platform, achievements and deletion to the account. WriteToSupport collects
 * facts about the app and the device before it opens a mail.
 */
using System.Runtime.InteropServices;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>Where the settings lead: to people, pages and rules. What there isn't has no link.</summary>
public sealed class SettingsLinks(
    UIManager ui, AppSettings app, SessionData session, LiveOpsStatsUtility statistics, ILocalizationService texts, GenericPopupViewController popups,
    CreditsViewController credits, IAccountSettings account)
{
    /// <summary>By which support knows the player.</summary>
    public string PlayerId => $"{session.PlayerData.Id}";

    /// <summary>
    /// Worked out anew at each enumeration, in this order. Support, terms and privacy drop out
    /// while their app setting is empty; the other three don't depend on settings.
    /// </summary>
    public IEnumerable<string> All
    {
        get
        {
            yield return "achievements";
            if (app.SupportMail != "") yield return "support";
            yield return "credits";
            if (app.TermsPage != "") yield return "terms";
            if (app.PrivacyPage != "") yield return "privacy";
            yield return "delete";
        }
    }

    public void Open(string link)
    {
        // An id that matches no case does nothing and raises no error.
        switch (link)
        {
            case "achievements": account.OnAchievementButton(); break;
            case "support": WriteToSupport(); break;
            case "credits": credits.OpenView(); break;
            case "terms": ui.Game.Platform.OpenAddress(app.TermsPage); break;
            case "privacy": ui.Game.Platform.OpenAddress(app.PrivacyPage); break;
            case "delete": ui.Run(account.OnDeleteAccountButton, key: "delete account"); break;
        }
    }

    void WriteToSupport()
    {
        // Without a network the player gets a message that closes by itself, and no mail is begun.
        if (!ui.Game.Platform.HasNetwork)
        {
            popups.OpenView(new(GenericPopupType.Info, LocalizationTexts.ErrorTitle(ResponseStatusType.Generic_NoConnection),
                LocalizationTexts.ErrorMessage(ResponseStatusType.Generic_NoConnection))
            {
                PopupSprite = "anchor",
            }, autoClose: true);
            return;
        }
        string country = statistics.GetStatPrivate(StatsKeys.Location, "");
        (string Name, string Value)[] facts =
        [
            ("SETTINGS_APP_VERSION", BuildInfo.Version), ("SETTINGS_OS_VERSION", RuntimeInformation.OSDescription), ("SETTINGS_DEVICE", Device.Model),
            ("SETTINGS_COUNTRY", country), ("PP_USER_ID", PlayerId),
        ];
        // A fact with an empty value loses its whole line, so an unknown country leaves no bare
        // title in the mail.
        var lines = facts.Where(fact => fact.Value != "").Select(fact => $"{texts.GetTranslation(fact.Name)}: {fact.Value}");
        ui.Game.Platform.OpenMail(app.SupportMail, ui.Game.Settings.Title, string.Join("\n", ["", texts.GetTranslation("SETTINGS_SUPPORT_MAIL_BODY"), .. lines, ""]));
    }
}
