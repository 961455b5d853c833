/*
 * Turns the lines of one student into panels that can be played or, while still locked, explained.
 * _Action makes a panel for each CardSerif, and Find looks up its title and voice number in the
 * master tables, by a route that depends on the kind of line. A tap on an open line replaces the
 * view model's Sound, while a tap on a locked one calls back to the owner of the list.
 */
namespace Clubroom.Client.Screens.Students;

public sealed class StudentVoiceListLinkerModel
{
    /// <summary>
    /// Used both to find titles in MstVoices and to build the path of the sound, so it must be the
    /// student to whom the lines in VoiceList belong.
    /// </summary>
    public int CharaId;
    public CardSerif[] VoiceList = [];

    /// <summary>Given name and description of a line that nobody has heard yet, and whether an event gives it.</summary>
    public Action<string, string, bool>? ShowHowToObtainItPopup;
}

public sealed class StudentVoiceListViewModel : ViewModelBase
{
    public RvbScrollViewModel<VoicePanelViewModel> VoiceScroll = new();
    public SoundViewModel Sound = new();
}

/// <summary>All that a student can say, to be heard again.</summary>
public sealed class StudentVoiceListController : Controller<StudentVoiceListViewModel, StudentVoiceListLinkerModel>
{
    private StudentVoiceListViewModel _ViewModel = null!;
    private StudentVoiceListLinkerModel _Linker = null!;

    /// <summary>Where a line comes from.</summary>
    public enum SerifType
    {
        /// <summary>
        /// These numbers are cast from CardSerif.SerifType and, for several kinds, compared with
        /// MstVoices.type as well. Renumbering a member would send its lines to the default case of
        /// Find.
        /// </summary>
        BondsSerif = 1,
        GiftNormal = 2,
        GiftFavorite = 3,
        GiftBirthDayCake = 4,
        Mypage = 5,
        EventGift = 10006,
        EventGiftTalk = 10007,
    }

    protected override void _Action(StudentVoiceListViewModel viewModel, StudentVoiceListLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.VoiceScroll.List = [.. args!.VoiceList.Select(Panel)];
        // A list filled again starts at the top, not where the former one was left.
        viewModel.VoiceScroll.ScrollPositon = 0;
    }

    /// <summary>
    /// Open and locked are exclusive: an open line shows its title, a locked one an empty label and
    /// the other image. The title is looked up in either case, as the explanation of a locked line
    /// needs it.
    /// </summary>
    private VoicePanelViewModel Panel(CardSerif line)
    {
        var (title, voice) = Find(line);
        var panel = new VoicePanelViewModel
        {
            VoiceNameLabel = line.IsOpen ? title : "",
            VoiceRelease_State = ViewStateUtil.IsVisible(line.IsOpen),
            VoiceNonReleaseImage_State = ViewStateUtil.IsVisible(!line.IsOpen),
            NewIcon_State = ViewStateUtil.IsVisible(line.IsNewFlag),
            VoiceNonReleaseImage = () => _Linker.ShowHowToObtainItPopup?.Invoke(title, line.Condition, false),
        };
        panel.VoicePlayButton = () =>
        {
            // The panel is captured by its own action, so playing a line takes away just its own
            // mark.
            panel.NewIcon_State = ViewState.Invisible;
            _ViewModel.Sound = new() { Type = SoundManager.Types.Voice, LoadPath = Rpath.Voice(_Linker.CharaId, voice), MstCharaId = _Linker.CharaId, IsReplay = true };
        };
        return panel;
    }

    /// <summary>
    /// Gives title and voice number of a line. MstSerifId points into a different table for each
    /// kind, so SerifType has to be examined before the id means anything.
    /// </summary>
    private (string Title, int Voice) Find(CardSerif line)
    {
        var student = _Linker.CharaId;
        // A title is found by student, type and option together; what goes in as option differs
        // between the cases below.
        string Title(int type, int option) =>
            MasterUtil.GetFirst<MstVoices>(voice => voice.mstCharacterId == student && voice.type == type && voice.option == option).name ?? "";

        switch ((SerifType)line.SerifType)
        {
            // The option is the bond level of the row, not its id: a line whose row has level 10
            // takes the title with option 10.
            case SerifType.BondsSerif:
                var bond = MasterUtil.Get<MstCharacterBondSerifs>(line.MstSerifId);
                return (Title(line.SerifType, bond.level), bond.voiceId);
            // Here the type is read from the gift's own row instead of the line, and the option is
            // 0, so all gift lines of one type share a title.
            case SerifType.GiftNormal or SerifType.GiftFavorite or SerifType.GiftBirthDayCake:
                var gift = MasterUtil.Get<MstCharacterGiftSerifs>(line.MstSerifId);
                return (Title(gift.type, 0), gift.voiceId);
            // The id of the line serves twice, as option for the title and as key of the row that
            // holds the voice number.
            case SerifType.Mypage:
                return (Title(line.SerifType, line.MstSerifId), MasterUtil.Get<MstMypageSerifs>(line.MstSerifId).voiceId);
            case SerifType.EventGift or SerifType.EventGiftTalk:
                return (Title(line.SerifType, line.MstSerifId), MasterUtil.Get<MstEventCharacterGiftSerifs>(line.MstSerifId).voiceId);
            // A kind that isn't known is logged and gets an empty title and voice 0, so one such
            // line doesn't keep the rest of the list from showing.
            default:
                Log.Warning($"{line.SerifType} ---> 存在しないボイス定義です。必要に応じて追加対応してください。");
                return ("", 0);
        }
    }
}
