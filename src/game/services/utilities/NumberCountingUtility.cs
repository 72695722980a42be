using Kestro.Ui;

namespace Kestro.Runtime.Services;

/// <summary>A remaining time that visibly runs down, as after a speed-up.</summary>
public static class NumberCountingUtility
{
    /// <param name="startvalue">seconds, as <paramref name="endvalue"/></param>
    /// <param name="callback">once, when the end is reached, however near it was</param>
    /// <param name="timeInSeconds">how long the player watches</param>
    /// <param name="sentence">the term of one with the time in it</param>
    public static void Starttimer(this Label label, int startvalue, int endvalue, Action callback, float timeInSeconds = 2, string? sentence = null) =>
        label.Animate("count", timeInSeconds, part =>
        {
            var time = Format(startvalue + (int)((endvalue - startvalue) * part));
            label.Term = sentence == null ? time : new(sentence, time);
        }, Theme.Ease.Linear).Then(callback);

    static Term Format(int seconds)
    {
        var time = TimeSpan.FromSeconds(seconds);
        return new("TIME_RUNNING", time.Hours, time.Minutes);
    }
}
