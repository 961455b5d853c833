/*
 * Fills the screen that presents one card, either new or raised by a step. SetStillView does all
 * of it in one pass: badges, two copies of the still, the card before and after a step, texts,
 * flowers, rarity effects and voice. It can be called again for the next card, since earlier
 * copies are destroyed as new ones are placed. The end of the voice is reported through a
 * callback, which Dispose detaches before it stops the sound.
 */
using Clubroom.Engine.Sound;
using static Define.Rarity;
using static MasterModel.GachaMotionDefine;

namespace Clubroom.Client.Screens.Cards;

/// <summary>The picture of a card that has just come, with all that is told about it.</summary>
public sealed class GachaMotionStillBehaviour : Component
{
    private readonly SceneObject _StillPosition01_Trans = null!, _StillPosition02_Trans = null!;
    private readonly SceneObject _IconNew_Obj = null!, _IconLimit_Obj = null!, _OverLimitItem_Obj = null!;
    private readonly Label _OverLimitItemNum_Text = null!;

    // One flower for each step beyond the limit.
    private readonly SceneObject _OverLimitFlower_Obj = null!;
    private readonly SceneObject[] _Flower_Objs = [];

    // By rarity: R and below, SR, SSR.
    private readonly SceneObject[] _ResponsiveBandBg_Objs = [], _LastGlitter_Objs = [];

    private readonly Image _SignImage = null!, _Signlight = null!;
    private readonly Label _CardName_Text = null!, _CardPhrase_Text = null!, _BlackoutFlavour_Text = null!, _StandardFlavour_Text = null!;
    private readonly SceneObject _NewCharaGetVoice_Obj = null!, _TextTouchImage_Obj = null!;
    private readonly SoundSwitchBehaviour _NewCharaGetVoice = null!;

    // The card before and after the step.
    private readonly ViewMono _Card01_ViewMono = null!, _Card02_ViewMono = null!;

    /// <summary>
    /// Owned by this view: Place and Dispose destroy them, and both are null after Dispose.
    /// </summary>
    [NotCloned]
    private SceneObject? _Still01_Instance, _Still02_Instance;

    /// <param name="onVoiceComplete">Called when the voice of a new card has ended, or at once if it has none.</param>
    public void SetStillView(CharaGetMotionModel card, CharaGetMotionAsset assets, Action onVoiceComplete)
    {
        // A missing item and a count of 0 or less are treated alike. The three badges below then
        // exclude one another: new card, step gained, or pieces received instead of a step.
        var pieces = card.OverLimitItem is { ItemNum: > 0 } item ? item.ItemNum : 0;
        _IconNew_Obj.Active = !card.IsOverLimit;
        _IconLimit_Obj.Active = card.IsOverLimit && pieces == 0;
        _OverLimitItem_Obj.Active = card.IsOverLimit && pieces > 0;
        _OverLimitItemNum_Text.Text = $"×{pieces}";

        // One loaded still serves as the template for both places, so it must be among the assets
        // by now.
        var still = assets.GetAsset<SceneObject>(Rpath.CardStillPath(card.MstCardId, card.IsOverLimit))!;
        Place(ref _Still01_Instance, still, _StillPosition01_Trans);
        Place(ref _Still02_Instance, still, _StillPosition02_Trans);
        // With pieces the card doesn't rise, so both thumbnails show the same step: 4 and 4.
        // Without them, a card that has reached 4 is shown going from 3 to 4.
        if (card.IsOverLimit)
            ShowCards(card, pieces > 0 ? card.OverLimitNum : card.OverLimitNum - 1);

        (_CardName_Text.Text, _CardPhrase_Text.Text) = (card.MstCard!.characterName ?? "", card.MstCard.nickname ?? "");
        _BlackoutFlavour_Text.Text = _StandardFlavour_Text.Text = card.MstSerifs?.serif ?? "";
        _OverLimitFlower_Obj.Active = card.IsOverLimit;
        // At step 3 the flowers 0 to 2 are lit; at step 0 none are.
        for (var i = 0; i < _Flower_Objs.Length; i++)
            _Flower_Objs[i].Active = i < card.OverLimitNum;
        ShowRarity(card, assets);
        // Comes after the pictures and texts, because the callback runs within this call if the
        // card has no voice.
        SetVoice(card, assets, onVoiceComplete);
        ShowTouchImage(false);
    }

