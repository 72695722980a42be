using System.Text;

namespace Kestro.Core;

/// <summary>Text as Base64 and back. Anyone can read it: it keeps no secret.</summary>
public static class CryptographyUtility
{
    public static string Encrypt(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    public static string Decrypt(string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));
}
