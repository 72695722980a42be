namespace Kestro.Runtime.Gameplay;

/// <summary>Everything by which the player's hands reach a match: each phase listens to one of them.</summary>
public sealed record MatchHands(KeyboardPlayerInput Keys, GesturePlayerInput Gestures, TouchPlayerInput Touches);
