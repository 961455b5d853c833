/*
 * Lists the unison skills of a formation and marks the active ones. _Action finds the skill that
 * an anniversary music adds, lets CardFormationUtil judge everything by formation, attribute and
 * events, and makes a panel of each result before the popup opens.
 */
using Clubroom.Protocol.Rules;
using static Define.Card;

namespace Clubroom.Client.Screens.Formation;

public sealed class UnisonSkillPopupLinker : PopupLinkerModelBase
{
    public CardFormation Formation = new();

    /// <summary>The attribute of the stage, for which a skill must work to be active.</summary>
    public AttributeType EfectiveAttribute;

    public int[] EventIds = [];
    public int AnnivMusicId;

    /// <summary>Students who have played already.</summary>
    public int[] AnnivPlayedMemberIds = [];
}

public sealed class UnisonSkillPopupViewModel : PopupViewModelBase
{
    public ViewState NoneText_State;
    public RvbScrollViewModel<FormationUnisonSkillPanelViewModel> ThumbnailScroll = new();
}

/// <summary>All unison skills of a formation, with those that are active.</summary>
public sealed class UnisonSkillPopupController : PopupControllerBase<UnisonSkillPopupViewModel, UnisonSkillPopupLinker>
{
    protected override void _Action(UnisonSkillPopupViewModel viewModel, UnisonSkillPopupLinker? linker)
    {
        // Holds one skill id at most. An AnnivMusicId without a row leaves it empty, so nothing is
        // added to the formation's skills.
        int[] extra = [.. MasterUtil.GetTable<MstAnnivEventProdConcertMusics>().Where(mst => mst.id == linker!.AnnivMusicId).Take(1).Select(music => music.unisonSkillId)];
        var skills = CardFormationUtil.GetUnisonSkills(linker!.Formation, linker.EfectiveAttribute, linker.EventIds, extra);
        viewModel.NoneText_State = ViewStateUtil.IsVisible(skills.Length == 0);
        viewModel.ThumbnailScroll.ScrollPositon = 0;
        // Outline and icon follow the same flag and are set here because the panel's constructor
        // doesn't know it. The students who have played only turn heads grey.
        viewModel.ThumbnailScroll.List =
        [
            .. skills.Select(skill => new FormationUnisonSkillPanelViewModel(skill.Data, linker.AnnivPlayedMemberIds)
            {
                ActiveSkillOutLine_State = ViewStateUtil.IsVisible(skill.IsActive),
                ActiveSkillIcon_State = ViewStateUtil.IsVisible(skill.IsActive),
            }),
        ];
        _ShowPopup(viewModel, linker);
    }
}
