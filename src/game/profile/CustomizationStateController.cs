using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.World;

namespace Kestro.Runtime.Profile;

/// <summary>The shore as a mirror: the angler stands close to the player, first with his profile, then with the wardrobe.</summary>
public sealed class CustomizationStateController(
    FishingSpotSceneryManager scenery, IEventSystem events, ISoundController sounds, NavigationRecorder navigation, HomeWay way, Character character,
    CharacterRotator rotator, FishingRod rod, PlayerProfileViewController profile, CustomizationBaseViewController wardrobe)
    : HomeState(new SpotCamera("Profile", scenery, plan => Mirror(plan, seen: 4.9f, below: 0.17f)) { WideShot = BesideSheet, BlendSeconds = BlendSeconds }), IBegins
{
    const float DegreesPerUnit = 0.7f, HideSeconds = 0.12f, PopSeconds = 0.45f, Small = 0.9f, BlendSeconds = 0.6f;

    readonly SpotCamera bodyCamera = new("Body", scenery, plan => Mirror(plan, seen: 4.3f, below: 0)) { WideShot = BesideSheet, BlendSeconds = BlendSeconds };
    readonly SpotCamera headCamera = new("Head", scenery, plan => Mirror(plan, seen: 2.8f, below: -0.72f))
    {
        WideShot = plan => Mirror(plan, seen: 1.9f, below: -1.2f, Aside), BlendSeconds = BlendSeconds,
    };
    readonly Particles sparks = new()
    {
        Rate = 0, Life = (0.4f, 0.9f), Size = (0.02f, 0.06f), Spread = new(0.35f, 0.7f, 0.35f), Speed = new(0, 0.7f, 0), SpeedSpread = new(0.8f, 0.6f, 0.8f),
        Pull = new(0, -1.5f, 0),
        Position = new(0, 0.9f, 0),
    };
    bool isInWardrobe;

    void IBegins.Begin()
    {
        Add(bodyCamera);
        Add(headCamera);
        character.Add(sparks);
        (profile.OnBackButton, profile.OnCustomizeButton) = (way.Back, OpenWardrobe);
        (wardrobe.OnBackButton, wardrobe.OnHomeButton, wardrobe.OnTabButton) = (OpenProfile, GoHome, LookAtTab);
        (wardrobe.OnStore, wardrobe.OnBackFromStore) = (ExitState, EnterState);
        profile.OnTurnFigure = wardrobe.OnTurnFigure = Turn;
        (wardrobe.OnChanged, wardrobe.PreviewDelay) = (Pop, (int)(HideSeconds * 1000));
        character.OnBeginChangePart += () => { if (Active) character.ScaleTo(Small, HideSeconds, Ease.OutCubic); };
    }

    /// <summary>So much of the picture's height he stands left of its middle, where the sheet is beside him.</summary>
    internal const float Aside = 0.36f;

    static Shot BesideSheet(HomePlan plan) => Mirror(plan, seen: 2.7f, below: -0.85f, Aside);

    /// <summary>Seen from where the main menu sees him, since nothing stands in the way there, but close, and above the sheet that covers half of the picture.</summary>
    /// <param name="seen">how much of the world the picture is high</param>
    /// <param name="below">how far below his feet the picture's middle is</param>
    static Shot Mirror(HomePlan plan, float seen, float below, float aside = 0)
    {
        const float lens = 44, eyeHeight = 1;
        var way = Vector3.Normalize(plan.Eye with { Y = 0 } - plan.Stand with { Y = 0 });
        var eye = plan.Stand + way * (seen / 2 / MathF.Tan(lens * MathF.PI / 360));
        eye.Y = MathF.Max(plan.Stand.Y + eyeHeight, plan.Land.Height(eye.X, eye.Z) + 0.5f);
        return new(eye, plan.Stand - new Vector3(0, below, 0) + Vector3.Cross(Vector3.UnitY, way) * aside * seen, lens);
    }

    // ---- coming and going

    public override void EnterState()
    {
        navigation.Record(nameof(CustomizationStateController));
        sounds.PlayAudioClip(MusicType.SND_MSC_STOREPHASE);
        sounds.StopClip(sounds.EnvironmentAmbience, forceStopLoop: true);
        sounds.StopClip(AmbienceType.SND_AMB_UNDERWATER, forceStopLoop: true);
        events.Dispatch(EventType.OnShoalsVisualizationStateChanged, false, -1);
        Show();
        character.Active = true;
        rod.ShowGears(false);
        if (isInWardrobe) OpenWardrobe(wardrobe.Tab);
        else OpenProfile();
    }

    /// <summary>The next visit doesn't begin with the profile.</summary>
    public void BeginInWardrobe(string tab) => (isInWardrobe, wardrobe.Tab) = (true, tab);

    /// <summary>The tutorial's way in.</summary>
    /// <param name="inCustomization">straight to the wardrobe</param>
    public void ForceEnterState(bool inCustomization)
    {
        isInWardrobe = inCustomization;
        EnterState();
    }

    public override void ExitState()
    {
        if (!Active) return;
        profile.CloseView();
        wardrobe.CloseView();
        character.ResetSkinAndAppearance();
        character.ScaleTo(1, 0);
        rotator.Rotate(default, 0);
        rod.ShowGears(true);
        base.ExitState();
    }

    void GoHome()
    {
        way.GoHome();
        isInWardrobe = false; // the next visit begins with the profile
    }

    void OpenProfile()
    {
        isInWardrobe = false;
        wardrobe.CloseView();
        character.ResetSkinAndAppearance();
        LookThrough(Camera!);
        profile.OpenView();
    }

    void OpenWardrobe() => OpenWardrobe("body");

    void OpenWardrobe(string tab)
    {
        isInWardrobe = true;
        profile.CloseView();
        wardrobe.OpenView(tab);
    }

    // ---- the angler

    void LookAtTab(string tab) => LookThrough(tab == "head" ? headCamera : bodyCamera);

    void LookThrough(VirtualCamera camera)
    {
        foreach (var other in (VirtualCamera[])[Camera!, bodyCamera, headCamera]) other.Priority = other == camera ? 2 : 1;
        rotator.Rotate(default, 0.3f);
    }

    void Turn(float by) => character.Rotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, by * DegreesPerUnit * MathF.PI / 180);

    /// <summary>New clothes come with a small bounce and a few sparks.</summary>
    void Pop()
    {
        if (!Active) return;
        sparks.Burst(36);
        character.Tween(PopSeconds, t => character.Scale = new(Small + (1 - Small) * t), Ease.OutBack, key: "Scale");
    }
}

/// <summary>From the player's portrait in the main menu to the profile.</summary>
sealed class ProfileDoor(CustomizationStateController state, HomeWay way, FtueGeneralModule tutorial) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.Profile;
    public bool IsOpen => tutorial.FtueFinished;

    public void Open(MainMenuViewController menu) => way.Enter(state);
}
