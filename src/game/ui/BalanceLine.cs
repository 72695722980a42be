using Kestro.Ui;

namespace Kestro.Runtime.Ui;

/// <summary>What the player has of a currency, where he is about to spend it.</summary>
public sealed class BalanceLine : Panel
{
    readonly string currency;
    readonly Label label = new(Theme.Small.Sized(17)) { Id = "balance", Align = Align.Center };

    public BalanceLine(string currency) => (this.currency, Child) = (currency, label);

    public int Amount { set => label.Term = new("CCV_BALANCE", $"<sprite name={currency}> <b>{value:N0}</b>"); }
    public bool IsShort { set => label.Color = value ? Theme.Red : null; }
}
