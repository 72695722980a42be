using System.Text.Json;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Account;

/// <summary>The inbox. Who opens a letter has read it; what is in it comes with a press, once.</summary>
public sealed class InboxViewController(
    HomeScreenServices services, InboxController inbox, StoreRewardViewController rewards, RewardTiles tiles, IProgressionSystem progression,
    IIconMapProxy icons, ImageDownloaderUtility pictures, ZKServerTime time) : HomeScreenController<InboxView, InboxViewData>(services), IBegins
{
    /// <summary>Where a player can come from who wants to see one letter: what a finished event or season has paid.</summary>
    public const string EventEnd = nameof(EventEnd), SeasonEnd = nameof(SeasonEnd);

    const string Pictures = "InboxImages/{0}";

    readonly Func<DateTime> clock = () => time.ServerTimeNow;

    /// <summary>The messages that the player has open, and that he has come for.</summary>
    string open = "", wanted = "";
    /// <summary>Of the open message, as soon as all that it shows is there.</summary>
    InboxLetter? letter;
    bool isLoading, isForced;

    void IBegins.Begin() => inbox.OnChange += ShowList;

    /// <summary>When the player has left.</summary>
    public Action? OnClose { get; private set; }

    public int GetNotificationCount() => inbox.GetNotificationCount();

    /// <param name="fromSection"><see cref="EventEnd"/> or <see cref="SeasonEnd"/> opens the letter of that event or season first</param>
    public void OpenView(Action? onClose = null, string fromSection = "", string fromSectionId = "")
    {
        OnClose = onClose;
        open = "";
        letter = null;
        isForced = fromSection is EventEnd or SeasonEnd;
        wanted = fromSection switch { EventEnd => $"{fromSectionId}_L", SeasonEnd => $"{fromSectionId}_S_L", _ => "" };
        Way.Enter(this);
        Events.Dispatch(EventType.Inbox_Event, "inbox_opened");
    }

    protected override void Prepare(InboxView view)
    {
        (view.OnOpen, view.OnExpire) = (Show, Expire);
        (view.OnClaim, view.OnClaimAll) = (UIManager.Once<string>(Claim), UIManager.Once<string>(_ => ClaimAll()));
        (view.OnLink, view.OnDelete) = (UIManager.Once<string>(Follow), UIManager.Once<string>(Delete));
        view.Run(Load);
    }

    public override void ExitState()
    {
        base.ExitState();
        OnClose?.Invoke();
    }

    // ---- what it shows

    IEnumerable<InboxMessage> Messages => inbox.InboxMessages.Where(message => !inbox.IsOver(message));

    InboxMessage? Find(string id) => Messages.FirstOrDefault(message => message.Id == id);

    /// <summary>What ended twice, because the clock had been ahead, has written twice: then the latest letter is meant.</summary>
    InboxMessage? FindWanted() => wanted == "" ? null : Messages.FirstOrDefault(message => message.Id == wanted || message.Id.StartsWith($"{wanted}_", StringComparison.Ordinal));

    protected override InboxViewData GetData() => new(
        [.. Messages.Select(message => new InboxItem(message.Id, TitleOf(message), message.ExpiryDate)
        {
            Tag = Texts.GetTranslation(message.TagText), TagColor = ColorOf(message.TagBgColor),
            State = Game.Art.Picture(message.IsRead ? "inbox/read" : "inbox/unread"), IsRead = message.IsRead, HasGift = inbox.HasGift(message),
            IsClaimed = message.IsClaimed && inbox.IsRewarded(message), IsOpen = message.Id == open,
        })],
        letter != null && letter.Id == open && Find(open) is { } found ? letter with { IsClaimed = found.IsClaimed } : null)
    {
        IsLoading = isLoading, Clock = clock, Envelope = Game.Art.Picture("inbox/read"), Money = Money,
    };

    async Task Load()
    {
        isLoading = true;
        ShowList();
        await Requests.Ask(() => inbox.GetAllInboxMessage(isForced));
        (isLoading, isForced) = (false, false);
        ShowList();
    }

    /// <summary>The letter that is open stays so. If it has gone, or none is open yet, it is the one that the player has come for, or the latest.</summary>
    void ShowList()
    {
        if (View == null) return;
        if (Find(open) == null && (!isForced || !isLoading) && (FindWanted() ?? Messages.FirstOrDefault()) is { } next) Show(next.Id);
        else Refresh();
    }

    void Show(string id)
    {
        if (Find(id) is not { } message) return;
        open = id;
        Refresh();
        if (letter?.Id != id) View?.Run(() => ShowLetter(message));
        if (!message.IsRead) UIManager.Run(() => Read(id));
    }

    async Task ShowLetter(InboxMessage message)
    {
        var found = await GetLetter(message);
        if (open != message.Id) return; // another one by now
        letter = found;
        Refresh();
    }

    /// <summary>A letter that can't be marked stays new; that is no reason to trouble the reader.</summary>
    async Task Read(string id)
    {
        try
        {
            await inbox.SetInboxMessageAsRead(id);
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            Game.Log.Warn($"The message {id} stays new: {failure.Message}");
        }
    }

    void Expire(string id)
    {
        if (inbox.InboxMessages.Find(message => message.Id == id) is not { IsExpired: false } message) return;
        message.IsExpired = true;
        UIManager.Run(async () =>
        {
            await Wait.Frame(); // the list is being drawn
            ShowList();
        });
    }

    // ---- what the player does

    async Task Claim(string id)
    {
        if (await Requests.Ask(() => inbox.SetInboxMessageAsClaim(id)) is { } answer) Receive(answer, [id]);
    }

    async Task ClaimAll()
    {
        var gifts = inbox.InboxMessages.FindAll(inbox.HasGift).ConvertAll(message => message.Id);
        if (await Requests.Ask(inbox.SetAllInboxMessageAsClaim) is { } answer) Receive(answer, gifts);
    }

    /// <summary>The first press takes what is in the letter, too.</summary>
    async Task Follow(string id)
    {
        if (Find(id) is not { } message) return;
        if (!message.IsClaimed && await Requests.Ask(() => inbox.SetInboxMessageAsClaim(id)) is { } answer) Receive(answer, []);
        if (message.Link is { } link) Game.Platform.OpenAddress(link.AbsoluteUri);
    }

    Task Delete(string id) => Requests.Ask(() => inbox.SetInboxMessageAsDelete(id));

    void Receive(InboxMessagesUpdateResponse answer, List<string> claimed)
    {
        foreach (var message in answer.MessageList.Where(message => message.IsClaimed && claimed.Contains(message.Id)))
            Events.Dispatch(EventType.Inbox_Reward_Claim, message.Id, message.Rewards, message.MessageType);
        if (answer.Progress is { } progress) progression.ApplyAddXp(progress);
        if (answer.Rewards.HasAnyReward()) rewards.OpenView(answer.Rewards);
    }

    // ---- letters

    static bool IsSeason(InboxMessage message) => message.MessageType == InboxMessageType.Seasonal_LB;

    /// <summary>What fills the gaps of a letter. A season's carries its ranks there, before its name.</summary>
    static object[] GapsOf(InboxMessage message) => [.. IsSeason(message) ? message.MessageParams.Skip(1).Take(1) : message.MessageParams];

    string TitleOf(InboxMessage message) => IsSeason(message) ? new Term(message.Title, GapsOf(message)).In(Texts.GetTranslation) : Texts.GetTranslation(message.Title);

    static SKColor ColorOf(ColorDto color) => new(Part(color.r), Part(color.g), Part(color.b), Part(color.a));

    static byte Part(float part) => (byte)(255 * Math.Clamp(part, 0, 1));

    async Task<InboxLetter> GetLetter(InboxMessage message)
    {
        var ranks = IsSeason(message) ? await GetRanks(message) : [];
        return new(message.Id, TitleOf(message), new Term(message.Message, GapsOf(message)).In(Texts.GetTranslation))
        {
            Picture = message.ImageName == "" ? null : await GetInboxImage(message.ImageName), Ranks = ranks, IsRewarded = inbox.IsRewarded(message),
            Rewards = await tiles.GetReceived(message.Rewards),
            LinkText = message.Link == null ? "" : message.UrlText == "" ? "INB_LINK" : message.UrlText,
        };
    }

    /// <summary>Shipped with the game, kept from another day, or from the content server.</summary>
    async Task<SKImage?> GetInboxImage(string name) => await icons.GetInboxMessageImage(name) ?? await pictures.GetDownloadedImage(name, Pictures, "", "");

    async Task<List<InboxRank>> GetRanks(InboxMessage message)
    {
        var rows = new List<InboxRank>();
        if (message.MessageParams is not [var ranks, ..]) return rows;
        try
        {
            message.LeaderboardRewards = WireJson.Read<LESeasonRankRewardResponse>(ranks);
        }
        catch (JsonException failure)
        {
            Game.Log.Warn($"The ranks of message {message.Id} can't be read, and aren't shown: {failure.Message}");
        }
        foreach (var rank in message.LeaderboardRewards.ItemList)
        {
            string place = Texts.GetTranslation(LocalizationTexts.GetDestinationName(rank.DestId)),
                spot = Texts.GetTranslation(LocalizationTexts.GetSpotName(rank.DestId, $"{rank.SpotId}"));
            var won = await tiles.GetRewards(rank.Rewards);
            rows.Add(new($"{place} - {spot}", rank.Rank, string.Join(", ", won.Select(reward => $"x{reward.Amount} {reward.Name}")), Game.Art.Spot(rank.DestId, rank.SpotId)));
        }
        return rows;
    }
}

/// <summary>From the main menu to the inbox.</summary>
sealed class InboxDoor(InboxViewController inbox, InboxController messages, Lazy<MainMenuViewController> menu) : IMainMenuDoor, IBegins
{
    void IBegins.Begin() => messages.OnChange += () => menu.Value.Refresh();

    public MainMenuButton Button => MainMenuButton.Inbox;
    public string Badge => inbox.GetNotificationCount() is > 0 and var count ? $"{count}" : "";

    public void Open(MainMenuViewController menu) => inbox.OpenView();
}
