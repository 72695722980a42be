/*
 * Plays through the lessons without any screen: a TutorialManager runs the real tables, and this
 * class sends it the events that a game would send. Whoever uses it calls Live again and again;
 * each call lets time pass and then ends words, closes a popup or presses something that the
 * current place offers. Events go to the lessons at once, and a step that starts there comes back
 * through Begin, which can change the place or send more. So state is often set before an event is
 * sent. Start can be called again at any time between two calls and keeps only what a server would
 * know.
 */
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Tutorial;

namespace Kestro.Tests.Tutorial;

/// <summary>
/// The road of a new player as a board game: where he is, what he can press there, and which events the real game sends then. Lessons run over it with their
/// real rules. He presses what chance says, and now and then his computer goes out.
/// </summary>
sealed class Newcomer
{
    /// <summary>
    /// Shore offers nothing to press: only a lesson, or the words and popups that it brings, leads
    /// on from there.
    /// </summary>
    enum Place { Shore, Hub, Map, Spots, Aim, Lure, Bite, Fight, Results, Gear, Box, Shop }

    /// <summary>
    /// A trip without a lesson that ends it lasts at least this many casts.
    /// </summary>
    const int Casts = 12;

    /// <summary>
    /// Where each element can be seen. A step whose target is missing here speaks at once. An
    /// element that a lesson lights has to be listed, as Live looks it up without asking whether it
    /// is there.
    /// </summary>
    static readonly Dictionary<UIElementIdentity, Place> Elements = new()
    {
        [UIElementIdentity.PlayButton] = Place.Hub, [UIElementIdentity.GearBoxAvailable] = Place.Hub, [UIElementIdentity.HomeInventoryButton] = Place.Hub,
        [UIElementIdentity.MainMenuStoreButton] = Place.Hub, [UIElementIdentity.WorldMapSideButton] = Place.Map, [UIElementIdentity.SpotViewChangeButton] = Place.Spots,
        [UIElementIdentity.CastViewShoalDirectionBar] = Place.Aim, [UIElementIdentity.CastViewConsumablesArea] = Place.Aim, [UIElementIdentity.HookButton] = Place.Bite,
        [UIElementIdentity.PrecisionBar] = Place.Bite,
        [UIElementIdentity.ReelJoy] = Place.Fight, [UIElementIdentity.TensionBar] = Place.Fight, [UIElementIdentity.DistanceMeter] = Place.Fight,
        [UIElementIdentity.GearBoxInfoStartUnlockButton] = Place.Box, [UIElementIdentity.GearBoxInfoOpenNowButton] = Place.Box, [UIElementIdentity.LureBuyButton] = Place.Shop,
        [UIElementIdentity.LureSoftCurrencyButton] = Place.Shop,
    };

    readonly TutorialData data;
    /// <summary>
    /// The same seed and the same calls give the same road, so a failure can be played again.
    /// </summary>
    readonly Random random;
    /// <summary>
    /// Made once and handed to each new manager, so finished sections outlive a restart.
    /// </summary>
    readonly Memory server = new();
    /// <summary>
    /// Steps whose words are held back until he gets to the place of their target.
    /// </summary>
    readonly List<(string Section, int Step)> waiting = [];
    /// <summary>
    /// What the current step of each active section does, by section. It is the source for all that
    /// is hidden, dark or forbidden.
    /// </summary>
    readonly Dictionary<string, TutorialDataModules> running = [];
    TutorialManager lessons = null!;
    Place place;
    /// <summary>
    /// The first is the conversation that he has still to click away. The second is the name of the
    /// event that closing the open popup sends.
    /// </summary>
    string? talk, popup;
    /// <summary>
    /// Start clears only endsTrip of these. Trip and box go on after a restart, as the server would
    /// remember them.
    /// </summary>
    bool isOnTrip, hasBox, hadBox, boxTicks, endsTrip, isTense, isProtected, cursorRuns, isTaskNew;
    int casts, calls, pull;
    TutorialQuestModuleData? task;
    /// <summary>How many fish of each task the server knows of.</summary>
    readonly Dictionary<string, int> caught = [];

    public Newcomer(TutorialData data, int seed)
    {
        (this.data, random) = (data, new(seed));
        Start();
    }

    public List<string> Finished => server.Finished;
    /// <summary>The steps that he has been through: "Section.Step".</summary>
    public HashSet<string> Steps { get; } = [];

    /// <summary>What he did last, for whoever wants to know why he stands there.</summary>
    public Queue<string> Log { get; } = new();

