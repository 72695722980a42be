using Kestro.Engine;
using Kestro.Ui;

namespace Kestro.Runtime.Ui;

/// <summary>
/// Opens and closes every screen and popup, by the class of its view. Whoever opens one gets a response to register on:
/// <code>ui.OpenAdditiveView&lt;StoreView>(ViewType.View, ViewPresetType.Default).RegisterOnLoadViewScene(view => view.UpdateData(data));</code>
/// While a view comes in, no view answers to presses, unless it <see cref="ILeavesHandsFree"/>. The back key goes to the topmost view that wants it.
/// </summary>
public sealed class UIManager : Owner
{
    readonly Func<Type, IView> create;
    readonly Dictionary<ViewType, List<UIViewData>> openViews = Enum.GetValues<ViewType>().ToDictionary(type => type, _ => new List<UIViewData>());
    readonly Dictionary<ViewPresetType, int> orders = [];
    readonly Dictionary<(ContextType Context, Type Type), object> contexts = [];
    readonly List<List<StackViewData>> stack = [];
    int inputLocks;

    /// <param name="create">makes a view of a class</param>
    public UIManager(Func<Type, IView> create) : base("Interface")
    {
        this.create = create;
        Game.Stage.OnBackKey = PressBackKey;
    }

    /// <summary>Told whenever a view has been put up, before it gets its data.</summary>
    public event Action<IView>? OnUIOpen;

    /// <summary>The first steps leave no way back.</summary>
    public bool IsInFTUE { get; set; }

    /// <summary>All open views, from the background to those that run their own course, each kind from bottom to top.</summary>
    public IEnumerable<UIViewData> OpenViews => openViews.Values.SelectMany(views => views);

    public IReadOnlyList<UIViewData> GetUIViewData(ViewType type) => openViews[type];

    public T? Find<T>() where T : class, IView => OpenViews.Select(open => open.View).OfType<T>().LastOrDefault();

    // ---- opening

    /// <param name="percent">how much of the way in has to be played until the view counts as open</param>
    public UIOpenResponseViewType<T> OpenAdditiveView<T>(ViewType viewType, ViewPresetType viewPresetType, float percent = 1,
        UIOpenResponseViewType<T>? sceneResponse = null) where T : class, IView
    {
        sceneResponse ??= new();
        Open(new(typeof(T), viewType, viewPresetType), percent, sceneResponse);
        return sceneResponse;
    }

    /// <summary>The same for a class that is known at run time only.</summary>
    /// <param name="compositionView">going back opens it together with the view that was opened before it</param>
    /// <param name="ignoreStack">going back never opens it</param>
    public UIOpenResponseView OpenAdditiveView(Type type, ViewType viewType, ViewPresetType viewPresetType, float percent = 1,
        UIOpenResponseView? sceneResponse = null, bool compositionView = false, bool ignoreStack = false)
    {
        sceneResponse ??= new();
        Open(new(type, viewType, viewPresetType), percent, sceneResponse, compositionView, ignoreStack);
        return sceneResponse;
    }

    /// <summary>Closes all open views of the type first.</summary>
    /// <param name="stackView">false forgets the way back</param>
    public UIOpenResponseViewType<T> OpenSingleView<T>(ViewType viewType, ViewPresetType viewPresetType, bool stackView = true) where T : class, IView
    {
        var response = new UIOpenResponseViewType<T>();
        OpenSingleView(new(typeof(T), viewType, viewPresetType), response, stackView);
        return response;
    }

    /// <summary>The same for a class that is known at run time only.</summary>
    public UIOpenResponseView OpenSingleView(Type type, ViewType viewType, ViewPresetType viewPresetType, bool stackView = true)
    {
        var response = new UIOpenResponseView();
        OpenSingleView(new(type, viewType, viewPresetType), response, stackView);
        return response;
    }

    void OpenSingleView(StackViewData view, UIOpenResponseView response, bool stackView, bool ignoreStack = false)
    {
        if (!stackView) stack.Clear();
        CloseAll(view.ViewType, () => Open(view, 1, response, ignoreStack: ignoreStack));
    }

