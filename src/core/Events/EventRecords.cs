using System.Numerics;

namespace Kestro.Core;

// The payloads that travel as records. Each lists its values in the order of the event's entries, once for each way.

/// <summary>The player as it is now, after a change (<see cref="EventType.Player_UpdateData"/>).</summary>
public sealed class PlayerUpdateDataEventData(PlayerData playerData) : IEventDataType
{
    public PlayerData PlayerData = playerData;

    public void ParseEventData(EventData data) => PlayerData = data.GetParam(0, PlayerData);

    public object?[] ToObjectArray() => [PlayerData];
}

public sealed class ConversationEventData(string conversationId, bool hasFinishedCorrectly, bool blockFinalClick) : IEventDataType
{
    public bool HasFinishedCorrectly = hasFinishedCorrectly;
    public bool BlockFinalClick = blockFinalClick;
    public string ConversationId = conversationId;

    public void ParseEventData(EventData data) =>
        (ConversationId, HasFinishedCorrectly, BlockFinalClick) = (data.GetParam(0, ""), data.GetParam<bool>(1), data.GetParam<bool>(2));

    public object?[] ToObjectArray() => [ConversationId, HasFinishedCorrectly, BlockFinalClick];
}

/// <summary>A step of starting up that is done, and the seconds it took.</summary>
public sealed class GameLoadData : IEventDataType
{
    public string StepName = "";
    public float StepTime;

    public void ParseEventData(EventData data) => (StepName, StepTime) = (data.GetParam(0, ""), data.GetParam<float>(1));

    public object?[] ToObjectArray() => [StepName, StepTime];
}

/// <summary>A step of starting up that begins.</summary>
public sealed class LoadingStepData : IEventDataType
{
    public int Index;
    public int TotalSteps;
    public string DescriptionKey = "";

    public void ParseEventData(EventData data) => (Index, TotalSteps, DescriptionKey) = (data.GetParam<int>(0), data.GetParam<int>(1), data.GetParam(2, ""));

    public object?[] ToObjectArray() => [Index, TotalSteps, DescriptionKey];
}

/// <summary>Where the tutorial is.</summary>
public sealed class TutorialEventData : IEventDataType
{
    public string SectionName = "";
    public int SectionIndex;
    public string StepName = "";
    public int StepIndex;
    public bool IsBack;

    public void ParseEventData(EventData data) => (SectionName, SectionIndex, StepName, StepIndex, IsBack) =
        (data.GetParam(0, ""), data.GetParam<int>(1), data.GetParam(2, ""), data.GetParam<int>(3), data.GetParam<bool>(4));

    public object?[] ToObjectArray() => [SectionName, SectionIndex, StepName, StepIndex, IsBack];
}

public sealed class Vector2EventData : IEventDataType
{
    public Vector2 Vector2Data;

    public void ParseEventData(EventData data) => Vector2Data = data.GetParam<Vector2>(0);

    public object?[] ToObjectArray() => [Vector2Data];
}

/// <summary>A step of the player's way through the game, for analytics.</summary>
public sealed class RecordPlayerStepData : IEventDataType
{
    public string StepName = "";
    public string StepId = "";
    public string StepValue = "";
    public int TimeInSeconds;

    public void ParseEventData(EventData data)
    {
        StepName = data.GetParam(0, "");
        StepId = data.GetParam(1, "");
        StepValue = data.GetParam(2, "");
        TimeInSeconds = data.GetParam<int>(3);
    }

    public object?[] ToObjectArray() => [StepName, StepId, StepValue, TimeInSeconds];
}

/// <summary>A step of the tutorial, for analytics.</summary>
public sealed class FtuePlayerStepData : IEventDataType
{
    public string SectionName = "";
    public string SectionId = "";
    public string StepName = "";
    public string StepId = "";
    public int TimeInSeconds;
    public bool IsStartEvent;

    public void ParseEventData(EventData data) => (SectionName, SectionId, StepName, StepId, TimeInSeconds, IsStartEvent) =
        (data.GetParam(0, ""), data.GetParam(1, ""), data.GetParam(2, ""), data.GetParam(3, ""), data.GetParam<int>(4), data.GetParam<bool>(5));

    public object?[] ToObjectArray() => [SectionName, SectionId, StepName, StepId, TimeInSeconds, IsStartEvent];
}

/// <summary>A way from one screen to another, and how smoothly the first one ran.</summary>
public sealed class RecordNavigationData : IEventDataType
{
    public string CameFrom = "";
    public string WentTo = "";
    public string NavigationType = "";
    public float TimeInSeconds;
    public float AverageFPS;
    public int MedianFPS;
    public int ItemTimesClicked;

    public void ParseEventData(EventData data)
    {
        (CameFrom, WentTo, NavigationType) = (data.GetParam(0, ""), data.GetParam(1, ""), data.GetParam(2, ""));
        (TimeInSeconds, AverageFPS) = (data.GetParam<float>(3), data.GetParam<float>(4));
        (MedianFPS, ItemTimesClicked) = (data.GetParam<int>(5), data.GetParam<int>(6));
    }

    public object?[] ToObjectArray() => [CameFrom, WentTo, NavigationType, TimeInSeconds, AverageFPS, MedianFPS, ItemTimesClicked];
}

/// <summary>An error that the player has met, for analytics.</summary>
public sealed class RecordError : IEventDataType
{
    public string ErrorName = "";
    public string ErrorStackTrace = "";

