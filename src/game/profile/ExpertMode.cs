using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>The mode in which the player steers the rod himself. The server keeps the choice, the device whether he has heard of it.</summary>
public sealed class ExpertMode(UIManager ui, LiveOpsStatsUtility statistics, AdvancedModeInfoViewController info)
{
    public bool IsOn => statistics.GetStat(StatsKeys.ExpertModeActive, false);

    /// <summary>It is worth a look, and the player hasn't had one.</summary>
    public bool IsNews => !IsOn && !ui.Game.Store.Has(PlayerPrefsIdFinder.AdvancedModeInfoChecked);

    /// <summary>Who has switched it on elsewhere knows it here, too.</summary>
    public void Recall()
    {
        if (!IsOn) return;
        foreach (string known in (string[])[PlayerPrefsIdFinder.AdvancedModeInfoChecked, PlayerPrefsIdFinder.AdvancedModeTried]) ui.Game.Store.Set(known, 1);
    }

    /// <summary>The next cast asks for it, so it holds at once; if it can't be stored, the switch goes back. Who switches it on for the first time is told what it is.</summary>
    /// <param name="onReturn">called if it has gone back</param>
    public void Switch(bool on, Action onReturn)
    {
        string before = $"{IsOn}".ToLowerInvariant(), now = on ? "true" : "false";
        statistics.SetStat(StatsKeys.ExpertModeActive, now);
        ui.Run(async () =>
        {
            try
            {
                await statistics.UpdatePlayerStat(new() { [StatsKeys.ExpertModeActive] = now });
            }
            catch (Exception failure) when (failure.IsFailedRequest() || failure is InvalidOperationException)
            {
                ui.Game.Log.Warn($"Expert mode can't be stored: {failure.Message}");
                statistics.SetStat(StatsKeys.ExpertModeActive, before);
                onReturn();
            }
        }, key: "expert mode");
        if (!on) return;
        bool isFirstTime = !ui.Game.Store.Has(PlayerPrefsIdFinder.AdvancedModeTried);
        ui.Game.Store.Set(PlayerPrefsIdFinder.AdvancedModeTried, 1);
        if (isFirstTime) Explain();
    }

    public void Explain()
    {
        ui.Game.Store.Set(PlayerPrefsIdFinder.AdvancedModeInfoChecked, 1);
        ui.Game.Store.Save();
        info.OpenView();
    }
}
