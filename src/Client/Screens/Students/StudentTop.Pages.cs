/*
 * Switches the right side of a student's page between the bond and her profile, voices, memories,
 * cards and stills, and plays what is chosen there. _RightContent holds the open page; Open and
 * Switch change it, and ShowPage fills it for the current student. Voices and memories are fetched
 * first, so their states change only with the answer, while the others show at once. Stills and
 * memories cover the notebook through CoverNotebook and HideNotebook. All of them share the
 * linker's HeaderBackActionStack, on which each pushed action has to be popped exactly once.
 */
namespace Clubroom.Client.Screens.Students;

/// <summary>What else the notebook holds of a student, in place of the bond with her. It stays open for the next student.</summary>
public sealed partial class StudentTopController
{
    /// <summary>
    /// None stands for the base content with the bond.
    /// </summary>
    private RightContentsType _RightContent;

    private enum RightContentsType { None, Profile, Voice, Memories, Cards, Stills }

    /// <summary>
    /// Starts from the base content; the last call shows it, as there is no page to fill.
    /// </summary>
    private void BindPages()
    {
        _RightContent = RightContentsType.None;
        _ViewModel.ProfileButton = () => Open(RightContentsType.Profile);
        _ViewModel.VoiceButton = () => Open(RightContentsType.Voice);
        _ViewModel.MemoriesButton = () => Open(RightContentsType.Memories);
        _ViewModel.CardButton = () => Open(RightContentsType.Cards);
        _ViewModel.StillButton = () => Open(RightContentsType.Stills);
        _ViewModel.VoiceToggle.OnValueChange = isOn => Switch(isOn, RightContentsType.Voice);
        _ViewModel.MemoryToggle.OnValueChange = isOn => Switch(isOn, RightContentsType.Memories);
        _ViewModel.PotentialListButton = ShowPotentials;
        ShowPage();
    }

    private void Open(RightContentsType page)
    {
        // Only the step away from the base content pushes a way back. Going from Voice to Memories
        // adds none, so a single step back from there leads to the base content and not to Voice.
        if (_RightContent == RightContentsType.None)
            _Linker.HeaderBackActionStack.Push(() =>
            {
                _RightContent = RightContentsType.None;
                ShowPage();
            });
        _RightContent = page;
        ShowPage();
    }

    private void Switch(bool isOn, RightContentsType page)
    {
        // A toggle that goes off needs no action, as the one that goes on opens the page. One for
        // the page already open is passed over, or its content would be fetched again.
        if (!isOn || _RightContent == page)
            return;
        InputInterfaceBase.LockForNow();
        Open(page);
    }

    /// <summary>Shows the open page for the student, once it has all that it needs.</summary>
    private void ShowPage()
    {
        switch (_RightContent)
        {
            case RightContentsType.Profile:
                _ViewModel.StudentProfileContent.ActionArgs = new() { CharacterId = Student.MstCharaId };
                break;
            case RightContentsType.Cards:
                _ViewModel.StudentCardListContent.ActionArgs = new()
                {
                    CardList = _Linker.StudentNotebookmstCharaIdContents.CardList,
                    ShowHowToObtainItPopup = ShowHowToObtainIt,
                };
                break;
            case RightContentsType.Stills:
                _ViewModel.StudentStillListContent.ActionArgs = new()
                {
                    StillList = _Linker.StudentNotebookmstCharaIdContents.StillList!,
                    ShowHowToObtainItPopup = ShowHowToObtainIt,
                    ShowStill = ShowStill,
                    ShowStillSet = ShowStillSet,
                };
                break;
            case RightContentsType.Voice:
                // Returns without ShowStates: what was visible stays until the answer is there,
                // and ShowVoices or ShowMemories then changes the states.
                _Api(new StudentNotebookmstCharaIdVoiceGet().Path(Student.MstCharaId), (answer, _) => ShowVoices(answer.VoiceList));
                return;
            case RightContentsType.Memories:
                _Api(new StudentNotebookmstCharaIdMemoriesGet().Path(Student.MstCharaId), (answer, _) => ShowMemories(answer));
                return;
        }
        ShowStates();
    }

    private void ShowStates()
    {
        _ViewModel.StudentBaseContent_State = ViewStateUtil.IsVisible(_RightContent == RightContentsType.None);
        _ViewModel.StudentProfileContent_State = ViewStateUtil.IsVisible(_RightContent == RightContentsType.Profile);
        _ViewModel.StudentCardListContent_State = ViewStateUtil.IsVisible(_RightContent == RightContentsType.Cards);
        _ViewModel.StudentStillListContent_State = ViewStateUtil.IsVisible(_RightContent == RightContentsType.Stills);
        // Voices and memories share a frame with the two toggles, so the frame is visible for both
        // and each list only for its own page.
        _ViewModel.StudentVoiceMemoriesContent_State = ViewStateUtil.IsVisible(_RightContent is RightContentsType.Voice or RightContentsType.Memories);
        _ViewModel.StudentVoiceListContent_State = ViewStateUtil.IsVisible(_RightContent == RightContentsType.Voice);
        _ViewModel.StudentMemoriesScrollContent_State = ViewStateUtil.IsVisible(_RightContent == RightContentsType.Memories);
        _ViewModel.VoiceToggle.Init = _RightContent == RightContentsType.Voice;
        _ViewModel.MemoryToggle.Init = _RightContent == RightContentsType.Memories;
    }

