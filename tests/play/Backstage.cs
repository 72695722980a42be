using System.Globalization;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server;
using Kestro.Server.Player;
using Kestro.Server.Competitions;
using Kestro.Server.Requests;

namespace Kestro.Play;

/// <summary>What a script does behind the player's back: looks at what the server has stored, moves its clock, disturbs its answers.</summary>
sealed class Backstage(Func<EmbeddedServer?> server, Func<long> player)
{
    readonly Dictionary<string, long> kept = [];

    /// <summary>What can be asked for; each is read as the server stores it.</summary>
    static readonly Dictionary<string, Func<Call, object>> Facts = new()
    {
        ["player"] = call => call.Player.Id,
        ["soft"] = call => call.Player.Inventory.Balance(KestroCurrency.Soft),
        ["hard"] = call => call.Player.Inventory.Balance(KestroCurrency.Hard),
        ["tickets"] = call => call.Player.Inventory.Balance(KestroCurrency.BookingTickets),
        ["items"] = call => (long)call.Player.Inventory.Items().Count,
        ["boxes"] = call => (long)call.Player.Get<PlayerDataDto>().GearBoxSlots!.Slots.Count(slot => slot.GearBoxId != ""),
        ["level"] = call => (long)call.Player.Get<PlayerDataDto>().Level,
        ["xp"] = call => (long)call.Player.Get<PlayerDataDto>().Xp,
        ["destination"] = call => Trip(call).CurrentDestinationId is { Length: > 0 } place ? place : "none",
        ["casts"] = call => (long)(Trip(call).DestinationStatusList.Find(place => place.DestinationId == Trip(call).CurrentDestinationId)?.PlayerCasts ?? 0),
        ["slots"] = call => (long)Trip(call).FishingSlotList.Count,
        ["reward"] = call => Reward(call),
        ["lure"] = call => call.Player.Get<PlayerDataDto>().CustomSetSlots!.CurrentSet.CustomSet[GearType.Lure].Id,
        ["name"] = call => call.Player.Get<PlayerDataDto>().Name,
        ["outfit"] = call => call.Player.Get<PlayerDataDto>().AvatarCustomization[CosmeticType.OutfitSkin],
        ["kit"] = call => KitOf(new PlayerData(call.Player.Get<PlayerDataDto>())),
        ["expert"] = call => call.Player.PublicStatistics[StatsKeys.ExpertModeActive] ?? "false",
        ["lessons"] = call => (long)call.Player.Get<TutorialProgress>().Sections.Count,
        ["score"] = call => (long)Trip(call).CalculateTotalScore(),
        ["passLevel"] = call => (long)new SeasonPass(call).Mine.GetLevel(new SeasonPass(call).Season),
        ["points"] = call => new LiveEvents(call).Mine()?.CurrentScore ?? 0,
        ["prizes"] = call => (long)call.Player.Get<InboxPersonalMessageDto>().MessageList.Count(letter => letter.MessageType >= InboxMessageType.FF_LB),
    };

    /// <summary>What the player wears, fishes with and has packed.</summary>
    public static string KitOf(PlayerData player) => WireJson.Write(new object?[] { player.CustomSetSlots, player.ConsumableSlots, player.AvatarCustomization });

    public static string Names => string.Join(", ", Facts.Keys);

    /// <summary>The coins that the trip would pay now.</summary>
    static long Reward(Call call)
    {
        var trip = Trip(call);
        if (string.IsNullOrEmpty(trip.CurrentDestinationId)) return 0;
        var tiers = call.Catalogue.Get<FishingDestinationContent>(ContentIdFinder.FishingDestination(trip.CurrentDestinationId)).ScoreRewardList;
        bool hasRoom = new PlayerData(call.Player.Get<PlayerDataDto>()).GearBoxSlots.GetFreeSlot() >= 0;
        return tiers.LastOrDefault(tier => tier.NeededScore <= trip.CalculateTotalScore()) is { } reached ? FishingTripUtility.SoftCurrencyOfTier(reached, hasRoom) : 0;
    }

    static PlayerFishingTripDto Trip(Call call) => call.Player.Get<PlayerFishingTripDto>();

    /// <summary>By how much the clock was moved on; it stays so at the next start.</summary>
    public TimeSpan Passed { get; set; }

    public EmbeddedServer Server => server() ?? throw new ScriptException("the game has no server of its own yet");

    public void Keep(string name) => kept[name] = Number(name);

