/*
 * Shows which cards outside a formation support it and how much they add together. _Action lets
 * CardFormationUtil choose the members and sum them up, both with the same attribute and bonus
 * setting, then builds a thumbnail for each and opens the popup. Thumbnail ties a long press to
 * the detail popup that the view model holds, and WhatCounts picks the value that stands under the
 * picture.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Protocol.Rules;
using static Define.Card;
using static Define.Thumbnail;

namespace Clubroom.Client.Screens.Formation;

public sealed class SurpportMemberPopupLinker : PopupLinkerModelBase
{
    /// <summary>Whether the bonuses of running events count and show.</summary>
    public bool ShowSpEffect;

    /// <summary>
    /// Only handed on to the card's detail popup; the members are chosen by the event that
    /// Util.Event reports as running.
    /// </summary>
    public int[] EventIds = [];
    public Define.Stage.StageType StageType;
    public CardFormation Formation = new();

    /// <summary>All cards of the player.</summary>
    public CardDetail[] Cards = [];

    /// <summary>The stage's attribute.</summary>
    public AttributeType EfectiveAttribute;
}

public sealed class SurpportMemberPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<ThumbnailViewModelBase> ThumbnailScroll = new();
    public string NormalEvaluationValueLabel = "", SpEvaluationValueLabel = "";
    public ViewState NormalEvaluationValueLabel_State, SpEvaluationValueLabel_State;
    public CardDetailPopupController CardDetailPopup = new();
}

/// <summary>The students who cheer for a formation: of everyone who isn't in it, her best card.</summary>
public sealed class SurpportMemberPopupController : PopupControllerBase<SurpportMemberPopupViewModel, SurpportMemberPopupLinker>
{
    protected override string _SharedPath => "Assets/App/Scenes/Formation/AssetBundles/SurpportMemberPopup.prefab";

    protected override void _Action(SurpportMemberPopupViewModel viewModel, SurpportMemberPopupLinker? linker)
    {
        var (effective, sp) = (linker!.EfectiveAttribute, linker.ShowSpEffect);
        var members = CardFormationUtil.GetSurpportParameters(linker.Formation, linker.Cards, effective, sp, Util.Event.GetRunningId());
        var total = Util.String.GetSeparatedNum(CardFormationUtil.GetSurpportTotalParameter(members, effective, sp));
        // The special label needs both: bonuses that count, and at least one member whose card has
        // an effect type other than 0. Both labels get the same total, and this decides which one
        // is seen.
        var isSpecial = sp && members.Any(member => member.CardDetail.SpecialEffectType != 0);

        viewModel.ThumbnailScroll.List = [.. members.Select(member => Thumbnail(viewModel, member, linker))];
        // Goes back to the start, so that a position left from an earlier list doesn't carry over
        // to this one.
        viewModel.ThumbnailScroll.ScrollPositon = 0;
        (viewModel.NormalEvaluationValueLabel, viewModel.SpEvaluationValueLabel) = (total, total);
        (viewModel.NormalEvaluationValueLabel_State, viewModel.SpEvaluationValueLabel_State) = (ViewStateUtil.IsVisible(!isSpecial), ViewStateUtil.IsVisible(isSpecial));
        _ShowPopup(viewModel, linker);
    }

    /// <summary>
    /// For a stage without an attribute WhatCounts takes the highest of the three totals, and on a
    /// tie the first: rhythm 300, melody 450 and harmony 450 show melody.
    /// </summary>
    private ThumbnailViewModelBase Thumbnail(SurpportMemberPopupViewModel viewModel, Util.Card.Parameter member, SurpportMemberPopupLinker linker)
    {
        var card = member.CardDetail;
        var thumbnail = new ThumbnailViewModelBase(card, new() { Under = WhatCounts(member, linker), ShowSpEffect = linker.ShowSpEffect });
        // A short tap gets an empty action; only the long press leads anywhere.
        thumbnail.ThumRoot = () => { };
        thumbnail.ThumRoot_Long = () => viewModel.CardDetailPopup.ActionArgs = new()
        {
            MstCardId = card.MstCardId,
            ShowSpEffect = linker.ShowSpEffect,
            EventIds = linker.EventIds,
            OnCompleteCardDetail = (_, setting) =>
            {
                // The costume goes onto the card before its picture is looked up, because the path
                // is worked out from the card. The other way round the thumbnail would keep the
                // old picture.
                setting.PutOn(card);
                thumbnail.ThumbnailImage = Rpath.CardThumbnail(card);
            },
        };
        return thumbnail;
    }

    /// <summary>The value for the stage's attribute; without one, the card's highest.</summary>
    private static Under WhatCounts(Util.Card.Parameter member, SurpportMemberPopupLinker linker) => linker.EfectiveAttribute switch
    {
        AttributeType.Rhythm => Under.Rhythm,
        AttributeType.Melody => Under.Melody,
        AttributeType.Harmony => Under.Harmony,
        _ => new[]
        {
            (Under.Rhythm, member.GetRhythmTotal(linker.ShowSpEffect)),
            (Under.Melody, member.GetMelodyTotal(linker.ShowSpEffect)),
            (Under.Harmony, member.GetHarmonyTotal(linker.ShowSpEffect)),
        }.MaxBy(value => value.Item2).Item1,
    };
}
