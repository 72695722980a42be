/*
 * These records only hold data, without checks or conversions; a field that nobody sets reads as
 * empty, zero or false rather than null.
 */
namespace Kestro.Core;

// What the developers' tool for configuration files sends and receives.

public sealed class AdminTokeDataToSend
{
    public string grant_type = "";
    public bool customerScoped;
    public string username = "";
    public string password = "";
}

public sealed class AuthTokenDto
{
    public string access_token = "";
    /// <summary>
    /// By the OAuth 2.0 convention a lifetime in seconds, not a point in time: 3600 means one hour
    /// from issue.
    /// </summary>
    public long expires_in;
    public string refresh_token = "";
    public string token_type = "";
}

/// <summary>A file to upload.</summary>
public sealed class CloudGameBaseFile
{
    public string name = "";
    public string typeName = "base";
    public string filePayloadBase64 = "";
}

public sealed class UpdateCloudFileResponse
{
    public string result = "";
    public long sid;
    public int version;
}

public sealed class ListGameBaseCloudData
{
    /// <summary>
    /// The @ only lets a keyword serve as a name; reflection sees the field as "base".
    /// </summary>
    public List<Base> @base = [];
}

/// <summary>A stored file.</summary>
public sealed class Base
{
    public long sid;
    public int stype;
    public long expiration;
    public Data data = new();
    public string uniqueIdentifier = "";
    public int version;
    public long added;
    public long updated;
}

public sealed class Data
{
    public string fname = "";
    /// <summary>
    /// Unset, this is DateTime.MinValue, in year 1.
    /// </summary>
    public DateTime uploaded;
}

public sealed class CloudDataFileBase64
{
    public string data = "";
}