    /// <summary>
    /// Asks the server's memory and not the manager.
    /// </summary>
    bool Has(string section) => server.Finished.Contains(section);
    bool Is(Func<TutorialGeneralModuleData, bool> what) => running.Values.Any(does => what(does.GeneralModule));
    bool IsHidden(UIElementIdentity element) => Is(does => does.HideElements.Contains(element));

    // ---- the computer

    /// <summary>Switches the game on, again if it has run.</summary>
    public void Start()
    {
        Write("start");
        lessons = new(server, data);
        talk = null;
        popup = null;
        endsTrip = false;
        task = null;
        waiting.Clear();
        running.Clear();
        // The handlers are attached before Initialize, so that no step or section that moves
        // during loading is missed.
        lessons.OnStepStarted += (section, _, _, step, _) => Begin(section, step);
        lessons.OnStepLeft += (section, step) =>
        {
            waiting.Remove((section, step));
            running.Remove(section);
        };
        // The end of a section is itself an event, and other sections can start on it.
        lessons.OnSectionFinished += name => Send(EventType.TutorialSectionFinished, name, 0, "", 0, false);
        _ = lessons.Initialize();
        // Until the second section is finished he is new: he stands at the shore in a trip, and
        // the first section has to end by time alone, as nothing else is sent in that loop. Later
        // he starts at home.
        if (!lessons.HasCompletedSection(data.Sections[1].Name))
        {
            Send(EventType.Ftue_InitializeTutorialSections);
            while (!lessons.HasCompletedSection(data.Sections[0].Name)) lessons.Tick(0.1f);
            (isOnTrip, place) = (true, Place.Shore);
        }
        else GoHome();
        Send(EventType.GameFullLoadComplete, "GameFullLoadComplete");
    }

    void Send(EventType type, params object?[] entries) => lessons.SendCommand(type, entries);

    void Write(string what)
    {
        Log.Enqueue(what);
        if (Log.Count > 60) Log.Dequeue();
    }

    // ---- what lessons do

    void Begin(string section, int step)
    {
        // Noted before anything is sent: an event from below may end this step while Begin is
        // still running, and the comparison further down notices it by this entry.
        var does = running[section] = lessons.GetStepData(section, step).DataModules;
        Steps.Add($"{section}.{lessons.GetStepData(section, step).Name}");
        Write($"    {section}.{lessons.GetStepData(section, step).Name}");
        var (general, views) = (does.GeneralModule, does.ViewsModule);
        isProtected |= general.SetInfinityEndurance;
        endsTrip |= views.ForceEndTripOnHomeButtonAtResults;
        // The old hadBox decides: the first time it is false, and he gets a box. If the step runs
        // again after he has opened it, hadBox is true and hasBox stays false, so there is no
        // second one.
        if (general.AddTimeGearBox)
        {
            (hadBox, hasBox) = (true, hasBox || !hadBox); // the server gives one, once
            Send(EventType.Gameplay_OnReceiveGearbox);
        }
        // Only one popup can be open. If a step asks for several, the last of these lines wins.
        if (general.Reward != "") popup = nameof(EventType.Store_CloseRewardView);
        if (does.SpotModule.ChangeSpot) Send(EventType.Ftue_UpdateMainmenuUI);
        if (views.ShowFTUEFinishedReward) popup = nameof(EventType.TutorialFinishedRewardCollect);
        if (does.VideoModule.useVideoClip) popup = nameof(EventType.Video_Tutorial_Close);
        if (views.OpenChangeNamePop) popup = nameof(EventType.ChangeNameView_Closing);
        // Only tasks that count fish are followed. Live tells of one that is already fulfilled,
        // not this method, so the step has begun before its end is reported.
        if (does.QuestModule is { QuestId: not "", QuestType: QuestType.CatchFishCount } given) (task, isTaskNew) = (given, true);
        // Set without GoTo, since no element belongs to the shore and no words can be waiting for
        // it.
        if (views.CloseResultsIgnoringMainMenu) place = Place.Shore;
        if (general.ForceRadialWave) Call(EventType.Gameplay_OnRadialAttention, 35);
        if (general.EnterCastPash) TurnToWater();
        if (general.ForceCast) Dive();
        if (general.Reward != "") Send(EventType.Ftue_ReceivedReward);
        if (running.GetValueOrDefault(section) != does) return; // that has led on at once
        if (Elements.TryGetValue(does.OverlayModule.Target, out var needed) && needed != place) waiting.Add((section, step));
        else Speak(does);
    }

