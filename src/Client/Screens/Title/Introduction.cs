/*
 * Runs the introduction of one event, gacha or other novelty, taken from the row that MstMovieId
 * names. _Action turns the row into a Show, sets off its loads and counts them in _loadCount;
 * CountLoaded takes one off for each arrival. When the count is 0 and _movieState is Waiting,
 * StartShow begins the film, or, with no film, leads straight to Finish, which plays the title
 * animation. Tap cuts the film short and, once the title has played, hands over through the
 * linker's OnComplete. Input is locked while loading and again during the title animation.
 */
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Screens.Title.Registration;
using static Clubroom.Client.Screens.Missions.LoginBonusAnimDefine;
using static Define.LoginBonus;

namespace Clubroom.Client.Screens.Title;

/// <summary>
/// The opener gives the row's id and may give SetBgm, OnStart and OnComplete, which are skipped
/// when null. The controller fills in ActionEnd and StopBgm as it starts.
/// </summary>
public sealed class IntroductionLinkerModel : LoginBonusLinkerBase
{
    public int MstMovieId;

    /// <summary>Set by the screen: stops its music.</summary>
    public Action? StopBgm;
}

/// <summary>
/// Holds two layouts that exclude each other: a title picture with balloon and belt, set by
/// LoadTitle, or a birthday's logo with a belt of its own, set by LoadBirthday.
/// </summary>
public sealed class IntroductionViewModel : ViewModelBase
{
    public TapAction? ScreenTap;
    public AnimModel? AnimModel;
    public MovieModel? IntroductionMovie;
    public ViewState IntroductionBackground_State;
    public MovieManagerViewModel MovieLoader = new();
    public Asset? IntroductionBackground, IntroductionTitle, IntroductionTitleWhite;
    public ViewState IntroductionTitle_State, IntroductionTitleWhite_State = ViewState.Invisible;
    public string DateLabel = "";
    public ViewState AnimRoot = ViewState.Invisible;
    public ViewState Belt_State = ViewState.Invisible;
    public ViewState BalloonBirthday_State;
    public CharacterBirthdayLogoController CharacterBirthdayLogo = new();
    public ViewState CharacterBirthdayLogo_State = ViewState.Invisible;
    public BirthDayBeltController BirthDayBelt = new();
    public ViewState BirthDayBelt_State = ViewState.Invisible;
}

/// <summary>Presents what is new: a film if there is one, then the title and its days.</summary>
public sealed class IntroductionController : Controller<IntroductionViewModel, IntroductionLinkerModel>
{
    /// <summary>
    /// Music for gachas, and for other introductions without an event to name theirs.
    /// </summary>
    private const int BGM_ID = 9;

    private IntroductionViewModel _ViewModel = null!;
    private IntroductionLinkerModel _Linker = null!;
    private Show _show = null!;
    /// <summary>
    /// Goes from Loading to Waiting at once without a film, by way of Initializing with one, then
    /// to Playing and Completed. The last tap puts it back to Loading, where taps do nothing.
    /// </summary>
    private MovieState _movieState;
    private MovieModel? _movie;
    private SoundModel? _bgm;
    /// <summary>
    /// Loads still under way, plus one that _Action holds for itself. With a picture title, film
    /// and music that makes 5: the hold, background, title, film and music.
    /// </summary>
    private int _loadCount;

    public enum MovieState
    {
        Loading = 0,
        Initializing = 1,
        Waiting = 2,
        Playing = 3,
        Completed = 4,
    }

    protected override void _Action(IntroductionViewModel viewModel, IntroductionLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _show = Show.Of(MasterUtil.Get<MstEventMovies>(_Linker.MstMovieId));
        (_movieState, _movie, _bgm, _loadCount) = (MovieState.Loading, null, null, 1);
        _Input.Lock = true;
        _Linker.ActionEnd = () => _ActionEnd();
        // Reads _bgm when called, not now: until the music has arrived the call does nothing.
        _Linker.StopBgm = () => _bgm?.State = SoundModel.States.Stop;
        viewModel.ScreenTap = Tap;
        viewModel.AnimRoot = ViewState.Invisible;
        viewModel.IntroductionTitleWhite_State = ViewStateUtil.IsVisible(_show.IsWhite);
        // A film may leave the sides of the window free, or what is above and below it: there is night.
        viewModel.IntroductionBackground_State = ViewStateUtil.IsVisible(_show.Movie is null);
        // Loaded even when a film hides it, because Finish brings it into view after the film.
        viewModel.IntroductionBackground = Load(_show.Background);
        if (_show.BirthdayGacha is { } gacha)
            LoadBirthday(gacha);
        else
            LoadTitle();
        LoadMovie();
        LoadBgm();
        // Gives up the hold of 1 set above. Without that hold, loads that answer at once could
        // bring the count to 0 before LoadMovie and LoadBgm had added theirs.
        CountLoaded();
    }

    private Asset Load(string path)
    {
        _loadCount++;
        return new(path) { OnLoadComplete = Once(CountLoaded) };
    }

