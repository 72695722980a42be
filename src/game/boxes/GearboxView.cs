/*
 * Plays an opened gear box's rewards as steps, then shows them all together. Build lays out the
 * page; Updated sorts the rewards into the queue of steps and starts Open, whose animation ends in
 * ShowNext. ShowNext takes one step, has Put fly it out of the box and, for a precious card,
 * Uncover turn it over. Rest then lets the next press through: GoOn leads to the next step, to
 * ShowAll when the queue is empty, or to OnClose when everything lies there. The queue, canGoOn,
 * isAllShown and part are shared by all of these, and the async methods check on waking that their
 * step is still shown.
 */
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Boxes;

/// <summary>What an opened gear box gave.</summary>
/// <param name="Name">the term of the box</param>
/// <param name="Groups">kind by kind, none of them empty, the precious things first</param>
public sealed record GearboxViewData(Term Name, IReadOnlyList<IReadOnlyList<Reward>> Groups)
{
    /// <summary>The box itself, as large as it likes to be: the live picture of <see cref="GearboxSequence"/>.</summary>
    public Element? Box { get; init; }
    /// <summary>Which box it is; null for a reward in no box.</summary>
    public Core.GearBoxRewardData? ReceivedGearbox { get; init; }
    /// <summary>
    /// Called when the shaking starts; OnOpen follows KnockSeconds later.
    /// </summary>
    public Action? OnShake { get; init; }
    public Action? OnOpen { get; init; }
    /// <summary>Something more comes out.</summary>
    public Action? OnNext { get; init; }
    public Action<UISfxType>? OnSound { get; init; }
    /// <summary>
    /// Called by the press after ShowAll has come to rest. The view doesn't close itself.
    /// </summary>
    public Action? OnClose { get; init; }
}

/// <summary>
/// A gear box springs open and gives up what it holds, kind by kind with each press; precious things come alone, face down, and turn over in their light. At
/// last everything lies together. The player owns all of it before the first knock is heard.
/// </summary>
public sealed class GearboxView : UIPrefabView<GearboxViewData>, IHidesWorld
{
    /// <summary>Until the lid flies off, as the sound has it.</summary>
    const float KnockSeconds = 0.55f;
    /// <summary>A double click doesn't pass anything by.</summary>
    const float LookSeconds = 0.45f;
    /// <summary>
    /// Uncover waits for this, too, so that a card has landed before it strains.
    /// </summary>
    const float FlySeconds = 0.55f;
    /// <summary>How many things fit below the name without scrolling.</summary>
    const int Room = 15;
    /// <summary>
    /// Only the height is used: the box shakes 250 above its place in the column and moves down
    /// there once it is open.
    /// </summary>
    static readonly SKPoint Middle = new(0, -250);

    static readonly Skin Dark = new() { Fill = (new SKColor(9, 30, 66), new SKColor(20, 66, 112)) };

    /// <summary>
    /// What is still to come. Each entry is one press: a single precious thing, or the other things
    /// of one kind together.
    /// </summary>
    readonly Queue<IReadOnlyList<Reward>> steps = [];
    /// <summary>
    /// The confetti covers the page, so it must let presses through to the tap area.
    /// </summary>
    readonly Panel celebration = new() { Touchable = false }, stage = new() { Grow = 1 };
    readonly Panel flash = new() { Skin = new Skin { Fill = Theme.White }, Alpha = 0, Touchable = false };
    readonly Badge left = new() { Id = "left", Color = Theme.Sunset, Align = Align.BottomRight, Margin = new(0, 0, 44, 40), Scale = 1.5f };
    readonly Label hint = new(Theme.Body.OnDark.Sized(20)) { Term = "LU_GO_ON", Alpha = 0, Align = Align.Top };
    readonly Sparks sparks = new() { Margin = new(70, 110, 70, 130) };
    Column page = null!;
    Panel box = null!;
    Rays rays = null!;
    ActionButton skip = null!;
    /// <summary>
    /// canGoOn is true only between the end of a Rest and the next press; isAllShown turns that
    /// press into the closing one.
    /// </summary>
    bool canGoOn, isAllShown;
    /// <summary>Counts what was shown: whoever still works on an earlier part stops.</summary>
    int part;

    public override bool FillsWindow => true;

