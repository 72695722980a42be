using System.Numerics;

namespace Kestro.Core;

/// <summary>Somebody who talks, in one of his moods.</summary>
public sealed class Actor
{
    public string id = "";
    /// <summary>What stands on his plate: a term if <see cref="useLocalization"/> says so.</summary>
    public string name = "";
    /// <summary>The portrait, as a picture of the assets.</summary>
    public string icon = "";
    public Vector4 nameColor = Vector4.One;
    public Vector4 spriteColor = Vector4.One;
    public bool useLocalization;
}

public sealed class ConversationData
{
    public string Id = "";
    public TemplateType TemplateType;
    public DialoguePosition Position;
    /// <summary>Its last words need no tap: they stay until somebody closes them.</summary>
    public bool BlockFinalClick;
    public List<Phrase> Phrases = [];
}

public sealed class Phrase
{
    /// <summary>What is said: a term if <see cref="useLocalization"/> says so.</summary>
    public string Text = "";
    public string Actor1 = "";
    public string Actor2 = "";
    public bool talkerIsActor2;
    public bool useLocalization;
    public Vector2 Offset;
    /// <summary>Default: where the conversation stands.</summary>
    public DialoguePosition OverridePosition;
}

/// <summary>How the words are framed.</summary>
public enum TemplateType { Small = 0, Clean = 1, Medium = 2, Big = 3, Reinforcement = 4 }

public enum DialoguePosition { Default = 0, Down = 1, LeftDown = 2, Left = 3, LeftUp = 4, Up = 5, RightUp = 6, Right = 7, RightDown = 8 }
