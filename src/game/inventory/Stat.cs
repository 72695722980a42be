using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Something that gear can do, and how much more than what it is compared with.</summary>
public sealed record Stat(string Sign, Term Name, float Value, float Change);
