using Kestro.Core;

namespace Kestro.Runtime.Quests;

public delegate void QuestLineChangeStateHandler(IQuestLine line, QuestLineState state);

/// <summary>A chapter of a story: lists of quests.</summary>
public interface IQuestLine
{
    event QuestLineChangeStateHandler? OnChangeState;

    QuestLineState CurrentState { get; set; }
    IReadOnlyList<IQuestList> Lists { get; }

    Task ClaimReward();

    /// <summary>Restores a state, and tells nobody.</summary>
    void ForceSetState(QuestLineState state);

    /// <summary>Starts the first list; a line that was restored as ongoing goes on with all that were.</summary>
    void StartQuestLine();

    /// <summary>The quests that run count no more.</summary>
    void RemoveAllListener();
}

/// <summary>Begins with the first of its lists, and is completed when all of them are done.</summary>
public sealed class QuestLine : IQuestLine
{
    readonly IReadOnlyList<IQuestReward> rewards;
    QuestLineState state;

    public QuestLine(IReadOnlyList<IQuestList> lists, IReadOnlyList<IQuestReward> rewards)
    {
        (Lists, this.rewards) = (lists, rewards);
        foreach (var list in lists) list.OnChangeState += HandleListChangeState;
    }

    public event QuestLineChangeStateHandler? OnChangeState;

    public IReadOnlyList<IQuestList> Lists { get; }

    public QuestLineState CurrentState
    {
        get => state;
        set
        {
            bool isNews = state != value;
            state = value;
            Util.DebugLog($"QuestLine -=-=>{value}");
            if (isNews) OnChangeState?.Invoke(this, value);
        }
    }

    public void ForceSetState(QuestLineState state) => this.state = state;

    void HandleListChangeState(IQuestList list, QuestListState listState)
    {
        if (listState == QuestListState.Ongoing && CurrentState == QuestLineState.Unavailable) CurrentState = QuestLineState.Ongoing;
        if (listState == QuestListState.Done && CurrentState == QuestLineState.Ongoing && Lists.All(list => list.CurrentState == QuestListState.Done))
            CurrentState = QuestLineState.Completed;
    }

    public void StartQuestLine()
    {
        if (CurrentState == QuestLineState.Unavailable) Lists.FirstOrDefault()?.StartQuestList();
        else if (CurrentState == QuestLineState.Ongoing)
            foreach (var list in Lists.Where(list => list.CurrentState == QuestListState.Ongoing).ToList()) list.StartQuestList();
    }

    /// <summary>The last reward's answer counts. A refused claim can be tried again.</summary>
    public async Task ClaimReward()
    {
        if (CurrentState != QuestLineState.Completed) return;
        bool granted = false;
        foreach (var reward in rewards) granted = await reward.Claim();
        if (granted) CurrentState = QuestLineState.Done;
    }

    public void RemoveAllListener()
    {
        foreach (var list in Lists)
            if (list.CurrentState == QuestListState.Ongoing) list.RemoveAllListener();
    }
}
