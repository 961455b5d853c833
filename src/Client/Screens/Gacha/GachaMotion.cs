/*
 * Runs the scene of a draw by steering two child controllers, the schoolyard and the result
 * screen. _Init gives each a linker that this controller also keeps, because the children put
 * their start events on it and those are called from here. Once the assets are loaded,
 * _StartGachaAnimation starts the show and, if the draw has no ResultData yet, asks the server for
 * it at the same time. Show and answer can finish in either order, so a flag tells the result
 * screen which came first. A replay goes through _Init again with a new draw.
 */
using Clubroom.Client.Analytics;

namespace Clubroom.Client.Screens.Gacha;

public sealed class GachaMotionViewModel : ViewModelBase
{
    public GachaMotionContentController GachaMotion = new();
    public ViewState GachaMotion_State;
    public GachaResultController GachaResult = new();
    public ViewState GachaResult_State = ViewState.Invisible;
    public AnimModel? ShortLoadingAnimationSet;
    public ViewState GachaShortLoading_State = ViewState.Invisible;
}

/// <summary>
/// The scene of a draw: the schoolyard from which the students come, then their cards side by side. The cards are the player's
/// before it begins; the server only learns that they have been seen.
/// </summary>
public sealed class GachaMotionController : Controller<GachaMotionViewModel, GachaMotionLinker>
{
    private const int GACHA_TOUCH_SE_ID = 6;
    private const int GACHA_SINGLE_BGM_ID = 9;
    private const int GACHA_MULTIPLE_BGM_ID = 8;
    private const int RESULT_BGM_ID = 7;

    private GachaMotionViewModel _ViewModel = null!;
    private GachaMotionContentLinker _MotionLinker = null!;
    private GachaResultLinkerModel _ResultLinker = null!;
    private SoundModel _GachaTouchSe = null!, _GachaSingleBgm = null!, _GachaMultipleBgm = null!, _GachaResultBgm = null!;
    /// <summary>
    /// True once Take has handed the server's answer to the result screen. ShowResults passes it
    /// on, so that screen knows whether its data is there or still to come.
    /// </summary>
    private bool _IsGachaResultReflectApiCompleted;

    protected override void _Action(GachaMotionViewModel viewModel, GachaMotionLinker? args)
    {
        (_ViewModel, var draw, var isLoading) = (viewModel, args ?? Sample(), true);
        // D5 pads the id with zeros to five digits, so 6 becomes 00006.wav.
        _GachaTouchSe = new($"Assets/App/Sounds/AssetBundles/Se/{GACHA_TOUCH_SE_ID:D5}.wav");
        (_GachaSingleBgm, _GachaMultipleBgm, _GachaResultBgm) = (Bgm(GACHA_SINGLE_BGM_ID), Bgm(GACHA_MULTIPLE_BGM_ID), Bgm(RESULT_BGM_ID));
        _Init(draw, () =>
        {
            (_ViewModel.GachaMotion_State, _ViewModel.GachaResult_State) = (ViewStateUtil.IsVisible(!draw.IsSkipAnimation), ViewStateUtil.IsVisible(draw.IsSkipAnimation));
            isLoading = false;
        });
        // Both lambdas capture the local isLoading, so the check handed over here turns false as
        // soon as _Init reports that the assets are ready.
        _ShowScene(() => _StartGachaAnimation(draw), isSync: false, () => isLoading);
    }

    /// <summary>The scene was opened with nothing in hand: it shows ten cards that nobody gets.</summary>
    private static GachaMotionLinker Sample() => new()
    {
        GachaResults = [.. new[] { 102, 203, 804, 302, 1103, 902, 503, 1202, 402, 705 }.Select(id => new GachaResultData { CardDetail = new() { MstCardId = id } })],
        ResultData = new() { UpperLimitData = new() },
        MstGachaId = 1,
    };

    private static SoundModel Bgm(int id)
    {
        var music = new SoundModel(Rpath.Bgm(id));
        Define.Sound.SetLoop(music, Define.Sound.BgmType.Normal, id);
        return music;
    }

