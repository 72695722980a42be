namespace Kestro.Engine;

/// <summary>
/// Draws the world smaller while frames take too long, and finer again once there is time. What moves smoothly looks better than what is sharp.
/// </summary>
sealed class Sharpness
{
    const int FramesToJudge = 30;
    const float Step = 0.15f, Smallest = 0.7f;
    const double TooLong = 0.020, Relaxed = 0.0175, Hitch = 0.05;

    double spent, rested, patience = 5;
    int frames;
    bool wasRaised;

    /// <summary>Against the size that the quality asks for.</summary>
    public float Scale { get; private set; } = 1;

    /// <param name="seconds">that the last frame took to draw; a single hang counts no more than a slow frame</param>
    public void Learn(double seconds)
    {
        spent += Math.Min(seconds, Hitch);
        if (++frames < FramesToJudge) return;
        double average = spent / frames;
        rested += spent;
        (spent, frames) = (0, 0);
        if (average > TooLong && Scale > Smallest + 0.01f)
        {
            if (wasRaised) patience *= 2; // it was too much: the next attempt comes later
            (Scale, rested, wasRaised) = (Scale - Step, 0, false);
        }
        else if (average < Relaxed && Scale < 0.99f && rested > patience) (Scale, rested, wasRaised) = (Scale + Step, 0, true);
    }
}
