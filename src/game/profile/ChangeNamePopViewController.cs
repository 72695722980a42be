/*
 * Opens the popup for the player's name and sends the answer to the server. Opening and closing
 * are each announced as an event, so that others can follow the popup without knowing it.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>Gives the player a name, by the server's rules.</summary>
public sealed class ChangeNamePopViewController(ScreenServices services, SessionData session, IPlayerService players)
    : ScreenController<ChangeNamePopView, ChangeNamePopViewData>(services, ViewType.PopUp)
{
    public void OpenView()
    {
        var change = UIManager.Once<string>(OnChangeName);
        Open(() => new(session.PlayerData.Name, Art.Picture("angler/thumbs/people/captain-friendly"))
        {
            OnStartEditName = () => Sounds.PlayAudioClip(UISfxType.SND_BTN_SELECT), OnChangeName = change,
        }, _ => Events.Dispatch(EventType.ChangeNameView_Opening));
    }

    async Task OnChangeName(string newName)
    {
        // Closes only when the request reports success; otherwise the popup stays for another try.
        if (await Requests.Do(() => players.ChangeName(newName))) CloseView();
    }

    /// <summary>
    /// The event goes out after the base has done its closing, so listeners hear of it last.
    /// </summary>
    public override void CloseView()
    {
        base.CloseView();
        Events.Dispatch(EventType.ChangeNameView_Closing);
    }
}
