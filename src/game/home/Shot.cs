using System.Numerics;
using Kestro.World;

namespace Kestro.Runtime.Home;

/// <summary>How a camera sees a spot: from where, whereto, and how wide in degrees.</summary>
public readonly record struct Shot(Vector3 Eye, Vector3 LookAt, float Lens)
{
    /// <summary>How far down the picture the angler's feet may be, so that the menu hides nothing of him. In a tall window trip and gear boxes lie below him.</summary>
    const float LowestFeet = .51f, LowestFeetInWideWindow = .59f;

    /// <summary>As the spot's recipe composed it, with the angler's face to the player. Where the menu would cover him, the camera looks a little further down.</summary>
    public static Shot Menu(HomePlan plan) => Menu(plan, LowestFeet);
    public static Shot WideMenu(HomePlan plan) => Menu(plan, LowestFeetInWideWindow);

    static Shot Menu(HomePlan plan, float lowestFeet)
    {
        if (!plan.HasShoals) return new(plan.Eye, plan.LookAt, plan.Lens);
        static float Rise(Vector3 way) => MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length());
        float belowMiddle = MathF.Atan((lowestFeet * 2 - 1) * MathF.Tan(plan.Lens * MathF.PI / 360));
        var view = plan.LookAt - plan.Eye;
        float rise = MathF.Min(Rise(view), Rise(plan.Stand - plan.Eye) + belowMiddle);
        return new(plan.Eye, plan.LookAt with { Y = plan.Eye.Y + MathF.Tan(rise) * new Vector2(view.X, view.Z).Length() }, plan.Lens);
    }

    /// <summary>Over the angler's shoulder: the whole of him, and the water with all shoals, above the needle.</summary>
    public static Shot Cast(HomePlan plan)
    {
        if (!plan.HasShoals) return Menu(plan);
        var aim = new Aim(plan);
        return new(aim.Eye, aim.LookAt, aim.Lens);
    }
}
