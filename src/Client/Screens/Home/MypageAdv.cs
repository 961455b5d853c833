/*
 * Plays a short conversation over the home. Given a conversation id and a student, the controller
 * hides the home's own student, blurs the background, and shows her line with the answers found in
 * the tables. A chosen answer is reported to the server first; then the choices animate away, the
 * panel closes, and face and reply go back to the home through a callback. Without a known
 * conversation or a student the panel stays hidden.
 */
using Clubroom.Client.Media.Students;
using static Define.Character;

namespace Clubroom.Client.Screens.Home;

public sealed class CharaSerifViewModel : ViewModelBase
{
    public string NameLabel = "";
    public string MessageLabel = "";
}

/// <summary>
/// The numbered members are also reached by name through the indexer, with names such as
/// MessageChoice02_ViewState put together at run time. Renaming one breaks that access without a
/// compile error.
/// </summary>
public sealed class MypageAdvContentViewModel : ViewModelBase
{
    public ViewState MypageAdvContentPos_ViewState;
    public BlurImageViewModel Background = new();
    public StandCharaViewModel StandChara = new();
    public ViewState CharaSerif_ViewState;
    public CharaSerifViewModel CharaSerif = new();
    public ViewState MessageChoice01_ViewState;
    public TapAction? MessageChoice01;
    public string LabelText01 = "";
    public ViewState MessageChoice02_ViewState;
    public TapAction? MessageChoice02;
    public string LabelText02 = "";
    public ViewState MessageChoice03_ViewState;
    public TapAction? MessageChoice03;
    public string LabelText03 = "";
    public AnimModel? SelectBoxAnimation_AnimModel;
    public AnimModel? MessageChoiceAnimation01_AnimModel;
    public AnimModel? MessageChoiceAnimation02_AnimModel;
    public AnimModel? MessageChoiceAnimation03_AnimModel;
}

/// <summary>A short talk with the student at home: one line of hers, up to three answers, and what she says to the chosen one.</summary>
public sealed class MypageAdvContentController : Controller<MypageAdvContentViewModel, MypageAdvContentLinker>
{
    /// <summary>
    /// Matches the three numbered sets of members in the view model; a higher number would ask the
    /// indexer for names that do not exist.
    /// </summary>
    private const int MaxAnswers = 3;

    private MypageAdvContentViewModel _ViewModel = null!;
    private MypageAdvContentLinker _Linker = null!;
    /// <summary>
    /// Kept in the order in which they are displayed: answer number n is at index n - 1.
    /// </summary>
    private MstMypageConversationSerifs[] _Answers = [];

    /// <summary>What there is to talk about: nothing, if the server knows a conversation that the tables lack.</summary>
    public static MstMypageConversations? Find(int mypageAdvId) => mypageAdvId == 0 ? null : MasterUtil.Find<MstMypageConversations>(mypageAdvId);

    protected override void _Action(MypageAdvContentViewModel viewModel, MypageAdvContentLinker? args)
    {
        (_ViewModel, _Linker) = (viewModel, args ?? new());
        // Hidden before any check, so an early return leaves nothing on screen.
        viewModel.MypageAdvContentPos_ViewState = ViewState.Invisible;
        if (Find(_Linker.MypageAdvId) is not { } conversation || _Linker.MypageStandCharaData is not { } student)
            return;
        Log.Info($"MypageAdvId: {_Linker.MypageAdvId}");
        // The home's student goes before the picture is taken; otherwise she would appear in the
        // blur behind herself.
        _Linker.HideStandChara?.Invoke();
        // The blurred picture of the home is taken before anything stands in front of it.
        viewModel.Background.OnComplete = () => viewModel.MypageAdvContentPos_ViewState = ViewState.Normal;
        viewModel.Background.Show();
        ShowStudent(conversation, student);
        ShowAnswers();
    }

    private void ShowStudent(MstMypageConversations conversation, MypageStandCharaData student)
    {
        _ViewModel.StandChara.AssetPath = Rpath.StandChara(student.CharaId, student.CostumeId);
        // A face of 0 in the tables means none is given, and the normal one is used.
        _ViewModel.StandChara.FaceId = conversation.faceId == 0 ? FaceType.Normal : (FaceType)conversation.faceId;
        _ViewModel.CharaSerif.NameLabel = MasterUtil.Get<MstCharacters>(student.CharaId).name ?? "";
        _ViewModel.CharaSerif.MessageLabel = Util.String.ToCodeNewLine(conversation.serif ?? "");
        _ViewModel.CharaSerif_ViewState = ViewState.Normal;
    }

    private void ShowAnswers()
    {
        // Anything beyond the third answer is dropped, in table order.
        _Answers = [.. MasterUtil.GetTable<MstMypageConversationSerifs>().Where(mst => mst.mypageConversationId == _Linker.MypageAdvId).Take(MaxAnswers)];
        for (var n = 1; n <= MaxAnswers; n++)
        {
            // Yields null past the end. With two answers, n = 3 asks for index 2, gets null, and
            // the third choice is hidden with an empty label.
            var answer = _Answers.ElementAtOrDefault(n - 1);
            _ViewModel[$"MessageChoice{n:D2}_ViewState"] = ViewStateUtil.IsVisible(answer is not null);
            _ViewModel[$"LabelText{n:D2}"] = answer?.answer ?? "";
        }
        // The first letter is a wide one.
        _ViewModel.SelectBoxAnimation_AnimModel = new AnimModel().Add($"ｍessage_choice_fade_in_{_Answers.Length:D2}");
        _ViewModel.MessageChoice01 = () => Choose(1);
        _ViewModel.MessageChoice02 = () => Choose(2);
        _ViewModel.MessageChoice03 = () => Choose(3);
    }

    /// <summary>
    /// The number counts from 1, both for the server and here. The choices leave only after the
    /// server has answered.
    /// </summary>
    private void Choose(int number) => _Api(new MypageAdvPost().Body(new() { MypageAdvId = _Linker.MypageAdvId, MypageAdvOrderId = number }), (_, _) =>
    {
        for (var n = 1; n <= _Answers.Length; n++)
        {
            var leave = new AnimModel().Add("adv_choices_on");
            // All choices shown are animated, but only the first carries the callback, so Finish
            // runs once. If the second of two is chosen, the end of the first animation calls
            // Finish with index 1.
            _ViewModel[$"MessageChoiceAnimation{n:D2}_AnimModel"] = n == 1 ? leave.OnComplete(() => Finish(_Answers[number - 1])) : leave;
        }
    });

    private void Finish(MstMypageConversationSerifs answer)
    {
        _ViewModel.MypageAdvContentPos_ViewState = ViewState.Invisible;
        _ViewModel.Background.Hide();
        // The reply is not shown here: the callback that the home supplied receives the face and
        // the text.
        _Linker.ShowMypageAdvResult?.Invoke((FaceType)answer.faceId, Util.String.ToCodeNewLine(answer.reply ?? ""));
    }
}
