using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Profile;

/// <summary>Who takes part in events stands on boards that others read. So a guest who still has the name that all guests have is asked for his own, once.</summary>
public sealed class NameQuestion : ILaunchPopup
{
    readonly GameLoop game;
    readonly SessionData session;
    readonly ChangeNamePopViewController popup;
    readonly FtueGeneralModule tutorial;

    public NameQuestion(GameLoop game, SessionData session, ChangeNamePopViewController popup, IEventSystem events, FtueGeneralModule tutorial)
    {
        (this.game, this.session, this.popup, this.tutorial) = (game, session, popup, tutorial);
        events.AddListener(EventType.TutorialChangeName, _ =>
        {
            if (tutorial.ChangeNameSectionComplete) Ask(); // until then a lesson does
        });
        events.AddListener(EventType.ChangeNameView_Closing, _ => game.Store.Set(Asked, 1));
    }

    public LaunchPopup Turn => LaunchPopup.Name;

    /// <summary>Whoever greets next waits for the answer, and for all that the lesson says about it.</summary>
    public Task Show(MainMenuViewController menu) => Wait.Until(() => !popup.IsViewOpen() && !tutorial.IsAskingForName);

    string Asked => $"AskedForName{session.PlayerData.Id}";

    void Ask()
    {
        if (session.PlayerData.Name == PlayerData.CreateGuestName() && !game.Store.Has(Asked)) popup.OpenView();
    }
}
