/*
 * Gets the background and the student ready before the screen opens, then fills the view model
 * from what was loaded. LoadStudent puts the server's answer into the linker, and _OnAction counts
 * on finding it there. The same linker goes on to enhancement and formation as their TopLinker, so
 * those screens can reach the same answer.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Formation;

namespace Clubroom.Client.Screens.Cards;

public sealed class CardContentsViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public StandCharaViewModel CharaStand = new();
    public CharaLabelViewModel CharaLabelContents = new();
    public TapAction? EnhanceButton, FormationButton;
    public ViewState TopContentsState;
}

/// <summary>The way to the player's cards: a student greets, and leads on to enhancement and formations.</summary>
public sealed class CardContentsController : MainContentControllerBase<CardContentsViewModel, CardContentsLinkerModel>
{
    /// <summary>The music and the room of all card screens.</summary>
    internal const int BGM_ID = 2, Background = 10007;

    private const string CARD_CONTENTS_ANIMATION = "card_content_fade_in_out";

    /// <summary>
    /// Each of the two tasks has to call its done, also when there is nothing left to fetch.
    /// </summary>
    protected override void _OnBeforeActionApi(CardContentsLinkerModel linker, Action onComplete) => SrvnTask.Start(
        [
            done => _SetBackground!(new() { BackgroundImagePath = Rpath.BackGround(Background), OnComplete = done }),
            done => LoadStudent(linker, done),
        ],
        onComplete);

    protected override void _OnAction(CardContentsViewModel viewModel, CardContentsLinkerModel linker)
    {
        var (student, costume) = (linker.ApiData!.CharacterId, linker.ApiData.CostumeId);
        var character = MasterUtil.Find<MstCharacters>(student) ?? throw new KeyNotFoundException("マスタが取得できませんでした ---> MstCharacters");
        // A student may have several lines; the first in the table is the one shown, and having
        // none at all is an error.
        var line = MasterUtil.GetTable<MstCharacterSerifs>().FirstOrDefault(mst => mst.mstCharacterId == student)
            ?? throw new KeyNotFoundException("マスタが取得できませんでした ---> MstCharacterSerifs");
        // This has to be the same path that LoadStudent preloads, or the preloading is of no use.
        viewModel.CharaStand.AssetPath = Rpath.StandChara(student, costume);
        (viewModel.CharaLabelContents.MstChara, viewModel.CharaLabelContents.NameLabel, viewModel.CharaLabelContents.MessageLabel) =
            (character, character.name ?? "", line.serif ?? "");

        viewModel.EnhanceButton = () => _ChangeContent!((int)SceneDefine.ContentId.CardEnhance, new CardEnhanceContentLinkerModel { TopLinker = linker }, false);
        viewModel.FormationButton = () => _ChangeContent!((int)SceneDefine.ContentId.CardFormation, new CardFormationContentLinkerModel { TopLinker = linker }, false);
        viewModel.TopContentsState = ViewState.Normal;
        _SetBgm!(BGM_ID);
        _ShowHeader(viewModel.Header);
        _ShowContent(viewModel, CARD_CONTENTS_ANIMATION, null);
    }

    /// <summary>
    /// Runs the opening animation again with its time scale at -1, and ends the screen only when
    /// that has completed.
    /// </summary>
    protected override void _OnEnd(CardContentsViewModel viewModel, CardContentsLinkerModel linker, Action onEnd) =>
        viewModel.FadeAnimation = new AnimModel().Add(CARD_CONTENTS_ANIMATION, timeScale: -1).OnComplete(onEnd);

    /// <summary>
    /// Runs twice on a first visit: without ApiData it asks the server, stores the answer and calls
    /// itself, and the second pass preloads the picture. A linker that already has its data goes
    /// straight to preloading, and the header's data is then left as it is.
    /// </summary>
    private void LoadStudent(CardContentsLinkerModel linker, Action done)
    {
        if (linker.ApiData is { } known)
        {
            linker.Preload([Rpath.StandChara(known.CharacterId, known.CostumeId)], done);
            return;
        }
        _Api(new CardsTopGet(), (answer, _) =>
        {
            HeaderInfo.SetData(answer.HeaderData!);
            linker.ApiData = answer;
            LoadStudent(linker, done);
        });
    }
}
