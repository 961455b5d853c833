/*
 * Holds the steps of the result screen, which BeginWhenReady queues in a fixed order. A step gets
 * a callback named next and calls it when its animation, popup or tap is over; a step that never
 * does so holds the queue, which is meant only where the scene changes instead. The steps share
 * the view model, the server's answer and the list of reached bond levels, so they may run only
 * once the answer is in. After the last one, Leave offers the way out, and the methods at the end
 * choose the scene it leads to.
 */
using System.Globalization;
using Clubroom.Client.Platform;
using Clubroom.Client.Play.Practice;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Screens.Title.Tutorial;
using static Define.Character;
using static Define.TutorialDefine;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Play.Results;

// What the result shows, one step after another. A tap hurries each of them.
public sealed partial class ResultController
{
    /// <summary>
    /// Voice number of the cry, the same for whichever student has reached a level; the voice of
    /// her line comes from the serif instead.
    /// </summary>
    private const int BondsUpCry = 145;

    private void Blur(Action next)
    {
        // Set before Show, so that the callback is in place whenever the blur ends.
        _ViewModel.BlurImage.OnComplete = () =>
        {
            OfferHelp();
            next();
        };
        _ViewModel.BlurImage.Show();
    }

    private void OfferHelp()
    {
        var practice = MstPracticeCompatible.GetMstParactice(_PracticeApiData.StageId, PracticeCast.EventTypeOf(_PracticeApiData));
        _ViewModel.HelpButton_State = ViewState.Normal;
        var score = _PracticeApiData.Characters.Sum(student => student.Score);
        // Only the words depend on the score; the help button stays whatever the rank.
        _ViewModel.HelpLabel_State = ViewStateUtil.IsVisible(score < practice.borderA);
        // The pattern looks at the first goal alone, and an empty list counts as not cleared. With
        // a border of 50,000 and a score of 48,800 the words name 1,200 missing points, unless
        // that first goal has been cleared.
        _ViewModel.HelpWords = RankHelp.WordsFor(score, practice.borderB, _ResultApiData!.Achieves is [{ IsCleard: true }, ..]);
    }

    private void ShowCards(Action next)
    {
        var cards = _ResultApiData!.Cards;
        // entered counts the cards sent in so far, left those whose meters are still to finish.
        // They are apart because a card comes in while the meters of earlier ones may still be
        // running.
        var (entered, left, isHurried) = (0, cards.Length, false);
        _ViewModel.Cards_State = _ViewModel.SkipResultCardButton_State = ViewState.Normal;
        _ViewModel.SkipResultCardButton = () =>
        {
            // Cards already on the table are skipped below; those still to come read this flag as
            // they enter and hurry by themselves.
            isHurried = true;
            _ViewModel.SkipResultCardButton_State = ViewState.Invisible;
            foreach (var card in _Cards.Take(entered))
                card.SkipMeterEffect();
        };
        _Linker.PlayCardVoice!();
        _Input.Lock = false;
        Enter();

        void Enter()
        {
            // The index on the left is evaluated before the increment on the right, so card and
            // controller belong together. Each card calls Enter again once it is in, which brings
            // the next. There are five controllers, so the answer may hold no more than five
            // cards.
            if (entered < cards.Length)
                _Cards[entered].ActionArgs = new() { CardInfo = cards[entered++], IsHurried = isHurried, OnCardIn = Enter, OnMeterComplete = End };
        }

        void End()
        {
            // Meters may finish in any order, so they are counted: with three cards left goes 2,
            // 1, 0, and only the third call goes on.
            if (--left > 0)
                return;
            _ViewModel.SkipResultCardButton_State = ViewState.Invisible;
            next();
        }
    }

    private void TellBonds(Action next)
    {
        _farewell.Pause();
        // The queue is a copy. Skipping empties it, while GiveBondRewards still needs the whole
        // list afterwards.
        _BondsRankUp(new(_BondsUpList), next);
    }

