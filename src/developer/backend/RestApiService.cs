/*
 * Exchanges a name and password for an access token, and sends that token with the calls that
 * list, read and write a realm's cloud files. The caller holds the token between calls, so
 * GetAuthAdminToken has to succeed before the other three are of use. Only the token call turns
 * failures into a log line and null; the file calls leave theirs to the caller.
 */
using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Developer;

/// <summary>What an administrator may do with a running backend's configuration files. Name, password and token come with each call and are kept nowhere.</summary>
public interface IRestApiService
{
    /// <summary>Null if there is none to be had; the log says why.</summary>
    Task<AuthTokenDto?> GetAuthAdminToken(string userName, string password);
    Task<UpdateCloudFileResponse> UpdateGameBaseCloudData(string fileName, string fileBase64, string realm, string accessToken);
    Task<ListGameBaseCloudData> GetGameBaseCloudDataList(string realm, string accessToken);
    Task<CloudDataFileBase64> GetGameBaseCloudDataFile(string fileId, string realm, string accessToken);
}

public sealed class RestApiService(KestroHttpUtility http, LiveOpsConfigs configs, Log log) : IRestApiService
{
    const string Json = "application/json", FilePath = "cloud/file";

    public async Task<AuthTokenDto?> GetAuthAdminToken(string userName, string password)
    {
        // A cancellation without an inner exception passes the filter and reaches the caller. One
        // that carries an inner exception, as HttpClient's timeout does, counts as a failure and
        // ends in null.
        try
        {
            var request = new AdminTokeDataToSend { grant_type = "password", customerScoped = true, username = userName, password = password };
            // The scope is the bare CID, since a token is asked for before any realm is involved;
            // the file calls use the CID and the realm.
            return await http.Post<AuthTokenDto>(AddressOf("auth/token"), WireJson.Write(request), new Dictionary<string, string>
            {
                [BackendWire.ScopeHeader] = configs.CID,
            }, Json);
        }
        catch (Exception failure) when (failure is not OperationCanceledException { InnerException: null })
        {
            log.Warn($"There is no token: {failure.Message}");
            return null;
        }
    }

    public Task<ListGameBaseCloudData> GetGameBaseCloudDataList(string realm, string accessToken) =>
        http.Get<ListGameBaseCloudData>(AddressOf("cloud/list"), Headers(realm, accessToken));

    /// <summary>
    /// Reading picks the file by its id, while writing to the same path gives a file name.
    /// </summary>
    public Task<CloudDataFileBase64> GetGameBaseCloudDataFile(string fileId, string realm, string accessToken) =>
        http.Get<CloudDataFileBase64>(AddressOf(FilePath), Headers(realm, accessToken), new Dictionary<string, string> { ["sid"] = fileId });

    public Task<UpdateCloudFileResponse> UpdateGameBaseCloudData(string fileName, string fileBase64, string realm, string accessToken) => http.Post<UpdateCloudFileResponse>(
        AddressOf(FilePath), WireJson.Write(new CloudGameBaseFile { name = fileName, typeName = "base", filePayloadBase64 = fileBase64 }), Headers(realm, accessToken), Json);

    /// <summary>
    /// Nothing is put between the two parts, so the base URL must end in a slash.
    /// </summary>
    string AddressOf(string path) => configs.RestApiBaseUrl + path;

    /// <summary>
    /// With the CID "12" and the realm "34" the scope reads "12.34".
    /// </summary>
    Dictionary<string, string> Headers(string realm, string accessToken) =>
        new() { [BackendWire.ScopeHeader] = $"{configs.CID}.{realm}", ["Authorization"] = $"{BackendWire.TokenScheme} {accessToken}" };
}