    private void LoadTitle()
    {
        // Another introduction may have been here before.
        _ViewModel.IntroductionTitle_State = _ViewModel.BalloonBirthday_State = ViewState.Normal;
        _ViewModel.CharacterBirthdayLogo_State = _ViewModel.BirthDayBelt_State = ViewState.Invisible;
        _ViewModel.IntroductionTitle = Load(_show.Title);
        // The same picture again, but not counted: the show does not wait for the white copy.
        _ViewModel.IntroductionTitleWhite = _show.Title;
        _ViewModel.DateLabel = _show.Period;
        _ViewModel.Belt_State = ViewStateUtil.IsVisible(_show.Period != "");
    }

    /// <summary>A student's birthday has a logo and a belt of its own.</summary>
    private void LoadBirthday(MstGachas gacha)
    {
        // One for the logo and one for the belt, added before either gets the callback that takes
        // it off.
        _loadCount += 2;
        (_ViewModel.CharacterBirthdayLogo_State, _ViewModel.BirthDayBelt_State) = (ViewState.Normal, ViewState.Normal);
        _ViewModel.IntroductionTitle_State = _ViewModel.BalloonBirthday_State = _ViewModel.Belt_State = ViewState.Invisible;
        _ViewModel.CharacterBirthdayLogo.LoadPath = _show.Title;
        _ViewModel.CharacterBirthdayLogo.ActionArgs = new() { OnLoaded = _ => CountLoaded() };
        // The year follows from the gacha's id: 197 gives 2, 198 gives 3.
        _ViewModel.BirthDayBelt.LoadPath = Rpath.CharacterBirthdayLimitLabelPrefab(gacha.mstCharacterId, Show.BirthdayYear(gacha.id));
        _ViewModel.BirthDayBelt.ActionArgs = new() { Label = _show.Period, OnLoaded = _ => CountLoaded() };
    }

    private void LoadMovie()
    {
        if (_show.Movie is null)
        {
            _movieState = MovieState.Waiting;
            return;
        }
        _loadCount++;
        // A film answers twice: loaded, which is counted, and initialized, which only moves the
        // state to Waiting. If the count reaches 0 in between, CountLoaded starts nothing and
        // leaves it to OnInitialized.
        _ViewModel.MovieLoader.OnLoaded = movie =>
        {
            _movie = _ViewModel.IntroductionMovie = movie;
            _movieState = MovieState.Initializing;
            movie.OnComplete = () => Finish();
            movie.OnInitialized = () =>
            {
                _movieState = MovieState.Waiting;
                // With loads still open the film pauses and CountLoaded sets it going later; at 0
                // no further call would come, so the show starts here.
                return _loadCount > 0 ? MovieModel.States.Pause : StartShow();
            };
            CountLoaded();
        };
        // Set last, so that the callback is in place should loading begin with this.
        _ViewModel.MovieLoader.LoadPath = _show.Movie;
    }

    private void LoadBgm()
    {
        if (_Linker.SetBgm is not { } load)
            return;
        _loadCount++;
        load(_show.BgmId, bgm =>
        {
            _bgm = bgm;
            CountLoaded();
        });
    }

    /// <summary>The show begins when everything is there, whatever comes last.</summary>
    private void CountLoaded()
    {
        // The count goes down on each call, whatever the state. From 2 it falls to 1 and the
        // method returns; from 1 it falls to 0 and goes on only if no film is still to be
        // initialized.
        if (--_loadCount > 0 || _movieState != MovieState.Waiting)
            return;
        var state = StartShow();
        if (_movie is null)
            Finish();
        else
            _movie.State = state;
    }

    private MovieModel.States StartShow()
    {
        _movieState = MovieState.Playing;
        _Linker.OnStart?.Invoke(false);
        _bgm?.State = SoundModel.States.Play;
        // From here the back key does what a tap does, until the last tap pops it by the same
        // name.
        _OSEvent.AndroidBackKey.Push(Tap, nameof(IntroductionController));
        _Input.Lock = false;
        return MovieModel.States.Play;
    }

    private void Finish()
    {
        // The end of the film and a tap can both lead here. Whichever comes second finds Completed
        // and leaves, so the title animation starts once.
        if (_movieState != MovieState.Playing)
            return;
        _movieState = MovieState.Completed;
        // The state is already Completed, so an OnComplete raised by this stop would change
        // nothing.
        _movie?.State = MovieModel.States.Stop;
        _ViewModel.IntroductionBackground_State = ViewState.Normal;
        _Input.Lock = true;
        // AnimRoot appears only as the animation starts, and the lock comes off only when it ends.
        _ViewModel.AnimModel = new AnimModel().Add(_show.Animation, onStart: () =>
        {
            _ViewModel.AnimRoot = ViewState.Normal;
            return true;
        }).OnComplete(() => _Input.Lock = false);
    }

    private void Tap()
    {
        switch (_movieState)
        {
            case MovieState.Completed:
                // Nobody is left to answer another tap, or the back key.
                _movieState = MovieState.Loading;
                _OSEvent.AndroidBackKey.Pop(nameof(IntroductionController));
                _Linker.OnComplete?.Invoke();
                break;
            case MovieState.Playing:
                Finish();
                break;
        }
    }