    /// <summary>
    /// A student rejoices, says what the new level has moved her to say, and waits for a tap. Whoever skips the others finds
    /// their levels on the cards and their lines in the students' notebook.
    /// </summary>
    private void _BondsRankUp(Queue<BondsUpData> ups, Action next)
    {
        // Ends the chain of calls: nobody has reached a level, the last one has been shown, or a
        // skip has emptied the queue.
        if (!ups.TryDequeue(out var up))
        {
            _ViewModel.BondsUp_State = ViewState.Invisible;
            next();
            return;
        }
        var serif = up.MstSerif;
        up.CardController.PlayBondsUpAnimation();
        _ViewModel.BondsUpNameLabel = MasterUtil.Get<MstCharacters>(serif.mstCharacterId).givenName ?? "";
        _ViewModel.BondsUpLevelLabel = $"{serif.level}";
        _ViewModel.BondsUpSerifBoxLabel!.Text = "";
        var student = _ViewModel.BondsUpStandChara = new()
        {
            AssetPath = Rpath.StandChara(serif.mstCharacterId, 1),
            MstCharaId = serif.mstCharacterId,
            FaceId = FaceType.Blink,
        };
        _ViewModel.BondsUp_State = ViewState.Normal;

        // Made before its steps are added, because the skip button and the callbacks below resume
        // or skip this very animation through its State.
        var (anim, isSkipped) = (new AnimModel(), false);
        // The current student has already left the queue, so the last one has no skip button.
        _ViewModel.SkipBondsUpButton_State = ViewStateUtil.IsVisible(ups.Count > 0);
        _ViewModel.SkipBondsUpButton = () =>
        {
            // Emptying the queue drops the other students, and the flag carries the current one
            // past both pauses below.
            ups.Clear();
            (isSkipped, anim.State) = (true, AnimModel.States.Skip);
        };
        _ViewModel.BondsUpAnim = anim
            .Add("result_bonds_up_in_01", onComplete: () =>
            {
                // Without this check a skipped animation would still stop here and wait for the
                // cry.
                if (isSkipped)
                    return AnimModel.States.Skip;
                student.FaceId = (FaceType)serif.faceId;
                // The animation pauses on the return below, and the end of the cry sets it going
                // again.
                Say(serif.mstCharacterId, BondsUpCry, () => anim.State = AnimModel.States.Play);
                return AnimModel.States.Pause;
            })
            .Add("result_bonds_up_in_02", onComplete: () =>
            {
                if (isSkipped)
                    return AnimModel.States.Skip;
                // The same pause as above, but this time it is the player's tap that ends it.
                Speak(serif, () => anim.State = AnimModel.States.Play);
                return AnimModel.States.Pause;
            })
            .Add("result_bonds_up_out", onStart: () => true)
            .OnComplete(() => _BondsRankUp(ups, next));
    }

    /// <summary>
    /// The callback may be null: the cry drives the animation, while a line's voice drives nothing,
    /// since a tap ends the line.
    /// </summary>
    private void Say(int characterId, int voiceId, Action? onComplete) => _ViewModel.BondsUpVoice = new()
    {
        LoadPath = Rpath.Voice(characterId, voiceId),
        MstCharaId = characterId,
        Type = SoundManager.Types.Voice,
        IsReplay = true,
        OnComplete = onComplete,
    };

    /// <summary>The first tap completes the line, the next one goes on.</summary>
    private void Speak(MstCharacterBondSerifs serif, Action onTap)
    {
        // A voice number of 0 means that the line is only written.
        if (serif.voiceId != 0)
            Say(serif.mstCharacterId, serif.voiceId, null);
        var line = _ViewModel.BondsUpSerifBoxLabel!;
        var isWhole = false;
        line.Text = serif.serif ?? "";
        // ShowWhole is given to the feed as well as called by the tap, so for a line that has run
        // to its end a single tap is enough.
        line.PlayFeed(0, line.Text.Length - 1, 1, ShowWhole);
        _Input.Lock = false;
        _ViewModel.BondsUpButton = () =>
        {
            // A tap on a whole line removes the button before it calls onTap, so one line can't
            // resume the animation twice.
            if (isWhole)
            {
                (_ViewModel.BondsUpButton, _ViewModel.BondsUpTapMark) = (null, ViewState.Invisible);
                onTap();
            }
            else
            {
                line.Skip();
                ShowWhole();
            }
        };

        void ShowWhole() => (isWhole, _ViewModel.BondsUpTapMark) = (true, ViewState.Normal);
    }

    private void GiveBondRewards(Action next)
    {
        // One model for each level in the list, kept only if that level brings rewards; all that
        // remain go into a single popup.
        BondsRewardModel[] rewards =
        [
            .. _BondsUpList.Select(up => BondsRewardModel.OfLevel(up.MstSerif.mstCharacterId, up.MstSerif.level)).Where(level => level.ReleaseBondsRewardList.Length > 0),
        ];
        if (rewards.Length == 0)
            next();
        else
            _ViewModel.BondsRewardGetPopup.ActionArgs = new() { RewardList = rewards, OnComplete = _ => next() };
    }

