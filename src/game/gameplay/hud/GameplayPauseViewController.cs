using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// Whoever looks at another window in the middle of a match finds it as he has left it, and goes on when he is ready. Where the match stands still anyway, such
/// as behind a question or in a lesson, there is nothing to hold up.
/// </summary>
public sealed class GameplayPauseViewController(ScreenServices services, GameManager match, MatchCards cards) : MatchViewController<GameplayPauseView>(services), IBegins
{
    bool isUnderWay;

    void IBegins.Begin()
    {
        Game.FocusChanged += Look;
        Listen(EventType.Gameplay_EnterUnderwater, _ => Follow(true));
        Listen(EventType.Gameplay_EndGame, _ => Follow(false));
        Listen(EventType.GamePause, _ => HoldUp()); // a lesson that has held it up may end while he is away
    }

    void Follow(bool isUnderWay)
    {
        this.isUnderWay = isUnderWay;
        HoldUp();
    }

    void Look(bool hasFocus)
    {
        if (IsOpen) UpdateDataView();
        else HoldUp();
    }

    void HoldUp()
    {
        if (isUnderWay && !match.Paused && !Game.HasFocus && !IsOpen) OpenView();
    }

    /// <summary>Over the screens of the match, which are there again afterwards as they were.</summary>
    public void OpenView() => Open(ViewPresetType.Overlay, view =>
    {
        view.Order = Kestro.Ui.View.Topmost;
        UpdateDataView();
    }, _ => StandStill());

    void UpdateDataView() => View?.UpdateData(new(cards.AtStake, Game.HasFocus));

    /// <summary>Until then the match may have ended, or asked something.</summary>
    void StandStill()
    {
        if (isUnderWay && !match.Paused) Game.Standstill.Begin(GoOn);
        else CloseView();
    }

    void GoOn()
    {
        Game.Stage.PlaySound?.Invoke("click");
        CloseView();
    }

    public override void Dispose()
    {
        Game.FocusChanged -= Look;
        Game.Standstill.End();
        base.Dispose();
    }
}
