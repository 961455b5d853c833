/*
 * Exchanges gacha points for a card. The root controller looks at the target cards and opens a
 * notice that nothing is left, the confirmation itself, or one of two popups for choosing, which
 * lead to the same confirmation. The confirmation posts the exchange, lets a student call, and
 * changes to the presentation with the answer. If the gacha has run out, it asks the root to show
 * the time limit popup instead, which leads back to the gacha screen.
 */
using Clubroom.Client.Screens.Cards;
using static Define.Gacha;

namespace Clubroom.Client.Screens.Gacha;

public sealed class GachaUpperLimitExecPopupRootLinker
{
    /// <summary>
    /// UpperLimitData in it must not be null, as the root controller reads it at once.
    /// </summary>
    public GachaInfoData GachaData = new();
    public MstGachas MstGacha = null!;

    /// <summary>The card that is introduced at once; 0 for none.</summary>
    public int FirstShowCardId;

    public GachaCardGuide Guide = null!;
}

public sealed class GachaUpperLimitExecPopupRootViewModel : ViewModelBase
{
    public GachaUpperLimitExecPopupController GachaUpperLimitExecPopup = new();
    public GachaPickupSelectPopupController GachaPickupSelectPopup = new();
    public GachaPickupCardListPopupController GachaPickupCardListPopup = new();
    public CardIntroductionPopupController CardIntroductionPopup = new();
    public TimeLimitOverPopupController NothingLeftPopup = new(), TimeLimitOverPopupContent = new();
}

/// <summary>Exchanges points for a card: the player chooses one, unless there is only one, and confirms.</summary>
public sealed class GachaUpperLimitExecPopupRootController : Controller<GachaUpperLimitExecPopupRootViewModel, GachaUpperLimitExecPopupRootLinker>
{
    protected override void _Action(GachaUpperLimitExecPopupRootViewModel viewModel, GachaUpperLimitExecPopupRootLinker? args)
    {
        var (points, name) = (args!.GachaData.UpperLimitData!, (UpperLimitGachaNameType)args.MstGacha.upperLimitType);
        var cards = points.TargetCards;
        // This check has to come first: a single card that can't be received would otherwise go
        // straight to its confirmation. An empty array ends here too, since Exists finds nothing
        // in it.
        if (!Array.Exists(cards, card => card.CanReceive))
            viewModel.NothingLeftPopup.ActionArgs = new();
        else if (cards is [var only])
            Confirm(only.CardDetail!.MstCardId);
        else if ((CardIntroductionType)args.MstGacha.cardIntroductionType is CardIntroductionType.Panel && cards.Length <= GachaPickupSelectPopupController.Places)
            viewModel.GachaPickupSelectPopup.ActionArgs = new() { UpperLimitGachaNameType = name, Data = points, ShowGachaUpperLimitExecPopupEvent = Confirm };
        else
            ShowList();

        // Used when there are more cards than the select popup has Places, and for every
        // introduction type but Panel.
        void ShowList()
        {
            var list = new GachaPickupCardListPopupLinkerModel { UpperLimitGachaNameType = name, TargetCards = cards, SelectCard = Confirm, SelectCardLongTap = Introduce };
            // Introduce expects to find its card among the targets, so the first card is only
            // introduced if it is one of them. With 0 or a card of another gacha the list opens
            // plainly.
            if (Array.Exists(cards, card => card.CardDetail!.MstCardId == args.FirstShowCardId))
                list.OnShow = () => Introduce(args.FirstShowCardId);
            viewModel.GachaPickupCardListPopup.ActionArgs = list;
        }

        void Introduce(int cardId)
        {
            var card = Array.Find(cards, card => card.CardDetail!.MstCardId == cardId)!;
            viewModel.CardIntroductionPopup.ActionArgs = args.Guide.Introduce(new() { CardDetail = card.CardDetail!, CardNum = card.CardNum }, GachaViewState.GachaUpperLimitIntroduction);
        }

        // Each way of choosing ends here with a card id, which must be one of the targets.
        // OnComplete of the time limit popup ignores the answer, so the gacha screen is opened
        // again however that popup is closed.
        void Confirm(int cardId) => viewModel.GachaUpperLimitExecPopup.ActionArgs = new()
        {
            UpperLimitGachaNameType = name,
            MstGachaId = args.GachaData.Id,
            UpperLimitData = points,
            CardData = Array.Find(cards, card => card.CardDetail!.MstCardId == cardId)!,
            ShowGachaTimeLimitOverPopupEvent = () => viewModel.TimeLimitOverPopupContent.ActionArgs = new()
            {
                OnComplete = _ => _ChangeScene(R.Scenes.Main, new MainLinker { ContentId = (int)SceneDefine.ContentId.Gacha }),
            },
        };
    }
}

