using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>
/// An angler as a live picture for any screen, in the player's own looks or in anybody's. A finger can turn him.
/// <code>var angler = game.Scenes.Lasting.Add(new AvatarViewer(wardrobe)); angler.Show(looks); ... new AvatarStage(angler)</code>
/// Hand it over with the view, so that it ends with it: <c>Open(data, belonging: angler)</c>.
/// </summary>
public sealed class AvatarViewer : Showpiece
{
    const float DegreesPerUnit = 0.7f, SpinSeconds = 0.7f;
    const float Crouch = 0.15f, NextJump = 1.6f; // between them his fists are up

    readonly Wardrobe wardrobe;
    readonly Figure figure;
    readonly SceneObject stand;
    readonly Material light = OwnLight();
    Dictionary<CosmeticType, string> worn = [];
    float turned, spin = 1;

    public AvatarViewer(Wardrobe wardrobe, int width = 400, int height = 480) : base(width, height)
    {
        this.wardrobe = wardrobe;
        Pace = 2;
        stand = Add(new SceneObject());
        figure = stand.Add(new Figure(Moves(), "MainMenu-Idle") { Materials = [light] });
        FieldOfView = 24;
        ShowAll();
    }

    /// <summary>He moves, but doesn't look around for the world's camera: it is elsewhere.</summary>
    static AnimationStates Moves() => new("angler/models/clips")
    {
        ["MainMenu-Idle"] = new() { Loops = true, Sometimes = ["MainMenu-Shift", "MainMenu-Stretch", "MainMenu-Wave"] },
        ["MainMenu-Shift"] = new() { Then = "MainMenu-Idle" },
        ["MainMenu-Stretch"] = new() { Then = "MainMenu-Idle" },
        ["MainMenu-Wave"] = new() { Then = "MainMenu-Idle" },
        ["Win"] = new() { Then = "MainMenu-Idle" },
        ["Celebrate"] = new() { Clip = "Win", Marks = [(NextJump, "Jump")] },
    };

    /// <summary>From head to toe.</summary>
    public void ShowAll() => LookAt(height: 0.87f, seen: 2);

    /// <summary>Only the head and the shoulders.</summary>
    public void ShowHead() => LookAt(height: 1.34f, seen: 1.05f);

    /// <summary>The head in the middle of a narrow picture, with room for a broad hat.</summary>
    public void ShowBust() => LookAt(height: 1.06f, seen: 1.5f);

    /// <summary>From the hips to the hat: where builds differ.</summary>
    public void ShowBuild() => LookAt(height: 1.03f, seen: 1.13f);

    /// <param name="height">of the picture's middle</param>
    /// <param name="seen">how much of the world the picture is high</param>
    void LookAt(float height, float seen) =>
        (Target, Eye) = (new(0, height, 0), new(0, height + 0.3f, seen / 2 / MathF.Tan(FieldOfView * MathF.PI / 360)));

    /// <summary>What isn't among the looks is worn as at the beginning.</summary>
    public void Show(IReadOnlyDictionary<CosmeticType, string> looks)
    {
        worn = new(looks);
        wardrobe.Dress(figure, worn);
    }

    /// <summary>Puts one more thing on, with a twirl.</summary>
    public void TryOn(CosmeticType type, string id)
    {
        worn[type] = id;
        wardrobe.Dress(figure, worn);
        Tween(SpinSeconds, t => spin = t, Ease.OutCubic, key: "spin");
    }

    /// <summary>He greets whoever looks at him.</summary>
    public void Wave() => figure.Animator.Play("MainMenu-Wave");

    /// <summary>He jumps for joy, on and on, in the best light: seen from a little below, with room above him for the jump.</summary>
    public void Celebrate()
    {
        (Target, Eye) = (new(0, 0.86f, 0), new(0.5f, 0.45f, 4.55f));
        (light["sunColour"], light["skyLight"]) = (new Vector3(1.04f, 0.9f, 0.7f), new Vector3(0.72f, 0.74f, 0.84f));
        figure.Animator.Marks.On("Jump", () => figure.Animator.Play("Celebrate", Crouch));
        figure.Animator.Play("Celebrate", Crouch);
    }

    /// <param name="value">how far a finger has moved to the right</param>
    public void Rotate(float value) => turned += value * DegreesPerUnit;

    protected override void Update(float seconds) =>
        stand.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, (turned + 360 * spin) * MathF.PI / 180);
}
