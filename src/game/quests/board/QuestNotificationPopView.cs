/*
 * Shows one finished quest as a sign at the top of the screen. Build fills Tile once with bound
 * elements, so the UpdateData at the start of Show is what puts a quest's words and picture into
 * it. Show then runs slide in, hold and slide out in turn, and its task ends with the last slide,
 * which lets a caller show the next quest in the same view. Two movements share Tile: Slide writes
 * its Offset, while the frame step in Build writes its top margin, so neither disturbs the other.
 */
using Kestro.Engine;
using Kestro.Runtime.Account;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Quests;

/// <param name="QuestProgressionText">the quest that is done</param>
/// <param name="Callback">called when the message has gone</param>
public sealed record QuestNotificationPopViewData(string QuestProgressionText, Action? Callback = null)
{
    public SKImage? Picture { get; init; }
    /// <summary>What the player has done for it.</summary>
    public string Text { get; init; } = "";
}

/// <summary>A sign that slides in from above, stays for two seconds and goes again. It hangs above the angler's face, and makes room for a new medal.</summary>
public sealed class QuestNotificationPopView : UIPrefabView<QuestNotificationPopViewData>
{
    /// <summary>
    /// Above is the offset that hides the sign and 0 is its resting place. Top and BelowMedals are
    /// top margins, so they add to the offset.
    /// </summary>
    const float SlideSeconds = 0.5f, HoldSeconds = 2, Above = -307, Top = 5, BelowMedals = 112;

    public Row Tile { get; } = new()
    {
        Align = Align.TopBar, Margin = new(10, Top, 10, 0), Padding = new(22, 5, 26, 8), Gap = Theme.Space.L, Skin = AchievementBanner.Plate, AlignItems = Align.Center,
        Offset = new(0, Above),
    };

    /// <summary>
    /// Slide does the moving, so the view has no transition of its own. It lets touches through,
    /// because it may hang over a screen that is in use.
    /// </summary>
    public QuestNotificationPopView() => (Transition, Touchable, Order) = (Transition.None, false, Topmost);

    public override bool IgnoreBackKey => true;

    /// <summary>Ends when the sign has gone.</summary>
    public async Task Show(QuestNotificationPopViewData data)
    {
        UpdateData(data);
        await Slide(Above, 0, Theme.Ease.Back);
        await Wait.RealSeconds(HoldSeconds);
        await Slide(0, Above, Theme.Ease.InOut);
    }

    /// <summary>
    /// Turns the animation's end into a task that Show can await. The offset is from + (to - from)
    /// * t: on the way in, t = 0.5 gives -307 + 307 * 0.5 = -153.5.
    /// </summary>
    Task Slide(float from, float to, Func<float, float> ease) =>
        Wait.Call(done => Tile.Animate("slide", SlideSeconds, t => Tile.Offset = new(0, from + (to - from) * t), ease).Then(done));

    protected override Element Build()
    {
        Tile.Children =
        [
            new Panel
            {
                Width = 66, Height = 66,
                Children =
                [
                    new Image().Bind(image => image.Source = Data.Picture),
                    new IconPlate("check-bold", 32, Theme.GreenButton with { Radius = 16, Lip = 0 }) { Tint = Theme.White, Align = Align.BottomRight },
                ],
            },
            new Column
            {
                Grow = 1, AlignItems = Align.TopLeft,
                Children =
                [
                    new Label(new Term("Q_DONE_TITLE"), Theme.Small with { Color = Theme.Mist }),
                    new Label(Theme.OnPicture.Sized(21)) { Id = "task", MaxWidth = 330, Wrap = true }.Bind(label => (label.Text, label.Visible) = (Data.Text, Data.Text != "")),
                    new Label(Theme.Body.OnDark.Sized(16)) { Id = "quest", MaxWidth = 330, Wrap = true }.Bind(label => label.Text = Data.QuestProgressionText),
                ],
            },
        ];
        // Runs beside the slides, so the sign also gives way when a medal appears during its two
        // seconds.
        Tile.EveryFrame("make room", seconds =>
        {
            float top = Stage!.Views.OfType<AchievementBanner>().Any() ? BelowMedals : Top;
            // Covers a share of the remaining way that grows with the frame's length: 12 * 1/60 =
            // 0.2 at 60 frames a second. The cap of 1 keeps a frame longer than 1/12 second from
            // overshooting the goal.
            Tile.Margin = Tile.Margin with { Top = Motion.Mix(Tile.Margin.Top, top, Math.Min(1, 12 * seconds)) };
            return true;
        });
        return new SafeArea { Children = [Tile] };
    }
}
