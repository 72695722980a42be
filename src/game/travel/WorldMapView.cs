/*
 * Shows a world map that can be dragged, with a pin for each destination and a panel about the
 * chosen one, laid out tall or in a line as the window allows. Build makes the elements, and their
 * bindings read Data. FitMap sizes the map and has to run before Goal, which turns the chosen
 * place into the map's offset. The choice isn't kept here: pins, arrows and the water button only
 * report a position through OnPinClick, and Updated moves the map to whatever Data then names.
 */
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Home;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Travel;

/// <summary>The world with all destinations, and a panel about the chosen one within thumb's reach.</summary>
public sealed class WorldMapView : HomeScreenView<WorldMapViewData>
{
    const float LeastMapHeight = 1240, TallPanel = 390, WidePanel = 226, HeaderHeight = 80, PinWidth = 190, PinHeight = 116, PinHead = 70, RoomBelowPin = 150,
        TimeToMove = Theme.Time.Slow;

    /// <summary>
    /// Sea has to stand before OpenSea: static fields get their values in the order of the text,
    /// and OpenSea reads Sea.Fill. As both share the colour, the map's lower end fades into the
    /// background.
    /// </summary>
    static readonly Skin Sea = new() { Fill = new SKColor(28, 128, 204) }, TopShade = new() { Fill = (Theme.Night.WithAlpha(150), Theme.Night.WithAlpha(0)) };

    /// <summary>The map has no edge: it ends in open water.</summary>
    static readonly Skin OpenSea = new() { Fill = (Sea.Fill.Top.WithAlpha(0), Sea.Fill.Top) };

    readonly Panel pins = new();
    Panel map = null!;
    SKSize window;
    float mapHeight;
    bool wasMoved;

    public Action? OnSidePanelButton { get; set; }
    public Action? OnUpdateTimerFinish { get; set; }
    /// <summary>Called with the position to show. Beyond both ends it goes on at the other one.</summary>
    public Action<int>? OnPinClick { get; set; }

    public override bool FillsWindow => true;

    float PanelHeight => HasWideRoom ? WidePanel : TallPanel;
    /// <summary>
    /// The Stage leaves SideWidth free at both sides. The map is measured by the window: a Stage of
    /// 720 with sides of 100 needs a map at least 920 wide.
    /// </summary>
    float WindowWidth => Stage.Width + 2 * Stage!.SideWidth;
    float MapWidth => mapHeight * Data.Map.Width / Data.Map.Height;

    protected override Element Build() => new Panel
    {
        Skin = Sea,
        Children =
        [
            new DragArea { OnMove = by => map.Offset = Inside(map.Offset + by), Child = Map() },
            new Panel { Height = 120, Align = Align.TopBar, Touchable = false, Skin = TopShade },
            new SafeArea
            {
                Children =
                [
                    Magnifier.AtEdge(new ScreenHeader(OnBack, OnHomeButton).Bind(header => header.Money = Data.Money)),
                    new Panel().Switch(() => HasWideRoom, isWide => isWide ? DetailsInLine() : Details()),
                    Arrow("previous", "caret-left-bold", -1),
                    Arrow("next", "caret-right-bold", 1),
                    WayToWater(),
                ],
            },
        ],
    };

    // ---- the map

    Panel Map()
    {
        map = new()
        {
            Align = Align.TopLeft,
            Children =
            [
                new Image(Data.Map) { Fit = Fit.Stretch },
                new Panel { Height = 164, Align = Align.BottomBar, Margin = new(0, 0, 0, -4), Skin = OpenSea }, // over the edge, which would be seen as a line
                pins.Each(() => Data.Destinations.Index(), place => Pin(place.Index, place.Item)),
            ],
        };
        FitMap();
        return map;
    }