    protected override Element Build()
    {
        box = new Panel
        {
            Width = 400, Height = 330, Align = Align.Top,
            Children = [new Drawing(Ground), new Panel { Margin = new(-50, -84, -50, -16), Child = Data.Box }, sparks, left],
        };
        // DefaultIfEmpty keeps Max from throwing when the box holds nothing.
        var best = Data.Groups.SelectMany(group => group).Select(reward => reward.Rarity).DefaultIfEmpty().Max();
        rays = new Rays(() => box) { Reach = 10, Color = Theme.Of(best).OnDark }; // the light tells of it before the box opens
        // One full turn takes 90 seconds, 4 degrees a second.
        rays.Animate("turn", 90, Turn, Theme.Ease.Linear).Repeat();
        // Not bound to canGoOn: it works while a card is still straining, which is why ShowAll has
        // to stop Uncover.
        skip = new QuietButton("GBV_SKIP", ShowAll)
        {
            Id = "skip", Look = Theme.DarkButton, Height = 50, MinWidth = 96, TextSize = 20, Align = Align.TopRight, Margin = new(0, 14, 14, 0), Visible = false,
        };
        return new TapArea(GoOn)
        {
            Id = "goOn", IsMain = true, Skin = Dark,
            Children =
            [
                rays, celebration,
                new SafeArea
                {
                    Children =
                    [
                        page = new Column
                        {
                            Padding = new(10, 70, 10, 30), Gap = Theme.Space.M, AlignItems = Align.Top,
                            Children = [new Label(Data.Name, Theme.Display.Sized(50)), stage.BindToWindow(_ => stage.Width = HasWideRoom ? 1220 : 520), box, hint],
                        },
                        skip,
                    ],
                },
                flash,
            ],
        };
    }

    protected override void Updated()
    {
        foreach (var group in Data.Groups)
        {
            // A kind with one Legendary and two Common things becomes two steps: the Legendary
            // alone, then both others. The order of the kinds stays.
            foreach (var precious in group.Where(IsPrecious)) steps.Enqueue([precious]);
            if (group.Where(reward => !IsPrecious(reward)).ToList() is { Count: > 0 } others) steps.Enqueue(others);
        }
        left.Text = "";
        Open();
    }

