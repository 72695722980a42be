using Kestro.Engine;
using Xunit;

namespace Kestro.Tests.Engine;

public class MissedPressTests
{
    /// <summary>For each poll: P and R are what the server tells of press and release before it, D is a button that the window library sees down.</summary>
    [Theory]
    [InlineData("PR . .", 1)] // came and went between two polls
    [InlineData("P R .", 1)] // the same, when the window library is a moment behind
    [InlineData("PR . . PR . .", 2)]
    [InlineData("PD D D R .", 0)] // an ordinary press
    [InlineData("P D D R .", 0)] // heard before it was seen
    [InlineData("D PD D R .", 0)] // seen before it was heard
    [InlineData("PD PR . .", 0)] // its release comes with a late press: rather none than one too many
    [InlineData("P . . . R .", 0)] // somebody drags another window
    public void Only_what_the_window_library_has_missed_is_found(string polls, int found)
    {
        var missed = new MissedPress();
        int count = 0;
        foreach (string poll in polls.Split(' '))
        {
            if (poll.Contains('P')) missed.Hear(press: true);
            if (poll.Contains('R')) missed.Hear(press: false);
            if (missed.Step(poll.Contains('D'))) count++;
        }
        Assert.Equal(found, count);
    }
}
