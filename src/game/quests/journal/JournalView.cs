using Kestro.Runtime.Home;
using Kestro.Ui;

namespace Kestro.Runtime.Quests;

public enum JournalViewType { Quest, ZKCollection }

public sealed record JournalViewData(JournalViewType CurrentTab)
{
    /// <summary>What is new on the pages.</summary>
    public int QuestCount { get; init; }
    public int CollectionCount { get; init; }
    public Purse Money { get; init; } = Purse.Empty;
}

/// <summary>The book in which the quests and the fish stand. Its pages are views of their own, which lie over it.</summary>
public sealed class JournalView : HomeScreenView<JournalViewData>
{
    public override bool FillsWindow => true;

    public Action<JournalViewType>? TabButton { get; set; }

    protected override Element Build() => new ScreenFrame("MM_JOURNAL", OnBack, OnHomeButton)
    {
        Content =
        [
            new TabStrip(new($"{JournalViewType.Quest}", "QUEST_TEXT", "flag-checkered-fill"), new($"{JournalViewType.ZKCollection}", "COLLECTION_TEXT", "fish-fill"))
            {
                Id = "tabs", OnSelect = tab => TabButton?.Invoke(Enum.Parse<JournalViewType>(tab)),
            }.Bind(tabs =>
            {
                tabs.Selected = $"{Data.CurrentTab}";
                tabs.SetBadge($"{JournalViewType.Quest}", $"{Data.QuestCount}");
                tabs.SetBadge($"{JournalViewType.ZKCollection}", $"{Data.CollectionCount}");
            }),
        ],
    }.Bind(frame => frame.Money = Data.Money);
}

/// <summary>A page of the journal, in the room that the <see cref="JournalView"/> leaves below its tabs.</summary>
public sealed class JournalPage : SafeArea
{
    public JournalPage(Spread content) => Child = SheetRoom.BelowTabs(content, () => 122);
}

/// <summary>How a page of the journal works, in the place of its list.</summary>
public sealed class JournalInfo : Column
{
    readonly PrimaryButton close;

    /// <summary>It has its own place, and nothing to hide.</summary>
    public bool Stays { set => close.Visible = !value; }

    public JournalInfo(Showcase picture, IReadOnlyList<Element> facts, Action onClose)
    {
        Id = "infoPanel";
        Margin = new(2, 6);
        Padding = 16;
        Gap = Theme.Space.L;
        Skin = Theme.Card;
        picture.Grow = 1;
        Children = [picture, .. facts, new PrimaryButton("UI_GENERIC_OK_TEXT", onClose) { Id = "infoClose" }.Out(out close)];
    }
}