    void Open(StackViewData wanted, float percent, UIOpenResponseView response, bool compositionView = false, bool ignoreStack = false)
    {
        var input = typeof(ILeavesHandsFree).IsAssignableFrom(wanted.View) ? null : LockInput();
        Run(() => Open(wanted, percent, response, input, compositionView, ignoreStack), name: $"Open {wanted.View.Name}");
    }

    async Task Open(StackViewData wanted, float percent, UIOpenResponseView response, IDisposable? input, bool compositionView, bool ignoreStack)
    {
        UIViewData? open = null;
        try
        {
            var view = create(wanted.View);
            await Wait.Frame(); // whoever opens it registers first
            if (response.IsClosed) throw new OperationCanceledException("It was closed before it was made.");
            openViews[wanted.ViewType].Add(open = new(view, wanted.ViewType, wanted.ViewPreset) { Opening = response });
            Remember(wanted, compositionView, ignoreStack);
            var element = (View)view;
            element.Interactable = false; // until it has its data
            (element.Layer, element.Order) = ((SortingLayer)wanted.ViewPreset, orders[wanted.ViewPreset] = orders.GetValueOrDefault(wanted.ViewPreset) + 1);
            await Wait.Frame();
            if (!IsOpen(open)) throw new OperationCanceledException("It was closed before it was seen.");
            view.ShowPlayable.Show(0);
            Game.Stage.Add(element);
            OnUIOpen?.Invoke(view);
            response.CallOnLoadViewScene(view);
            element.Interactable = IsOpen(open);
            if (IsOpen(open)) await UITransitionController.OpenViewTransition(view, percent);
            response.CallOnFinishTransitionAnimation(view);
        }
        catch (Exception failure) when (!HasEnded)
        {
            if (failure is not OperationCanceledException) Game.Log.Error($"{wanted.View.Name} can't be opened", failure);
            if (open != null && openViews[wanted.ViewType].Remove(open) && Game.Stage.Release((View)open.View)) Game.Stage.Remove((View)open.View);
            response.CallOnFailed(failure);
        }
        finally
        {
            input?.Dispose();
        }
    }

    bool IsOpen(UIViewData view) => openViews[view.ViewType].Contains(view);

    /// <summary>Ends when all views that are on their way have come in.</summary>
    public Task Settled() => Wait.Until(() => inputLocks == 0);

    // ---- closing

    /// <summary>Closes a view; one that isn't open is left alone, and the response stays silent.</summary>
    public UICloseResponseView CloseView(IView? view, float percent = 1) =>
        OpenViews.LastOrDefault(open => open.View == view) is { } found ? CloseView(found, percent) : new();

    /// <summary>Closes what a call has opened, also while it is still on its way: then it is never seen.</summary>
    public UICloseResponseView CloseView(UIOpenResponseView opening, float percent = 1)
    {
        opening.End();
        return OpenViews.FirstOrDefault(open => open.Opening == opening) is { } found ? CloseView(found, percent) : new();
    }

    public UICloseResponseView CloseView(UIViewData view, float percent = 1)
    {
        var response = new UICloseResponseView();
        if (!openViews[view.ViewType].Remove(view)) return response;
        view.Opening?.End();
        Run(() => Close(view, percent, response), name: $"Close {view.View.GetType().Name}");
        return response;
    }

    /// <summary>Closes the topmost view of a class.</summary>
    public UICloseResponseView CloseLastView<T>(ViewType viewType, float percent = 1) where T : class, IView => CloseLastView(typeof(T), viewType, percent);

    public UICloseResponseView CloseLastView(Type type, ViewType viewType, float percent = 1) =>
        openViews[viewType].FindLast(open => type.IsInstanceOfType(open.View)) is { } found ? CloseView(found, percent) : new();

    async Task Close(UIViewData open, float percent, UICloseResponseView response)
    {
        var view = open.View;
        var element = (View)view;
        bool wasSeen = Game.Stage.Release(element);
        try
        {
            await Wait.Frame();
            response.CallOnResponse(view);
            view.ShowPlayable.Stop();
            if (wasSeen) await UITransitionController.CloseViewTransition(view, percent);
            response.CallOnFinishTransitionAnimation();
            await UITransitionController.WaitTransitionAnimation(view.HidePlayable);
        }
        finally
        {
            Game.Stage.Remove(element);
            open.Opening?.Belonging = null;
        }
        response.CallCloseViewScene();
    }

