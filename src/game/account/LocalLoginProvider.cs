using System.Security.Cryptography;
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
            if (!File.Exists(SecretFile)) Write(Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(SecretBytes)));
            string secret = File.ReadAllText(SecretFile);
            return secret.Length == 2 * SecretBytes ? Task.FromResult(secret) : throw new SocialLoginException(SocialLoginErrorType.LoginNotCompleted);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            throw new SocialLoginException(SocialLoginErrorType.LoginNotCompleted);
        }
    }

    public Task<AutoLoginStatus> AutoLogin() => Task.FromResult(File.Exists(SecretFile) ? AutoLoginStatus.Authorized : AutoLoginStatus.NotFound);

    public Task<string> GetAuthCode() => Task.FromResult("");

    void Write(string secret)
    {
        Directory.CreateDirectory(folder);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var writer = new StreamWriter(SecretFile, options);
        writer.Write(secret);
    }
}
