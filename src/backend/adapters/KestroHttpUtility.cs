/*
 * Sends GET and POST requests through one shared HttpClient and gives back the text of the answer
 * or an object read from its JSON. The public methods only shape the request; all of them end in
 * Send, which disposes of it and turns a refusal into an exception. Calls with JSON headers report
 * the server's own words, plain downloads and forms only the status.
 */
using System.Net.Http.Headers;
using System.Text;
using System.Web;
using Kestro.Backend.Protocol;
using Kestro.Core;

namespace Kestro.Backend.Adapters;

/// <summary>Requests to addresses that aren't routes of the backend: downloads of documents, and the web interface of the developer tools.</summary>
public sealed class KestroHttpUtility(HttpClient http)
{
    const string Json = "application/json";

    public Task<string> GetResponseFromHttpWebRequest(string path) => Send(new HttpRequestMessage(HttpMethod.Get, path));

    /// <param name="parameters">Go into the address. Their values are escaped, their names aren't.</param>
    public Task<T> Get<T>(string url, IReadOnlyDictionary<string, string> headers, IReadOnlyDictionary<string, string>? parameters = null)
    {
        // A value "a b" under the name q gives "?q=a+b". The url must not have a query yet, since
        // a "?" is added in any case.
        if (parameters != null) url += "?" + string.Join('&', parameters.Select(parameter => $"{parameter.Key}={HttpUtility.UrlEncode(parameter.Value)}"));
        return SendForJson<T>(new HttpRequestMessage(HttpMethod.Get, url), "", Json, headers);
    }

    public Task<T> Post<T>(string url, string jsonToSend, IReadOnlyDictionary<string, string> headers, string contentType) =>
        SendForJson<T>(new HttpRequestMessage(HttpMethod.Post, url), jsonToSend, contentType, headers);

    /// <summary>
    /// The form is sent URL-encoded, and a refusal throws HttpRequestException.
    /// </summary>
    public Task<string> PostForm(string url, IEnumerable<KeyValuePair<string, string>> collection) =>
        Send(new HttpRequestMessage(HttpMethod.Post, url) { Content = new FormUrlEncodedContent(collection) });

    public async Task<T> PostForm<T>(string url, IEnumerable<KeyValuePair<string, string>> collection) => WireJson.Read<T>(await PostForm(url, collection));

    async Task<T> SendForJson<T>(HttpRequestMessage request, string body, string contentType, IReadOnlyDictionary<string, string> headers)
    {
        // Raw bytes carry no content type of their own, so the next line sets exactly the one
        // given. A GET passes "" and so has an empty body that still bears the type.
        request.Content = new ByteArrayContent(Encoding.UTF8.GetBytes(body));
        request.Content.Headers.ContentType = MediaTypeHeaderValue.Parse(contentType);
        request.Headers.Accept.ParseAdd(Json);
        // These are request headers: Add throws for one that belongs to the content, such as
        // Content-Type, which has its own parameter.
        foreach (var (name, value) in headers) request.Headers.Add(name, value);
        return WireJson.Read<T>(await Send(request, saysWhy: true));
    }

    /// <param name="saysWhy">a refusal comes in the backend's own words, and is thrown as such</param>
    async Task<string> Send(HttpRequestMessage request, bool saysWhy = false)
    {
        using (request)
        {
            using var response = await http.SendAsync(request);
            // The body is read here, before EnsureSuccessStatusCode, which would throw with the
            // status alone and lose the reason given in it.
            if (saysWhy && !response.IsSuccessStatusCode) throw RequestSender.Failure(response, await response.Content.ReadAsStringAsync());
            response.EnsureSuccessStatusCode();
            return await response.Content.ReadAsStringAsync();
        }
    }
}