    public void ParseEventData(EventData data) => (ErrorName, ErrorStackTrace) = (data.GetParam(0, ""), data.GetParam(1, ""));

    public object?[] ToObjectArray() => [ErrorName, ErrorStackTrace];
}

/// <summary>An exchange of currencies that has taken place (<see cref="EventType.OnFinishTransaction"/>): a purchase, a price paid, a reward taken.</summary>
public sealed class TransactionEventData : IEventDataType
{
    /// <summary>What was bought or claimed: a product, "TryAgain", "LootBoxSpeedUp" ...</summary>
    public string Name = "";
    public int SoftSpent, SoftEarned;
    public int HardSpent, HardEarned;
    public int TicketsSpent, TicketsEarned;
    public bool WithRewardedAd;
    /// <summary>Where it took place: for the store "StoreScreen_Rod".</summary>
    public string PurchaseType = "";
    public bool IsBought;
    public string ItemSource = "";
    public string ItemSourceDetails = "";

    public TransactionEventData() { }

    /// <summary>One that bears the same name everywhere.</summary>
    public TransactionEventData(string name, string details = "")
    {
        Name = name;
        PurchaseType = name;
        ItemSource = name;
        ItemSourceDetails = details;
    }

    public void ParseEventData(EventData data)
    {
        Name = data.GetParam(0, "");
        (SoftSpent, SoftEarned) = (data.GetParam<int>(1), data.GetParam<int>(2));
        (HardSpent, HardEarned) = (data.GetParam<int>(3), data.GetParam<int>(4));
        (TicketsSpent, TicketsEarned) = (data.GetParam<int>(5), data.GetParam<int>(6));
        (WithRewardedAd, PurchaseType, IsBought) = (data.GetParam<bool>(7), data.GetParam(8, ""), data.GetParam<bool>(9));
        (ItemSource, ItemSourceDetails) = (data.GetParam(10, ""), data.GetParam(11, ""));
    }

    public object?[] ToObjectArray() =>
        [Name, SoftSpent, SoftEarned, HardSpent, HardEarned, TicketsSpent, TicketsEarned, WithRewardedAd, PurchaseType, IsBought, ItemSource, ItemSourceDetails];
}

/// <summary>A gear box that was opened, and what was in it (<see cref="EventType.OnLootBoxOpen"/>).</summary>
public sealed class LootBoxOpenEventData : IEventDataType
{
    public string BoxId = "";
    public int SecondsWaited;
    public int SoftEarned;
    public List<string> ItemsEarned = [];
    public int TicketsEarned;
    /// <summary>"Timed" or "Instant".</summary>
    public string BoxType = "";
    public string BoxCategory = "";

    public LootBoxOpenEventData() { }

    /// <param name="reward">what was in it</param>
    public LootBoxOpenEventData(string boxId, RewardDto reward)
    {
        BoxId = boxId;
        SoftEarned = reward.SC;
        ItemsEarned = [.. reward.RewardList ?? []];
        TicketsEarned = reward.Tickets;
    }

    public void ParseEventData(EventData data)
    {
        (BoxId, SecondsWaited, SoftEarned) = (data.GetParam(0, ""), data.GetParam<int>(1), data.GetParam<int>(2));
        (ItemsEarned, TicketsEarned) = (data.GetParam<List<string>>(3, []), data.GetParam<int>(4));
        (BoxType, BoxCategory) = (data.GetParam(5, ""), data.GetParam(6, ""));
    }

    public object?[] ToObjectArray() => [BoxId, SecondsWaited, SoftEarned, ItemsEarned, TicketsEarned, BoxType, BoxCategory];
}

/// <summary>Something has entered or left the player's tackle box, or has changed in it (<see cref="EventType.OnInventoryUpdate"/>).</summary>
public sealed record InventoryUpdateEventData : IEventDataType
{
    /// <summary>The last part of its content id.</summary>
    public string ItemId = "";
    public int Level = 1;
    /// <summary>"Rod", "Consumable", "OutfitSkin" ...</summary>
    public string ItemType = "";
    public string Rarity = nameof(Core.Rarity.Common);
    /// <summary>One of those that <see cref="AnalyticsIdFinder"/> names, such as "Earned".</summary>
    public string Action = "";
    /// <summary>Below 0 for what has gone.</summary>
    public int Quantity;
    public string Tag = AnalyticsIdFinder.NonTagged;
    /// <summary>What the player owns of it.</summary>
    public int Amount;
    public bool IsFavorite;
    public string ItemSource = "", ItemSourceDetails = "";

    public InventoryUpdateEventData() { }

    public InventoryUpdateEventData(string itemId, string itemType, Rarity rarity) => (ItemId, ItemType, Rarity) = (itemId, itemType, $"{rarity}");

    public void ParseEventData(EventData data)
    {
        ItemId = data.GetParam(0, "");
        Level = data.GetParam<int>(1);
        ItemType = data.GetParam(2, "");
        Rarity = data.GetParam(3, "");
        Action = data.GetParam(4, "");
        Quantity = data.GetParam<int>(5);
        Tag = data.GetParam(6, "");
        Amount = data.GetParam<int>(7);
        (IsFavorite, ItemSource, ItemSourceDetails) = (data.GetParam<bool>(8), data.GetParam(9, ""), data.GetParam(10, ""));
    }

    public object?[] ToObjectArray() => [ItemId, Level, ItemType, Rarity, Action, Quantity, Tag, Amount, IsFavorite, ItemSource, ItemSourceDetails];
}