    /// <summary>It reaches from edge to edge in the widest window, too.</summary>
    void FitMap()
    {
        window = new(WindowWidth, Stage!.Height);
        // The larger of the least height and the one at which the picture is as wide as the
        // window. A picture of 2000 x 1000 would need just 500 in a window 1000 wide, so it gets
        // 1240 and is 2480 wide; in one 3000 wide it gets 1500 and fits exactly.
        mapHeight = Math.Max(LeastMapHeight, WindowWidth * Data.Map.Height / Data.Map.Width);
        (map.Width, map.Height) = (MapWidth, mapHeight);
        // A pin's margin is a fixed length reckoned from the map's size, so pins that exist
        // already have to be placed anew. Zip pairs them by position: the pins must stand in the
        // order of Destinations.
        foreach (var (pin, place) in pins.Children.Zip(Data.Destinations)) pin!.Margin = PlaceOf(place);
    }

    /// <summary>The window may have grown: the map still fills it, and what the player looks at stays in sight.</summary>
    protected override void ArrangeContent(SKSize size)
    {
        // Without this test each arrangement would throw a map that the player has dragged back to
        // the chosen place.
        if (IsBuilt && window != new SKSize(WindowWidth, Stage!.Height))
        {
            FitMap();
            // A glide that still runs would go on to an offset reckoned for the old size and
            // overwrite the one set next.
            map.StopMotion("offset");
            map.Offset = Goal();
        }
        base.ArrangeContent(size);
    }

    /// <summary>Its head lies on the place, and the name above or below.</summary>
    Edges PlaceOf(MapDestination place) => new(
        place.At.X * MapWidth - PinWidth / 2, place.At.Y * mapHeight - (place.Label == Alignment.Top ? PinHeight - PinHead / 2 : PinHead / 2), 0, 0);

    Button Pin(int index, MapDestination place)
    {
        var (icon, skin) = place.Status switch
        {
            DestinationStatusType.Open => ("anchor-fill", Theme.BlueButton),
            DestinationStatusType.Fishing => ("fish-fill", Theme.GreenButton),
            DestinationStatusType.Closed => ("hourglass-done", Theme.GoldButton),
            _ => ("lock-key-fill", Theme.DarkButton),
        };
        // A place's point is the middle of the pin's head. With the name above, the head is at the
        // foot and its middle 116 - 35 = 81 below the pin's top; with the name below it is 35.
        // PlaceOf takes off the same numbers, so both have to change together.
        bool isNameAbove = place.Label == Alignment.Top;
        return new Button(() => OnPinClick?.Invoke(index))
        {
            Alpha = place.Status == DestinationStatusType.Locked ? 0.75f : 1, Id = $"pin{place.Id}", Width = PinWidth, Height = PinHeight, Align = Align.TopLeft,
            Margin = PlaceOf(place),
            Children =
            [
                new Panel
                {
                    Width = PinHead, Height = PinHead, Align = isNameAbove ? Align.Bottom : Align.Top,
                    Children =
                    [
                        new Panel { Skin = Halo, Margin = -9 }.Bind(halo => halo.Visible = Data.CurrentDestination == index),
                        new IconPlate(icon, PinHead, skin with { Radius = PinHead / 2 }) { Tint = place.Status == DestinationStatusType.Closed ? null : Theme.White },
                        place.Status == DestinationStatusType.Closed ? new Rest(place.Cooldown) : null,
                        place.HasLiveEvent ? new Image("trophy", 36) { Align = Align.TopRight, Margin = new(0, -10, -12, 0) } : null,
                    ],
                }.Bind(pin => pin.Scale = Data.CurrentDestination == index ? 1.15f : 0.9f),
                new Label(place.Name, Theme.OnPicture.Sized(20)) { Align = isNameAbove ? Align.Top : Align.Bottom },
            ],
        };
    }

    static readonly Skin Halo = new() { Fill = Theme.White.WithAlpha(110), Border = Theme.White, BorderWidth = 4, Radius = 99 };

    /// <summary>A ring that grows short while the place rests.</summary>
    sealed class Rest(float left) : Element
    {
        protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