    /// <summary>Words about something wait until that is on the screen.</summary>
    void Speak(TutorialDataModules does)
    {
        if (does.DialogueModule.ConversationData is not { Phrases.Count: > 0 } words) return;
        // New words push out the old ones, whose end is still told, but as unread. A step that
        // waits for it isn't left hanging.
        if (talk is { } interrupted) End(interrupted, isRead: false);
        // Words without a last click can't be clicked away, so he doesn't hold them as something
        // to end.
        talk = words.BlockFinalClick ? null : words.Id;
    }

    void End(string words, bool isRead)
    {
        // Cleared before the event: that may start a step that speaks, and clearing afterwards
        // would wipe out its words.
        talk = null;
        Send(EventType.Conversation_Ended, words, isRead, false);
    }

    void GoTo(Place next)
    {
        place = next;
        // Goes over a copy, because speaking can end other steps and change the list. For the same
        // reason each one is looked for again before its turn.
        foreach (var (section, step) in waiting.ToArray())
            if (waiting.Contains((section, step)) && Elements[lessons.GetStepData(section, step).DataModules.OverlayModule.Target] == next)
            {
                waiting.Remove((section, step));
                Speak(running[section]);
            }
    }

    // ---- the road

    void GoHome()
    {
        GoTo(Place.Hub);
        Send(EventType.UI_OpenHomeView);
        if (Has(TutorialScript.Finish) && random.Next(4) == 0) Send(EventType.TutorialChangeName);
    }

    void TurnToWater()
    {
        place = Place.Shore;
        Send(EventType.Ftue_EnterInCastPhase);
    }

    void Dive()
    {
        // All that belongs to one cast is set back before the events, so a step that starts on
        // them can still protect him.
        place = Place.Lure;
        calls = 0;
        pull = 0;
        isTense = false;
        isProtected = false;
        casts++;
        Send(EventType.Gameplay_EnterUnderwater);
        Send(EventType.Gameplay_LureFinishCameraAnimation);
    }

    void Call(EventType wave, int power)
    {
        // A lesson can force a wave wherever he is, but it counts only while the lure is in the
        // water.
        if (place != Place.Lure) return;
        Send(wave);
        // The power adds up over the calls: 25 four times makes 100 and brings the bite, while 35
        // twice and 25 once make 95 and need one more.
        if ((calls += power) < 100) return;
        Send(EventType.Gameplay_OnHookFish);
        (calls, isProtected, cursorRuns) = (0, false, false); // the bite begins after its news
        GoTo(Place.Bite);
    }

    /// <summary>Also when it was finished before the power went out.</summary>
    void TellOfTask()
    {
        // The count is kept apart from the task, so it survives a restart. If two fish are asked
        // for and two were caught before, the task is fulfilled as soon as it is given again.
        if (task is { } open && caught.GetValueOrDefault(open.QuestId) >= open.Value) Send(EventType.Quest_Completed, open.QuestId);
    }

    void Finish(EndGameStatus how)
    {
        // The fish is counted and the task reported before the end of the match, so lessons hear
        // Quest_Completed first.
        if (how == EndGameStatus.Win && task is { } open)
        {
            caught[open.QuestId] = caught.GetValueOrDefault(open.QuestId) + 1;
            TellOfTask();
        }
        Send(EventType.Gameplay_EndGame, how);
        // Who gives up sees no results and goes on as if he had left them.
        if (how == EndGameStatus.PlayerSurrender) LeaveResults();
        else
        {
            place = Place.Results;
            Send(EventType.UI_EndResultScreenAnimation);
        }
    }

    void LeaveResults()
    {
        if (random.Next(4) == 0)
        {
            Send(EventType.OnPlayerLevelUp, Has(TutorialScript.Finish) ? 6 : 2, 0, 0, 0);
            Send(EventType.LevelUpView_Opening);
            Send(EventType.LevelUpView_Closing);
        }
        GoHome();
        // He stays on the trip if no lesson ends it and he has made fewer than 12 casts. Otherwise
        // it ends nine times out of ten. When it doesn't, endsTrip and casts are kept, and the
        // next time he leaves the results it is tried again.
        if (!isOnTrip || !endsTrip && casts < Casts || random.Next(10) == 0) return; // the server can't always be asked
        (isOnTrip, endsTrip, casts) = (false, false, 0);
        Send(EventType.FishSlot_RewardPopupClose);
        Send(EventType.OnFishingTripEnd);
        GoHome();
    }

