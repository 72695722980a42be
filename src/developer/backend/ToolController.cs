using Kestro.Core;
using Kestro.Runtime.Ui;

namespace Kestro.Developer;

/// <summary>Owns a tool's form. It does one thing at a time, and whatever goes wrong stands in its status line.</summary>
public abstract class ToolController<TView, TData>(ScreenServices services)
    : ScreenController<TView, TData>(services, ViewType.PopUp) where TView : UIPrefabView<TData> where TData : notnull
{
    protected string Status { get; private set; } = "";
    protected bool IsBusy { get; private set; }

    /// <param name="doing">stands in the status line until the work's answer does</param>
    protected void Do(string doing, Func<Task<string>> work)
    {
        if (IsBusy) return;
        Show(doing, busy: true);
        UIManager.Run(async () =>
        {
            string result;
            try
            {
                result = await work();
            }
            catch (Exception failure) when (failure is FormatException or OverflowException or ArgumentException or IOException or UnauthorizedAccessException
                || failure.IsFailedRequest())
            {
                Game.Log.Warn($"{GetType().Name} has failed: {failure.Message}");
                result = failure.Message;
            }
            Show(result, busy: false);
        });
    }

    void Show(string text, bool busy)
    {
        (Status, IsBusy) = (text, busy);
        Refresh();
    }
}
