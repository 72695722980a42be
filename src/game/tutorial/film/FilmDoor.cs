using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Tutorial;

/// <summary>How fish are called, to be seen again. Who can steer the rod as well has no need of it.</summary>
sealed class FilmDoor(VideoTutorialViewController films, SessionData session, ISoundController sounds) : IMainMenuDoor
{
    const int KnowsFrom = 6;

    public MainMenuButton Button => MainMenuButton.Film;
    public bool IsOpen => session.PlayerData.Level < KnowsFrom;

    public void Open(MainMenuViewController menu)
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_CLICK);
        films.OpenView("LurePhase.mp4", "Title", "Description");
    }
}
