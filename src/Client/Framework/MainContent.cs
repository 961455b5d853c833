namespace RvAppBase;

/// <summary>Base of the view models of main contents.</summary>
public abstract class MainContentViewModelBase : ViewModelBase
{
    public AnimModel? FadeAnimation;
    public ViewState ContentRoot_State = ViewState.Invisible;
}

/// <summary>A controller that the main scene can show as its content.</summary>
public interface IMainContent
{
    /// <summary>What the content is opened with when nobody says otherwise.</summary>
    MainContentLinkerBase CreateLinker();

    /// <summary>Starts the content, or ends it if its linker says so.</summary>
    /// <param name="main">Works for the content until it has a host of its own.</param>
    void ContentAction(MainContentLinkerBase linker, ControllerBase main);
}

/// <summary>Base of the controllers of main contents: it loads the content, shows it and fades it out again.</summary>
public abstract class MainContentControllerBase<T, ARGS> : Controller<T, ARGS>, IMainContent
    where T : MainContentViewModelBase where ARGS : MainContentLinkerBase, new()
{
    private const string BackKey = "Header";

    private ControllerBase? _main;
    private bool _isLeaving;
    private SceneDefine.ContentId _contentId;
    private Action _goBack = () => { };

    protected Action<MainSceneBackgroundLinkerModel>? _SetBackground { get; private set; }

    protected Action<int>? _SetBgm { get; private set; }

    protected Action<SoundModel.States>? _SetBgmState { get; private set; }

    protected Action<int, MainContentLinkerBase?, bool>? _ChangeContent { get; private set; }

    public MainContentLinkerBase CreateLinker() => new ARGS();

    public void ContentAction(MainContentLinkerBase linker, ControllerBase main)
    {
        TakeOver(linker);
        _main = main;
        var args = (ARGS)linker;
        if (linker.IsEnd)
        {
            ActionArgs = args;
            return;
        }
        var start = ++linker.Starts;
        var timer = $"[MainController] ContentAction ({GetType().Name})";
        DebugTimer.Start(timer);
        SrvnTask.Start(
        [
            DebugTimer.Step(timer, "OnBeforeApi", done => _OnBeforeActionApi(args, done)),
            DebugTimer.Step(timer, "PrefabLoad", done => linker.Preload([linker.LoadPath!], done)),
        ],
        () =>
        {
            DebugTimer.End(timer);
            // Somebody wants another content by now.
            if (linker.IsEnd || linker.Starts != start)
                return;
            LoadPath = linker.LoadPath!;
            ActionArgs = args;
        });
    }

    protected override void _Action(T viewModel, ARGS? args)
    {
        if (args is null)
            throw new InvalidOperationException("MainContentControllerBase Linker is null");
        TakeOver(args);
        (_main, _isLeaving) = (null, args.IsEnd);
        if (args.IsEnd)
        {
            PopupView.PutAllAway();
            if (args.IsOpen)
                _OnEnd(viewModel, args, () => Leave(args));
            else
                _ActionEnd();
            return;
        }
        _OnAction(viewModel, args);
        args.IsOpen = true;
        args.OnAction?.Invoke();
    }

    /// <summary>
    /// Calls that must be answered before the content is made; they run beside its loading. Another instance of the
    /// controller does this than the one that opens and ends: what it learns goes into the linker.
    /// </summary>
    protected virtual void _OnBeforeActionApi(ARGS linker, Action onComplete) => onComplete();

    /// <summary>What the content does when it opens.</summary>
    protected virtual void _OnAction(T viewModel, ARGS linker) =>
        _ShowContent(viewModel, "page_fade_in", null);

    /// <summary>What the content does before it goes.</summary>
    protected virtual void _OnEnd(T viewModel, ARGS linker, Action onEnd) =>
        viewModel.FadeAnimation = new AnimModel().Add("page_fade_in", timeScale: -1).OnComplete(onEnd);

    /// <summary>Shows the header. The way back, which leads home if the linker names none, is also that of the back key until the content ends.</summary>
    protected void _ShowHeader(HeaderController header, HeaderLinker? linker = null)
    {
        linker ??= new();
        if (linker.SceneId == SceneDefine.ContentId.None)
            linker.SceneId = _contentId;
        linker.ChangeContent ??= _ChangeContent;
        linker.BackButtonAction ??= () => _ChangeContent?.Invoke((int)SceneDefine.ContentId.Mypage, null, true);
        header.ActionArgs = linker;

        _goBack = linker.BackButtonAction;
        if (_OSEvent.AndroidBackKey.Has(BackKey))
            return;
        _OSEvent.AndroidBackKey.Push(() => _goBack(), BackKey);
    }

    /// <summary>Fades the content in. Behind the loading screen it stands at once: in its place, an empty room would come to light.</summary>
    protected void _ShowContent(T viewModel, string animationName, Action? onComplete)
    {
        var isCovered = LoadingContentBehaviour.IsEnable && !LoadingContentBehaviour.IsLeaving;
        if (isCovered)
            _ShowContent(viewModel);
        viewModel.FadeAnimation = new AnimModel().Add(animationName, onStart: () =>
        {
            _ShowContent(viewModel);
            return !isCovered;
        }).OnComplete(() =>
        {
            _Input.Lock = false;
            // Who leaves at once cuts the animation short: what would open now would stand in the next content.
            if (!_isLeaving)
                onComplete?.Invoke();
        });
    }

    protected static void _ShowContent(T viewModel) => viewModel.ContentRoot_State = ViewState.Normal;

    protected new void _Api<TContents>(IRequest<ResponseSchema<TContents>> request, Action<TContents, ServerInfo>? onSuccess, Action<RvbExceptionModel>? onError = null, params ulong[] codes)
        where TContents : class => Caller.Api(request, onSuccess, onError, codes);

    /// <summary>Who calls the server: the main controller while the content has no host yet.</summary>
    protected ControllerBase Caller => _main ?? _ControllerBase!;

    private void Leave(ARGS args)
    {
        // One more may have been on its way.
        PopupView.PutAllAway();
        args.IsOpen = false;
        _ActionEnd();
        args.ReleasePreloaded();
        args.OnEndComplete?.Invoke();
    }

    private void TakeOver(MainContentLinkerBase linker)
    {
        _contentId = linker.ContentId;
        _SetBackground = linker.SetBackground;
        _SetBgm = linker.SetBgm;
        _SetBgmState = linker.SetBgmState;
        _ChangeContent = linker.ChangeContent;
    }
}