    /// <summary>A pool of light, so that the box stands on something.</summary>
    static void Ground(SKCanvas canvas, SKSize size)
    {
        // The circle is flattened to 0.3 of its height around a point low in the box. At a width
        // of 400 the radius is 224, so the pool is 224 to each side but only about 67 up and down.
        canvas.Translate(size.Width / 2, size.Height * 0.8f);
        canvas.Scale(1, 0.3f);
        SKColor[] colors = [Theme.Night.WithAlpha(230), Theme.Sky.WithAlpha(120), Theme.Sky.WithAlpha(0)];
        using var light = SKShader.CreateRadialGradient(default, size.Width * 0.56f, colors, [0.35f, 0.62f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light, IsAntialias = true };
        canvas.DrawCircle(default, size.Width * 0.56f, paint);
    }

    /// <summary>
    /// Relies on the order of Rarity. It decides on three things: a step of its own, a covered
    /// card, and Uncover in place of an immediate Rest.
    /// </summary>
    static bool IsPrecious(Reward reward) => reward.Rarity >= Rarity.Epic;

    /// <summary>The box drops in, shakes, and opens with a flash.</summary>
    async void Open()
    {
        Data.OnSound?.Invoke(UISfxType.SND_FX_GEARBOX_JUMP);
        box.Scale = 1.25f;
        // Falls from 870 above its place to 250 above it.
        await box.Animate("move", 0.34f, t => box.Offset = new(0, Middle.Y - 620 * (1 - t)), Theme.Ease.In).Done;
        // Gives way on landing: 1.25, down to 1.15 halfway, and back.
        box.Animate("scale", 0.3f, t => box.Scale = 1.25f - 0.1f * MathF.Sin(t * MathF.PI));
        await Pause(0.22f);
        Data.OnSound?.Invoke(UISfxType.SND_FX_GEARBOX_ANIMATION);
        Data.OnShake?.Invoke();
        rays.Animate("reach", KnockSeconds, t => rays.Reach = 10 + 190 * t, Theme.Ease.In);
        await Pause(KnockSeconds);
        Data.OnOpen?.Invoke();
        Burst(60, 900);
        sparks.Flow = 16;
        Tremble();
        flash.Animate("alpha", 0.5f, t => flash.Alpha = 0.9f * (1 - t));
        rays.Animate("reach", 0.5f, t => rays.Reach = 200 + 420 * t);
        // This pause and the one below last 0.55 seconds together, longer than the 0.5 of the
        // rays' growth, so that ShowNext can set the reach itself.
        await Pause(0.3f);
        box.MoveTo(default, 0.4f, Theme.Ease.InOut);
        box.ScaleTo(1, 0.4f, Theme.Ease.InOut);
        await Pause(0.25f);
        ShowNext();
    }

    void Burst(int count, float speed) => sparks.Burst(new(sparks.Size.Width / 2, 0), count, sparks.Color, speed);

    /// <summary>The light turns around the box, wherever that is.</summary>
    void Turn(float t)
    {
        // Without a layout the size is 0, and the pivot below is divided by it.
        if (rays.Size.Height <= 0) return;
        // The pivot is a fraction of the rays' own size, so the middle of the box is brought into
        // their parent's coordinates first. It is done anew each frame because the box moves.
        var center = rays.Parent!.ToLocal(new(box.StageBounds.MidX, box.StageBounds.MidY));
        (rays.Pivot, rays.Rotation) = (new(center.X / rays.Size.Width, center.Y / rays.Size.Height), 360 * t);
    }

    /// <summary>
    /// An animation that changes nothing serves as a clock. Waits that run side by side have
    /// different keys.
    /// </summary>
    Task Pause(float seconds, string key = "pause") => this.Animate(key, seconds, _ => { }).Done;

    /// <summary>
    /// Back can't leave early: like a press, it closes only after everything was shown.
    /// </summary>
    public override void OnBackKey() => GoOn();

    void GoOn()
    {
        if (!canGoOn) return;
        // Taken back at once, so a second press does nothing until the next Rest has ended.
        canGoOn = false;
        if (isAllShown) Data.OnClose?.Invoke();
        else if (steps.Count == 0) ShowAll();
        else
        {
            Data.OnNext?.Invoke();
            ShowNext();
        }
    }

    void ShowNext()
    {
        if (!steps.TryDequeue(out var rewards))
        {
            ShowAll(); // an empty box
            return;
        }
        part++;
        // Counts things, not steps: with steps of 1, 2 and 1 things the badge reads +3, then +1,
        // then nothing.
        int more = steps.Sum(next => next.Count);
        left.Text = more > 0 ? $"+{more}" : "";
        // The first thing speaks for the whole step, since precious and other things never share
        // one.
        bool isPrecious = IsPrecious(rewards[0]);
        rays.Color = Theme.Of(rewards[0].Rarity).OnDark;
        rays.Reach = 620;
        celebration.Child = null;
        Burst(16, 420);
        if (rewards.Count == 1)
        {
            var prize = new GearboxPrize(rewards[0], isCovered: isPrecious) { Align = Align.Center };
            Put(prize, [prize]);
            if (isPrecious) Uncover(prize, rewards[0].Rarity);
        }
        else
        {
            RewardTile[] tiles = [.. rewards.Select(reward => new RewardTile(reward) { Side = 150, OnDark = true })];
            Put(new Flow { Gap = Theme.Space.L, Centered = true, Align = Align.MiddleBar, Children = [.. tiles] }, tiles);
        }
        skip.Visible = steps.Count > 0;
        // A precious card calls Rest itself, at the end of Uncover.
        if (!isPrecious) Rest();
    }

    /// <summary>The light grows while the card strains to turn over: the more precious it is, the longer.</summary>
    async void Uncover(GearboxPrize prize, Rarity rarity)
    {
        // Skipping raises part during any of the waits below, so it is compared after each;
        // otherwise this would celebrate over the final display.
        int mine = part;
        hint.FadeTo(0, Theme.Time.Fast); // there is nothing to press now
        float strain = rarity == Rarity.Legendary ? 1.1f : 0.6f;
        // Flying sets scale and rotation as straining does, so the one must be over before the
        // other begins. Put pauses at the same time, hence the separate key.
        await Pause(FlySeconds + 0.1f, "uncover");
        if (part != mine) return;
        Data.OnSound?.Invoke(UISfxType.SND_FX_GEARBOX);
        rays.Animate("reach", strain, t => rays.Reach = 620 + 280 * t, Theme.Ease.In);
        prize.Animate("strain", strain, t => (prize.Rotation, prize.Scale) = (4 * t * MathF.Sin(t * strain * 44), 1 - 0.1f * t), Theme.Ease.Linear);
        await Pause(strain, "uncover");
        if (part != mine) return;
        prize.TurnOver();
        // Halfway through the turn the back disappears, so sound, confetti and flash meet the
        // first sight of the face. A Legendary gets here after about 1.96 seconds, an Epic after
        // 1.46.
        await Pause(GearboxPrize.TurnSeconds / 2, "uncover");
        if (part != mine) return;
        Data.OnSound?.Invoke(UISfxType.SND_SFX_REWARDS);
        celebration.Child = new Confetti();
        sparks.Burst(sparks.ToLocal(new(prize.StageBounds.MidX, prize.StageBounds.MidY)), rarity == Rarity.Legendary ? 90 : 50, sparks.Color, speed: 950);
        flash.Animate("alpha", 0.6f, t => flash.Alpha = (rarity == Rarity.Legendary ? 0.75f : 0.4f) * (1 - t));
        rays.Animate("reach", 0.8f, t => rays.Reach = 900 - 280 * t);
        if (rarity == Rarity.Legendary) Tremble();
        Rest();
    }

    /// <summary>
    /// Both swings fade with 1 - t, so the page ends exactly where it was.
    /// </summary>
    void Tremble() =>
        page.Animate("tremble", 0.35f, t => page.Offset = new(9 * (1 - t) * MathF.Sin(t * 40), 7 * (1 - t) * MathF.Cos(t * 33)), Theme.Ease.Linear);

    /// <summary>Lets things fly out of the box, one after the other.</summary>
    async void Put(Element shown, IReadOnlyList<Element> things)
    {
        stage.Child = shown;
        // All are hidden first; otherwise the later ones would lie in place before their turn to
        // fly.
        foreach (var thing in things) thing.Scale = 0;
        foreach (var thing in things)
        {
            // Presses count again after 0.45 seconds, while a long row is still coming out.
            if (stage.Child != shown) return; // the player has gone on
            Data.OnSound?.Invoke(UISfxType.SND_FX_NEWITEM);
            thing.Animate("fly", FlySeconds, t =>
            {
                // Each thing starts 150 below the stage, at its middle. In a row 500 wide, a tile
                // centred at 75 starts 175 to the right; a single prize rises straight.
                float above = stage.Size.Height - thing.Frame.MidY + 150, beside = thing == shown ? 0 : shown.Size.Width / 2 - thing.Frame.MidX;
                (thing.Offset, thing.Scale, thing.Rotation) = (new(beside * (1 - t), above * (1 - t)), t, 16 * (1 - t));
            }, Theme.Ease.Back);
            await Pause(0.16f);
        }
    }

    /// <summary>Everything together, the best first.</summary>
    void ShowAll()
    {
        isAllShown = true;
        // Skip can come while presses are allowed; the tiles need their moment, too.
        canGoOn = false;
        part++;
        steps.Clear();
        (skip.Visible, left.Text, celebration.Child) = (false, "", null);
        Data.OnSound?.Invoke(UISfxType.SND_SFX_REWARDS);
        var all = Data.Groups.SelectMany(group => group).OrderByDescending(reward => reward.Rarity).ToList();
        rays.Color = Theme.Of(all.Select(reward => reward.Rarity).FirstOrDefault()).OnDark;
        // A strained card may still be driving the reach and would overwrite the value set next.
        rays.StopMotion("reach");
        rays.Reach = 620;
        // Up to 6 tiles are 140 wide, 7 or 8 are 112, more are 86. Beyond Room they scroll as
        // well.
        RewardTile[] tiles = [.. all.Select(reward => new RewardTile(reward) { Side = all.Count switch { > 8 => 86, > 6 => 112, _ => 140 }, OnDark = true })];
        var together = new Flow { Gap = all.Count > 8 ? Theme.Space.M : Theme.Space.L, Centered = true, Align = Align.MiddleBar, Children = [.. tiles] };
        stage.Child = new Magnifier { Most = 1.25f, Child = all.Count > Room ? new ScrollView { Content = together, Padding = new(4, 14) } : together };
        foreach (var (i, tile) in tiles.Index()) tile.PopIn().After(i * 0.08f);
        hint.Term = "TRV_COLLECT";
        Rest();
    }

    void Rest() => this.Animate("look", LookSeconds, _ => { }).Then(() =>
    {
        canGoOn = true;
        // The hint is already there and pulsing from an earlier step. Only after Uncover has faded
        // it does it need to come back.
        if (hint.Alpha > 0) return;
        hint.FadeTo(1);
        hint.Pulse(0.04f);
    });
}

/// <summary>One thing out of a gear box, large enough to fall in love with.</summary>
sealed class GearboxPrize : Panel
{
    /// <summary>
    /// Uncover waits for half of this before it celebrates.
    /// </summary>
    public const float TurnSeconds = 0.42f;

