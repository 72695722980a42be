using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Tutorial;

/// <param name="ScreenName">what is shown; several are parted by ";", and nothing is shown for an empty one</param>
/// <param name="FullscreenButton">the whole screen is one button</param>
public sealed record TutorialViewData(string ScreenName, bool FullscreenButton = false)
{
    /// <summary>What is lit on the screens below, and in which colour.</summary>
    public IReadOnlyList<(UIElementIdentity Element, SKColor Color)> Lights { get; init; } = [];
    /// <summary>Hears what has been pressed.</summary>
    public Action<string>? OnClickButton { get; init; }
    public Action? OnChangeSpotAnimation { get; init; }

    public bool IsEmpty => ScreenName == "" && !FullscreenButton && Lights.Count == 0;

    public bool Shows(TutorialViewData other) => (ScreenName, FullscreenButton) == (other.ScreenName, other.FullscreenButton) && Lights.SequenceEqual(other.Lights);
}

/// <summary>Shows what a finger can do, over whatever is on the screen.</summary>
public sealed class TutorialView : UIPrefabView<TutorialViewData>
{
    /// <summary>What steps and hints can ask for, by its name.</summary>
    public static readonly IReadOnlyDictionary<string, Func<Element>> StepContents = new Dictionary<string, Func<Element>>
    {
        ["finger_right"] = () => new GuidingHand { IsAtWork = IsAtWork, Align = Align.BottomRight, Margin = new(0, 0, 15, 135) },
        ["finger_drag"] = () => new GuidingHand { IsAtWork = IsAtWork, Pull = new(-75, -115), Align = Align.BottomRight, Margin = new(0, 0, 0, 105) },
    };

    static bool IsAtWork() => GameLoop.Current.Input.IsAtWork;

    public TutorialView() => Transition = Transition.Fade;

    public override bool FillsWindow => true;

    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    /// <summary>Elements know their place on the stage; this view begins at the window's edge.</summary>
    SKRect? PlaceOf(UIElementIdentity element)
    {
        if (Stage?.FindAll((int)element).FirstOrDefault() is not { } lit) return null;
        var place = lit.StageBounds;
        place.Offset(-Frame.Left, -Frame.Top);
        return place;
    }

    protected override Element Build() => new Panel
    {
        Touchable = Data.FullscreenButton,
        Children =
        [
            new TapArea(() => Data.OnClickButton?.Invoke("FullScreenButton")) { Id = "blocker", IsMain = true, Visible = Data.FullscreenButton },
            new SafeArea
            {
                Touchable = false,
                Children = [.. Data.ScreenName.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(name => StepContents[name]())],
            },
            .. Data.Lights.Select(light => new Glow(() => PlaceOf(light.Element)) { Color = light.Color }),
        ],
    };
}
