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
    public Action<string> OnClickButton { get; init; } = _ => { };
    /// <summary>Hands gear over. It never fails: what the server refuses isn't given.</summary>
    public Func<TutorialGift, Task> OnGive { get; init; } = _ => Task.CompletedTask;
    public Func<TutorialGift, Task<Reward>> GetTile { get; init; } = gift => Task.FromResult(new Reward("gift", gift.Amount));
    public Action? OnChangeSpotAnimation { get; init; }

    public bool IsEmpty => ScreenName == "" && !FullscreenButton && Lights.Count == 0;

    public bool Shows(TutorialViewData other) => (ScreenName, FullscreenButton) == (other.ScreenName, other.FullscreenButton) && Lights.SequenceEqual(other.Lights);
}

/// <summary>Shows what a finger can do, over whatever is on the screen.</summary>
public sealed class TutorialView : UIPrefabView<TutorialViewData>, ILeavesHandsFree
{
    /// <summary>What steps and hints can ask for, by its name.</summary>
    public static readonly IReadOnlyDictionary<string, Func<TutorialViewData, Element>> StepContents = new Dictionary<string, Func<TutorialViewData, Element>>
    {
        ["finger_right"] = _ => new GuidingHand { IsAtWork = IsAtWork, Align = Align.BottomRight, Margin = new(0, 0, 15, 135) },
        ["finger_drag"] = _ => new GuidingHand { IsAtWork = IsAtWork, Pull = new(-75, -115), Align = Align.BottomRight, Margin = new(0, 0, 0, 105) },
        ["hold"] = data => new Panel
        {
            Children = [new TimedButton(data.OnClickButton) { Duration = 0.6f }, new GuidingHand { IsAtWork = IsAtWork, Align = Align.BottomRight, Margin = new(0, 0, 15, 135) }],
        },
        ["gift_lure"] = data => new TutorialReward(data, new TutorialGift("ID_Lure_BerryJig", GearType.Lure)),
    };

    static bool IsAtWork() => GameLoop.Current.Input.IsAtWork;

    public TutorialView() => Transition = Transition.Fade;

    public override bool FillsWindow => true;

    public override bool IgnoreBackKey => !IsBuilt || !Data.FullscreenButton;
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    /// <summary>For contents that show the trip going elsewhere: the menu below says where it is.</summary>
    public void OnChangeSpot() => Data.OnChangeSpotAnimation?.Invoke();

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
        Children =
        [
            new TapArea { Id = "blocker", IsMain = true, Visible = Data.FullscreenButton }.Tells("FullScreenButton", Data.OnClickButton),
            new SafeArea
            {
                Children = [.. Data.ScreenName.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(name => StepContents[name](Data))],
            },
            .. Data.Lights.Select(light => new Glow(() => PlaceOf(light.Element)) { Color = light.Color }),
        ],
    };
}
