using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using SkiaSharp;

namespace Kestro.Runtime.Home;

/// <summary>
/// The player's avatar: the angler on the shore, dressed as the player likes. What the screens put on is a preview until it is saved with <see cref="SaveId"/>.
/// </summary>
public sealed class Character(Wardrobe wardrobe, SessionData sessionData, IPlayerService playerService) : Figure(Moves(), "MainMenu-Idle")
{
    readonly HashSet<string> shown = [];
    Task latest = Task.CompletedTask;

    /// <summary>Where both hands hold a fish in the pose <c>WinPose0</c>.</summary>
    public SceneObject Hands => Joint("Catch");

    /// <summary>A part that hasn't been seen before is being put on.</summary>
    public bool IsChangingPart { get; private set; }
    /// <summary>Time to hide the avatar ...</summary>
    public event Action? OnBeginChangePart;
    /// <summary>... and to show it again.</summary>
    public event Action? OnEndChangePart;

    /// <summary>A picture of the avatar's face, for the screens.</summary>
    public SKImage Portrait =>
        Game.Art.Picture($"angler/thumbs/portraits/{wardrobe.Art(CharacterPartsIds, CosmeticType.Ethnicity)}-{wardrobe.Art(CharacterPartsIds, CosmeticType.HeadSkin)}");

    /// <summary>What the avatar wears now, previews included.</summary>
    public Dictionary<CosmeticType, string> CharacterPartsIds { get; private set; } = [];

    static AnimationStates Moves() => new("angler/models/clips")
    {
        ["MainMenu-Idle"] = new()
        {
            Loops = true, MeetsEyes = true,
            Sometimes = ["MainMenu-Look", "MainMenu-Shift", "MainMenu-Scratch", "MainMenu-Check", "MainMenu-Stretch", "MainMenu-Wave"],
        },
        ["MainMenu-Look"] = new() { Then = "MainMenu-Idle" },
        ["MainMenu-Shift"] = new() { MeetsEyes = true, Then = "MainMenu-Idle" },
        ["MainMenu-Scratch"] = new() { Then = "MainMenu-Idle" },
        ["MainMenu-Check"] = new() { Then = "MainMenu-Idle" },
        ["MainMenu-Stretch"] = new() { MeetsEyes = true, Then = "MainMenu-Idle" },
        ["MainMenu-Wave"] = new() { MeetsEyes = true, Then = "MainMenu-Idle" },
        ["MainMenu-Turn"] = new() { Then = "MainMenu-Idle", Marks = [(0, "SetStretchedLine")] },
        ["Cast-Turn"] = new() { Then = "Cast-Idle", Marks = [(0, "SetStretchedLine")] },
        ["Cast-Idle"] = new() { Loops = true, Marks = [(0, "SetStretchedLine")] },
        ["Cast"] = new() { Then = "Cast-Wait", Marks = [(0.1f, "DoCastRotation"), (1, "SetCurvedLine")] },
        ["Cast-Wait"] = new() { Loops = true, On = { ["Cast-Turn"] = "Cast-Idle" } },
        ["Win"] = new() { MeetsEyes = true, Then = "MainMenu-Idle" },
        ["WinPose0"] = new() { Loops = true, MeetsEyes = true },
        ["Lose"] = new(),
    };

    /// <summary>Dresses the avatar as the player has saved it.</summary>
    public async Task Initialize()
    {
        await wardrobe.Open();
        CharacterPartsIds = new(sessionData.PlayerData.AvatarCustomization);
        Dress();
    }

    public Task ChangeOutfit(string outfitId, int delay) => ChangePart(CosmeticType.OutfitSkin, outfitId, delay);
    public Task ChangeHeadSkin(string headSkinId, int delay) => ChangePart(CosmeticType.HeadSkin, headSkinId, delay);

    public Task ChangeAppearance(string bodyTypeId, string ethnicityId, int delay) =>
        Change(() => (CharacterPartsIds[CosmeticType.BodyType], CharacterPartsIds[CosmeticType.Ethnicity]) = (bodyTypeId, ethnicityId), $"{bodyTypeId} {ethnicityId}", delay);

    /// <summary>Puts one thing on.</summary>
    /// <param name="delay">milliseconds in which the avatar can hide before, if the thing has to be loaded</param>
    public Task ChangePart(CosmeticType type, string id, int delay) => Change(() => CharacterPartsIds[type] = id, id, delay);

    Task Change(Action wear, string what, int delay) => InTurn(async () =>
    {
        if (!shown.Add(what))
        {
            wear();
            Dress();
            return;
        }
        IsChangingPart = true;
        OnBeginChangePart?.Invoke();
        try
        {
            if (delay > 0) await Wait.RealSeconds(delay / 1000.0);
            wear();
            Dress();
        }
        finally
        {
            IsChangingPart = false;
            OnEndChangePart?.Invoke();
        }
    });

    /// <summary>
    /// All that changes the avatar happens one after the other, in the order in which it was asked for: quick presses end with the last one, and what is saved
    /// is what was marked. One that fails doesn't hold up the next.
    /// </summary>
    async Task InTurn(Func<Task> change)
    {
        var (before, done) = (latest, new TaskCompletionSource());
        latest = done.Task;
        try
        {
            await before;
            await change();
        }
        finally
        {
            done.SetResult();
        }
    }

    /// <summary>Makes a choice the player's own. If the server refuses it, the player still has the old one, and the avatar goes on wearing the preview.</summary>
    public Task SaveId(CosmeticType type, string id) => SaveIds((type, id));

    public Task SaveIds(params (CosmeticType Type, string Id)[] choices) => InTurn(async () =>
    {
        var player = sessionData.PlayerData;
        var before = Array.ConvertAll(choices, choice => (choice.Type, GetSavedId(choice.Type)));
        Keep(player, choices);
        try
        {
            await playerService.SaveAvatarCustomization([.. choices]);
        }
        catch
        {
            Keep(player, before);
            throw;
        }
    });

    void Keep(PlayerData player, (CosmeticType Type, string Id)[] choices)
    {
        foreach (var (type, id) in choices)
        {
            player.CustomizeAvatar(type, id);
            CharacterPartsIds[type] = id;
        }
    }

    public string GetSavedId(CosmeticType type) => sessionData.PlayerData.AvatarCustomization[type];

    /// <summary>Takes a tried outfit or hat off again.</summary>
    public void ResetSkin(CosmeticType type)
    {
        if (type is CosmeticType.OutfitSkin or CosmeticType.HeadSkin) Reset(type);
    }

    /// <summary>Wears again what the player has saved.</summary>
    public void ResetSkinAndAppearance() => Reset(Enum.GetValues<CosmeticType>());

    void Reset(params CosmeticType[] types) => Run(() => InTurn(() =>
    {
        foreach (var type in types) CharacterPartsIds[type] = GetSavedId(type);
        Dress();
        return Task.CompletedTask;
    }));

    void Dress()
    {
        wardrobe.Dress(this, CharacterPartsIds);
        foreach (string id in CharacterPartsIds.Values) shown.Add(id);
    }
}