    private void RaiseRank(Action next)
    {
        var rank = _ResultApiData!.UserRank!;
        // Experience arrives as text and is parsed here, as are the bounds of the ranks.
        var (before, after) = (Number(rank.BeforeExp), Number(rank.AfterExp));
        var meter = new GainMeter(_ViewModel.UserRankBeforeMeter, _ViewModel.UserRankGainMeter, Array.ConvertAll(rank.TotalExps, Number));
        meter.Show(before);
        _ViewModel.UserRankGainMeter.LevelOffset = rank.BeforeRank;
        // Tells the full gain even where the meter stops at its last bound: from 900 to 1,300 it
        // reads +400, though a meter that ends at 1,000 grows by only 100.
        _ViewModel.UserRankGainLabel = $"+{Util.String.GetSeparatedNum((int)(after - before))}";
        _ViewModel.UserRank_State = ViewState.Normal;
        // Skip does nothing until Fill has given the meter a callback.
        _ViewModel.SkipResultUserRankButton = meter.Skip;
        _ViewModel.Anim = new AnimModel().Add("result_user_rank").OnComplete(() =>
        {
            // Must come before Fill. Without any gain Fill calls End at once, and End has to find
            // the button shown to hide it again.
            _ViewModel.SkipResultUserRankButton_State = ViewState.Normal;
            meter.Fill(after, End);
        });

        void End()
        {
            _ViewModel.SkipResultUserRankButton_State = ViewState.Invisible;
            // The popup waits for the player by itself, so the tap mark and the screen tap are
            // only needed without a new rank.
            if (rank.IsRankUp)
            {
                _ViewModel.RankUpPopup.ActionArgs = new() { UserRankUp = rank, OnComplete = _ => next() };
                return;
            }
            _ViewModel.TapMark_State = ViewState.Normal;
            _Linker.ShowScreenTap!(next);
        }
    }

    /// <summary>
    /// Reads a point as the decimal sign whatever the device's language: "1.5" is one and a half.
    /// Text that is no number throws.
    /// </summary>
    private static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    private void ShowGoals(Action next)
    {
        _ViewModel.TapMark_State = ViewState.Invisible;
        _ViewModel.Anim = new AnimModel()
            .Add("result_cards_out", onComplete: () =>
            {
                // Hidden only after the cards have moved out, and the goals shown before their own
                // animation starts.
                _ViewModel.Cards_State = _ViewModel.UserRank_State = ViewState.Invisible;
                _ViewModel.Achieve_State = ViewState.Normal;
                // From here on a student has the place beside the help.
                _ViewModel.HelpLabel_State = ViewState.Invisible;
                return AnimModel.States.Play;
            })
            .Add("result_achieve_show")
            .OnComplete(() =>
            {
                // The empty callback means that the result doesn't wait for the platform's reply.
                SocialPlatformManager.CompleteAchievements(_ResultApiData!.AchievementIds, _ => { });
                // Releases the lock that AskForResult set when the answer arrived.
                ToastViewModel.Lock = false;
                // The goals were filled with Init once the assets had loaded; Play runs their own
                // queue, whose end calls next.
                HandToAchieve(ResultAchieveLinkerModel.States.Play, next);
            });
    }

    /// <summary>What there is to tell beside: each only if there is something.</summary>
    private IEnumerable<SrvnQueue.Action> News()
    {
        // The queue reads these steps as the result begins, so the conditions are tested then,
        // while a popup opens only when its turn comes.
        var result = _ResultApiData!;
        // The last of the tutorial's popups leads away from here.
        if (_Linker.IsTutorial)
            yield return LetLook;
        if (result.ExistPresentItem)
        {
            yield return next => _ViewModel.PresentReceiveOverflowPopup.ActionArgs = new()
            {
                TitleLabel = LocalizeUtil.GetUILocalizeText("[@#プレゼント_アイテム上限PU（プレゼントを受取した場合）_PU見出し]"),
                BodyLabel = LocalizeUtil.GetUILocalizeText("[@#プレゼント_アイテム上限PU（プレゼントへ送る場合）_説明文言]"),
                OnComplete = _ => next(),
            };
        }
        if (result.ReleaseTutorialMstIds.Length > 0)
        {
            yield return next => _ViewModel.HelpPopup.ActionArgs = new()
            {
                ContentId = ContentId.StageResult,
                IsForceDisplay = true,
                ForceDisplayMstTutorialIds = result.ReleaseTutorialMstIds,
                OnComplete = _ => next(),
            };
        }
        // Chapter 0 stands for none.
        if (result.ReleaseChapter != 0)
            yield return next => _ViewModel.ReleaseStagePopup.ActionArgs = new() { ReleaseChapter = result.ReleaseChapter, OnComplete = _ => next() };
        if (result.ReleaseMainStoryDetails.Length > 0)
            yield return TellStories;
    }

