/*
 * Runs the game's grid movement for one fish and shows it as a picture. The view is its own
 * loader: the constructor hands it to the fish data, which gets fixed profiles and actions from
 * it, and then makes the first grid. After that each frame reads the input, moves the grid and
 * puts the picture where the grid says the fish is. Events, fish and random numbers outlive a
 * Resize; the grid doesn't.
 */
using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Gallery.Samples;

/// <summary>
/// A hooked fish among the cells, without a fight: it rests, and now and then it swims three cells up or down. In a window Space pulls at it, and 1 has it take the
/// numbers of a cell for its place.
/// </summary>
sealed class GridSample : View, IFishDataLoader
{
    const float Chance = 80, MiddleY = 430;

    readonly EventSystem events = new();
    /// <summary>
    /// The fixed seed gives the same row of random numbers in each run.
    /// </summary>
    readonly Random random = new(1);
    readonly FishData fish;
    readonly Image picture = new() { Width = 150, Height = 90, Align = Align.TopLeft, Source = Art.Fish("Yellow Perch") };

    public GridSample()
    {
        fish = new(new(new() { InitialSpeed = 12, ActionProfiles = [new() { Probability = 1 }] }), FishRarityType.Common, 800);
        // The loader methods below return finished tasks, so none of them keeps this waiting. The
        // fish has to be loaded before Resize gives it to a grid.
        fish.LoadFishData(this, random).GetAwaiter().GetResult();
        Resize(5, 5);
    }

    public GridController Grid { get; private set; } = null!;
    /// <summary>None for a picture.</summary>
    public Input? Input { get; set; }

    public static SKPoint OnStage(Vector2 place) => new(Stage.Width / 2 + place.X, MiddleY + place.Y);

    public void Resize(ushort width, ushort height)
    {
        // There is no grid yet when the constructor calls this.
        Grid?.Dispose();
        Grid = new(events, fish, new() { XSize = width, YSize = height }, random);
    }

    public void FtueForceMoveRight() => events.Dispatch(EventType.Gameplay_ForceMoveFish, true);

    protected override Element Build() => new Panel { Touchable = false, Children = [picture] };

    protected override void Updated() => EveryFrame("swim", seconds =>
    {
        // Cell (2, 1) then becomes the place (2, 1), which OnStage puts almost in the middle.
        if (Input?.WasPressed(Key.D1) == true) Grid.ChangeSwimmingSystem(cell => new(cell.X, cell.Y));
        (picture.Scale, picture.Rotation) = Input?.IsDown(Key.Space) == true ? (1.2f, -14) : (1, 0); // it turns to whoever pulls
        Grid.Update(seconds);
        var at = OnStage(Grid.Place);
        // Offset places the top left corner, so half of the 150 × 90 picture comes off to center
        // it on the fish.
        picture.Offset = new(at.X - picture.Width / 2, at.Y - picture.Height / 2);
        return true;
    });

    public float GetStaminaMultiplier(FishRarityType fishRarity) => 1;

    public Task<FishActionProfilesContent> GetFishActionProfile(FishFamilyType fishFamilyType, int selectedProfileIndex) => Task.FromResult(new FishActionProfilesContent
    {
        BaseActionExecuteChance = Chance, IdleCooldown = 2, Actions = [new() { Id = "MoveUp", Chance = 1 }, new() { Id = "MoveDown", Chance = 1 }],
    });

    /// <summary>
    /// The ids repeat those in the profile above; rename them in both.
    /// </summary>
    public Task<FishActionsContent[]> GetFishActions(FishActionProfilesContent profile) => Task.FromResult<FishActionsContent[]>([Move("MoveUp", 3), Move("MoveDown", -3)]);

    public Task<ZoneInfoDto[]> GetZones() => Task.FromResult<ZoneInfoDto[]>([]);

    static FishActionsContent Move(string id, int rows) => new() { Id = id, SpeedMultiplier = 2, ActionCooldown = 2, GridPositionSequence = [new() { x = 0, y = rows }] };
}
