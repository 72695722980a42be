using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>Knows what the shore shows of the match that has just ended.</summary>
public sealed class MatchEnds(FishingData match, WinResultStateController win, LoseResultStateController lose)
{
    /// <summary>Null while there is no match whose end the player hasn't seen.</summary>
    public IHomeState? Unseen => match.EndGameStatus switch
    {
        EndGameStatus.Win => win,
        EndGameStatus.LineBreaks or EndGameStatus.FishEscapes or EndGameStatus.Lose => lose,
        _ => null,
    };
}
