using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>The parts of the tackle box: the sets, all gear by kind, and the bag.</summary>
public sealed class TackleTabs : Panel
{
    static readonly Tab[] All =
    [
        new("sets", "IV_SETS", "toolbox-fill"), new("rod", "STR_EQUIP_ROD_TITLE", "tackle-fishing-pole"), new("line", "STR_EQUIP_LINE_TITLE", "tackle-rope-coil"),
        new("lure", "STR_LURES_TAB_TITLE", "tackle-fishing-lure"), new("reel", "STR_EQUIP_REEL_TITLE", "tackle-film-spool"),
        new("consumable", "STR_CONSUMABLE_TAB_TITLE", "backpack-fill"),
    ];

    readonly TabStrip tabs;

    /// <param name="offered">those that there are; all, if none is named</param>
    public TackleTabs(string open = "sets", params string[] offered)
    {
        Child = tabs = new([.. All.Where(tab => offered.Length == 0 || offered.Contains(tab.Id))]);
        tabs.Selected = open;
    }

    /// <summary>The sign of one of the parts.</summary>
    public static string? SignOf(string tab) => Array.Find(All, each => each.Id == tab)?.Icon;

    public string Selected { set => tabs.Selected = value; }
    public Action<string>? OnSelect { set => tabs.OnSelect = value; }
    public void SetBadge(string tab, string text) => tabs.SetBadge(tab, text);
}