    private void ShowStill(StillViewerContentLinkerModel still) => CoverNotebook(state => _ViewModel.StillViewerContent_State = state, goBack =>
    {
        // The viewer gets its way back before it is started by ActionArgs.
        still.OnCompeteleViewer = goBack;
        _ViewModel.StillViewerContent.ActionArgs = still;
    });

    private void ShowStillSet(int still) => CoverNotebook(state => _ViewModel.StillMultiViewerContent_State = state, goBack =>
        _ViewModel.StillMultiViewerContent.ActionArgs = new() { MstStoryStillId = still, OnCompeteleViewer = goBack });

    /// <summary>Stills have the whole screen, with the notebook out of focus behind them, until the way back fades them out.</summary>
    /// <param name="open">Begins the viewer, which is given the way back.</param>
    private void CoverNotebook(Action<ViewState> setViewer, Action<Action> open)
    {
        // The framework doesn't see that a picture is taken.
        _Input.Lock = true;
        // Nothing is covered before the blurred picture is ready, or the picture would show the
        // viewer instead of the notebook. The callback is therefore set before Show.
        _ViewModel.BlurImage.OnComplete = () =>
        {
            _Linker.ShowHeaderContent?.Invoke(false);
            // Pushed before the viewer opens, because the way back given to the viewer pops this
            // action. The viewer and the header's way back both end in Leave.
            _Linker.HeaderBackActionStack.Push(Leave);
            setViewer(ViewState.Normal);
            open(() => _Linker.HeaderBackActionStack.Pop()());
            // Input comes back only when the fade is over, so that nobody can leave halfway
            // through it.
            _ViewModel.StillAnimModel = new AnimModel().Add(StillFade).OnComplete(() => _Input.Lock = false);
        };
        _ViewModel.BlurImage.Show();

        // Plays the same fade backwards. The viewer, the blur and the header change only at its
        // end, as the viewer has to be there while it fades.
        void Leave() => _ViewModel.StillAnimModel = new AnimModel().Add(StillFade, timeScale: -1).OnComplete(() =>
        {
            setViewer(ViewState.Invisible);
            _ViewModel.BlurImage.Hide();
            _Linker.ShowHeaderContent?.Invoke(true);
        });
    }

    private void ShowVoices(CardSerif[] voices)
    {
        // Opening the page counts as having seen the news. The flag is cleared before ShowNews,
        // which works out all marks from it.
        _Linker.StudentNotebookmstCharaIdContents.IsNewVoiceFlag = false;
        ShowNews();
        _ViewModel.StudentVoiceListContent.ActionArgs = new() { CharaId = Student.MstCharaId, VoiceList = voices, ShowHowToObtainItPopup = ShowHowToObtainIt };
        ShowStates();
    }

    private void ShowMemories(StudentNotebookmstCharaIdMemoriesContents answer)
    {
        _Linker.StudentNotebookmstCharaIdContents.IsNewMemoriesFlag = false;
        ShowNews();
        _ViewModel.StudentMemoriesScrollContent.List = [.. answer.MemoryList.Select(memory =>
        {
            var panel = new MemoryPanelViewModel(memory);
            panel.MemoryPlayButton = () =>
            {
                // Each memory loses its own mark when it is played, while the mark on the page's
                // button went when the list was opened.
                panel.NewIcon_State = ViewState.Invisible;
                Replay(memory, answer.MypageCharacterId);
            };
            return panel;
        })];
        // Back to the top, as the list may still be scrolled from the student before.
        _ViewModel.StudentMemoriesScrollContent.ScrollPositon = 0;
        ShowStates();
    }

    /// <summary>Marks what the player has yet to look at, here and in the roster.</summary>
    private void ShowNews()
    {
        var news = _Linker.StudentNotebookmstCharaIdContents;
        _ViewModel.VoiceButtonNoticeIcon_State = ViewStateUtil.IsVisible(news.IsNewVoiceFlag);
        _ViewModel.StoryButtonNoticeIcon_State = ViewStateUtil.IsVisible(news.IsNewStoryFlag);
        _ViewModel.MemoriesButtonNoticeIcon_State = ViewStateUtil.IsVisible(news.IsNewMemoriesFlag);
        // She stays marked as long as one kind of news is left: with the voices heard and a story
        // still new, the flag remains true.
        Student.IsNewFlag = news.IsNewVoiceFlag || news.IsNewStoryFlag || news.IsNewMemoriesFlag;
        _Linker.OnChangeStudent?.Invoke(Student);
    }