    void Travel()
    {
        (isOnTrip, casts) = (true, 0);
        Send(EventType.OnFishingTripStart);
        GoHome();
    }

    /// <summary>All that he can do now, each by the element that he presses for it.</summary>
    IEnumerable<(UIElementIdentity Element, Action Do)> Choices => place switch
    {
        Place.Hub =>
        [
            (UIElementIdentity.PlayButton, Play), (UIElementIdentity.HomeInventoryButton, OpenGear),
            .. Only(hasBox, (UIElementIdentity.GearBoxAvailable, OpenBox)),
            .. Only(Has(TutorialScript.Finish), (UIElementIdentity.MainMenuStoreButton, OpenShop), (default, () => Send(EventType.LureBuyTutorial)),
                (default, () => Send(EventType.OnJournalSectionVisit, random.Next(2) == 0 ? "Quest" : "Collection"))),
        ],
        Place.Shop => [(default, Buy), (default, LeaveShop)],
        Place.Map => [(UIElementIdentity.WorldMapSideButton, () => { GoTo(Place.Spots); Send(EventType.UI_WorldMapSideButton); }), (default, GoHome)],
        Place.Spots => [(UIElementIdentity.SpotViewChangeButton, Travel), (default, () => GoTo(Place.Map))],
        Place.Aim => [(default, () => { Send(EventType.OnConsumablesSet); Dive(); }), (default, GoHome)],
        Place.Lure => Is(does => does.StopLureInput) ? [] :
            [(default, () => Call(EventType.Gameplay_OnRadialAttention, 15)), (default, () => Call(EventType.Gameplay_OnDirectionalAttention, 25)),
                (UIElementIdentity.HomeButton, () => Finish(EndGameStatus.PlayerSurrender))],
        Place.Bite => [(UIElementIdentity.HookButton, Hook),
            (UIElementIdentity.ReleaseBtn, () => { if (isProtected) GoTo(Place.Lure); else Finish(EndGameStatus.PlayerSurrender); })],
        Place.Fight => [(default, Reel), (default, LetGo)],
        Place.Results => [(default, LeaveResults)],
        Place.Gear => [(default, () => Send(EventType.Inventory_OnEquipGear, GearType.Lure)), (default, () => Send(EventType.OnGearUpgrade)), (default, GoHome)],
        Place.Box when !boxTicks =>
            [(UIElementIdentity.GearBoxInfoStartUnlockButton, () => { boxTicks = true; Send(EventType.Ftue_OnOpenGearBoxInfo); }), (default, () => GoTo(Place.Hub))],
        Place.Box => [(UIElementIdentity.GearBoxInfoOpenNowButton, () => { hasBox = false; GoTo(Place.Hub); Send(EventType.GearBox_Closing); }), (default, () => GoTo(Place.Hub))],
        _ => [],
    };

    /// <summary>
    /// Lets choices appear only under a condition. Their actions are handed over but not run.
    /// </summary>
    static (UIElementIdentity, Action)[] Only(bool there, params (UIElementIdentity, Action)[] choices) => there ? choices : [];

    /// <summary>
    /// Leads three ways: without a trip to the map, in a trip before the first free play only to
    /// the water, and after that on to aiming.
    /// </summary>
    void Play()
    {
        if (!isOnTrip)
        {
            GoTo(Place.Map);
            Send(EventType.UI_ButtonMainMenuSpot);
            return;
        }
        TurnToWater();
        if (!Has(TutorialScript.FirstFreePlay)) return; // the lessons throw
        GoTo(Place.Aim);
        Send(EventType.Gameplay_StartGame);
    }

    void OpenGear()
    {
        GoTo(Place.Gear);
        Send(EventType.Inventory_OnOpeningView);
    }

    void OpenBox()
    {
        GoTo(Place.Box);
        Send(EventType.Ftue_OnOpenGearBoxInfo);
    }

    void OpenShop()
    {
        GoTo(Place.Shop);
        Send(EventType.Store_OpenView);
    }

    void Buy()
    {
        // Buying is one act here: the reward is closed at once and doesn't go through the popup
        // field.
        Send(EventType.Store_OpenPopupBuyView);
        Send(EventType.Store_CloseRewardView);
    }

    void LeaveShop()
    {
        Send(EventType.Store_CloseView);
        GoHome();
    }

    void Hook()
    {
        Send(EventType.OnStartPrecisionFeedback, 2);
        // The place changes between the two events, so words about the fight come after the news
        // of the hook and before that of the bonus.
        GoTo(Place.Fight);
        Send(EventType.OnFinishApplyDistanceBonus);
    }