    /// <summary>"soft = 500", "soft > 100", "soft rose 40", "soft fell 40".</summary>
    public void Expect(string[] words)
    {
        if (words is not [var name, var relation, var wanted]) throw new ScriptException("it goes like this: expect soft > 100");
        object found = Fact(name);
        string text = Convert.ToString(found, CultureInfo.InvariantCulture)!;
        bool isSo = relation switch
        {
            "=" => text == wanted,
            ">" => Number(name) > long.Parse(wanted, CultureInfo.InvariantCulture),
            "<" => Number(name) < long.Parse(wanted, CultureInfo.InvariantCulture),
            "rose" => Number(name) - Kept(name) == long.Parse(wanted, CultureInfo.InvariantCulture),
            "fell" => Kept(name) - Number(name) == long.Parse(wanted, CultureInfo.InvariantCulture),
            _ => throw new ScriptException($"'{relation}' is none of =, >, <, rose, fell"),
        };
        if (!isSo) throw new ScriptException(relation is "rose" or "fell" ? $"{name} was {Kept(name)} and is {text}" : $"{name} is {text}");
    }

    /// <summary>The player has reached a level, with all that it and those before it open. The game hears of it at its next start.</summary>
    public void Rise(string level) => Server.Perform(player(), call =>
    {
        Veteran.Rise(call, int.Parse(level, CultureInfo.InvariantCulture));
        return true;
    }).GetAwaiter().GetResult();

    /// <summary>So much experience towards the next level. The game hears of it at its next start.</summary>
    public void Learn(int xp) => Server.Perform(player(), call => call.Player.Get<PlayerDataDto>().Xp = xp).GetAwaiter().GetResult();

    /// <summary>The player's points in the running event. The game hears of them with the next fish, or at its next start.</summary>
    public void SetPoints(string points) => Server.Perform(player(), call => new LiveEvents(call).SetScore(long.Parse(points, CultureInfo.InvariantCulture))).GetAwaiter()
        .GetResult();

    /// <summary>The player stands at the beginning of a level of the season pass, from the next start on.</summary>
    public void SetPassLevel(int level) => Server.Perform(player(), call =>
    {
        var pass = new SeasonPass(call);
        return pass.Mine.Xp = pass.Season.GetRequiredXp(level);
    }).GetAwaiter().GetResult();

    /// <summary>"+2h", "+30m", "+3d", "+10s". Time passes for the game and for its server.</summary>
    public void MoveClock(string by)
    {
        var unit = by[^1] switch
        {
            's' => TimeSpan.FromSeconds(1), 'm' => TimeSpan.FromMinutes(1), 'h' => TimeSpan.FromHours(1), 'd' => TimeSpan.FromDays(1),
            _ => throw new ScriptException("it goes like this: clock +2h"),
        };
        if (!double.TryParse(by[..^1], NumberStyles.Float, CultureInfo.InvariantCulture, out double amount)) throw new ScriptException($"'{by}' isn't a time");
        Passed += unit * amount;
        Engine.GameLoop.Current.Clock.Now += unit * amount;
    }

    /// <summary>As a trip would pay it. The game hears of it at its next start.</summary>
    public void GiveBox(string id) => Server.Perform(player(), call =>
    {
        var slots = new PlayerData(call.Player.Get<PlayerDataDto>()).GearBoxSlots;
        var box = call.Catalogue.Get<GearBoxContent>(ContentIdFinder.GearBox(id));
        slots.UpdateSlot(new() { GearBoxId = id, Rarity = box.Rarity, Duration = 4 * 3600 }, slots.GetFreeSlot());
        return true;
    }).GetAwaiter().GetResult();

    /// <summary>The player has taken all gifts of this week, so that none is left for the next one.</summary>
    public void TakeGifts() => Server.Perform(player(), call => call.Player.Get<PlayerDataDto>().DailyLogin!.RewardsCollected = [1, 2, 3, 4, 5, 6, 7]).GetAwaiter().GetResult();

    /// <summary>The player has what the last season of the pass has left.</summary>
    public void TakePass() => Server.Perform(player(), call => new SeasonPass(call).CollectPrevious()).GetAwaiter().GetResult();

    /// <summary>More things of a kind in the tackle box. The game hears of them at its next start.</summary>
    public void GiveItem(string contentId, int count) => Server.Perform(player(), call =>
    {
        for (int i = 0; i < count; i++) call.Player.Inventory.Give(contentId);
        return true;
    }).GetAwaiter().GetResult();

    /// <summary>The player's first, second ... set has nothing of that type, as sets of old accounts may. The game hears of it at its next start.</summary>
    public void MakeGap(int set, string type) =>
        Server.Perform(player(), call => call.Player.Get<PlayerDataDto>().CustomSetSlots!.CustomSets[set - 1].CustomSet.Remove(Enum.Parse<GearType>(type)))
        .GetAwaiter().GetResult();

