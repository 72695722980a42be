/*
 * Keeps a level and the experience gained within it, and shows both in a bar and a line of text.
 * The buttons and Updated go through Set, which stores the two values and then redraws, so fields
 * and display stay in step. The tabs are apart from this and only change the label below them.
 */
using Kestro.Ui;

namespace Kestro.Gallery.Samples;

/// <summary>How experience and a new level are shown, with buttons to win some and to begin anew; below it one choice among several.</summary>
sealed class LevelSample : View
{
    readonly Random random = new(1);
    readonly LevelBar bar = new() { Id = "bar" };
    readonly Label percent = new(Theme.Body) { Align = Align.Center }, gain = new(Theme.Heading)
    {
        Align = Align.Center, Color = Theme.Green, Alpha = 0,
    }, chosen = new(Theme.Body) { Align = Align.Center };
    int level = 3, xp = 135;

    /// <summary>
    /// Grows with the level: 100 at level 1, 300 at level 3, so the start of 135 shows as 45%.
    /// </summary>
    int Needed => 100 * level;

    protected override Element Build()
    {
        var baits = new TabStrip(new Tab("Worm", "Worm"), new Tab("Shrimp", "Shrimp"), new Tab("Spoon", "Spoon")) { OnSelect = Choose };
        // Fills the label for the tab selected at the start.
        Choose(baits.Selected);
        return new PopupFrame("Level")
        {
            Content = new Column { Gap = Theme.Space.L, Children = [bar, percent, gain, baits, chosen] },
            Buttons = [new QuietButton("Reset", () => Set(1, 0)) { Id = "reset" }, new PrimaryButton("Add XP", AddRandomXp) { Id = "add" }],
        };
    }

    protected override void Updated() => Set(level, xp);

    void AddRandomXp()
    {
        int earned = random.Next(10, 200);
        gain.Text = $"+{earned} XP";
        gain.Alpha = 1;
        gain.PopIn();
        int reached = level, left = xp + earned;
        // Pays for as many levels as the sum allows, each at its own price: 135 + 199 = 334 at
        // level 3 gives level 4 with 34 left. Afterwards left is below what the reached level
        // needs.
        for (; left >= 100 * reached; reached++) left -= 100 * reached;
        if (reached > level) Toast.Show(Stage!, $"Level {reached}!", "star");
        Set(reached, left);
    }

    void Set(int newLevel, int newXp)
    {
        (level, xp) = (newLevel, newXp);
        // Needed reads the level field, so the new level must be stored first.
        bar.Set(level, xp, Needed);
        percent.Text = $"{xp / (float)Needed:0%} of the way to level {level + 1}";
    }

    void Choose(string id) => chosen.Text = $"{id} = {id.Length}";
}
