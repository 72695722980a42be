namespace Kestro.FishMaker;

/// <summary>How finely a fish is built. Every model holds three meshes: for close fish, for those far off, and for those that are hardly more than a glint.</summary>
public sealed record Detail(int Rings, int Rows, int SailColumns, int TailColumns, int FinRows, int EyeSides, int TubeSteps)
{
    public static readonly Detail Near = new(33, 14, 17, 21, 3, 12, 5);
    public static readonly Detail Far = new(15, 6, 7, 9, 2, 6, 2);
    public static readonly Detail Glint = new(6, 4, 3, 3, 2, 0, 0);

    public int MouthRow => Rows / 2;
    public bool IsNear => this == Near;
    public bool IsGlint => this == Glint;
}
