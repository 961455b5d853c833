using Clubroom.Client.Screens.Title;

namespace Clubroom.Client.Screens.Events;

public sealed class EventNoticeMovieLinkerModel
{
    public int MstMovieId;
    public Action? OnComplete;
}

public sealed class EventNoticeMovieViewModel : ViewModelBase
{
    public IntroductionController Introduction = new();
    public ViewState Introduction_State = ViewState.Invisible;

    /// <summary>A white cover, from which the films come and to which they go.</summary>
    public ViewState White = ViewState.Invisible;
    public AnimModel? WhiteAnim;
}

/// <summary>Plays the film that introduces an event or its gacha, over the notice.</summary>
public sealed class EventNoticeMovieController : Controller<EventNoticeMovieViewModel, EventNoticeMovieLinkerModel>
{
    private const string WhiteInOut = "loginbonus_white_in_out";

    private SoundModel? _bgm;

    protected override void _Action(EventNoticeMovieViewModel viewModel, EventNoticeMovieLinkerModel? args)
    {
        viewModel.Introduction_State = viewModel.White = ViewState.Normal;
        var film = new IntroductionLinkerModel { MstMovieId = args!.MstMovieId, SetBgm = PlayBgm };
        film.OnStart = _ => viewModel.White = ViewState.Invisible;
        film.OnComplete = () =>
        {
            _Input.Lock = true;
            film.StopBgm?.Invoke();
            film.ActionEnd?.Invoke();
            viewModel.White = ViewState.Normal;
            viewModel.WhiteAnim = new AnimModel().Set(WhiteInOut, timeScale: -1).OnComplete(() =>
            {
                viewModel.Introduction_State = viewModel.White = ViewState.Invisible;
                // The film has ended while it was still fading, and has left it loaded.
                _bgm?.Unload();
                _Input.Lock = false;
                args.OnComplete?.Invoke();
            });
        };
        viewModel.Introduction.ActionArgs = film;
    }

    private void PlayBgm(int id, Action<SoundModel> onLoaded)
    {
        _bgm = new SoundModel(Rpath.Bgm(id));
        Define.Sound.SetLoop(_bgm, Define.Sound.BgmType.Normal, id);
        _Sound.Bgm = _bgm;
        onLoaded(_bgm);
    }
}