public sealed class GachaUpperLimitExecPopupLinker : PopupLinkerModelBase
{
    public UpperLimitGachaNameType UpperLimitGachaNameType;
    public int MstGachaId;
    public GachaUpperLimitData UpperLimitData = new();
    public GachaUpperLimitCard CardData = new();
    public Action? ShowGachaTimeLimitOverPopupEvent;
}

public sealed class GachaUpperLimitExecPopupViewModel : PopupViewModelBase
{
    public string InfoLabel = "", CardNameLabel = "", NumLabel = "", NeedNum = "", HaveNum = "", ExecNum = "";
    public CardViewModelBase Card = new();
    public ViewState ExecInfo_State, OkButton_State;
    public TapAction? OkButton, CancelButton;
    public SoundViewModel ExecVoice = new();

    /// <summary>
    /// Only cancelling closes this popup with an answer; a successful exchange leaves by changing
    /// the scene.
    /// </summary>
    public enum PopupState { None = 0 }
}

/// <summary>Asks before points become a card.</summary>
public sealed class GachaUpperLimitExecPopupController : PopupControllerBase<GachaUpperLimitExecPopupViewModel, GachaUpperLimitExecPopupLinker>
{
    private const string CARD_HAVE_NUM_KET = "[@#ガチャ_確定ガチャ確認PU_カード所持数]";

    protected override void _Action(GachaUpperLimitExecPopupViewModel viewModel, GachaUpperLimitExecPopupLinker? args)
    {
        var (points, card) = (args!.UpperLimitData, MasterUtil.Get<MstCards>(args.CardData.CardDetail!.MstCardId));
        viewModel.InfoLabel = LocalizeUtil.GetUILocalizeText(args.UpperLimitGachaNameType is UpperLimitGachaNameType.Common
            ? "[@#ガチャ_確定ガチャ確認PU_本文-汎用]"
            : "[@#ガチャ_確定ガチャ確認PU_本文]");
        viewModel.Card = new();
        CardThumbnailUtil.SetData(viewModel.Card, new() { MstCardId = card.id }, 0, showSpEffect: false);
        viewModel.CardNameLabel = $"{card.nickname}\n{card.characterName}";
        viewModel.NumLabel = LocalizeUtil.GetUILocalizeText(CARD_HAVE_NUM_KET, $"{args.CardData.CardNum}");
        // Having exactly the required points is enough. When they fall short, the number held
        // turns red.
        var isEnough = points.CurrentPoint >= points.RequirePoint;
        (viewModel.NeedNum, viewModel.HaveNum, viewModel.ExecNum) = ($"{points.RequirePoint}", $"{points.CurrentPoint}", $"{points.RemainCount}");
        if (!isEnough)
            viewModel.HaveNum = Util.String.GetColorText(viewModel.HaveNum, ColorPalette.Red);
        // For an exchange without a limit, the count is only a marker and not a number to show, so
        // its line is hidden.
        viewModel.ExecInfo_State = ViewStateUtil.IsVisible(points.RemainCount != NO_LIMIT_EXCHANGE_COUNT);
        // Both conditions matter: the root only makes sure that some card can be received, so the
        // one chosen may still be refused here, and it never compares the points.
        viewModel.OkButton_State = ViewStateUtil.IsEnable(isEnough && args.CardData.CanReceive);
        viewModel.OkButton = () => Exchange(viewModel, args, card.id);
        viewModel.CancelButton = () => _ClosePopup(viewModel, GachaUpperLimitExecPopupViewModel.PopupState.None);
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// Sends only the two ids; the cards and the new state of the points come from the answer. The
    /// scene changes when the timer from GachaCall ends, so _Timer must be assigned or the player
    /// would stay here.
    /// </summary>
    private void Exchange(GachaUpperLimitExecPopupViewModel viewModel, GachaUpperLimitExecPopupLinker linker, int cardId) =>
        _Api(new GachaUpperlimitExecPost().Body(new() { MstGachaId = linker.MstGachaId, MstCardId = cardId }), (answer, _) =>
        {
            HeaderInfo.SetData(answer.HeaderData);
            // The same simulator picks the student who calls and goes on to the presentation, so
            // both rest on one reading of the results.
            var simulator = new GachaMotionSimulator(answer.GachaResults);
            (viewModel.ExecVoice, _Timer) = GachaCall.Start(simulator.OpenVoiceCharaId, () => _ChangeScene(R.Scenes.GachaMotion, new GachaMotionLinker
            {
                GachaResults = answer.GachaResults,
                ResultData = new() { GachaResults = answer.GachaResults, UpperLimitData = answer.UpperLimitData },
                Simulator = simulator,
                MstGachaId = linker.MstGachaId,
            }));
        }, error =>
        {
            // Both codes lead to the time limit popup and from there to a fresh gacha screen.
            // Other errors go to the common handler.
            if (error.Code is RvbExceptionCode.GACHA_EXPIRED_CODE or RvbExceptionCode.GACHA_CONDITION_ERROR)
                linker.ShowGachaTimeLimitOverPopupEvent!();
            else
                RvbExceptionManager.ThrowException(error);
        });
}