    /// <summary>A picture tells each time that it is put in place.</summary>
    private static Action Once(Action action)
    {
        // Each picture has its own flag. Counted twice, one picture could bring the count to 0
        // while something else was still loading.
        var isDone = false;
        return () =>
        {
            if (isDone)
                return;
            isDone = true;
            action();
        };
    }

    /// <summary>What a row of the introductions shows.</summary>
    private sealed record Show(string Background, string Title, string? Movie, string Animation, string Period, int BgmId)
    {
        public bool IsWhite { get; private init; }

        /// <summary>
        /// Set only for a birthday gacha with a character; it is what chooses LoadBirthday over
        /// LoadTitle.
        /// </summary>
        public MstGachas? BirthdayGacha { get; private init; }

        /// <summary>
        /// Types with the same source differ in their animation; All also drops the days, which
        /// hides the belt. An unknown type throws before _Action has locked input or loaded
        /// anything.
        /// </summary>
        public static Show Of(MstEventMovies row) => (IntroductionTypes)row.movieType switch
        {
            IntroductionTypes.Event => OfEvent(row, INTRODUCTION_EVENT),
            IntroductionTypes.Gacha => OfGacha(row, INTRODUCTION_GACHA),
            IntroductionTypes.Birthday => OfBirthday(row),
            IntroductionTypes.All => OfEvent(row, INTRODUCTION_ALL) with { Period = "", IsWhite = true },
            IntroductionTypes.InterludeGacha => OfGacha(row, INTRODUCTION_INTERLUDE),
            IntroductionTypes.Other => OfOther(row),
            _ => throw new InvalidOperationException($"[Introduction] 定義されていない演出タイプです --> {row.movieType}"),
        };

        /// <summary>Which of a student's birthdays a gacha celebrates.</summary>
        public static int BirthdayYear(int gachaId) => gachaId >= 198 ? 3 : 2;

        private static Show OfEvent(MstEventMovies row, string animation)
        {
            var mst = MasterUtil.Get<MstEvents>(row.eventId);
            return new(Rpath.EventIntroductionBackground(mst.id), Rpath.EventIntroductionTitle(mst.id), Existing(Rpath.EventIntroductionMovie(mst.id)),
                animation, Write(mst.startAt, mst.endAt), mst.bgmId);
        }

        private static Show OfGacha(MstEventMovies row, string animation)
        {
            var mst = MasterUtil.Get<MstGachas>(row.gachaId);
            return new(Rpath.GachaIntroductionBackground(mst.id), Rpath.GachaIntroductionTitle(mst.id), Existing(Rpath.GachaIntroductionMovie(mst.id)),
                animation, Write(mst.startAt, mst.endAt), BGM_ID);
        }

        private static Show OfBirthday(MstEventMovies row)
        {
            var show = OfGacha(row, INTRODUCTION_BIRTHDAY);
            var gacha = MasterUtil.Get<MstGachas>(row.gachaId);
            // With character 0 the picture title and the plain birthday animation stay. Otherwise
            // Title becomes the path of a prefab, which LoadBirthday gives to the logo.
            return gacha.mstCharacterId == 0
                ? show
                : show with { Title = Rpath.CharacterBirthdayPrefab2nd(gacha.id), Animation = INTRODUCTION_BIRTHDAY_SECOND, BirthdayGacha = gacha };
        }

        /// <summary>May belong to an event or a gacha, or to none.</summary>
        private static Show OfOther(MstEventMovies row)
        {
            // Either may be null. The gacha's days win over the event's, while the music is the
            // event's if there is one; with neither, the days are empty and the belt is hidden.
            var (mstEvent, gacha) = (MasterUtil.Find<MstEvents>(row.eventId), MasterUtil.Find<MstGachas>(row.gachaId));
            var movie = row.moviePlayType == (int)IntroductionMoviePlayType.Movie ? Existing(Rpath.OtherIntroductionMovie(row.movieId)) : null;
            return new(Rpath.OtherIntroductionBackground(row.movieId), Rpath.OtherIntroductionTitle(row.movieId), movie, INTRODUCTION_OTHER,
                gacha is not null ? Write(gacha.startAt, gacha.endAt) : mstEvent is not null ? Write(mstEvent.startAt, mstEvent.endAt) : "",
                mstEvent?.bgmId ?? BGM_ID);
        }

        /// <summary>What can't be had is not waited for.</summary>
        private static string? Existing(string movie) => AssetManager.Contains(movie) ? movie : null;

        /// <summary>
        /// The quoted slash stays a slash in every culture: 5 April is written 04/05.
        /// </summary>
        private static string Write(string? start, string? end) =>
            LocalizeUtil.GetUILocalizeText("[@#イベント紹介ムービー_開催期間_日付]", $"{Util.Date.Read(start):MM'/'dd}", Util.Date.LastDay(end));
    }
}
