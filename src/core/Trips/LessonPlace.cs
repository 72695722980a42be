namespace Kestro.Core;

/// <summary>Where the first lessons are given: at the mere, with spots of their own. Until they are over it stands on the map in the mere's place.</summary>
public static class LessonPlace
{
    public const string Id = "1000", Mere = "2";

    /// <summary>So many spots the mere has. The lessons have more, which look like these in turn; the map shows only the first ones.</summary>
    public const int MereSpots = 2;
}
