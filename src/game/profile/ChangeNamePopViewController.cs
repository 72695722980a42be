using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>Gives the player a name, by the server's rules.</summary>
public sealed class ChangeNamePopViewController(UIManager uiManager, Artwork art, SessionData session, IPlayerService players, Requests requests, ISoundController sounds,
    IEventSystem events)
    : ScreenController<ChangeNamePopView, ChangeNamePopViewData>(uiManager, ViewType.PopUp)
{
    public void OpenView()
    {
        var change = UIManager.Once<string>(OnChangeName);
        Open(() => new(session.PlayerData.Name, art.Picture("angler/thumbs/people/captain-friendly"))
        {
            OnStartEditName = () => sounds.PlayAudioClip(UISfxType.SND_BTN_SELECT), OnChangeName = change,
        }, _ => events.Dispatch(EventType.ChangeNameView_Opening));
    }

    async Task OnChangeName(string newName)
    {
        if (await requests.Do(() => players.ChangeName(newName))) CloseView();
    }

    public override void CloseView()
    {
        base.CloseView();
        events.Dispatch(EventType.ChangeNameView_Closing);
    }
}
