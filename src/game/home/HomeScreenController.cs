using Kestro.Core;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Home;

/// <summary>What every screen needs that takes the main menu's place, besides what all screens do.</summary>
public sealed record HomeScreenServices(ScreenServices Screen, HomeWay Way, Wallet Wallet);

/// <summary>The view of such a screen: both ways out are buttons in its header.</summary>
public abstract class HomeScreenView<TData> : UIPrefabView<TData> where TData : notnull
{
    public Action? OnBackButton { get; set; }
    public Action? OnHomeButton { get; set; }

    public override void OnBackKey() => OnBackButton?.Invoke();
}

/// <summary>
/// A screen that takes the main menu's place, and that <see cref="HomeWay"/> leads to and from. It says what it shows and what its view can tell:
/// <code>
/// protected override MapData GetData() => new(places) { Money = Money };
/// protected override void Prepare(MapView view) => view.OnPin = Choose;
/// </code>
/// </summary>
public abstract class HomeScreenController<TView, TData>(HomeScreenServices services) : ScreenController<TView, TData>(services.Screen), IHomeState
    where TView : HomeScreenView<TData> where TData : notnull
{
    protected HomeWay Way => services.Way;

    /// <summary>For the header, with the way to the store.</summary>
    protected Purse Money => services.Wallet.Money;

    /// <summary>Asked when the view has loaded, whenever the player's belongings have changed, and at each refresh.</summary>
    protected abstract TData GetData();

    /// <summary>The view has loaded, and has no data yet.</summary>
    protected virtual void Prepare(TView view) { }

    /// <summary>What only the next view shows, such as a model: it ends with the view.</summary>
    protected virtual IDisposable? MakeBelonging() => null;

    protected virtual void Back() => Way.Back();
    protected virtual void GoHome() => Way.GoHome();

    /// <summary>The name under which time here is counted, for a screen that players know as something that stands over the one before.</summary>
    protected virtual string PopupName => "";

    /// <summary>From now on the player's time is counted as spent here.</summary>
    protected void RecordStay(string name) => Navigation.Record(name);

    public virtual void EnterState()
    {
        if (IsViewOpen()) return;
        if (PopupName == "") RecordStay(GetType().Name);
        else Navigation.StartRecordAdditiveView(PopupName);
        Open(GetData, view =>
        {
            (view.OnBackButton, view.OnHomeButton) = (Back, GoHome);
            view.Listen(Events, EventType.Player_UpdateData, Refresh);
            Prepare(view);
        }, MakeBelonging());
    }

    public virtual void ExitState() => CloseView();
}