    public void ShowTouchImage(bool isShown) => _TextTouchImage_Obj.Active = isShown;

    public void Dispose()
    {
        _Still01_Instance?.Destroy();
        _Still02_Instance?.Destroy();
        (_Still01_Instance, _Still02_Instance) = (null, null);
        // Without a voice there is nothing to detach or stop.
        if (_NewCharaGetVoice.SoundModel is not { } voice)
            return;
        // Detached before the stop, so that a voice cut short can't be reported as one that has
        // ended.
        voice.OnComplete = null;
        voice.State = SoundModel.States.Stop;
        _NewCharaGetVoice.SoundModel = null;
    }

    /// <summary>
    /// Destroys the former copy first; otherwise stills would pile up at the same place from card
    /// to card.
    /// </summary>
    private static void Place(ref SceneObject? instance, SceneObject still, SceneObject place)
    {
        instance?.Destroy();
        instance = still.Clone(place);
    }

    /// <summary>
    /// The state is set before the view is instantiated from the model, so that it is there from
    /// the start.
    /// </summary>
    private static void Bind(ViewMono view, CardViewModelBase model)
    {
        model.OverCardImage_State = ViewState.Invisible;
        view.InstantiateAfterBind(model);
    }

    private void ShowCards(CharaGetMotionModel card, int before)
    {
        var old = new CardViewModelBase();
        CardThumbnailUtil.SetData(old, Util.Card.GetGachaMotionPlayDummyCard(card.MstCardId, before), before, showSpEffect: false);
        // Set after SetData to replace the picture chosen there: the old card has the picture of
        // step 0 whatever step it stands at. The risen card keeps the one from SetData.
        old.DefaultCardImage = Rpath.CardImage(card.MstCardId, 0);
        Bind(_Card01_ViewMono, old);

        var risen = new CardViewModelBase();
        CardThumbnailUtil.SetData(risen, Util.Card.GetGachaMotionPlayDummyCard(card.MstCardId, card.OverLimitNum), card.OverLimitNum, showSpEffect: false);
        Bind(_Card02_ViewMono, risen);
    }

    private void ShowRarity(CharaGetMotionModel card, CharaGetMotionAsset assets)
    {
        var rarity = (RarityType)card.MstCard!.rarity;
        // R and anything below it give 0, SR gives 1 and SSR gives 2, which is the index in both
        // arrays.
        var grade = Math.Max(0, rarity - RarityType.R);
        // One index serves both arrays, so there must be a glitter for each band.
        for (var i = 0; i < _ResponsiveBandBg_Objs.Length; i++)
            _ResponsiveBandBg_Objs[i].Active = _LastGlitter_Objs[i].Active = i == grade;
        // Signatures are fetched for SSR alone; for other rarities the asset isn't asked for.
        if (rarity == RarityType.SSR)
            _SignImage.Sprite = _Signlight.Sprite = assets.GetAsset<Sprite>(Rpath.CardSignLarge(card.MstCard.mstCharacterId));
    }

    private void SetVoice(CharaGetMotionModel card, CharaGetMotionAsset assets, Action onVoiceComplete)
    {
        _NewCharaGetVoice_Obj.Active = false;
        var path = Rpath.CardVoice(card.MstCardId, NEW_VOICE_ID);
        // A card without a loaded voice is a normal case. The callback still has to run, or a
        // caller waiting for the voice would never go on.
        if (!assets.Contains(path))
        {
            _NewCharaGetVoice.SoundModel = null;
            onVoiceComplete();
            return;
        }
        _NewCharaGetVoice.SoundModel = new(null, assets.GetAsset<AudioClip>(path)!, isPlayForce: true)
        {
            MstCharaId = card.MstCard!.mstCharacterId,
            OnComplete = onVoiceComplete,
        };
    }
}
