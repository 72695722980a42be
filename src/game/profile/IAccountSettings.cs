namespace Kestro.Runtime.Profile;

/// <summary>A way to keep the progress outside this device.</summary>
public sealed record SignIn(string Id, string Name, string Sign, bool IsSignedIn);

/// <summary>What the player's account adds to the settings.</summary>
public interface IAccountSettings
{
    /// <summary>Asked again after each press. Without any, nothing about signing in is shown.</summary>
    IReadOnlyList<SignIn> Ways { get; }

    /// <summary>Signs in this way, or out. Ends when the popup can show what has come of it.</summary>
    Task OnGenericLoginButton(SignIn way);

    /// <summary>Asks, and deletes the account if the player means it.</summary>
    Task OnDeleteAccountButton();

    void OnAchievementButton();
}