    /// <summary>Closes all open views of a type from the top, each as soon as the one above has begun to leave.</summary>
    public void CloseAll(ViewType viewType, Action? onFinishCloseAll = null)
    {
        if (openViews[viewType] is { Count: > 0 } views) CloseView(views[^1], 0.01f).RegisterCloseViewScene(() => CloseAll(viewType, onFinishCloseAll));
        else onFinishCloseAll?.Invoke();
    }

    protected override void Ended()
    {
        foreach (var open in OpenViews)
            if (Game.Stage.Release((View)open.View)) Game.Stage.Remove((View)open.View);
        Game.Stage.OnBackKey = null;
    }

    // ---- back

    void Remember(StackViewData view, bool compositionView, bool ignoreStack)
    {
        if (ignoreStack || view.ViewType is not (ViewType.View or ViewType.PopUp)) return;
        if (compositionView && stack.Count > 0) stack[^1].Add(view);
        else stack.Add([view]);
    }

    /// <summary>Opens again what was open before the latest view.</summary>
    public void BackView()
    {
        if (stack.Count <= 1) return;
        stack.RemoveAt(stack.Count - 1);
        var group = stack[^1].ToArray();
        var response = new UIOpenResponseView();
        response.OnLoadedView += _ =>
        {
            foreach (var view in group[1..]) OpenAdditiveView(view.View, view.ViewType, view.ViewPreset, ignoreStack: true);
        };
        OpenSingleView(group[0], response, stackView: true, ignoreStack: true);
    }

    void PressBackKey()
    {
        if (IsInFTUE)
        {
            ToastMessage.ShowToastMessage("UI_NO_WAY_BACK_NOW");
            return;
        }
        if (OpenViews.LastOrDefault(open => open.View.HoldsBackKey) is { } holder && !openViews[ViewType.PopUp].Exists(popup => LiesOver(popup, holder)))
        {
            holder.View.OnBackKey();
            return;
        }
        foreach (var type in (ViewType[])[ViewType.AutoManaged, ViewType.PopUp, ViewType.View])
        {
            // Another opened popup of the same kind stands in the way as long as it can't answer.
            if (openViews[type].FindLast(open => !open.View.IgnoreBackKey) is not { } top || !((View)top.View).Interactable) continue;
            Game.Stage.PlaySound?.Invoke("click"); // the same as a press of the button that leads back
            top.View.OnBackKey();
            return;
        }
    }

    /// <summary>What lies over a loader can be answered, such as an error that came up behind it.</summary>
    static bool LiesOver(UIViewData one, UIViewData other)
    {
        static (SortingLayer, int) Rank(UIViewData open) => (((View)open.View).Layer, ((View)open.View).Order);
        return Rank(one).CompareTo(Rank(other)) > 0;
    }

    // ---- what screens leave for each other: one object of each class

    public T? GetFromContext<T>(ContextType contextType) where T : class => contexts.GetValueOrDefault((contextType, typeof(T))) as T;

    public void SetContextData<T>(ContextType contextType, T data) where T : class => contexts[(contextType, typeof(T))] = data;

    public void ReleaseContext(ContextType contextType)
    {
        foreach (var entry in contexts.Keys.Where(entry => entry.Context == contextType).ToList()) contexts.Remove(entry);
    }

    // ---- input

    /// <summary>No view answers to presses until all such locks are given back.</summary>
    public IDisposable LockInput()
    {
        inputLocks++;
        SetInputState(false);
        return new Unlock(this);
    }

    void SetInputState(bool enableInput)
    {
        foreach (var open in OpenViews) ((View)open.View).Interactable = enableInput;
    }

    sealed class Unlock(UIManager manager) : IDisposable
    {
        bool isDone;

        public void Dispose()
        {
            if (isDone) return;
            isDone = true;
            if (--manager.inputLocks == 0) manager.SetInputState(true);
        }
    }
}
