/*
 * Shows a passing line on the current game's stage, for 2 seconds when short and 3.5 when long, so
 * a GameLoop must be running.
 */
using Kestro.Engine;
using Kestro.Ui;

namespace Kestro.Runtime.Ui;

public enum ToastDuration { LENGTH_SHORT, LENGTH_LONG }

/// <summary>A line that goes by itself, over everything.</summary>
public static class ToastMessage
{
    public static void ShowToastMessage(Term toastString, ToastDuration toastDuration = ToastDuration.LENGTH_SHORT) =>
        Toast.Show(GameLoop.Current.Stage, toastString, seconds: toastDuration == ToastDuration.LENGTH_SHORT ? 2 : 3.5f);
}
