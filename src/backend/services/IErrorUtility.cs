using Kestro.Core;

namespace Kestro.Backend.Services;

/// <summary>The dialog that tells the player what went wrong.</summary>
public interface IErrorUtility
{
    /// <summary>How often a failed request is sent again before the player hears of it.</summary>
    int AutoRetryCount { get; }

    /// <summary>Shows the title and message of a status, with one button.</summary>
    /// <param name="mainButtonAction">For the button only; the back key closes the dialog without it.</param>
    /// <param name="messageParams">Fill the message's gaps. Without any it is shown as it is: it may hold braces of its own.</param>
    /// <returns>Ends when the dialog has closed: true if by its button.</returns>
    Task<bool> ShowError(ResponseStatusType statusCode, Action? mainButtonAction = null, params object[] messageParams);

    /// <summary>The same for a failure's status. One that the player has seen already gets no second dialog: its action runs at once.</summary>
    Task<bool> ShowError(Exception exception, Action? mainButtonAction = null)
    {
        if (!exception.WasShown())
            return ShowError(exception is HttpRequestException ? ResponseStatusType.Generic_NoConnection : ResponseStatusUtility.GetResponseStatusType(exception.HResult),
                mainButtonAction);
        mainButtonAction?.Invoke();
        return Task.FromResult(true);
    }
}

/// <summary>Remembers at a failure that a dialog has told the player of it.</summary>
public static class ShownFailures
{
    const string Mark = "Kestro.WasShown";

    public static bool WasShown(this Exception failure) => failure.Data.Contains(Mark);

    public static void SetShown(this Exception failure) => failure.Data[Mark] = true;
}