    void Reel()
    {
        // The event carries a byte, the type that the lessons' conditions are checked for, while
        // the count itself stays an int.
        Send(EventType.Gameplay_OnComboIncrease, (byte)++pull);
        // The third pull makes the line tense. From then on each pull breaks it one time in three,
        // unless a lesson forbids that; otherwise the fish is landed from the fifth pull on. After
        // letting go, the next pull only tightens the line again, so a win comes only on a tense
        // line.
        if (!isTense && pull > 2)
        {
            isTense = true;
            Send(EventType.Gameplay_LineTensionStateChanged, TensionState.High, true);
        }
        else if (isTense && !Is(does => does.InfinityMode) && random.Next(3) == 0) Finish(EndGameStatus.LineBreaks);
        else if (pull > 4 && !Is(does => does.NeverWin)) Finish(EndGameStatus.Win);
    }

    void LetGo()
    {
        // Told only when the line was tense, so letting go twice sends one change.
        if (isTense) Send(EventType.Gameplay_LineTensionStateChanged, TensionState.Optimal, false);
        isTense = false;
    }

    /// <summary>A moment passes, and he does something: what is hidden or dark can't be pressed, and words and popups come first.</summary>
    public void Live()
    {
        lessons.Tick(0.5f);
        if (isTaskNew) TellOfTask();
        isTaskNew = false;
        // The first moment after a bite only sets the cursor going. From the next one on, a
        // perfect hook is reported each time, unless a lesson pauses the match.
        if (place == Place.Bite && !cursorRuns)
        {
            cursorRuns = true; // until then no answer counts
            return;
        }
        if (place == Place.Bite && !Is(does => does.PauseGameplay)) Send(EventType.Ftue_HookPerfect);
        if (talk is { } words) End(words, isRead: true);
        else if (popup is { } open)
        {
            // Emptied first, as the event may start a step that opens the next popup.
            popup = null;
            Send(Enum.Parse<EventType>(open));
        }
        else
        {
            // Light counts only at the place where its element stands: a lesson that lights
            // something at home doesn't darken the map.
            var lit = running.Values.Where(does => does.OverlayModule.HoleType != HoleType.None).SelectMany(does => does.OverlayModule.OverlayHoleElements)
                .Where(element => Elements[element] == place).ToList();
            var choices = Choices.Where(choice => !IsHidden(choice.Element) && (lit.Count == 0 || lit.Contains(choice.Element))).ToList();
            // Nothing can be pressed, as at the shore or while a lesson stops the lure. Only the
            // time that passes in the next calls, or words and popups, can lead on.
            if (choices.Count == 0) return;
            var (element, press) = choices[random.Next(choices.Count)];
            if (element is UIElementIdentity.HomeButton or UIElementIdentity.ReleaseBtn && random.Next(10) > 0) return; // nobody gives up all the time
            // Written before the press, so the log shows the cause above the steps that follow
            // from it.
            Write($"{place}: {(element == default ? "" : element)}");
            press();
        }
    }

    /// <summary>What the server remembers when the power goes out.</summary>
    sealed class Memory : IStateSync
    {
        public List<string> Finished { get; } = [];

        public Task LoadData(ITutorialData data, Action<string[], EnabledSectionState[]> onLoaded)
        {
            // Hands over copies, and all sections of the tables with all their steps enabled. It
            // answers within the call, so loading has nothing to wait for.
            onLoaded([.. Finished], [.. data.Sections.Select(section => new EnabledSectionState(section.Name, [.. section.Steps.Select(step => step.Name)]))]);
            return Task.CompletedTask;
        }

        /// <summary>
        /// Names that are already there are left out, so each stands once in the list, in the order
        /// in which they were finished.
        /// </summary>
        public void CompleteSection(params string[] names) => Finished.AddRange(names.Except(Finished));
        /// <summary>
        /// The road does without this. A manager that calls it stops the run with an exception.
        /// </summary>
        public void CompleteSectionWithRequired(string required, params string[] names) => throw new NotSupportedException();
        public void UncompleteSection(params string[] names) => Finished.RemoveAll(names.Contains);
        public bool SectionIsCompleted(string name) => Finished.Contains(name);
        /// <summary>
        /// Quest states aren't remembered here; the fish of each task are counted outside, in the
        /// player himself.
        /// </summary>
        public string GetQuestState(string questId) => "";
        public Task SetQuestState(string questId, string state) => Task.CompletedTask;
    }
}
