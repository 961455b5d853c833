namespace Clubroom.Client.Play;

public sealed class ConcertRestartPopupLinkerModel : PopupLinkerModelBase
{
    public PauseData PauseData = new();
}

public sealed class ConcertRestartPopupViewModel : PopupViewModelBase
{
    public string ConcertName = "", StageName = "";
    public ThumbnailViewModelBase Thumbnail01 = new(), Thumbnail02 = new(), Thumbnail03 = new(), Thumbnail04 = new(), Thumbnail05 = new();

    public enum PopupState
    {
        EventTop = 0,
        Restart = 1,
    }
}

/// <summary>Offers to go on with a concert that was broken off.</summary>
public sealed class ConcertRestartPopupController : PopupControllerBase<ConcertRestartPopupViewModel, ConcertRestartPopupLinkerModel>
{
    protected override void _Action(ConcertRestartPopupViewModel viewModel, ConcertRestartPopupLinkerModel? args)
    {
        var pause = args!.PauseData;
        var concert = MstConcertCompatible.GetMstConcert(pause.MstId, Util.StageSelect.EventTypeOf(pause.EventId), pause.ConcertLevel);
        viewModel.ConcertName = MasterUtil.Find<MstEvents>(pause.EventId)?.name ?? TitleOf(MasterUtil.Get<MstChapters>(concert.mstChapterId));
        viewModel.StageName = concert.name ?? "";
        foreach (var (i, card) in (pause.CardFormations?.CardDetails ?? []).Take(viewModel.Count("Thumbnail")).Index())
            viewModel[$"Thumbnail{i + 1:D2}"] = new ThumbnailViewModelBase(card, null);
        _ShowPopup(viewModel, args);
    }

    private static string TitleOf(MstChapters chapter) => $"{chapter.title}　{chapter.name}";
}

public sealed class ConcertExpiredPopupLinkerModel : PopupLinkerModelBase;

public sealed class ConcertExpiredPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Close = 0 }
}

/// <summary>Tells that the time of an event's concert has run out.</summary>
public sealed class ConcertExpiredPopupController : PlainPopupController<ConcertExpiredPopupViewModel, ConcertExpiredPopupLinkerModel>;