    private void Replay(StudentNotebookMemoryData memory, int homeStudent)
    {
        const int bondLevel = 1, birthday = 2, eventGift = 3, eventGiftTalk = 4;

        // What memoryId points to depends on the type: a row of the bond lines for bondLevel, of
        // the event gift lines for the two event types. Birthdays use MstId of the memory instead.
        int Line() => MasterUtil.Get<MstCharacterMemories>(memory.MstMemoryId).memoryId;

        switch (memory.Type)
        {
            case bondLevel:
                // Nothing follows the line here, so a replay brings neither level popups nor
                // rewards.
                Speak(MasterUtil.Get<MstCharacterBondSerifs>(Line()), () => { });
                break;
            case birthday:
                ReplayBirthday(MasterUtil.Get<MstLoginBonuses>(memory.MstId), homeStudent);
                break;
            case eventGift:
                var eventId = MasterUtil.Get<MstEventCharacterGiftSerifs>(Line()).eventId;
                // The direction differs by event, so its path is set before it gets its arguments.
                _ViewModel.EventGiftDirection.LoadPath = Rpath.EventGiftDirection(eventId);
                // HideNotebook runs right here, while the arguments are built. Only the action it
                // returns waits for the end.
                _ViewModel.EventGiftDirection.ActionArgs = new() { EventId = eventId, MstCharaId = Student.MstCharaId, OnComplete = HideNotebook() };
                break;
            case eventGiftTalk:
                _ViewModel.EventGiftTalk.ActionArgs = new() { MstEventCharaGiftSerif = MasterUtil.Get<MstEventCharacterGiftSerifs>(Line()), OnComplete = HideNotebook() };
                break;
        }
    }

    /// <summary>The party once more, without presents.</summary>
    private void ReplayBirthday(MstLoginBonuses birthday, int homeStudent)
    {
        var showNotebook = HideNotebook();
        var party = new CharacterBirthdayLinkerModel
        {
            MstLoginBonus = birthday,
            IsDirectionOnly = true,
            ApiData = new() { CharacterId = Student.MstCharaId, MypageCharacterId = homeStudent },
        };
        // Assigned afterwards, as it refers to the party itself. ActionEnd isn't set here and must
        // be in place by the time the party ends.
        party.OnComplete = () =>
        {
            party.ActionEnd!();
            _Linker.SetBgmState?.Invoke(SoundModel.States.Play);
            showNotebook();
        };
        // The music pauses for the party, and OnComplete lets it play on.
        _Linker.SetBgmState?.Invoke(SoundModel.States.Pause);
        // Every bonus type other than CharacterBirthday_1st goes to the second content.
        if (birthday.bonusType == (int)Define.LoginBonus.LoginBonusTypes.CharacterBirthday_1st)
            _ViewModel.CharacterBirthday01.ActionArgs = party;
        else
            _ViewModel.CharacterBirthday02.ActionArgs = party;
    }

    /// <summary>A memory has the screen to itself. Nothing leads back out of it but its end.</summary>
    /// <returns>Ends that.</returns>
    private Action HideNotebook()
    {
        // Whoever goes back pops this action and runs it, and it puts itself on the stack again.
        // With two actions below it the depth is 3, drops to 2 and is 3 again, so nothing is left.
        void StayHere() => _Linker.HeaderBackActionStack.Push(StayHere);

        StayHere();
        _Linker.ShowHeaderContent?.Invoke(false);
        return () =>
        {
            // Popped without being run, which is the one way to get rid of it. It must still be on
            // top, so what is shown meanwhile has to clear its own actions first.
            _Linker.HeaderBackActionStack.Pop();
            _Linker.ShowHeaderContent?.Invoke(true);
            // What was shown has locked the input for itself.
            _Input.Lock = false;
        };
    }

    /// <summary>
    /// The popup opens only with the server's answer. Its way to CardEnhance goes through
    /// ChangeContentAction, which must be set by the time it is used.
    /// </summary>
    private void ShowPotentials() => _Api(new StudentNotebookmstCharaIdPotentialGet().Path(Student.MstCharaId), (answer, _) =>
        _ViewModel.StudentPotentialListPopupContent.ActionArgs = new()
        {
            StudentNotebookData = Student,
            PotentialList = answer.PotentialList,
            ChangeCardEnhance = linker => _Linker.ChangeContentAction!((int)SceneDefine.ContentId.CardEnhance, linker, false),
        });
}
