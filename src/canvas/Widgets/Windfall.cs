using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kestro.Ui;

/// <summary>Where something that can be won is kept, such as the coins at the top of a screen.</summary>
public interface IKeeper
{
    /// <summary>The icon of what is kept.</summary>
    string Thing { get; }
    /// <summary>Where it lies.</summary>
    Element Place { get; }

    /// <summary>So much is the player's already, but still on its way: it isn't counted yet.</summary>
    void Await(int amount);
    /// <summary>So much of it has arrived.</summary>
    void Receive(int amount);
}

/// <summary>
/// What is won flies to where it is kept, which counts up with it. Nothing waits for that: the player can win more meanwhile, or leave. Experience finds its
/// level over the screen's title.
/// </summary>
/// <param name="levelWithout">the player's level, the experience in it and what the next one takes, as they would be with so much less experience</param>
public sealed class Windfall(Func<int, (int Level, int Xp, int Next)> levelWithout) : View
{
    const float FlightSeconds = 0.8f, SecondsBetween = 0.045f, GlintSeconds = 0.3f, PieceSize = 38;
    const int MostPieces = 12, Sparks = 5;

    static readonly SKColor Rim = Theme.Ink.WithAlpha(200);

    readonly List<Piece> pieces = [];
    readonly LevelTag tag = new(levelWithout);

    struct Piece
    {
        public IKeeper Keeper;
        /// <summary>What it comes out of; null for a place that stays where it is.</summary>
        public Element? Source;
        public SKPoint From, Swing, To;
        public int Amount;
        /// <summary>Since it set out; below zero it still waits.</summary>
        public float Time;
        public bool HasArrived, IsFirst;

        /// <summary>Out to its side first, then up to its place.</summary>
        /// <param name="way">from 0 to 1</param>
        public readonly SKPoint At(float way)
        {
            float t = Theme.Ease.InOut(way), rest = 1 - t, a = rest * rest, b = 2.4f * rest * t, c = t * t, all = a + b + c;
            return new((a * From.X + b * (From.X + Swing.X) + c * To.X) / all, (a * From.Y + b * (From.Y + Swing.Y) + c * To.Y) / all);
        }
    }

    /// <summary>The first piece of something has arrived.</summary>
    public Action<string>? OnArrival { get; init; }

    /// <param name="thing">its icon</param>
    public void Fly(Stage stage, string thing, int amount, SKPoint from) => Fly(stage, thing, amount, from, null, 0);

    /// <summary>What a new level has brought comes out of its star, as soon as the experience has arrived there.</summary>
    public void FlyFromLevel(Stage stage, string thing, int amount) =>
        Fly(stage, thing, amount, default, tag.Place, FlightSeconds + MostPieces * SecondsBetween);

    void Fly(Stage stage, string thing, int amount, SKPoint from, Element? source, float delay)
    {
        if (amount <= 0 || (FindKeeper(stage, thing) ?? (thing == tag.Thing ? tag : null)) is not { } keeper) return;
        if (Stage == null)
        {
            Touchable = false;
            Layer = SortingLayer.Overlay;
            Order = Topmost;
            Transition = Transition.None;
            stage.Add(this);
            EveryFrame("fly", Step);
        }
        keeper.Await(amount);
        int count = Math.Min(amount, Math.Min(MostPieces, 2 + 2 * (int)MathF.Log2(amount))), before = pieces.Count;
        for (int i = 0; i < count; i++)
        {
            // Like a fountain, one to this side, one to that. What comes together with something else begins at the other side.
            float angle = ((i + before) % 2 == 0 ? 1 : -1) * (0.5f + 2.1f * i / MostPieces), reach = 85 + 70 * ((i + before) * 0.618f % 1);
            pieces.Add(new()
            {
                Keeper = keeper, Source = source, From = from, Swing = new(MathF.Sin(angle) * reach, -MathF.Cos(angle) * reach), To = from,
                Amount = amount * (i + 1) / count - amount * i / count, Time = -delay - (i + 0.37f * before) * SecondsBetween, IsFirst = i == 0,
            });
        }
    }

    /// <summary>The topmost one that can be seen.</summary>
    static IKeeper? FindKeeper(Stage stage, string thing)
    {
        for (int i = stage.Views.Count - 1; i >= 0; i--)
            if (Find(stage.Views[i]) is { } found) return found;
        return null;

        IKeeper? Find(Element element)
        {
            if (!element.Visible || element.Alpha < 0.01f) return null;
            if (element is IKeeper keeper && keeper.Thing == thing) return keeper;
            var inner = element.Inner;
            for (int i = 0; i < inner.Count; i++)
                if (Find(inner[i]) is { } found) return found;
            return null;
        }
    }