    /// <summary>So much of a currency is in the player's purse. The game hears of it at its next start.</summary>
    public void FillPurse(string currency, int amount) => Server.Perform(player(), call =>
    {
        var kind = Enum.Parse<KestroCurrency>(currency);
        call.Player.Inventory.Pay(kind, call.Player.Inventory.Balance(kind));
        call.Player.Inventory.Earn(kind, amount);
        return true;
    }).GetAwaiter().GetResult();

    /// <summary>The game hears of it when it asks for the messages.</summary>
    public void Send(string id, string letter) => Server.Perform(player(), call =>
    {
        var message = WireJson.Read<InboxMessageInfoDto>(letter);
        message.Id = id;
        return new Letters(call).Send(message);
    }).GetAwaiter().GetResult();

    /// <summary>All fish of a shoal at the trip's spot become of one family. The game hears of it at its next start.</summary>
    public void Stock(int shoal, string family) => Server.Perform(player(), call =>
    {
        var trip = Trip(call);
        var place = trip.DestinationStatusList.Find(place => place.DestinationId == trip.CurrentDestinationId) ?? throw new ScriptException("there is no trip");
        foreach (var fish in place.FindSpot(place.CurrentSpotIndex)!.SpawnedFishes)
            if (fish.ShoalIndex == shoal) fish.FishFamily = Enum.Parse<FishFamilyType>(family);
        return true;
    }).GetAwaiter().GetResult();

    /// <summary>A daily quest of which so much is done already. The game hears of it at its next start.</summary>
    public void GiveQuest(int place, string id, int done) => Server.Perform(player(), call =>
    {
        var journal = call.Player.Get<QuestJournals>().Daily;
        var old = journal.Progress.QuestQPList[place];
        string objective = call.Catalogue.Get<QuestContent>(ContentIdFinder.Quests(id)).Objectives[0], progress = done == 0 ? "" : $$"""{"ProgressionCatchamount":{{done}}}""";
        journal.Before[id] = new() { Fishes = call.Player.Get<Deeds>().Fishes - done };
        journal.Progress.QuestQPList[place] = new() { Id = id, StartDateTicks = old.StartDateTicks, ObjProgress = [new() { Id = objective, ProgressData = progress }] };
        return true;
    }).GetAwaiter().GetResult();

    public void Disturb(string[] words)
    {
        string? route = words.ElementAtOrDefault(2);
        switch (words)
        {
            case ["fail", var count, ..] when int.TryParse(count, out int requests): Server.Faults.Fail(requests, route); break;
            case ["lose", var count, ..] when int.TryParse(count, out int requests): Server.Faults.LoseAnswer(requests, route); break;
            case ["refuse", var code, ..] when int.TryParse(code, out int status): Server.Faults.Refuse((ResponseStatusType)status, 1, route); break;
            case ["delay", var time, ..] when double.TryParse(time, CultureInfo.InvariantCulture, out double seconds):
                Server.Faults.Delay(TimeSpan.FromSeconds(seconds), 1, route);
                break;
            case ["heal", ..]: Server.Faults.Clear(); break;
            default: throw new ScriptException("it goes like this: server fail 2 DoPlayerCast");
        }
    }

    object Fact(string name) => Facts.TryGetValue(name, out var read)
        ? Server.Perform(player(), read).GetAwaiter().GetResult()
        : throw new ScriptException($"there is no '{name}', only {Names}");

    public string Text(string name) => Convert.ToString(Fact(name), CultureInfo.InvariantCulture)!;

    /// <summary>Coins, platinum and tickets.</summary>
    public long[] Balances() => Server.Perform(player(), call => new[] { KestroCurrency.Soft, KestroCurrency.Hard, KestroCurrency.BookingTickets }
        .Select(currency => (long)call.Player.Inventory.Balance(currency)).ToArray()).GetAwaiter().GetResult();

    /// <summary>The same of what the levels after one have given, up to another.</summary>
    public long[] GiftsOfLevels(long after, long reached) => Server.Perform(player(), call =>
    {
        var levels = call.Catalogue.Get<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression()).Progression;
        var gifts = levels[(int)after..(int)reached].Select(level => level.Rewards).ToList();
        return new long[] { gifts.Sum(gift => gift.SC), gifts.Sum(gift => gift.HC), gifts.Sum(gift => gift.Tickets) };
    }).GetAwaiter().GetResult();

    public long Number(string name) => Fact(name) as long? ?? throw new ScriptException($"{name} isn't a number");

    long Kept(string name) => kept.TryGetValue(name, out long value) ? value : throw new ScriptException($"keep {name} first");
}
