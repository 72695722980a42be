using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Boxes;

public sealed record GearboxSlotInfoData(SlotData Slot)
{
    /// <summary>The platinum that the player has.</summary>
    public int Balance { get; init; }
    /// <summary>The button that waits for the server's answer.</summary>
    public bool IsBusy { get; init; }
    public Action? OnStart { get; init; }
    public Action? OnOpenNow { get; init; }
    /// <summary>An advertisement takes that much off the timer. Null while there is none.</summary>
    public Action? OnSpeedUp { get; init; }
    public int SpeedUpMinutes { get; init; }
    /// <summary>What are the odds?</summary>
    public Action? OnOdds { get; init; }
    public Action? OnClose { get; init; }
}

/// <summary>A gear box that isn't ready yet: what it holds, how long it takes, and what it costs not to wait.</summary>
public sealed class GearboxSlotInfo : PopupView<GearboxSlotInfoData>
{
    readonly Label waiting = new(Theme.Strong.Sized(20)) { Id = "waiting" };

    /// <summary>The time runs down before the player's eyes.</summary>
    public bool IsRunningDown { get; private set; }

    /// <summary>He sees what a speed-up has saved him.</summary>
    /// <param name="before">the seconds that were left</param>
    public void RunDown(long before)
    {
        IsRunningDown = true;
        waiting.Starttimer((int)before, (int)Data.Slot.RemainingTime, () =>
        {
            IsRunningDown = false;
            Update(Data);
        }, sentence: "GBV_OPENS_IN");
    }

    /// <summary>What the server has been asked for can't be left.</summary>
    public override void OnBackKey()
    {
        if (!Data.IsBusy) Data.OnClose?.Invoke();
    }

    GearboxSlotStatus Status => Data.Slot.SlotStatus;

    protected override Element Build() => new PopupFrame(Data.Slot.GearBoxId, OnBackKey)
    {
        Content = new Column { Gap = Theme.Space.L, AlignItems = Align.Top, Children = [Picture(), Contents(), Waiting(), Balance()] },
        Buttons = [StartButton(), SpeedUpButton(), OpenNowButton()],
    };

    Showcase Picture() => new Showcase(
        new Image(Data.Slot.GearboxSprite), new RoundButton("info-bold", () => Data.OnOdds?.Invoke(), 50) { Id = "odds", Align = Align.TopRight, Margin = 10 })
    {
        Width = 428, Height = 230, Rarity = Data.Slot.Rarity,
    }.Swaying();

    Row Contents() => new()
    {
        Gap = Theme.Space.M, Align = Align.Top,
        Children =
        [
            new GearBoxItemInfo("reel", "GBV_ITEMS", Data.Slot.TotalItems),
            new GearBoxItemInfo("helper", "GBV_HELPERS", Data.Slot.TotalConsumables),
            new GearBoxItemInfo("coin", "CURRENCY_SOFT", Data.Slot.TotalCoins),
            new GearBoxItemInfo("admission-tickets", "CURRENCY_BOOKINGTICKETS", Data.Slot.TotalTickets),
        ],
    };

    BalanceLine Balance() => new BalanceLine("platinum").Bind(line => (line.Amount, line.Visible) = (Data.Balance, Status != GearboxSlotStatus.Available));

    /// <summary>How long it takes, or that another one is first.</summary>
    Row Waiting() => new()
    {
        Gap = Theme.Space.S, Align = Align.Top,
        Children =
        [
            new Image { Width = 30, Height = 30 }
                .Bind(sign => (sign.Icon, sign.Tint) = Status == GearboxSlotStatus.Locked ? ("lock-key-fill", Theme.Amber) : ("clock-fill", Theme.Sky)),
            waiting.Bind(label => { if (!IsRunningDown) label.Term = State; }),
        ],
    };

    Term State => Status switch
    {
        GearboxSlotStatus.Locked => "GBV_OTHER_FIRST",
        GearboxSlotStatus.Available => new Term("GBV_TAKES", CountdownChip.Format(Data.Slot.RemainingTime)),
        _ => new Term("GBV_OPENS_IN", CountdownChip.Format(Data.Slot.RemainingTime)),
    };

    PrimaryButton StartButton() => new PrimaryButton("GBV_START", () => Data.OnStart?.Invoke())
    {
        Id = "start", Identity = (int)UIElementIdentity.GearBoxInfoStartUnlockButton,
    }.Bind(button => (button.Visible, button.IsBusy) = (Status == GearboxSlotStatus.Available, Data.IsBusy));

    /// <summary>One that is long enough opens the box.</summary>
    SecondaryButton SpeedUpButton() => new SecondaryButton("", () => Data.OnSpeedUp?.Invoke()) { Id = "speedUp", Icon = "monitor-play-fill" }.Bind(button =>
    {
        (button.Visible, button.IsBusy) = (Status == GearboxSlotStatus.Opening && Data.OnSpeedUp != null, Data.IsBusy);
        button.Term = Data.SpeedUpMinutes * 60 < Data.Slot.RemainingTime ? new Term("UI_ADS_SPEED_UP_BY", Data.SpeedUpMinutes) : "GBV_OPEN_NOW";
    });

    PrimaryButton OpenNowButton() => new PrimaryButton("GBV_OPEN_NOW", () => Data.OnOpenNow?.Invoke())
    {
        Id = "openNow", Identity = (int)UIElementIdentity.GearBoxInfoOpenNowButton,
    }.Bind(button =>
    {
        (button.Visible, button.IsBusy) = (Status != GearboxSlotStatus.Available, Data.IsBusy);
        button.Cost = new("platinum", Data.Slot.PriceToOpen) { CanPay = Data.Slot.MissingCurrency <= 0 };
    });
}

/// <summary>One kind of things that a box gives. Hidden if it gives none.</summary>
public sealed class GearBoxItemInfo : Column
{
    public GearBoxItemInfo(string icon, Term name, int amount)
    {
        Width = 98;
        Padding = new(4, 8);
        Skin = Theme.Card;
        Visible = amount > 0;
        AlignItems = Align.Top;
        Children = [new Image(icon, 46), new Label($"×{AmountLabel.Short(amount)}", Theme.Heading.Sized(22)), new Label(name, Theme.Tiny)];
    }
}
