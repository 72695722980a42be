using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Profile;

/// <summary>Who takes part in events stands on boards that others read. So a guest who still has the name that all guests have is asked for his own, once.</summary>
public sealed class NameQuestion(
    GameLoop game, SessionData session, ChangeNamePopViewController popup, IEventSystem events, FtueGeneralModule tutorial) : ILaunchPopup, IBegins
{
    void IBegins.Begin()
    {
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
