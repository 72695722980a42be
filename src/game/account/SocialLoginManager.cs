using Kestro.Runtime.Profile;

namespace Kestro.Runtime.Account;

/// <summary>Signs in with the services of others. None is connected yet, so everybody plays as a guest.</summary>
public sealed class SocialLoginManager
{
    public IReadOnlyList<SignIn> Ways => [];

    /// <summary>Repeats the last sign-in of this device, if there was one.</summary>
    public Task AutoLogin() => Task.CompletedTask;
}
