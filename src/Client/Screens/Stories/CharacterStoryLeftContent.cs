using Clubroom.Client.Media.Students;

namespace Clubroom.Client.Screens.Stories;

public sealed class CharacterStoryLeftContentLinkerModel
{
    public CharacterStoryData CharacterStoryData = new();

    /// <summary>Opens the notebook at a student.</summary>
    public Action<int>? ChangeStudentNoteBookAction;

    /// <summary>Given whether to go on to the next student, or else back.</summary>
    public Action<bool>? CharaChangeAction;

    /// <summary>The list was opened for this student alone.</summary>
    public bool IsTransition;
}

public sealed class CharacterStoryLeftContentViewModel : ViewModelBase
{
    public StandCharaViewModel CharacterStand = new();
    public string CurrentBondsNumLabel = "";
    public string MaxBondsNumLabel = "";
    public RvbMeterViewModel BondsMeter = new();
    public TapAction? RewordButton;
    public string CurrentReleaseNumLabel = "";
    public string MaxReleaseNumLabel = "";
    public TapAction? LeftAllowButton, RightAllowButton;
    public ViewState LeftAllowButton_State, RightAllowButton_State;
}

/// <summary>Stands beside a student's stories: who she is, how close to her the player is, and how many of them are open.</summary>
public sealed class CharacterStoryLeftContentController : Controller<CharacterStoryLeftContentViewModel, CharacterStoryLeftContentLinkerModel>
{
    /// <summary>From this level on there is nothing more to reach.</summary>
    private const int LastBondsLevel = 18;

    protected override void _Action(CharacterStoryLeftContentViewModel viewModel, CharacterStoryLeftContentLinkerModel? args)
    {
        var data = args!.CharacterStoryData;
        viewModel.CharacterStand.AssetPath = Rpath.StandChara(data.MstCharacterId, 1);
        viewModel.CurrentReleaseNumLabel = $"{data.CurrentStoryNum}";
        viewModel.MaxReleaseNumLabel = $"{data.MaxStoryNum}";
        viewModel.CurrentBondsNumLabel = $"{data.CurrentBonds}";
        viewModel.MaxBondsNumLabel = $"{data.MaxBonds}";
        viewModel.BondsMeter.Size = _GetCharacterExpSize(data.CurrentBonds, data.BondsNum, data.MstCharacterId);
        viewModel.BondsMeter.InitValue = data.BondsNum;
        viewModel.RewordButton = () => args.ChangeStudentNoteBookAction?.Invoke(data.MstCharacterId);
        viewModel.LeftAllowButton = () => ChangeStudent(args, isNext: false);
        viewModel.RightAllowButton = () => ChangeStudent(args, isNext: true);
        viewModel.LeftAllowButton_State = viewModel.RightAllowButton_State = ViewStateUtil.IsVisible(!args.IsTransition);
    }

    private static float[] _GetCharacterExpSize(int level, int bonds, int characterId) =>
        level >= LastBondsLevel ? [0, bonds] : [0, .. Util.Character.GetMstCharacterBondExpList(characterId).Take(LastBondsLevel)];

    private void ChangeStudent(CharacterStoryLeftContentLinkerModel linker, bool isNext) => linker.CharaChangeAction?.Invoke(isNext);
}
