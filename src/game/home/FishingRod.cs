using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.World;

namespace Kestro.Runtime.Home;

/// <summary>The rod in the angler's hand, made of what the player has equipped. It changes as soon as the player equips something else.</summary>
public sealed class FishingRod(SessionData sessionData, RodLine rodLine, IEventSystem events) : SceneObject, IBegins
{
    const float Dangling = 0.42f, Slack = 0.12f;
    /// <summary>Far out both must still be seen.</summary>
    const float LureInFlight = 2.2f, LineInFlight = 0.018f;

    readonly Vector3[] points = new Vector3[16];
    (int Rod, int Reel, int Line, int Lure) built;
    RodModel? rod;
    LureModel? lure;
    Job? flight;
    Vector3? thrownTo;
    float flown;

    void IBegins.Begin()
    {
        Add(rodLine);
        events.AddListener(EventType.Player_UpdateData, OnUpdatePlayerData);
    }

    public void Initialize() => UpdateGear(sessionData.PlayerData);

    protected override void Ended() => events.RemoveListener(EventType.Player_UpdateData, OnUpdatePlayerData);

    void OnUpdatePlayerData(EventData news) => UpdateGear(news.ParseData<PlayerUpdateDataEventData>().PlayerData);

    /// <summary>Replaces what has changed. Gear that is missing from the inventory stays as it was.</summary>
    public void UpdateGear(PlayerData player)
    {
        int Art(GearType type, int before)
        {
            if (player.GetEquippedGear(type) is { } gear) return gear.ArtID;
            Game.Log.Warn($"No {type} is equipped: the rod on the shore keeps its own");
            return Math.Max(before, 1);
        }
        var now = (Rod: Art(GearType.Rod, built.Rod), Reel: Art(GearType.Reel, built.Reel), Line: Art(GearType.Line, built.Line), Lure: Art(GearType.Lure, built.Lure));
        if ((now.Rod, now.Reel) != (built.Rod, built.Reel))
        {
            rod?.End();
            rod = Add(new RodModel(now.Rod, now.Reel));
        }
        if (now.Lure != built.Lure)
        {
            lure?.End();
            lure = Add(new LureModel(now.Lure));
        }
        rodLine.Art = now.Line;
        built = now;
    }

    /// <summary>The fish in the angler's hands still has the lure in its lip.</summary>
    /// <param name="fish">one unit long, its head along X</param>
    public void LeaveLureIn(SceneObject fish)
    {
        float size = LureModel.Size * 1.3f / fish.Scale.X;
        var down = Facing.Towards(new(0.5f, -1, 0.3f));
        fish.Add(new Prop($"angler/models/lures/{built.Lure}")
        {
            Scale = new(size), Rotation = down, Position = new Vector3(0.47f, 0, 0) + Vector3.Transform(new(0, 0, size * 0.35f), down),
        });
    }

    public void ShowGears(bool show)
    {
        rod?.Active = show;
        lure?.Active = show;
        rodLine.Active = show;
    }

    /// <summary>Lets the lure fly to a place on the water. It stays there until it is taken back.</summary>
    public async Task Throw(Vector3 to, float seconds)
    {
        if (rod == null) return;
        var from = lure!.WorldPosition;
        (thrownTo, flown) = (from, 0);
        float height = Vector3.Distance(from, to) * 0.16f;
        flight = Tween(seconds, t => (thrownTo, flown) = (Vector3.Lerp(from, to, t) + new Vector3(0, height * 4 * t * (1 - t), 0), t), Ease.Linear);
        await flight.Done;
    }

    public void TakeBack()
    {
        flight?.Stop();
        thrownTo = null;
    }

    protected override void LateUpdate(float seconds)
    {
        if (rod == null || lure == null) return;
        var tip = rod.Tip;
        lure.Scale = new(thrownTo == null ? 1 : float.Lerp(1, LureInFlight, MathF.Min(1, flown * 4)));
        rodLine.Width = thrownTo == null ? RodLine.Thin : LineInFlight;
        if (thrownTo is { } place) lure.Fly(place, tip);
        else lure.Hang(tip, Dangling, seconds);
        rod.Pull = thrownTo == null ? default : Vector3.Normalize(lure.WorldPosition - tip) * (flown < 1 ? 0.03f : 0.14f); // the water holds on to the lure

        int count = 0;
        points[count++] = rod.LineEnd;
        for (int i = 0; i < rod.GuideCount; i++) points[count++] = rod.Guide(i);
        if (thrownTo is { } far) points[count++] = Vector3.Lerp(tip, far, 0.5f) + new Vector3(0, Vector3.Distance(tip, far) * Slack * (1 - 1.6f * flown), 0);
        points[count++] = lure.WorldPosition;
        rodLine.Lead(points.AsSpan(0, count));
    }
}
