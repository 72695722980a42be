namespace Kestro.Core;

/// <summary>A document of which a player can have several.</summary>
public class MongoDocumentBaseCustom : MongoDocumentBase
{
    public string ObjectId = "";
}
