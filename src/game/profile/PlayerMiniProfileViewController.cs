using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>Shows another player as he looks. The angler on the shore isn't touched: it wears the player's own clothes all the time.</summary>
public sealed class PlayerMiniProfileViewController(ScreenServices services, Wardrobe wardrobe, IGameWorldService world)
    : ScreenController<PlayerMiniProfileView, PlayerMiniProfileViewData>(services, ViewType.PopUp)
{
    /// <summary>True from the press on a name until the popup has gone. Meanwhile nobody else is shown.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>For boards: asks the server who this is. If nobody can say, the board just stays.</summary>
    /// <param name="boardName">the name by which he is known there; it counts more than the profile's</param>
    /// <param name="onClose">called in any case, when the player can press the next name</param>
    public void OpenView(long playerId, string boardName = "", Action? onClose = null) => Show(async () =>
    {
        if (await Requests.Ask(async () => await world.GetPlayerProfile(playerId)
            ?? throw new BackendException("Nobody knows this player", ResponseStatusType.Not_Found)) is not { } profile) return null;
        if (boardName != "") profile.Name = boardName;
        return profile;
    }, onClose);

    public void OpenView(PlayerProfileResponse profile, Action? onClose = null) => Show(() => Task.FromResult<PlayerProfileResponse?>(profile), onClose);

    void Show(Func<Task<PlayerProfileResponse?>> find, Action? onClose)
    {
        if (IsOpen) return;
        IsOpen = true;
        UIManager.Run(async () =>
        {
            try
            {
                if (await find() is { } profile) await Show(profile).HasClosed();
            }
            finally
            {
                IsOpen = false;
                onClose?.Invoke();
            }
        });
    }

    UIOpenResponseView Show(PlayerProfileResponse profile)
    {
        var angler = Game.Scenes.Lasting.Add(new AvatarViewer(wardrobe));
        angler.Show(profile.AvatarCustomization);
        angler.After(0.5, angler.Wave);
        var data = new PlayerMiniProfileViewData(profile.Name, profile.Level, new(angler)) { OnClose = CloseView };
        return Open(() => data, belonging: angler);
    }
}
