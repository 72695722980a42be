using Kestro.Ui;

namespace Kestro.Runtime.Screens;

/// <summary>The parts of the tackle box: the sets, all gear by kind, and the bag.</summary>
public sealed class TackleTabs : Panel
{
    readonly TabStrip tabs = new(
        new("sets", "Sets", "toolbox-fill"), new("rods", "Rods", "tackle-fishing-pole"), new("lines", "Lines", "tackle-rope-coil"),
        new("lures", "Lures", "tackle-fishing-lure"), new("reels", "Reels", "tackle-film-spool"), new("bag", "Bag", "backpack-fill"));

    public TackleTabs(string open = "sets") => (tabs.Selected, Child) = (open, tabs);

    public string Selected { set => tabs.Selected = value; }
    public Action<string>? OnSelect { set => tabs.OnSelect = value; }
    public void SetBadge(string tab, string text) => tabs.SetBadge(tab, text);
}
