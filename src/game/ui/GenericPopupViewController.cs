namespace Kestro.Runtime.Ui;

/// <summary>Asks and tells. Each call opens a popup of its own, in front of the one before.</summary>
public sealed class GenericPopupViewController(UIManager uiManager) : BaseViewController(uiManager)
{
    /// <param name="autoClose">either button closes the popup; otherwise it stays until <see cref="CloseView"/></param>
    /// <param name="onLoadView">gets the view, to close it later</param>
    public UIOpenResponseView OpenView(GenericPopupViewData data, bool autoClose, Action<GenericPopupView>? onLoadView = null) =>
        UIManager.OpenAdditiveView<GenericPopupView>(ViewType.PopUp, ViewPresetType.Overlay).RegisterOnLoadViewScene(view =>
        {
            view.UpdateData(autoClose ? data with { BaseButtonOutsideAction = data.BaseButtonOutsideAction + CloseView } : data);
            onLoadView?.Invoke(view);
        });

    public void CloseView(GenericPopupView? view) => UIManager.CloseView(view);

    /// <summary>The same as one call: <c>if (await popups.Ask(question)) ...</c> False is the second button, the back key, and whatever else closes it.</summary>
    public async Task<bool> Ask(GenericPopupViewData question)
    {
        bool answer = false;
        await OpenView(question with { MainButtonAction = question.MainButtonAction + (_ => answer = true) }, autoClose: true).HasClosed();
        return answer;
    }
}