    static readonly Skin Window = new() { Fill = Theme.White.WithAlpha(40), Radius = 20 };

    readonly Panel back;

    /// <param name="isCovered">it comes face down</param>
    public GearboxPrize(Reward prize, bool isCovered)
    {
        var look = Theme.Of(prize.Rarity);
        (Width, Height) = (312, 366);
        Skin = look.Frame with { Radius = 30, Lip = 9, BorderWidth = 5, Shadow = new(look.Color, 36) };
        Children =
        [
            new Panel { Clip = true, Skin = Window, Margin = new(16, 16, 16, 100), Child = new Drawing(Shine) },
            new Image(prize.Icon) { Source = prize.Picture, Width = 220, Height = 220, Align = Align.Top, Margin = new(0, 24, 0, 0) },
            new AmountLabel(prize.Amount) { Visible = prize.Amount > 1, TextSize = 44, Margin = new(0, 0, 24, 108) },
            new Column
            {
                Align = Align.BottomBar, Margin = new(10, 0, 10, 24), AlignItems = Align.Top,
                Children =
                [
                    new Label(prize.Name, Theme.Display.Sized(30)),
                    new Label(Theme.OnPicture.Sized(20))
                    {
                        Term = $"R_{prize.Rarity}".ToUpperInvariant(), Color = look.Frame.Border, Visible = prize.Picture != null, // money has no rarity
                    },
                ],
            },
            new Badge { Term = "LU_NEW", Visible = prize.IsNew, Align = Align.TopRight, Margin = new(0, -12, -12, 0), Scale = 1.5f },
            back = Back(look),
        ];
        // The back is the last child, so it lies over the whole face while it is visible.
        back.Visible = isCovered;
    }

