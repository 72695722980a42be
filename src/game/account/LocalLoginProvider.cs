using System.Security.Cryptography;
using System.Text;
using Kestro.Core;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Account;

/// <summary>
/// Stands in for a service of others, for tests and for computers that share a folder. A secret in that folder says who somebody is, so a name alone opens
/// nothing; and it lies apart from what the device remembers, which signing out deletes.
/// </summary>
public sealed class LocalLoginProvider(AuthThirdParty kind, string folder) : ISocialLoginProvider
{
    const int SecretBytes = 32;

    string SecretFile => Path.Combine(folder, $"{kind}.secret");

    public AuthThirdParty AuthThirdParty => kind;

    public Task<string> Login()
    {
        try
        {
            string secret = File.Exists(SecretFile) ? File.ReadAllText(SecretFile) : "";
            if (IsEmpty(secret)) secret = Begin();
            return secret.Length == 2 * SecretBytes ? Task.FromResult(secret) : throw new SocialLoginException(SocialLoginErrorType.LoginNotCompleted);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            throw new SocialLoginException(SocialLoginErrorType.LoginNotCompleted);
        }
    }

    public Task<AutoLoginStatus> AutoLogin() => Task.FromResult(File.Exists(SecretFile) ? AutoLoginStatus.Authorized : AutoLoginStatus.NotFound);

    public Task<string> GetAuthCode() => Task.FromResult("");

    /// <summary>What a power cut can leave. Nobody holds an account by it.</summary>
    static bool IsEmpty(string secret) => secret.Trim('\0') == "";

    /// <summary>A new secret, or that of another computer which was quicker: only one at a time can have the file open here.</summary>
    string Begin()
    {
        Directory.CreateDirectory(folder);
        var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.None };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var file = new FileStream(SecretFile, options);
        string secret = new StreamReader(file).ReadToEnd();
        if (!IsEmpty(secret)) return secret;
        secret = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(SecretBytes));
        file.SetLength(0);
        file.Write(Encoding.ASCII.GetBytes(secret));
        file.Flush(flushToDisk: true);
        return secret;
    }
}
