using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Something that gear can do, and how much more than what it is compared with.</summary>
public sealed record Stat(string Sign, Term Name, float Value, float Change)
{
    /// <summary>It is used up in a match, and full again in the next one: "5/5".</summary>
    public bool IsFilled { get; init; }

    public string Text => IsFilled ? $"{Value:0.#}/{Value:0.#}" : $"{Value:#,0.#}";
}