    static Panel Back(Theme.RarityLook look) => new()
    {
        Skin = look.Frame with { Fill = (look.Frame.Fill.Bottom, look.Frame.LipColor), Radius = 30, Lip = 9, BorderWidth = 5 },
        Children =
        [
            new Panel { Margin = new(18, 18, 18, 27), Skin = new Skin { Radius = 18, Border = look.Frame.Border.WithAlpha(130), BorderWidth = 3 } },
            new Drawing(Shine), new Image("fish-fill", 170) { Tint = look.Frame.Border, Align = Align.Center },
        ],
    };

    /// <summary>
    /// The width follows the cosine, from full to 0.02 and back, which looks like a turn; the back
    /// goes at the narrowest point. Scale starts at the 0.9 that straining left, swells to 1.2 and
    /// ends at 1. Rotation is set to 0 because straining ends tilted by almost 4 degrees.
    /// </summary>
    public void TurnOver() => this.Animate("turn", TurnSeconds, t =>
    {
        back.Visible = t < 0.5f;
        (Breadth, Scale, Rotation) = (MathF.Max(0.02f, MathF.Abs(MathF.Cos(t * MathF.PI))), 0.9f + 0.1f * t + 0.25f * MathF.Sin(t * MathF.PI), 0);
    }, Theme.Ease.InOut);

    static void Shine(SKCanvas canvas, SKSize size)
    {
        // Fades to nothing at 0.62 of the width; Clamp keeps the corners beyond that clear.
        SKColor[] colors = [Theme.White.WithAlpha(190), Theme.White.WithAlpha(0)];
        using var light = SKShader.CreateRadialGradient(new(size.Width / 2, size.Height / 2), size.Width * 0.62f, colors, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light };
        canvas.DrawRect(0, 0, size.Width, size.Height, paint);
    }
}
