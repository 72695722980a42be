using Kestro.Core;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Account;

/// <summary>How a silent sign-in has ended.</summary>
public enum AutoLoginStatus
{
    Authorized = 0,
    NotFound = 1,
    /// <summary>The player has taken the right away from the game.</summary>
    Revoked = 2,
    NotConnected = 3,
    /// <summary>The provider has none, and nothing speaks against going on.</summary>
    NoAutoLogin = 4,
}

/// <summary>A service of others that knows who the player is. Only those that are set up for this game are bound.</summary>
public interface ISocialLoginProvider
{
    AuthThirdParty AuthThirdParty { get; }

    /// <summary>Once, before anything else.</summary>
    void Init() { }

    /// <summary>Asks the player. Answers what proves to the backend who it is, a secret; throws a <see cref="SocialLoginException"/> if there is none.</summary>
    Task<string> Login();

    /// <summary>The same without asking.</summary>
    Task<AutoLoginStatus> AutoLogin();

    /// <summary>A fresh proof; empty if the provider has none beside that of <see cref="Login"/>.</summary>
    Task<string> GetAuthCode();
}

public sealed class SocialLoginException(SocialLoginErrorType error) : Exception($"Signing in has failed: {error}")
{
    public SocialLoginErrorType Error => error;

    /// <summary>The player wanted it so: nobody has to tell him.</summary>
    public bool IsWanted { get; init; }
}
