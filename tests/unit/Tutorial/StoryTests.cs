/*
 * Lets 300 seeded newcomers play through the lessons, with and without restarts, and fails with
 * the player's log if one does not finish within the limit.
 */
using Kestro.Core;
using Kestro.Server.Content;
using Kestro.Tests.Server;
using Xunit;

namespace Kestro.Tests.Tutorial;

/// <summary>The lessons lead everybody to their end, whatever he presses and whenever his computer goes out.</summary>
public sealed class StoryTests
{
    const int Patience = 6000;

    readonly TutorialData data = TutorialTables.Read(Path.Combine(ContentTests.Project(), "content")).Data;

    [Theory]
    [InlineData(0)]
    [InlineData(60)]
    [InlineData(200)]
    public void NobodyWaitsForEver(int pressesBetweenPowerCuts)
    {
        for (int seed = 0; seed < 300; seed++)
        {
            var player = new Newcomer(data, seed);
            int presses = 0;
            // Ends at the last finished section or at Patience; a player who finishes on press
            // 6000 itself still counts as lost.
            for (; presses < Patience && player.Finished.Count < data.Sections.Length; presses++)
            {
                player.Live();
                // With 60 the restarts come after presses 60, 120 and so on; the check for zero
                // keeps the modulo from dividing by zero.
                if (pressesBetweenPowerCuts > 0 && presses % pressesBetweenPowerCuts == pressesBetweenPowerCuts - 1) player.Start();
            }
            Assert.True(presses < Patience, $"Player {seed} has finished {string.Join(", ", player.Finished)} and is lost:\n{string.Join('\n', player.Log)}");
            Assert.Contains($"{TutorialScript.FourthFish}.Felix", player.Steps); // nobody misses the Duchess
        }
    }
}
