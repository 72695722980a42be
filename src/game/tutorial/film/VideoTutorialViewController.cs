using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>Shows a film, with a few words. Hints are silent meanwhile, and a match stands still.</summary>
public sealed class VideoTutorialViewController(ScreenServices services, GameManager match)
    : ScreenController<VideoTutorialView, VideoTutorialViewData>(services, ViewType.View, ViewPresetType.Overlay)
{
    /// <param name="clip">the film's name</param>
    /// <param name="title">a term, as the description is</param>
    public void OpenView(string clip, string title, string description) => UIManager.Run(async () =>
    {
        bool holdsMatch = !match.Paused && Game.Scenes.All.OfType<UnderwaterScenario>().Any();
        var film = Make(clip);
        if (holdsMatch) match.Paused = true;
        try
        {
            var view = Open(() => new(film, title, description) { CloseButton = Close }, _ => Events.Dispatch(EventType.Video_Tutorial_Open, false), film);
            if (film != null) UIManager.Run(() => Prepare(film));
            await view.HasClosed();
        }
        finally
        {
            if (holdsMatch) match.Paused = false;
            Events.Dispatch(EventType.Video_Tutorial_Close, true);
        }
    });

    /// <summary>Its water is built beside the game: whoever drew it before would stand still meanwhile.</summary>
    async Task Prepare(Film film)
    {
        film.Active = false;
        await Game.Scenes.LoadArt(film);
        film.Active = true;
    }

    /// <summary>Without a film the words have to do.</summary>
    Film? Make(string clip)
    {
        try
        {
            return Game.Scenes.Lasting.Add(Film.Make(clip, Game.Stage.IsWide));
        }
        catch (Exception failure)
        {
            Game.Log.Error($"The film {clip} can't be shown", failure);
            return null;
        }
    }

    void Close()
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_CLICK);
        CloseView();
    }
}
