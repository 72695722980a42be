using System.Text.Json;
using Kestro.Core;

namespace Kestro.Backend.Protocol;

/// <summary>A request that gives or costs something.</summary>
public sealed class Receipt
{
    public long PlayerId;
    public string RequestId = "";
    public string Service = "";
    public string Route = "";
    public string Body = "";

    /// <summary>What it gives, if its answer doesn't say.</summary>
    public RewardDto? Gift;
}

/// <summary>
/// The receipts of all that was claimed or paid for and hasn't come to its end: without an answer yet, or the player hasn't seen what he was given. They lie on
/// the device. Who asks for the same again, because no answer came, makes the same request: it is paid and given once.
/// </summary>
public sealed class Receipts
{
    /// <summary>Gear boxes are seen one by one, each on its own.</summary>
    public const string BoxRoute = "OpenStoreGearBox_V2";

    /// <summary>What a lesson's task pays has a form of its own.</summary>
    const string TaskRoute = "CompleteTutorialQuest";

    /// <summary>Routes whose gifts the player is shown.</summary>
    static readonly HashSet<string> Gifts =
    [
        "CollectDailyLoginRewards", "CollectLastWeekDailyLoginRewards", "CollectBattlePassReward", "CollectAllBattlePassReward", "CollectBattlePassPreviousSeasonRewards",
        "UpdateMessagesState", "ClaimMilestoneReward", "Purchase", BoxRoute, TaskRoute,
    ];

    /// <summary>Others that give or cost something each time. Whatever can be repeated without harm needs no receipt.</summary>
    static readonly HashSet<string> Deals =
    [
        "ClaimQuestRewardNew", "ClaimQuestsLastUnclaimedRewardNew", "RefreshQuestDataForTypeV2", "BuyBattlePassPremium", "BuyBattlePassElite", "PurchaseCurrency",
        "AddPlayerCurrencies", "BuyCustomSet", "MergeItems", "DoTryAgainV2", "StartGearboxTimer",
    ];

    readonly IBackendHost host;
    readonly List<Receipt> kept;
    /// <summary>Somebody waits for their answers, or shows what they have given.</summary>
    readonly HashSet<Receipt> inHand = [];

    public Receipts(IBackendHost host)
    {
        this.host = host;
        try
        {
            kept = host.Receipts == "" ? [] : [.. WireJson.Read<List<Receipt?>>(host.Receipts).OfType<Receipt>()];
        }
        catch (JsonException failure)
        {
            host.LogError("The receipts can't be read. What was given last may not be shown", failure);
            kept = [];
        }
    }

    /// <summary>Null if the route needs none.</summary>
    /// <param name="isOld">the same request was made before, and had no answer</param>
    internal Receipt? Begin(long playerId, string service, string route, string body, RewardDto? gift, out bool isOld)
    {
        isOld = false;
        if (!Gifts.Contains(route) && !Deals.Contains(route)) return null;
        var receipt = LeftBehind(playerId).Find(left => (left.Service, left.Route, left.Body) == (service, route, body));
        isOld = receipt != null;
        if (receipt == null)
        {
            kept.Add(receipt = new() { PlayerId = playerId, RequestId = RequestSender.NewRequestId(), Service = service, Route = route, Body = body, Gift = gift });
            Save();
        }
        inHand.Add(receipt);
        return receipt;
    }

    /// <summary>What gives nothing to look at is done with its answer. A backend that is busy says nothing about an earlier attempt.</summary>
    /// <returns>whether it was refused for good</returns>
    internal bool Answer(Receipt receipt, string answer)
    {
        var status = StatusOf(answer);
        if (status.CanSucceedLater()) Leave(receipt);
        else if (GiftOf(receipt, answer) == null) Forget(receipt);
        return status != ResponseStatusType.Success && !status.CanSucceedLater();
    }

    /// <summary>Of an answer in an envelope; any other is a success.</summary>
    internal static ResponseStatusType StatusOf(string answer) =>
        answer.StartsWith('{') && WireJson.Read<Refusal>(answer).StatusCode is var status and not 0 ? status : ResponseStatusType.Success;

    /// <summary>Nobody waits for an answer any more.</summary>
    internal void Leave(Receipt receipt) => inHand.Remove(receipt);

    public void Forget(Receipt receipt)
    {
        inHand.Remove(receipt);
        if (kept.Remove(receipt)) Save();
    }

    /// <summary>The player has seen what he was given.</summary>
    /// <param name="gearBoxId">what was in this box; without it, all that doesn't come in one</param>
    public void ForgetSeen(string? gearBoxId = null)
    {
        foreach (var receipt in inHand.Where(receipt => gearBoxId == null ? receipt.Route != BoxRoute : receipt.Route == BoxRoute && receipt.Body.Contains(gearBoxId)).ToList())
            Forget(receipt);
    }

    /// <summary>Those that nobody takes care of: the power went out, or the player has given up.</summary>
    public List<Receipt> LeftBehind(long playerId) => kept.FindAll(receipt => receipt.PlayerId == playerId && !inHand.Contains(receipt));

    /// <summary>What an answer hands over; null if that is nothing, or a refusal.</summary>
    public static RewardDto? GiftOf(Receipt receipt, string answer)
    {
        if (!Gifts.Contains(receipt.Route)) return null;
        var found = answer.StartsWith('{') ? Find(JsonSerializer.Deserialize<JsonElement>(answer)) : null;
        var gift = receipt.Gift ?? (receipt.Route == TaskRoute ? found?.Deserialize<FtueRewardDto>(WireJson.Options)?.ToReward() : found?.Deserialize<RewardDto>(WireJson.Options));
        return gift?.HasAnyReward() == true ? gift : null;

        static JsonElement? Find(JsonElement part)
        {
            foreach (string name in new[] { "Result", "Reward", "Rewards", "RewardDto" })
                if (part.ValueKind == JsonValueKind.Object && part.TryGetProperty(name, out var inner)) return name == "Result" ? Find(inner) : Find(inner) ?? inner;
            return null;
        }
    }

    void Save() => host.Receipts = kept.Count == 0 ? "" : WireJson.Write(kept);
}
