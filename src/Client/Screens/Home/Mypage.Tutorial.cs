using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Missions;
using static Define.TutorialDefine;
using static RvAppBase.SceneDefine;
using TutorialId = Define.Analytics.TutorialId;

namespace Clubroom.Client.Screens.Home;

// The home's own steps in the tutorial, which its script calls for one by one.
public sealed partial class MypageController
{
    private void PrepareTutorial() => _ViewModel.TutorialContent.ActionArgs = new()
    {
        IsTutorial = _Linker.IsTutorial,
        TutorialType = TutorialType.Mypage,
        TutorialRoot = _Linker.TutorialRoot,
        TutorialInterruptAction = new(!_Linker.IsTutorial ? [] : _Linker.TutorialRoot switch
        {
            TutorialRoot.Normal or TutorialRoot.Gacha => [LeadToMissions],
            TutorialRoot.End => [ShowHelp, ShowRewards, CheckFirstLoginBonus],
            _ => Array.Empty<Action<Action>>(),
        }),
    };

    /// <summary>Has the back key lead to the missions, as the button does that the tutorial points at.</summary>
    private void LeadToMissions(Action next)
    {
        _OSEvent.AndroidBackKey.Push(() =>
        {
            _OSEvent.AndroidBackKey.Pop(nameof(LeadToMissions));
            OpenBeginnerMissions();
        }, nameof(LeadToMissions));
        next();
    }

    private void OpenBeginnerMissions() => _ChangeContent?.Invoke(
        (int)ContentId.BeginnerMission, new BeginnerMissionLinkerModel { IsTutorial = _Linker.IsTutorial, TutorialRoot = _Linker.TutorialRoot }, true);

    /// <summary>What a day in the club is like. The page that had its own occasion, at the preparation, is not shown again.</summary>
    private void ShowHelp(Action next) => _ViewModel.HelpPopup.ActionArgs = new()
    {
        ContentId = ContentId.Tutorial,
        IsAllView = true,
        IsForceDisplay = true,
        ForceDisplayMstTutorialIds =
        [
            .. MasterUtil.GetTable<MstTutorialImages>()
                .Where(page => page.sceneId == (int)ContentId.Tutorial && page.releaseType == (int)Util.TutorialReleaseType.Default).Select(page => page.id),
        ],
        OnComplete = _ =>
        {
            TutorialSteps.Send(TutorialId.PassingTutorialHelpPopup);
            next();
        },
    };

    private void ShowRewards(Action next) => _Api(new TutorialFinishPost(), (answer, _) =>
    {
        _LocalData.Save(LocalDataKeys.TutorialClear, true);
        // The notices come with the next day.
        _LocalData.Save(LocalDataKeys.OpenNoticeTime, ApiJson.Date(Util.Date.FixedTime));
        _ViewModel.TutorialRewardPopup.ActionArgs = new()
        {
            ItemList = answer.TutorialRewords,
            OnComplete = _ =>
            {
                TutorialSteps.Send(TutorialId.TutorialComplete);
                next();
            },
        };
    });

    private void CheckFirstLoginBonus(Action next) => CheckLoginBonus(() =>
    {
        next();
        // The end of the tutorial has opened more of the game: the home begins anew with all of it.
        _OSEvent.AndroidBackKey.ClearScene();
        _ChangeContent?.Invoke((int)ContentId.Mypage, new MypageLinker(), true);
    });
}