        protected override void Paint(SKCanvas canvas)
        {
            using var pen = new SKPaint
            {
                IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 6, StrokeCap = SKStrokeCap.Round, Color = Theme.Coral,
            };
            // Starts at the top and runs clockwise: a share of 0.25 gives an arc of 90 degrees,
            // and the clamp holds it between nothing and a full ring. The share is handed over
            // when the pin is made, so the ring doesn't shrink by itself.
            canvas.DrawArc(SKRect.Inflate(Bounds, -1, -1), -90, 360 * Math.Clamp(left, 0, 1), false, pen);
        }
    }

    protected override void Updated()
    {
        // The first data puts the map in place at once; later updates glide there from wherever
        // the map lies, even if the player has dragged it.
        if (wasMoved) map.MoveTo(Goal(), TimeToMove, Theme.Ease.InOut);
        else map.Offset = Goal();
        wasMoved = true;
    }

    /// <summary>Where the map lies when the place that the player looks at is in the middle of what the panel leaves free.</summary>
    SKPoint Goal()
    {
        // Half-way between header and panel: with a Stage 1280 high and the tall panel that is 80
        // + (1280 - 390 - 80) / 2 = 485. A place near the map's border may not get there, as
        // Inside holds the map back.
        var center = new SKPoint(WindowWidth / 2, HeaderHeight + (Stage!.Height - PanelHeight - HeaderHeight) / 2);
        var target = Inside(new(center.X - Data.Current.At.X * MapWidth, center.Y - Data.Current.At.Y * mapHeight));
        float fromMiddle = MathF.Abs(target.X + Data.Current.At.X * MapWidth - center.X), panelWidth = HasWideRoom ? SheetRoom.WideWidth : Stage.Width;
        // Lifts a place that would lie low above the panel, or behind it, to 150 above. Say the
        // Stage is 1280 high without sides, the map 1240 and the place at 0.9, so 1116 down the
        // map: Inside stops at -350 plus the sheet's radius, which leaves the place at 766 or
        // lower. The lift brings it to 740, with an offset of -376. This may pass the limit of
        // Inside; then the Sea skin shows below the map.
        if (fromMiddle < (panelWidth + PinWidth) / 2) target.Y = Math.Min(target.Y, Stage.Height - PanelHeight - RoomBelowPin - Data.Current.At.Y * mapHeight);
        return target;
    }

    /// <summary>In a wide window the map is seen beside the panel, too, down to the window's edge.</summary>
    float SeenHeight => Stage!.SideWidth > 0 ? Stage.Height : Stage.Height - PanelHeight + Theme.Radius.Sheet;

    /// <summary>The picture always fills what is seen of it, whatever the window's shape.</summary>
    SKPoint Inside(SKPoint offset) => new(
        Math.Clamp(offset.X, Math.Min(WindowWidth - MapWidth, 0), 0),
        Math.Clamp(offset.Y, Math.Min(0, SeenHeight - mapHeight), 0));

    /// <summary>Above the panel's ends, or beside them.</summary>
    RoundButton Arrow(string id, string sign, int step) =>
        new RoundButton(sign, () => OnPinClick?.Invoke(Data.CurrentDestination + step), 62, Theme.WhiteButton) { Id = id, Align = Align.Bottom }.BindToWindow(arrow =>
        {
            // In a wide window the arrow's middle is 45 beyond the panel's end, which leaves 14
            // between them, and 14 + (226 - 62) / 2 = 96 centres it on the panel's height.
            // Otherwise it keeps 47 - 31 = 16 from the Stage's edge and stands above the panel.
            // The step of -1 or 1 also picks the side.
            float fromMiddle = HasWideRoom ? SheetRoom.WideWidth / 2 + 45 : Stage.Width / 2 - 47;
            (arrow.Offset, arrow.Margin) = (new(step * fromMiddle, 0), new(0, 0, 0, HasWideRoom ? 14 + (WidePanel - 62) / 2 : TallPanel + 20));
        });

