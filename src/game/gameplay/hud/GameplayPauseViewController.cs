using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>Says that the match waits while the window hasn't the focus. Where it stands still anyway, such as behind a question, there is nothing to say.</summary>
public sealed class AwayViewController(ScreenServices services, GameManager match, MatchCards cards) : MatchViewController<AwayView>(services), IBegins
{
    void IBegins.Begin()
    {
        Game.FocusChanged += Show;
        Listen(EventType.Gameplay_EnterUnderwater, _ => Show(Game.HasFocus));
    }

    void Show(bool hasFocus)
    {
        if (hasFocus) CloseView();
        else if (!match.Paused) Open(ViewPresetType.Overlay, view => view.UpdateData(new(cards.AnyFish.Picture)));
    }

    public override void Dispose()
    {
        Game.FocusChanged -= Show;
        base.Dispose();
    }
}
