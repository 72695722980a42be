/*
 * Sends won coins and experience flying over a small stage and reads from its description what the
 * player would see at chosen moments. Win books the amount first, refreshes the screen and then
 * starts the flight, so the total is already new while the display must still lag behind. The
 * tests move time on with Step, and at the end expect the screen to be the only view left.
 */
using Kestro.Ui;
using SkiaSharp;
using Xunit;

namespace Kestro.Tests.Ui;

/// <summary>Won coins and experience on their way.</summary>
public sealed class WindfallTests : IDisposable
{
    /// <summary>
    /// Only this key gets a pattern, so that experience can be read as "50 / 100 XP"; other keys
    /// come back unchanged.
    /// </summary>
    readonly Stage stage = new() { Translate = key => key == "UI_XP" ? "{0} XP" : key };
    readonly Screen screen = new();
    /// <summary>
    /// Here 80 already includes what was won, and the argument is what has yet to arrive: 80 - 30
    /// gives 50 at the start of a flight, 80 - 0 the end.
    /// </summary>
    readonly Windfall windfall = new(without => (3, 80 - without, 100));
    int balance = 500;

    public WindfallTests()
    {
        stage.Resize(540, 960);
        screen.Purse = () => [("coin", balance)];
        stage.Add(screen);
    }

    public void Dispose() => stage.Dispose();

    sealed class Screen : View
    {
        public Func<Purse> Purse { get; set; } = () => Kestro.Ui.Purse.Empty;

        protected override Element Build() => new CurrencyBar { Align = Align.Top }.Bind(bar => bar.Money = Purse());
    }

    void Win(string thing, int amount)
    {
        if (thing == "coin") balance += amount;
        screen.Refresh();
        windfall.Fly(stage, thing, amount, new(270, 700));
    }

    void Step(float seconds)
    {
        // Goes in frames of a sixtieth, since one long step would leap over the states in between.
        for (float passed = 0; passed < seconds; passed += 1 / 60f) stage.Step(1 / 60f);
    }

    /// <summary>
    /// The quotation marks make the whole text count, so "500" is not found inside a longer number.
    /// </summary>
    bool Reads(string text) => stage.Describe().Contains($"\"{text}\"");

    [Fact]
    public void The_purse_counts_up_as_the_coins_arrive_and_a_second_claim_needs_no_waiting()
    {
        Win("coin", 146);
        Assert.True(Reads("500"), stage.Describe());
        Step(0.4f);
        Win("coin", 7);
        Assert.True(Reads("500"), stage.Describe());
        Step(0.7f);
        // Some coins have landed by 1.1 seconds, so the purse stands between 500 and 500 + 146 + 7
        // = 653.
        Assert.False(Reads("500") || Reads("653"), stage.Describe());
        Step(2);
        Assert.True(Reads("653"), stage.Describe());
        Assert.Equal([screen], stage.Views);
    }

    [Fact]
    public void Experience_brings_its_level_along_and_takes_it_away_again()
    {
        Win("star", 30);
        Step(0.3f);
        Assert.True(Reads("50 / 100 XP"), stage.Describe());
        Step(1.5f);
        Assert.True(Reads("80 / 100 XP"), stage.Describe());
        Step(2);
        Assert.Equal([screen], stage.Views);
        Win("star", 30);
        Step(0.1f);
        Assert.True(Reads("50 / 100 XP"), stage.Describe());
    }

    [Fact]
    public void What_a_new_level_brings_follows_the_experience()
    {
        Win("star", 30);
        balance += 100;
        screen.Refresh();
        // The coins are booked already but wait for the experience: at 1.3 seconds that reads 80
        // while the purse still shows 500.
        windfall.FlyFromLevel(stage, "coin", 100);
        Step(1.3f);
        Assert.True(Reads("80 / 100 XP") && Reads("500"), stage.Describe());
        Step(2);
        Assert.True(Reads("600"), stage.Describe());
    }

    [Fact]
    public void Whoever_leaves_meanwhile_finds_all_of_it_on_the_next_screen()
    {
        Win("coin", 100);
        Step(0.3f);
        stage.Hide(screen);
        var next = new Screen { Purse = () => [("coin", balance)] };
        stage.Add(next);
        Step(0.1f);
        // The new purse shows the full 600 at once, although the coins left 0.4 seconds ago and
        // would still be held back on the old screen.
        Assert.True(Reads("600"), stage.Describe());
        Step(3);
        Assert.Equal([next], stage.Views);
    }

    [Fact]
    public void Coins_fly_in_a_window_of_a_few_pixels_too()
    {
        var failures = new List<string>();
        // Failures reach this callback, so they are gathered and checked after drawing in
        // mid-flight.
        stage.Failed = (what, _) => failures.Add(what);
        stage.Resize(8, 8);
        Win("coin", 100);
        Step(0.4f);
        using var window = SKSurface.Create(new SKImageInfo(8, 8));
        stage.Draw(window.Canvas);
        Assert.Empty(failures);
    }
}
