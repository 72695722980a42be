using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Ui;

/// <param name="At">what is explained; the box stands beside it and points at it</param>
public sealed record TooltipViewData(Element At, Term Title, Term Description)
{
    /// <summary>Closes by itself after a while.</summary>
    public bool IsTimeBased { get; init; } = true;
}

/// <summary>A dark bubble beside an element. Any press takes it away, and does what it would have done without it: a fish on the line doesn't wait.</summary>
public sealed class TooltipView : UIPrefabView<TooltipViewData>
{
    const float BoxWidth = 300, Edge = 12, Gap = 16, Arrow = 22, RoomAbove = 260;

    public TooltipView() => Touchable = false;

    /// <summary>Set by whoever shows it.</summary>
    public Action? CloseButton { get; set; }

    public override void OnBackKey() => CloseButton?.Invoke();

    public override bool FillsWindow => true;

    protected override Element Build()
    {
        var target = Data.At.StageBounds;
        target.Offset(Stage!.SideWidth, 0);
        bool below = target.Top < RoomAbove;
        float x = Math.Clamp(target.MidX - BoxWidth / 2, Edge, Stage.Width + 2 * Stage.SideWidth - BoxWidth - Edge);
        float height = Stage.Height;
        return new Panel
        {
            Children =
            [
                new Column
                {
                    Width = BoxWidth, Gap = 4, Padding = new(18, 12), Skin = Theme.Glass with { Fill = Theme.Night },
                    Align = below ? Align.TopLeft : Align.BottomLeft,
                    Margin = below ? new(x, target.Bottom + Gap, 0, 0) : new(x, 0, 0, height - target.Top + Gap),
                    Children =
                    [
                        new Label(Data.Title, Theme.Heading with { Size = 20, Color = Theme.Amber }),
                        new Label(Data.Description, Theme.Small.OnDark.Sized(16)) { Wrap = true },
                    ],
                },
                new Panel
                {
                    Width = Arrow, Height = Arrow, Rotation = 45, Align = Align.TopLeft, Skin = new Skin { Fill = Theme.Night, Radius = 4 },
                    Margin = new(target.MidX - Arrow / 2, below ? target.Bottom + 7 : target.Top - 29, 0, 0),
                },
            ],
        };
    }
}

/// <summary>Explains what the player has pressed. Widgets ask for it with <see cref="Tooltip.Show"/>.</summary>
public sealed class TooltipViewController(ScreenServices services) : ScreenController<TooltipView, TooltipViewData>(services, ViewType.PopUp), IBegins
{
    const float ReadingSeconds = 4.5f;

    void IBegins.Begin() => Game.Stage.Explain = (at, title, text) => OpenView(new(at, title, text));

    public void OpenView(TooltipViewData data)
    {
        CloseView();
        Open(() => data, view =>
        {
            view.CloseButton = CloseView;
            view.AtNextPress(CloseView);
            if (data.At.Stage == null) CloseView(); // what it points at has gone meanwhile
            else if (data.IsTimeBased) view.Animate("life", ReadingSeconds, _ => { }).Then(() => UIManager.CloseView(view));
            var stage = Game.Stage;
            var shape = (stage.Height, stage.SideWidth);
            view.Run(async () =>
            {
                await Wait.Until(() => shape != (stage.Height, stage.SideWidth));
                UIManager.CloseView(view); // in a window of another shape it would point at nothing
            });
        });
    }
}
