/*
 * Shows one card of the results and plays its animations. The view model holds the result and
 * passes on requests to play; the view, when its values change, gives the result to the behaviour
 * in the scene and then makes the behaviour known to the model. The behaviour fills the parts and
 * picks the clips. A request to appear that comes before the behaviour is known waits in the model
 * until Attach.
 */
using Clubroom.Client.Media.Animation;
using Clubroom.Client.Screens.Cards;
using static Define.Card;
using static Define.Rarity;
using static MasterModel.GachaMotionDefine;

namespace Clubroom.Client.Screens.Gacha;

public sealed class GachaResultItemViewModel : ViewModelBase
{
    public TapAction? TapPoint;
    /// <summary>
    /// Raised by each assignment to Data, even of the same result, and lowered by Attach; the view
    /// does nothing while it is false.
    /// </summary>
    public bool IsChange;

    private GachaResultData? _Data;
    /// <summary>
    /// Holds one waiting request at most; a later one replaces it.
    /// </summary>
    private Action? _onAttached;

    public GachaResultData? Data
    {
        get => _Data;
        set => (_Data, IsChange) = (value, true);
    }

    /// <summary>Handed over by the view.</summary>
    internal GachaResultItemBehaviour? Behaviour { get; private set; }

    /// <summary>Has the card appear; if there is nothing to see yet, as soon as there is.</summary>
    public void ShowAnimation(Action? onComplete)
    {
        // An empty place plays nothing and doesn't call onComplete either.
        if (Data is not { } card)
            return;
        if (Behaviour is { } behaviour)
            behaviour.PlayShowAnimation(card, onComplete);
        else
            _onAttached = () => ShowAnimation(onComplete);
    }

    /// <summary>
    /// Unlike ShowAnimation, a request that comes before the behaviour is known is dropped.
    /// </summary>
    public void LoopAnimation()
    {
        if (Data is { } card)
            Behaviour?.PlayLoopAnimation(card);
    }

    internal void Attach(GachaResultItemBehaviour behaviour)
    {
        // Set before the waiting request runs; otherwise that request would find no behaviour and
        // queue itself again.
        Behaviour = behaviour;
        IsChange = false;
        var waiting = _onAttached;
        _onAttached = null;
        waiting?.Invoke();
    }
}

public sealed class GachaResultItemView : ViewBase<GachaResultItemViewModel>
{
    private GachaResultItemBehaviour? Behaviour;

    protected override void _OnValueChange()
    {
        if (Behaviour is null || _ViewModel is not { IsChange: true, Data: { } card } model)
            return;
        // Has to come before the model's Attach: this puts the card back to its initial pose,
        // which would undo an opening that the waiting request had just started.
        Behaviour.Attach(card);
        model.Attach(Behaviour);
        RefreshFieldData();
    }
}

/// <summary>One card among the results, with what is special about it.</summary>
public sealed class GachaResultItemBehaviour : Component
{
    private ClipPlayer? _Root_Anim, _NewIcon_Anim, _OverlimitContent_Anim;
    private ViewMono? _Card_ViewMono;
    private SceneObject? _NewIcon_Obj, _OverlimitContent_Obj, _CardFlash_Obj, _SSRBackFlashEffect_Obj, _MemoryPiece_Obj;
    private SceneObject? _SpEffectIcon_Obj, _HighSpEffectIcon_Obj, _DistributeSpEffectIcon_Obj;
    private Label? _OverLimitPlus_Text, _MemoryPieceNum_Text;

    public void Attach(GachaResultData result)
    {
        var (card, isStar, isPieces) = (result.CardDetail!.CopyInstance(), MasterUtil.Get<MstCards>(result.CardDetail!.MstCardId).rarity == (int)RarityType.SSR, IsPieces(result));
        // Written to the copy, so that the thumbnail shows the draw's value while the result's own
        // CardDetail is left as it was.
        card.OverLimit = result.OverLimitNum;
        var view = new CardViewModelBase();
        CardThumbnailUtil.SetData(view, card, isIllustSetting: true, showSpEffect: false);
        _Card_ViewMono?.InstantiateAfterBind(view);
        Show(_CardFlash_Obj, !isStar);
        Show(_SSRBackFlashEffect_Obj, isStar);
        // An OverLimitNum of 0 shows the new icon; 2 without pieces shows "+2"; 2 with 5 pieces
        // shows "x5" and hides the "+2".
        Show(_NewIcon_Obj, result.OverLimitNum < 1);
        Show(_OverlimitContent_Obj, result.OverLimitNum > 0 && !isPieces);
        Show(_MemoryPiece_Obj, isPieces);
        _OverLimitPlus_Text?.Text = $"+{result.OverLimitNum}";
        _MemoryPieceNum_Text?.Text = $"x{result.OverLimitItem?.ItemNum}";
        var effect = (SpecialEffectType)card.SpecialEffectType;
        Show(_HighSpEffectIcon_Obj, effect is SpecialEffectType.High);
        Show(_SpEffectIcon_Obj, effect is SpecialEffectType.Weak);
        Show(_DistributeSpEffectIcon_Obj, effect is SpecialEffectType.Distribute);
        _Root_Anim?.StopSafe();
        _Root_Anim.SetFirst(ANIM_RESULT_INIT_CARD);
    }

    public void PlayShowAnimation(GachaResultData result, Action? onComplete)
    {
        _Root_Anim.Play(ANIM_RESULT_OPEN_CARD, 1, callback: onComplete);
        // Pieces get no clip of their own here; the opening clip on the root is all they play.
        if (result.OverLimitNum < 1)
            _NewIcon_Anim.Play(ANIM_SHOW_NEW_ICON, 1);
        else if (!IsPieces(result))
            _OverlimitContent_Anim.Play(ANIM_SHOW_OVERLIMIT_ICON, 1);
    }

    /// <summary>
    /// Pieces loop on the root player, the same one that opens the card, so this belongs after the
    /// opening has ended.
    /// </summary>
    public void PlayLoopAnimation(GachaResultData result)
    {
        if (result.OverLimitNum < 1)
            _NewIcon_Anim.Play(ANIM_LOOP_NEW_ICON, 1);
        else if (IsPieces(result))
            _Root_Anim.Play(ANIM_LOOP_CHANGE_MEMORY_PIECE, 1);
        else
            _OverlimitContent_Anim.Play(ANIM_LOOP_OVERLIMIT_ICON, 1);
    }

    /// <summary>
    /// False both for a missing item and for one with a count of 0.
    /// </summary>
    private static bool IsPieces(GachaResultData result) => result.OverLimitItem is { ItemNum: > 0 };

    private static void Show(SceneObject? part, bool isShown)
    {
        if (part.IsAlive())
            part.Active = isShown;
    }
}
