using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>What the player has taken along on this cast.</summary>
public sealed class ConsumablesManager
{
    public IReadOnlyList<Consumable> SelectedConsumables { get; private set; } = [];
}
