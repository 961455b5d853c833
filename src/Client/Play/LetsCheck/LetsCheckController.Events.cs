/*
 * Holds the steps of the queue that concern events: thanks for gifts, points, and prizes, all read
 * from the _result that Finish has stored, and each going on through next.
 */
using Clubroom.Client.Play.Practice;

namespace Clubroom.Client.Play.LetsCheck;

// What only the practices of events have: students who say thank you for their gifts, points, and prizes for them.
public sealed partial class LetsCheckController
{
    /// <summary>
    /// Each student gives thanks once, and only if she has a seat, because TellBehindCover throws
    /// for an id without one.
    /// </summary>
    private void TellThanks(Action next) => TellBehindCover(
        "おくりもののお礼", "EmoteEventGiftTalk", PracticeAnimationDefine.CHECK_STAGE_EVENT_GIFT_TALK,
        [.. _result!.ReleaseGiftTalkCharacters.DistinctBy(talk => talk.CharacterId).Where(talk => _SpineCharacterData.Any(seat => seat.Character.CharacterId == talk.CharacterId)).Select(talk => (talk.CharacterId, TalkOf(talk)))], next);

    /// <summary>
    /// Only builds the step: the talk opens when the queue runs it. No reward gives an empty list.
    /// </summary>
    private SrvnQueue.Action TalkOf(PracticeReleaseGiftTalkCharacter talk) => next => _ViewModel.EventGiftTalkContent.ActionArgs = new()
    {
        MstEventCharaGiftSerif = MasterUtil.Get<MstEventCharacterGiftSerifs>(talk.MstId),
        ItemList = talk.RewardItem is { } reward ? [reward] : [],
        OnComplete = next,
    };

    private void ShowEventPoints(Action next)
    {
        if (_result!.GainEventPoint == 0)
        {
            // Without this call the queue would stop here.
            next();
            return;
        }
        _ViewModel.EventPointResult_State = ViewState.Normal;
        _ViewModel.EventPointResult.ActionArgs = new()
        {
            GainPoint = _result.GainEventPoint,
            GainSpecialEffectPoints = _result.GainSpecialEffectPoints,
            CurrentPoint = _result.CurrentEventPoint,
            OnComplete = next,
        };
    }

    private void GivePrizes(Action next) => _ViewModel.EventPointPrizePopup.ActionArgs = new() { EventRewards = _result!.EventRewardDatas, OnComplete = _ => next() };
}
