using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Home;
using static Define.Card;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

public sealed class PreparationThumbnailContentLinkerModel
{
    public PreparationApiData ApiData = new();
    internal PreparationStage Stage = null!;

    /// <summary>The formation that is shown, from 0.</summary>
    public int FormationIndex;
}

public sealed class PreparationThumbnailContentViewModel : ViewModelBase
{
    public Asset? StageThumbnail;
    public CampaignIconListController CampaignIconContent = new();
    public ViewState CampaignIconContent_State;
    public ViewState RankS_State = ViewState.Invisible, RankA_State = ViewState.Invisible, RankB_State = ViewState.Invisible, RankC_State = ViewState.Invisible;
    public PreparationCharacterContentViewModel CharacterContent01 = new(), CharacterContent02 = new(), CharacterContent03 = new();
    public ViewState CharacterContent01_State = ViewState.Invisible, CharacterContent02_State = ViewState.Invisible, CharacterContent03_State = ViewState.Invisible;

    /// <summary>What the students of the stage say, or what is said without any.</summary>
    public ViewState CharacterLabel = ViewState.Invisible, NoCharacterLabel = ViewState.Invisible;
}

/// <summary>A student who waits on the stage, and how near her next short talk is.</summary>
public sealed class PreparationCharacterContentViewModel : ViewModelBase
{
    public ViewState Icon01, Icon02, Icon03;
    public ViewState CurrentLevel_State, CurrentLevelIsMax_State = ViewState.Invisible;
    public SpineViewModel SpineCharacter = new();
    public ViewState MiniTalkIcon_State;
    public RvbMeterViewModel MiniTalkMeter = new();
    public ViewState MiniTalkMeter_State;
}

/// <summary>The stage as it waits: its place with the students of a practice, or the best rank of a concert.</summary>
public sealed class PreparationThumbnailContentController : Controller<PreparationThumbnailContentViewModel, PreparationThumbnailContentLinkerModel>
{
    private const int Slots = 3;

    private PreparationThumbnailContentLinkerModel _Linker = null!;
    private StageCharacter[] _shown = [];

    protected override void _Action(PreparationThumbnailContentViewModel viewModel, PreparationThumbnailContentLinkerModel? args)
    {
        _Linker = args!;
        viewModel.StageThumbnail = Rpath.StagePreparationThumbnail(_Linker.Stage.Place.backgroundId);
        ShowCampaigns(viewModel);
        if (_Linker.Stage.Type == StageType.Practice)
            _SetPractice(viewModel);
        else
            _SetConcert(viewModel);
    }

    private void ShowCampaigns(PreparationThumbnailContentViewModel viewModel)
    {
        viewModel.CampaignIconContent_State = ViewStateUtil.IsVisible(_Linker.ApiData.CampaignIcons.Length > 0);
        viewModel.CampaignIconContent.ActionArgs = new()
        {
            CampaignIconData = _Linker.ApiData.CampaignIcons,
            CardIds = [.. _Linker.ApiData.FormationDataArray[_Linker.FormationIndex].CardFormations!.CardDetails.Select(card => card.MstCardId)],
        };
    }

    private void _SetPractice(PreparationThumbnailContentViewModel viewModel)
    {
        var students = _Linker.ApiData.StageCharacters;
        viewModel.CharacterLabel = ViewStateUtil.IsVisible(students.Length > 0);
        viewModel.NoCharacterLabel = ViewStateUtil.IsVisible(students.Length == 0);
        // Another formation changes nothing here: the figures go on moving.
        if (students == _shown)
            return;
        _shown = students;
        StageCharacter[] inOrder = [.. students.OrderBy(student => student.CharacterId)];
        for (var i = 0; i < Slots; i++)
        {
            viewModel[$"CharacterContent{i + 1:00}_State"] = ViewStateUtil.IsVisible(i < inOrder.Length);
            if (i < inOrder.Length)
                viewModel[$"CharacterContent{i + 1:00}"] = Describe(inOrder[i]);
        }
    }

    private PreparationCharacterContentViewModel Describe(StageCharacter student)
    {
        var chapter = _Linker.Stage.Chapter;
        var place = MstStageCharacterCompatible.GetMstPracticeStageCharacter(chapter.id, student.CharacterId, EventTypes.None);
        var (rhythm, melody, harmony) = AttributeIcons.Of((AttributeType)MasterUtil.Get<MstStageCharacterSkills>(place.mstStageCharacterSkillId).element);
        int[] steps =
        [
            0, .. MasterUtil.GetTable<MstStageCharacterStories>()
                .Where(mst => mst.mstStageCharacterId == place.id && mst.mstChapterId == chapter.id)
                .Select(mst => mst.needNum),
        ];
        var hasHeardAll = steps.Max() <= student.ProficiencyNum;
        return new()
        {
            Icon01 = rhythm,
            Icon02 = melody,
            Icon03 = harmony,
            SpineCharacter = Figure(student, chapter),
            MiniTalkIcon_State = ViewStateUtil.IsVisible(student.HasStageCharacterStory),
            MiniTalkMeter_State = ViewStateUtil.IsVisible(student.HasStageCharacterStory),
            MiniTalkMeter = new() { Size = [.. steps], InitValue = student.ProficiencyNum },
            CurrentLevel_State = ViewStateUtil.IsVisible(!hasHeardAll),
            CurrentLevelIsMax_State = ViewStateUtil.IsVisible(hasHeardAll),
        };
    }

    private static SpineViewModel Figure(StageCharacter student, MstChapters chapter)
    {
        var played = MasterUtil.GetFirst<MstCharacterPlayedInstruments>(mst => mst.mstCharacterId == student.CharacterId && mst.mstMusicId == chapter.mstMusicId);
        return new()
        {
            AtlasPathList = [Rpath.SpineCostumeSet(student.CharacterId, student.CostumeId, MasterUtil.Get<MstInstruments>(played.mstInstrumentId).imageId)],
            AnimationPathList = [Rpath.SpineCharacterAnimation(student.CharacterId), Rpath.SpineCharacterCommonAnimation()],
            AnimModel = new SpineAnimModel().Add("chara_wait_L", isLoop: true),
        };
    }

    private void _SetConcert(PreparationThumbnailContentViewModel viewModel)
    {
        ViewState[] ranks = [.. Enumerable.Range(1, 4).Select(rank => ViewStateUtil.IsVisible(rank == _Linker.ApiData.Rank))];
        (viewModel.RankC_State, viewModel.RankB_State, viewModel.RankA_State, viewModel.RankS_State) = (ranks[0], ranks[1], ranks[2], ranks[3]);
    }
}