    /// <summary>Shows what has been found for as long as the player likes.</summary>
    private void LetLook(Action next)
    {
        // Set anew by Leave, which gives the same button its final meaning.
        _ViewModel.NextButton = () =>
        {
            _ViewModel.NextButton_State = ViewState.Invisible;
            next();
        };
        _ViewModel.NextButton_State = ViewState.Normal;
        _Input.Lock = false;
    }

    private void TellStories(Action next) => _ViewModel.StoryReleasePopup.ActionArgs = new()
    {
        EventId = _PracticeApiData.EventId,
        StoryDetails = _ResultApiData!.ReleaseMainStoryDetails,
        AdvName = _PracticeApiData.AdvName,
        Gender = _PracticeApiData.Gender,
        NextSceneData = NextScene(),
        IsTutorial = _Linker.IsTutorial,
        TutorialRoot = _Linker.TutorialRoot,
        OnComplete = _ =>
        {
            // In the tutorial next is never called: closing the story popup leads to the question,
            // and that either reopens the popup or changes the scene.
            if (_Linker.IsTutorial)
                OfferSkip(() => TellStories(next));
            else
                next();
        },
    };

    /// <summary>Who doesn't want to read the story in the tutorial may go on after it.</summary>
    private void OfferSkip(Action onStay) => _ViewModel.TutorialSkipPopup.ActionArgs = new()
    {
        TutorialRoot = _Linker.TutorialRoot,
        TutorialSkip = TutorialSkip.Club,
        NowProgress = _Linker.TutorialRoot == TutorialRoot.Normal ? 6 : 7,
        OnComplete = answer =>
        {
            // Answer 0 goes back to the stories. Any other posts the skip, and the scene changes
            // only once the server has answered.
            if (answer == 0)
                onStay();
            else
                _Api(new TutorialPracticeSkipPost(), (_, _) => _ChangeScene(AfterTutorial()));
        },
    };

    private void Leave()
    {
        // The button and a tap anywhere lead to the same scene, which is worked out at the moment
        // of the tap.
        _ViewModel.NextButton = () => _ChangeScene(NextScene());
        _ViewModel.NextButton_State = ViewState.Normal;
        _Linker.ShowScreenTap!(() => _ChangeScene(NextScene()));
    }

    /// <summary>
    /// The tutorial goes first, then a newly opened chapter, which leads to the choice of chapters;
    /// otherwise the player returns to the stages.
    /// </summary>
    private NextSceneData NextScene() => _Linker.IsTutorial ? AfterTutorial()
        : _ResultApiData!.ReleaseChapter == 0 ? StageSelect()
        : new(R.Scenes.Main, new MainLinker { ContentId = (int)ContentId.ChapterSelect, ContentLinker = new ChapterSelectContentLinkerModel() });

    /// <summary>
    /// Also the way out when the server refuses the result, so it must do with the practice data
    /// and not touch the answer.
    /// </summary>
    private NextSceneData StageSelect()
    {
        var practice = MstPracticeCompatible.GetMstParactice(_PracticeApiData.StageId, PracticeCast.EventTypeOf(_PracticeApiData));
        var stages = new StageSelectContentLinkerModel { EventId = _PracticeApiData.EventId, MstChapterId = practice.mstChapterId };
        return new(R.Scenes.Main, new MainLinker { ContentId = (int)ContentId.StageSelect, ContentLinker = stages });
    }

    /// <summary>
    /// Only two roots have a way on; another one throws. TellStories builds its popup with this
    /// too, so the exception can come before anyone leaves.
    /// </summary>
    private NextSceneData AfterTutorial() => _Linker.TutorialRoot switch
    {
        TutorialRoot.Normal => TutorialScenes.Gacha(_Linker.TutorialRoot),
        TutorialRoot.Gacha => TutorialScenes.Home(_Linker.TutorialRoot),
        var root => throw new InvalidOperationException($"未定義の遷移先: {root}"),
    };
}
