namespace Kestro.Runtime.Gameplay;

/// <summary>The phases of a match. The value is also the place of the phase's controller in the driver's list.</summary>
public enum FishingState : short
{
    None = -1,
    Lure = 0,
    Catch = 1,
    Reel = 2,
}

/// <summary>How a match ended. The values are flags for whoever asks "lost?": bit 0 or 1.</summary>
public enum EndGameStatus
{
    None = 0,
    LineBreaks = 1,
    FishEscapes = 2,
    Lose = 3,
    Win = 4,
    PlayerSurrender = 8,
}