    /// <summary>Who looks at a place where he can't fish sees where he can, or where he can first.</summary>
    SecondaryButton WayToWater() => new SecondaryButton("", () => OnPinClick?.Invoke(Data.NextWater))
    {
        Id = "openWater", IconTint = Theme.White, Height = 50, TextSize = 22, Align = Align.Bottom,
    }.Bind(way =>
    {
        way.Margin = new(90, 0, 90, PanelHeight + 24);
        // A countdown begun for an earlier place would go on writing its text over the new one, so
        // it ends before anything is decided, even if the button is then hidden.
        way.StopMotion("countdown");
        way.Visible = Data.NextWater >= 0;
        if (!way.Visible) return;
        var water = Data.Destinations[Data.NextWater];
        way.Icon = water.CanFish ? "anchor-fill" : "clock-fill";
        if (water.CanFish) way.Term = water.Name;
        else way.CountDown(water.ReopensIn, left => way.Term = new("WMV_WATER_IN", water.Name, CountdownChip.Format(left)), () => OnUpdateTimerFinish?.Invoke());
    });

    // ---- the chosen destination

    Column Details() => new()
    {
        Align = Align.Bottom, Width = Stage.Width - 24, Height = TallPanel, Margin = new(12, 0, 12, 12), Padding = new(18, 16), Gap = Theme.Space.M, Skin = Theme.Sheet,
        Blocks = true,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.L, Height = 104,
                Children =
                [
                    Picture(152, 104), About(),
                ],
            },
            Legend(), Fishes(106), Enter(),
        ],
    };

    /// <summary>All of it in a line, so that the map is seen above it from edge to edge.</summary>
    Magnifier DetailsInLine() => new()
    {
        Align = Align.Bottom, Width = SheetRoom.WideWidth, Height = WidePanel, Margin = new(0, 0, 0, 14),
        Child = new Row
        {
            Padding = new(16, 14, 18, 16), Gap = Theme.Space.L, AlignItems = Align.Center, Skin = Theme.Sheet, Blocks = true,
            Children =
            [
                Picture(190, 154), About().With(about => (about.Grow, about.Width) = (0, 256)),
                new Column { Grow = 1, Gap = Theme.Space.XS, Children = [Legend(), Fishes(92)] },
                Enter().With(button => button.Width = 204),
            ],
        },
    };

    Image Picture(float width, float height) => new Image { Width = width, Height = height, Fit = Fit.Cover, Radius = 18 }.Bind(image => image.Source = Data.Current.Picture);

    /// <summary>
    /// OrTicket is made twice, here and in Status. The two want opposite answers from HasWideRoom,
    /// so a closed place shows just one of them.
    /// </summary>
    Column About() => new()
    {
        Grow = 1, Gap = 6, Children =
        [
            new Label(Theme.Heading.Sized(28)) { Id = "name" }.Bind(label => label.Term = Data.Current.Name), Status(), OrTicket(isBelow: true), Score(),
        ],
    };

    static Row Legend() => new()
    {
        Gap = 6, AlignItems = Align.Center,
        Children =
        [
            new Label(Theme.Strong.Sized(16)) { Term = "WMV_FISH_HERE", Grow = 1 },
            new Image("tackle-fishing-lure", 16) { Tint = Theme.Green },
            new Label(Theme.Tiny) { Term = "FSS_LEGEND_LURE" },
        ],
    };

    /// <summary>
    /// The height follows the picture's: a width of 106 gives 81 + 44 = 125, one of 92 gives 114.
    /// The margin of -18 and the padding of 18 cancel out, so the first card begins in line with
    /// the rest, yet the cards can scroll 18 further at both sides.
    /// </summary>
    ScrollView Fishes(float width) => new()
    {
        Horizontal = true, Height = MathF.Round(width * 0.76f) + 44, Margin = new(-18, 0), Padding = new(18, 4), // some names need two lines
        Content = new Row { Gap = Theme.Space.M, AlignItems = Align.TopLeft }.Each(() => Data.Current.Fishes, fish => Fish(fish, width)),
    };

    /// <summary>Who fishes elsewhere goes home first: there he can end that trip.</summary>
    PrimaryButton Enter() => new PrimaryButton("", () => (Data.TripElsewhere != null ? OnHomeButton : OnSidePanelButton)?.Invoke())
    {
        Id = "enter", Identity = (int)UIElementIdentity.WorldMapSideButton, Sound = "click_v2",
    }.Bind(button =>
    {
        // With a trip elsewhere the button leads home, so it has to work whatever
        // SideButtonEnabled says. The press, text and look ask the same question first and must
        // stay in step.
        button.Enabled = Data.SideButtonEnabled || Data.TripElsewhere != null;
        button.Term = Data.TripElsewhere != null ? "WMV_TRIP_ELSEWHERE" : Data.SideButtonText;
        button.Look = Data.TripElsewhere != null ? Theme.WhiteButton : Data.Current.Status == DestinationStatusType.Fishing ? Theme.BlueButton : Theme.GreenButton;
    });

    static Button Fish(FishCardData fish, float width)
    {
        var card = new Button { Child = new FishCard(fish) { PictureWidth = width, HasLongName = true } };
        // Set after the card is made, because the tooltip needs the card itself.
        card.OnTap = () => Tooltip.Show(card, "TT_LURE_POWER_TITLE", fish.NoteIsBad ? "TT_LURE_POWER_UNAVAILABLE" : "TT_LURE_POWER_AVAILABLE");
        return card;
    }

    Row Status() => new()
    {
        Gap = Theme.Space.S, Height = 26,
        Children =
        [
            new Label(Theme.Strong.Sized(17)).Bind(label =>
            {
                // A closed place hides this text and shows the countdown below instead; both go by
                // the same status.
                var status = Data.Current.Status;
                (label.Term, label.Visible) = (LocalizationTexts.GetDestinationStatusText(status), status != DestinationStatusType.Closed);
                label.Color = status == DestinationStatusType.Locked ? Theme.InkSoft : Theme.Green;
            }),
            new ReopeningLabel(Theme.Strong.Sized(17) with { Color = Theme.Coral }) { OnEnd = () => OnUpdateTimerFinish?.Invoke() }
                .Bind(label => (label.SecondsLeft, label.Visible) = (Data.Current.ReopensIn, Data.Current.Status == DestinationStatusType.Closed)),
            OrTicket(isBelow: false),
        ],
    };

    /// <summary>Beside the time until the place opens, or below it, where all lies in a line.</summary>
    Label OrTicket(bool isBelow) => new Label(Theme.Small) { Term = "WMV_OR_TICKET" }
        .Bind(label => label.Visible = Data.Current.Status == DestinationStatusType.Closed && HasWideRoom == isBelow);

    /// <summary>
    /// Equal is enough: 500 against a recommended 500 counts as strong. It decides the sign, the
    /// colours and the tooltip of the score, but doesn't hold back the Enter button.
    /// </summary>
    bool IsStrongEnough => Data.PlayerPower >= Data.Current.RecommendedGear;

    /// <summary>What the player's gear can hold, and what the fish of the place ask for. A press explains it.</summary>
    Button Score()
    {
        // Declared first because the press handler names the very button that is being made; it is
        // read on a press, when the variable has long been assigned.
        Button score = null!;
        return score = new Button(() => Tooltip.Show(score, "WMV_GEAR_SCORE", IsStrongEnough ? "TT_GEAR_SCORE_ENOUGH" : "TT_GEAR_SCORE_LOW"))
        {
            Id = "gearScore", Height = 26,
            Child = new Row
            {
                Gap = 6, Align = Align.Left, AlignItems = Align.Center,
                Children =
                [
                    new Image("check-bold", 20).Bind(sign => (sign.Icon, sign.Tint) =
                        IsStrongEnough ? ("check-bold", Theme.Green) : ("warning-fill", Theme.Coral)),
                    new Label(Theme.Body.Sized(17)) { Term = "WMV_GEAR_SCORE" },
                    new Label(Theme.Strong.Sized(18)) { KeepsWhole = true }.Bind(label => (label.Text, label.Color) =
                        ($"{Data.PlayerPower:N0}", IsStrongEnough ? Theme.Green : Theme.Red)),
                    new Label(Theme.Small) { KeepsWhole = true }.Bind(label => label.Term = new("WMV_GEAR_NEEDED", $"{Data.Current.RecommendedGear:N0}")),
                ],
            },
        };
    }
}
