using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>Shows the player to himself, with a name that he can change where it stands.</summary>
public sealed class PlayerProfileViewController(
    ScreenServices services, BestCatches catches, GearCards gear, SessionData session, IPlayerService players, ToggleableSystem features)
    : ScreenController<ProfileScreen, ProfileData>(services)
{
    bool isNaming;

    /// <summary>The state that the screen belongs to leads on from here.</summary>
    public Action? OnBackButton { get; set; }
    public Action? OnCustomizeButton { get; set; }
    public Action<float>? OnTurnFigure { get; set; }

    public void OpenView() => Open(GetData, view =>
    {
        (view.OnBackButton, view.OnConfirm, view.OnTurnFigure) = (OnBackButton, OnBackButton, OnTurnFigure);
        (view.OnLooks, view.OnCopyId, view.OnRename) = (Customize, CopyId, UIManager.Once<string>(OnChangeName));
        view.OnStartEditName = () => Sounds.PlayAudioClip(UISfxType.SND_BTN_SELECT);
        view.Listen(Events, EventType.Player_UpdateData, Refresh);
    });

    public override void CloseView()
    {
        base.CloseView();
        isNaming = false;
    }

    /// <summary>For the first visit: the player writes his name, and nothing else is there.</summary>
    public void ForceStartEditName()
    {
        isNaming = true;
        Refresh();
    }

    void Customize()
    {
        Sounds.PlayAudioClip(UISfxType.SND_FX_TEXT_ENTER);
        OnCustomizeButton?.Invoke();
    }

    void CopyId() => Game.Platform.Clipboard = $"{session.PlayerData.Id}";

    /// <summary>The server's rules count. Whoever hears that a name isn't good can go on writing.</summary>
    Task OnChangeName(string newName) => Requests.Do(() => players.ChangeName(newName));

    // ---- what it shows

    ProfileData GetData()
    {
        var player = session.PlayerData;
        return catches.AddTo(new(player.Name, $"{player.Id}", player.Level, player.Xp, player.GetRequiredXpForCurrentLevel())
        {
            IsNaming = isNaming, HasLooks = features.GetFeature(FeatureType.PlayerCustomization),
            EquippedGear = [.. CustomSetSlots.Needed.Select(type => player.GetEquippedGear(type) is { } used ? gear.Of(used) : null)],
        });
    }
}
