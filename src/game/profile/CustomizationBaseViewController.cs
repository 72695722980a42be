using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>
/// The wardrobe. Whatever is pressed is marked and tried on at once, and what is marked is what "Wear" saves. What isn't saved comes off again with the tab.
/// </summary>
public sealed class CustomizationBaseViewController(
    ScreenServices services, Character character, Wardrobe wardrobe, Closet closet, GenericPopupViewController popups, IShop shop)
    : ScreenController<LooksScreen, LooksData>(services)
{
    /// <summary>What each tab can change.</summary>
    static readonly Dictionary<string, CosmeticType[]> Tabs = new()
    {
        ["body"] = [CosmeticType.BodyType, CosmeticType.Ethnicity], ["head"] = [CosmeticType.HeadSkin], ["outfit"] = [CosmeticType.OutfitSkin],
    };

    readonly Dictionary<CosmeticType, string> marked = [];
    AvatarViewer? mirror;
    bool overrideHomeWithBack;

    /// <summary>The state that the screen belongs to leads on from here.</summary>
    public Action? OnBackButton { get; set; }
    public Action? OnHomeButton { get; set; }
    public Action<float>? OnTurnFigure { get; set; }
    /// <summary>Another tab has opened: the camera looks where it matters.</summary>
    public Action<string>? OnTabButton { get; set; }
    /// <summary>Something else has been put on.</summary>
    public Action? OnChanged { get; set; }
    /// <summary>How long the avatar may hide before it shows something new, in milliseconds.</summary>
    public int PreviewDelay { get; set; }

    /// <summary>The tab that is open, or was last.</summary>
    public string Tab { get; set; } = "body";

    CosmeticType Kind => Tabs[Tab][0];

    public void OpenView(string tab) => UIManager.Run(async () =>
    {
        await closet.LoadBuilds();
        await Show(tab);
        mirror = Game.Scenes.Lasting.Add(new AvatarViewer(wardrobe, width: 240, height: 240));
        mirror.ShowBuild();
        Open(GetData, view =>
        {
            view.OnBackButton = GoBack;
            view.OnHome = GoHome;
            view.OnTurnFigure = OnTurnFigure;
            view.OnTab = OnTab;
            view.OnTry = item => Try(Kind, item.Id);
            view.OnBuild = build => Try(CosmeticType.BodyType, build.ID);
            view.OnSkin = skin => Try(CosmeticType.Ethnicity, skin.ID);
            (view.OnWear, view.OnStore) = (UIManager.Once(Wear), OnShopButtonClick);
            view.Listen(Events, EventType.Player_UpdateData, _ => UIManager.Run(Reload));
            PaintBuilds();
        }, mirror);
    }, key: "wardrobe");

    /// <summary>The tiles show the player himself in each build, as he would look afterwards.</summary>
    void PaintBuilds() => mirror?.Run(async () =>
    {
        for (int i = 0; i < closet.Builds.Count; i++)
        {
            mirror.Show(new Dictionary<CosmeticType, string>(marked) { [CosmeticType.BodyType] = closet.Builds[i].ID });
            await Wait.Frame(); // until he has taken the pose
            closet.Builds[i] = closet.Builds[i] with { SlotIcon = await mirror.Take() };
        }
        Refresh();
    }, key: "builds");

    /// <summary>The tutorial's: the next press on the house only leads back to the profile.</summary>
    public void OverrideHomeButtonWithBack() => overrideHomeWithBack = true;

    void GoBack()
    {
        Events.Dispatch(EventType.Customization_Back);
        OnBackButton?.Invoke();
    }

    void GoHome()
    {
        if (overrideHomeWithBack)
        {
            overrideHomeWithBack = false;
            GoBack();
            return;
        }
        Events.Dispatch(EventType.Customization_Home);
        OnHomeButton?.Invoke();
    }

    void OnTab(string tab)
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_SELECT);
        character.ResetSkinAndAppearance();
        UIManager.Run(async () =>
        {
            await Show(tab);
            Refresh();
            if (tab == "body") PaintBuilds();
        }, key: "wardrobe");
    }

    async Task Show(string tab)
    {
        Tab = tab;
        foreach (var type in Enum.GetValues<CosmeticType>()) marked[type] = character.GetSavedId(type);
        await closet.LoadClothes(Kind);
        OnTabButton?.Invoke(tab);
    }

    /// <summary>Something may have been bought or won meanwhile.</summary>
    async Task Reload()
    {
        await closet.LoadClothes(Kind);
        Refresh();
    }

    void Try(CosmeticType type, string id)
    {
        if (marked[type] == id) return;
        Sounds.PlayAudioClip(UISfxType.SND_BTN_SELECT);
        marked[type] = id;
        Refresh();
        if (type == CosmeticType.Ethnicity) PaintBuilds();
        character.Run(async () =>
        {
            await (type is CosmeticType.BodyType or CosmeticType.Ethnicity
                ? character.ChangeAppearance(marked[CosmeticType.BodyType], marked[CosmeticType.Ethnicity], PreviewDelay)
                : character.ChangePart(type, id, PreviewDelay));
            OnChanged?.Invoke();
        });
    }

    async Task Wear()
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_CLICK_V2);
        var choice = Array.ConvertAll(Tabs[Tab], type => (type, marked[type]));
        await Requests.Do(() => character.SaveIds(choice));
        Refresh();
    }

    // ---- what isn't owned

    void OnShopButtonClick()
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_SHOP);
        popups.OpenView(new(GenericPopupType.Confirm, CustomizationUtility.StorePopupTitle, CustomizationUtility.StorePopupMessage)
        {
            PopupSprite = Kind == CosmeticType.HeadSkin ? "billed-cap" : "t-shirt",
            MainButtonText = CustomizationUtility.StorePopupYes, MainButtonAction = _ => GoToStore(),
            SecondaryButtonText = CustomizationUtility.StorePopupCancel,
        }, autoClose: true);
    }

    void GoToStore()
    {
        OnStore?.Invoke();
        shop.Open(Kind == CosmeticType.HeadSkin ? StoreProductType.HeadSkin : StoreProductType.OutfitSkin, () => OnBackFromStore?.Invoke(), marked[Kind]);
    }

    /// <summary>The player leaves for the store ...</summary>
    public Action? OnStore { get; set; }
    /// <summary>... and comes back to the same tab.</summary>
    public Action? OnBackFromStore { get; set; }

    // ---- what it shows

    LooksData GetData()
    {
        var tiles = closet.GetTiles(worn: character.GetSavedId(Kind), selected: marked[Kind]);
        return new(Tab, Tab == "body" ? [] : tiles, tiles.Find(tile => tile.IsSelected))
        {
            Builds = closet.Builds, Skins = closet.Skins, Build = marked[CosmeticType.BodyType], Skin = marked[CosmeticType.Ethnicity],
            IsWorn = Tabs[Tab].All(type => marked[type] == character.GetSavedId(type)),
        };
    }
}
