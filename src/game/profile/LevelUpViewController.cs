using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Account;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>
/// Shows what a new level has brought: its rewards, then, page by page, what it opens, and last its gear box. That is after the results of the catch, or else
/// in the main menu: a catch can be reported late, and the game can end before.
/// </summary>
public sealed class LevelUpViewController(
    ScreenServices services, LevelUpPages pages, Wardrobe wardrobe, GearboxViewController boxes, GearBoxManager contents, IProgressionSystem progression,
    AchivementsController achievements) : ScreenController<LevelUpView, LevelUpViewData>(services, ViewType.View, ViewPresetType.Overlay), ILaunchPopup, IBegins
{
    readonly Pending<UnseenLevels> unseen = new(services.Game.Store, "UnseenLevels");

    void IBegins.Begin() => progression.OnLevelUpEvent += ProgressionSystemOnOnLevelUpEvent;

    /// <summary>Tells everyone of the level, and keeps what it has brought until the player has seen it.</summary>
    void ProgressionSystemOnOnLevelUpEvent(ProgressionSystemResponseDto answer)
    {
        var reward = answer.Rewards;
        Events.Dispatch(EventType.OnPlayerLevelUp, answer.Level, reward.Tickets, reward.SC, reward.HC);
        if (!reward.HasAnyReward() || Unseen.Exists(known => known.Level == answer.Level)) return; // a report that a power cut has hit goes out again
        var level = new NewLevel
        {
            Level = answer.Level, Rewards = reward, GearboxRewards = answer.GearboxReward, KnownItems = GearboxViewController.ItemsOf(progression.PlayerData.Inventory),
        };
        unseen.Value = new() { PlayerId = progression.PlayerData.Id, Levels = [.. Unseen, level] };
    }

    List<NewLevel> Unseen => unseen.Value is { } levels && levels.PlayerId == progression.PlayerData.Id ? levels.Levels : [];

    public LaunchPopup Turn => LaunchPopup.LevelUp;
    /// <summary>A quest, a letter or better gear can bring a level, too.</summary>
    public bool HasNews => Unseen.Count > 0;

    public async Task Show(MainMenuViewController menu)
    {
        if (Unseen.Count == 0) return;
        await ShowUnseen();
        if (progression.PlayerData.UnlockedFeatures.Contains(nameof(UnlockableFeatureType.LiveEvent))) Events.Dispatch(EventType.TutorialChangeName);
    }

    /// <summary>Ends when the player has seen all that new levels have brought, at once if that is nothing.</summary>
    public async Task ShowUnseen()
    {
        foreach (var level in Unseen)
        {
            await Show(level);
            if (level.Rewards.GetUnlockedItems().Any(item => item.Value is SpotRewardData)) achievements.AchivementdataDelegate(Achivementtype.Unlock_All_FirstSpot, null);
            await OpenGearBox(level);
            unseen.Value = Unseen is [_, .. { Count: > 0 } others] ? new() { PlayerId = progression.PlayerData.Id, Levels = others } : null;
        }
    }

    async Task Show(NewLevel level)
    {
        var angler = Game.Scenes.Lasting.Add(new AvatarViewer(wardrobe));
        angler.Show(progression.PlayerData.AvatarCustomization);
        angler.Celebrate();
        var data = await pages.GetData(level) with
        {
            Figure = () => new AvatarStage(new PictureOf(angler)),
            OnClose = () =>
            {
                Events.Dispatch(EventType.LevelUpView_Closing);
                CloseView();
            },
        };
        var page = Open(() => data, _ => Events.Dispatch(EventType.LevelUpView_Opening), angler);
        Navigation.Follow(nameof(LevelUpViewController), page);
        await page.HasClosed();
    }

    // ---- the gear box

    /// <summary>Several levels at once bring one box with all that was in theirs.</summary>
    async Task OpenGearBox(NewLevel level)
    {
        if (level.Rewards.GetGearboxIdsFromRewards() is not [var box, ..] || !level.GearboxRewards.HasAnyReward()) return;
        Tell(level, box);
        await boxes.OpenView(box, level.GearboxRewards, level.KnownItems);
    }

    void Tell(NewLevel level, string box)
    {
        if (level.IsBoxTold) return;
        level.IsBoxTold = true;
        unseen.Value = new() { PlayerId = progression.PlayerData.Id, Levels = Unseen };
        string category = contents.LoadContent(box).Name;
        Events.Dispatch(EventType.OnLootBoxReceived, box, KestroAnalytics.ItemSource.LevelUp, $"{level.Level}", "Instant", category);
        Events.Dispatch(EventType.OnLootBoxOpen, new LootBoxOpenEventData(box, level.GearboxRewards) { BoxType = "Instant", BoxCategory = category });
    }
}

/// <summary>What new levels have brought to a player who hasn't seen it yet, the lowest first.</summary>
public sealed class UnseenLevels
{
    public long PlayerId;
    public List<NewLevel> Levels = [];
}

public sealed class NewLevel
{
    public int Level;
    public RewardDto Rewards = new();
    /// <summary>What was in the gear boxes among them.</summary>
    public RewardDto GearboxRewards = new();
    /// <summary>Everyone has heard of that gear box: once, also if the power goes while it is shown.</summary>
    public bool IsBoxTold;
    /// <summary>The ids of what the player owned before.</summary>
    public HashSet<string> KnownItems = [];
}