    public override bool FillsWindow => true;

    protected override Element Build() => new Panel { Children = [new SafeArea { Child = tag }, new Drawing(PaintPieces)] };

    bool Step(float seconds)
    {
        var flying = CollectionsMarshal.AsSpan(pieces);
        for (int i = 0; i < flying.Length; i++)
        {
            ref var piece = ref flying[i];
            piece.Time += seconds;
            if (piece.Time < 0 && piece.Source is { Stage: not null } source) piece.From = Middle(source);
            if (piece.Keeper.Place is { Stage: not null } place) piece.To = Middle(place);
            if (piece.HasArrived || piece.Time < FlightSeconds) continue;
            piece.HasArrived = true;
            piece.Keeper.Receive(piece.Amount);
            if (piece.IsFirst) OnArrival?.Invoke(piece.Keeper.Thing);
        }
        pieces.RemoveAll(static piece => piece.Time > FlightSeconds + GlintSeconds);
        Invalidate(Change.Paint);
        if (pieces.Count > 0 || tag.IsShown) return true;
        Stage!.Hide(this);
        return false;
    }

    static SKPoint Middle(Element place) => new(place.StageBounds.MidX, place.StageBounds.MidY);

    void PaintPieces(SKCanvas canvas, SKSize size)
    {
        canvas.Translate(-Frame.Left, -Frame.Top); // their places are those on the stage
        foreach (ref var piece in CollectionsMarshal.AsSpan(pieces))
        {
            if (piece.Time < 0) continue;
            if (piece.HasArrived) PaintGlint(canvas, piece.To, (piece.Time - FlightSeconds) / GlintSeconds);
            else PaintPiece(canvas, piece);
        }
    }

    void PaintPiece(SKCanvas canvas, in Piece piece)
    {
        float way = piece.Time / FlightSeconds;
        for (int i = Sparks; i > 0; i--)
            if (way - 0.035f * i is > 0 and var earlier) canvas.DrawCircle(piece.At(earlier), 8 - i, Brush.Of(Theme.Gold.Top.WithAlpha((byte)(150 - 25 * i))));
        var at = piece.At(way);
        float half = Math.Min(1, way * 7) * (1.2f - 0.3f * way) * PieceSize * (0.5f + Assets.RimWidth);
        var icon = Assets.Icon(piece.Keeper.Thing, (int)MathF.Ceiling(PieceSize * (Stage?.Scale ?? 1)), rim: Rim);
        canvas.DrawImage(icon, new SKRect(at.X - half, at.Y - half, at.X + half, at.Y + half), new SKSamplingOptions(SKFilterMode.Linear), Brush.Faded(1));
    }

    static void PaintGlint(SKCanvas canvas, SKPoint at, float t) =>
        canvas.DrawCircle(at, 14 + 16 * Theme.Ease.Out(t), Brush.Line(Theme.Gold.Top.WithAlpha((byte)(200 * (1 - t))), 5 * (1 - t)));

    /// <summary>The player's level, for as long as experience flies to it.</summary>
    sealed class LevelTag : Panel, IKeeper
    {
        const float SecondsToRead = 1.5f;

        readonly LevelBar bar = new() { Width = 250 };
        readonly Func<int, (int Level, int Xp, int Next)> levelWithout;
        int awaited, level;

        public LevelTag(Func<int, (int Level, int Xp, int Next)> levelWithout)
        {
            this.levelWithout = levelWithout;
            Align = Align.Top;
            Margin = new(0, 84, 0, 0);
            Height = 70;
            Padding = new(14, 9, 20, 9);
            Skin = Theme.Feature;
            Visible = false;
            Child = bar;
        }

        public string Thing => "star";
        public Element Place => bar.Star;
        public bool IsShown => Visible;

        public void Await(int amount)
        {
            awaited += amount;
            level = levelWithout(awaited).Level;
            Count();
            StopMotion("leave");
            if (Visible) return;
            Visible = true;
            this.Animate("come", Theme.Time.Normal, t => (Alpha, Offset) = (t, new(0, -30 * (1 - t))));
        }

        public void Receive(int amount)
        {
            awaited -= amount;
            Count();
            if (awaited == 0) this.Animate("leave", Theme.Time.Normal, t => Alpha = 1 - t).After(SecondsToRead).Then(() => Visible = false);
        }

        void Count()
        {
            var now = levelWithout(awaited);
            bar.Set(now.Level, now.Xp, now.Next);
            if (now.Level != level) bar.Star.PopIn();
            level = now.Level;
        }
    }
}
