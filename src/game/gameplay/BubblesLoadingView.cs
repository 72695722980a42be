using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Gameplay;

public sealed record BubblesLoadingViewData;

/// <summary>Bubbles over the whole screen, between the air and the water. The view stays open; only the curtain comes and goes.</summary>
public sealed class BubblesLoadingView : UIPrefabView<BubblesLoadingViewData>
{
    public BubblesLoadingView() => Transition = Transition.None;

    public BubbleCurtain Curtain { get; } = new() { Id = "bubbles" };

    /// <summary>While the screen is covered, nothing behind it can be left.</summary>
    public override bool HoldsBackKey => Curtain.Cover is > 0 and < 2;
    public override bool IgnoreBackKey => !HoldsBackKey;
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    protected override Element Build() => Curtain;
}

/// <summary>Covers the way between home and the water, with its sounds and music, and uncovers it.</summary>
public sealed class BubblesLoadingViewController(ScreenServices services, EnvironmentManager environment)
    : ScreenController<BubblesLoadingView, BubblesLoadingViewData>(services, ViewType.View, ViewPresetType.Overlay)
{
    /// <summary>On the way down one sees the splash before.</summary>
    const float DiveSeconds = 0.95f, CoverSeconds = 0.65f, ClearSeconds = 0.65f;

    /// <summary>Run whenever a transition has cleared. Whoever adds a handler takes it away again.</summary>
    public Action? OnFinishTransition { get; set; }

    public Task OpenView() => Open(() => new(), view => view.Order = Kestro.Ui.View.Topmost - 1).HasLoaded();

    /// <param name="entering">into the water; otherwise out of it</param>
    public void Start(bool entering) => UIManager.Run(() => StartWaiting(entering));

    /// <summary>Ends when the screen is covered.</summary>
    public async Task StartWaiting(bool entering, Action? onFinish = null)
    {
        PlaySounds(entering);
        if (View != null)
        {
            View.Curtain.Downwards = !entering;
            View.Curtain.Daylight = 1 - 0.75f * environment.Look.Lamps;
            await Wait.For(View.Curtain.CoverUp(entering ? DiveSeconds : CoverSeconds, lingers: entering).Done);
        }
        onFinish?.Invoke();
    }

    /// <summary>Covers, calls, and uncovers; ends when the screen is free again.</summary>
    public async Task StartAndEnd(bool entering, Action? onFinish = null)
    {
        await StartWaiting(entering, onFinish);
        await Clear(null);
    }

    /// <summary>Uncovers the screen without being waited for.</summary>
    public void End() => UIManager.Run(() => Clear(() => OnFinishTransition?.Invoke()), key: "Clear bubbles");

    void PlaySounds(bool entering)
    {
        Sounds.ChangeSnapshot(SoundSnapshot.Default, 0);
        Sounds.PlayAudioClip(GameplaySfxType.SND_FX_BUBBLEWATER);
        Sounds.PlayAudioClip(entering ? AmbienceType.SND_AMB_UNDERWATER : Sounds.EnvironmentAmbience);
        if (entering) Sounds.PlayAudioClip(MusicType.SND_MSC_LUREPHASE);
    }

    async Task Clear(Action? onFinish)
    {
        if (View == null) return;
        await Wait.For(View.Curtain.Clear(ClearSeconds).Done);
        onFinish?.Invoke();
        Sounds.StopClip(GameplaySfxType.SND_FX_BUBBLEWATER, forceStopLoop: false);
        Events.Dispatch(EventType.UI_FinishBubblesExit);
    }
}
