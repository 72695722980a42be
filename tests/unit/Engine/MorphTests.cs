/*
 * Checks the "Slim" shape in the model files of the angler, which have to be among the assets, and
 * the weights that set such shapes by name.
 */
using Kestro.Engine;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Engine;

public class MorphTests
{
    [Theory]
    [InlineData("bodies")]
    [InlineData("outfits")]
    public void Bodies_and_outfits_have_the_slim_build(string kind)
    {
        string[] files = Directory.GetFiles(Assets.PathOf($"angler/models/{kind}"), "*.glb");
        Assert.NotEmpty(files);
        foreach (string file in files)
        {
            var target = Assert.Single(GltfFile.ReadTargets(file), target => target.Name == "Slim");
            Assert.Equal(target.Moves.Length, target.Turns.Length);
            // Only the farthest move is measured; the lower bound catches a shape that moves
            // nothing.
            Assert.InRange(target.Moves.Max(move => move.Length()), 0.005f, 0.06f); // a corner that goes farther belongs to another piece
        }
    }

    [Fact]
    public void A_weight_leaves_the_others_alone()
    {
        var weights = MorphWeights.None.With("Slim", 1).With("Tall", 0.5f);
        // With returns a new set, so the older one still says 1, and a name never set counts as 0.
        var changed = weights.With("Slim", 0);
        Assert.Equal((0, 0.5f), (changed["Slim"], changed["Tall"]));
        Assert.Equal(1, weights["Slim"]);
        Assert.Equal(0, MorphWeights.None["Slim"]);
    }
}
