/*
 * Runs UIManager on a game stage with small test views and checks how they open, answer, take the
 * back key and close. Open asks for a view and registers a callback that hands it its type name as
 * data; the view comes in only as Step lets frames pass. OnScreen, Answering and Back turn the
 * state into strings of type names, in which the order counts.
 */
using Kestro.Runtime.Ui;
using Kestro.Tests.Engine;
using Kestro.Ui;
using Xunit;
using ViewType = Kestro.Runtime.Ui.ViewType;

namespace Kestro.Tests.Ui;

public sealed class UIManagerTests : GameTest
{
    /// <summary>
    /// Static because the views are made by Activator without arguments and cannot be handed a
    /// list; therefore it is cleared in the constructor, before each test.
    /// </summary>
    static readonly List<string> Backs = [];

    abstract class Sheet : UIPrefabView<string>
    {
        /// <summary>
        /// The data becomes the element's id, which is how a test can find the view on the stage.
        /// </summary>
        protected override Element Build() => new Panel { Id = Data, Blocks = true };
        public override void OnBackKey() => Backs.Add(GetType().Name);
    }

    sealed class Lake : Sheet;
    sealed class Harbour : Sheet;
    sealed class Question : Sheet;
    sealed class Hint : Sheet { public override bool IgnoreBackKey => true; }
    sealed class Loader : Sheet { public override bool HoldsBackKey => true; }
    sealed class Broken : Sheet { protected override Element Build() => throw new InvalidOperationException("no such picture"); }

    readonly UIManager ui;

    public UIManagerTests()
    {
        ui = new(view => (IView)Activator.CreateInstance(view)!);
        Backs.Clear();
    }

    /// <summary>
    /// The cast goes through object because C# allows no direct one from T to Sheet; a T that is
    /// not a Sheet would fail when loaded.
    /// </summary>
    UIOpenResponseViewType<T> Open<T>(ViewType type = ViewType.View) where T : class, IView =>
        ui.OpenAdditiveView<T>(type, ViewPresetType.Default).RegisterOnLoadViewScene(view => ((Sheet)(object)view).UpdateData(view.GetType().Name));

    string OnScreen => string.Join(" ", Game.Stage.Views.Select(view => view.GetType().Name));

    string Answering => string.Join(" ", ui.OpenViews.Where(open => ((View)open.View).Interactable).Select(open => open.View.GetType().Name));

    string Back()
    {
        // Starts from an empty list, so the result names only the views that heard this one press.
        Backs.Clear();
        Game.Stage.Back();
        return string.Join(" ", Backs);
    }

    /// <summary>The key may come while a view still waits for its data.</summary>
    [Fact]
    public void Every_view_knows_from_the_start_whether_it_hears_the_back_key()
    {
        // Takes each concrete view class with a public parameterless constructor and reads both
        // properties before any data is set; a property that needs the data would throw here.
        foreach (var type in typeof(UIManager).Assembly.GetTypes().Where(type => type.IsAssignableTo(typeof(IView)) && !type.IsAbstract && type.GetConstructor([]) != null))
        {
            var view = (IView)Activator.CreateInstance(type)!;
            _ = (view.HoldsBackKey, view.IgnoreBackKey);
        }
    }

    [Fact]
    public void A_view_tells_its_opener_when_it_stands_and_when_it_has_come_in()
    {
        var told = new List<string>();
        var response = ui.OpenAdditiveView<Lake>(ViewType.View, ViewPresetType.Default);
        response.RegisterOnLoadViewScene(view =>
        {
            view.UpdateData("lake");
            told.Add("loaded");
        }, _ => told.Add("finished"));
        response.RegisterOnLoadViewScene<Harbour>(_ => told.Add("another view's callback"));
        Assert.Empty(told);
        Step(2);
        Assert.Equal(["loaded"], told);
        Assert.NotNull(Game.Stage.Find("lake"));
        Step(6);
        Assert.Equal(["loaded", "finished"], told);
    }

    [Fact]
    public void While_views_come_in_the_open_ones_do_not_answer()
    {
        Open<Lake>();
        Step(8);
        Open<Harbour>();
        // The lake stops answering as soon as the harbour is asked for, before a frame has passed;
        // all three answer once the last has come in.
        Assert.Equal("", Answering);
        Step(2);
        Open<Question>(ViewType.PopUp);
        Step(3); // the harbour is there, the question isn't yet
        Assert.DoesNotContain("Lake", Answering);
        Step(8);
        Assert.Equal("Lake Harbour Question", Answering);
    }

    [Fact]
    public void A_view_that_fails_leaves_nothing_behind()
    {
        Open<Lake>();
        Step(8);
        Exception? told = null;
        // Subscribed after Open has returned, so the failure must arrive in a later frame, not out
        // of the call itself.
        Open<Broken>().OnFailed += failure => told = failure;
        Step(8);
        Assert.IsType<InvalidOperationException>(told);
        Assert.Equal("Lake", OnScreen);
        Assert.Equal("Lake", Answering);
    }

    [Fact]
    public void The_back_key_asks_popups_before_screens_and_stops_at_a_loader()
    {
        Open<Lake>();
        Open<Question>(ViewType.PopUp);
        Open<Hint>(ViewType.PopUp);
        Step(8);
        Assert.Equal("Question", Back()); // the hint lets it pass
        ui.CloseView(ui.Find<Question>());
        Assert.Equal("Lake", Back());
        Open<Loader>();
        Step(8);
        Assert.Equal("Loader", Back());
        Open<Question>(ViewType.PopUp);
        Step(8);
        Assert.Equal("Question", Back()); // an error that came up over the loader
        // With this flag set nobody hears the key, not even the popup that answered a moment ago.
        ui.IsInFTUE = true;
        Assert.Equal("", Back());
    }

    [Fact]
    public void A_single_view_takes_the_place_of_all_of_its_kind()
    {
        Open<Lake>();
        Open<Harbour>();
        Open<Question>(ViewType.PopUp);
        Step(8);
        // Closes Lake and Harbour but not the popup, and the new Lake lands on top of it.
        ui.OpenSingleView<Lake>(ViewType.View, ViewPresetType.Default).RegisterOnLoadViewScene(view => view.UpdateData("new"));
        Step(20);
        Assert.Equal("Question Lake", OnScreen);
        ui.BackView(); // back to the question, the last thing opened before
        Step(20);
        Assert.Equal("Lake Question", OnScreen);
    }

    [Fact]
    public void A_closed_view_tells_how_it_leaves_and_can_not_be_closed_twice()
    {
        Open<Lake>();
        Step(8);
        var lake = ui.Find<Lake>();
        var told = new List<string>();
        var response = ui.CloseView(lake).RegisterCloseViewScene(() => told.Add("left"));
        response.OnFinishDataResponse += _ => told.Add("leaving");
        response.OnCloseSceneView += () => told.Add("gone");
        // The second close gets a response of its own, which must report nothing, while the first
        // still tells its three stages in order.
        ui.CloseView(lake).OnFinishDataResponse += _ => told.Add("closed twice");
        Assert.Equal("", OnScreen);
        Step(8);
        Assert.Equal(["leaving", "left", "gone"], told);
    }
}