    private void _Init(GachaMotionLinker draw, Action onReady)
    {
        // A replay uses the same controller, so the flag of the previous draw must be cleared
        // before the new one starts.
        _IsGachaResultReflectApiCompleted = false;
        // A simulator that came with the draw is kept. The log, the schoolyard and the cards must
        // all use this one instance, or they would stage different draws.
        draw.Simulator ??= new(draw.GachaResults);
        Log.Info(draw.Simulator.GetLogHeader() + draw.Simulator.GetLog());
        _ViewModel.GachaResult.ActionArgs = _ResultLinker = new()
        {
            GachaResults = draw.GachaResults,
            ResultData = draw.ResultData,
            MstGacha = MasterUtil.Find<MstGachas>(draw.MstGachaId),
            MstGachaDetail = MasterUtil.Find<MstGachaDetails>(draw.MstGachaDetailId),
            IsTutorial = draw.IsTutorial,
            TutorialRoot = draw.TutorialRoot,
            Bgm = _GachaResultBgm,
            ReplayGachaMotion = _ReplayGachaAnimation,
        };
        _ViewModel.GachaMotion.ActionArgs = _MotionLinker = new()
        {
            GachaResults = draw.GachaResults,
            Simulator = draw.Simulator,
            TouchSe = _GachaTouchSe,
            SingleBgm = _GachaSingleBgm,
            MultipleBgm = _GachaMultipleBgm,
            OnAssetLoaded = onReady,
            OnCompleteAllAnimation = ShowResults,
        };
    }

    /// <summary>
    /// Reached when the schoolyard has finished, or directly from _StartGachaAnimation when the
    /// animation is skipped.
    /// </summary>
    private void ShowResults()
    {
        (_ViewModel.GachaMotion_State, _ViewModel.GachaResult_State) = (ViewState.Invisible, ViewState.Normal);
        _ResultLinker.StartAnimationEvent!(_IsGachaResultReflectApiCompleted);
    }

    private void _StartGachaAnimation(GachaMotionLinker draw)
    {
        if (draw.IsSkipAnimation)
            ShowResults();
        else
            _MotionLinker.StartAnimationEvent!();
        // A draw that brings its ResultData, as the tutorial and the sample do, needs no request.
        // The sample has no button id, so it must not get past this point.
        if (draw.ResultData is not null)
            return;

        var button = MasterUtil.Get<MstGachaDetails>(draw.MstGachaDetailId);
        // The price is checked before the kind of payment, so a button that costs 0 is reported as
        // free even if its asset type is the ticket. Free and ticket answers also carry the
        // tickets; the last kind passes null.
        if (button.useAmount == 0)
            _Api(new GachaFreeResultPost().Body(new() { ButtonId = button.id }), (answer, _) => Take(draw, answer, answer.GachaTickets));
        else if (button.useAssetType == (int)ItemType.GachaTicket)
            _Api(new GachaTicketResultPost().Body(new() { ButtonId = button.id }), (answer, _) => Take(draw, answer, answer.GachaTickets));
        else
            _Api(new GachaResultPost().Body(new() { ButtonId = button.id }), (answer, _) => Take(draw, answer, null));
    }

    private void Take(GachaMotionLinker draw, GachaResultContents result, Item? ticket)
    {
        HeaderInfo.SetData(result.HeaderData);
        VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
        {
            // Spending is the amount before the draw minus the balance read in this callback: 500
            // paid notes before and 200 now are sent as 300.
            KpiEvents.Send("gacha", () => new Kpi.Gacha
            {
                gacha_id = _ResultLinker.MstGacha!.id,
                button_type = _ResultLinker.MstGachaDetail!.id,
                slot_num = _ResultLinker.MstGachaDetail.totalDischarge,
                consume_paid_note = draw.PaidNotes - VirtualMoneyInfo.GetPaidNotesNum(),
                consume_free_note = draw.FreeNotes - VirtualMoneyInfo.GetFreeNotesNum(),
                card_id = string.Join(',', _ResultLinker.GachaResults.Select(drawn => drawn.CardDetail!.MstCardId)),
            });
            _IsGachaResultReflectApiCompleted = true;
            _ResultLinker.InitGachaResultUIEvent!(result, ticket);
        });
    }

    /// <summary>Another draw in the same scene, behind a white sheet.</summary>
    private void _ReplayGachaAnimation(GachaMotionLinker draw)
    {
        _ViewModel.GachaShortLoading_State = ViewState.Normal;
        // _Init waits until the sheet has been drawn over the scene, because it replaces the
        // arguments of both children. The sheet leaves only after the new assets are loaded, and
        // the draw starts after it has gone.
        _ViewModel.ShortLoadingAnimationSet = new AnimModel().Add("gacha_common_whiteout_show").OnComplete(() => _Init(draw, () =>
        {
            (_ViewModel.GachaMotion_State, _ViewModel.GachaResult_State) = (ViewState.Normal, ViewState.Invisible);
            _ViewModel.ShortLoadingAnimationSet = new AnimModel().Add("gacha_common_whiteout_hide").OnComplete(() =>
            {
                _ViewModel.GachaShortLoading_State = ViewState.Invisible;
                _StartGachaAnimation(draw);
            });
        }));
    }
}
