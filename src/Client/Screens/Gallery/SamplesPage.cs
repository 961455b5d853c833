using Clubroom.Engine.Ui;

namespace Clubroom.Client.Screens.Gallery;

public sealed class PartsSampleViewModel : ViewModelBase
{
    public ThumbnailViewModelBase CardThumSquare = new();
    public ThumbnailViewModelBase ItemThumSquare = new();
    public ThumbnailViewModelBase EmptyThumSquare = new();
}

public sealed class LocalizeSampleViewModel : ViewModelBase
{
    /// <summary>A key, as texts are named in the tables.</summary>
    public string Text04 = "[@#アイテム一覧_所持リスト_アイテム個数表記]";

    /// <summary>A text with a value in it.</summary>
    public string Text05 = "";
}

public sealed class DrumrollSampleViewModel : ViewModelBase
{
    public RvbDrumrollViewModel<SampleDrumtrollPanelViewModel> Drumroll = new();
}

public sealed class SampleDrumtrollPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ThumSquare = new();
}

public sealed class InputFieldSampleViewModel : ViewModelBase
{
    public InputFieldModel InputFieldSingleLine = new() { ContentType = TextContent.Name };
    public InputFieldModel InputFieldMultiLine = new();
    public InputFieldModel InputFieldMailAdress = new() { ContentType = TextContent.EmailAddress };
    public InputFieldModel InputFieldNumber = new() { ContentType = TextContent.IntegerNumber };
    public InputFieldModel InputFieldPassword = new() { ContentType = TextContent.Password };
    public ViewState InputFieldMultiLine_State;
    public StateByChangeCanvasViewModelBase Note = new();
    public string InputFieldLabel = "";
    public TapAction? ConfirmButton;
    public RvbToggleViewModel LockToggle = new();
}

public sealed class LoadingSampleViewModel : ViewModelBase
{
    public TapAction? AllDownloadButton;
    public TapAction? ChangeSceneButton;
    public TapAction? ApiButton;
    public TapAction? ThumButton;
    public Asset? Image;
    public RvbResourceLoadViewModel Download = new();
    public string DownloadLabel = "";
}

public sealed class SamplesPageViewModel : ViewModelBase
{
    public PartsSampleViewModel PartsSample = new();
    public LocalizeSampleViewModel LocalizeSample = new();
    public DrumrollSampleViewModel DrumrollSample = new();
    public InputFieldSampleViewModel InputFieldSample = new();
    public LoadingSampleViewModel LoadingSample = new();
}

/// <summary>Pictures of cards and items, texts by their keys, every kind of text field, and all that takes time to load.</summary>
public sealed class SamplesPageController : Controller<SamplesPageViewModel>
{
    private const int DrumrollPanels = 100;

    protected override void _Action(SamplesPageViewModel viewModel) => _InitGame(() => _InitMaster(() =>
    {
        var cards = MasterUtil.GetTable<MstCards>();
        viewModel.PartsSample.CardThumSquare.SetCard(new() { MstCardId = cards[0].id, CurrentCardLevel = 24 }, new() { Under = Define.Thumbnail.Under.CardLevel });
        viewModel.PartsSample.ItemThumSquare.SetItem(Item.Create(1, (int)ItemType.FreeMoney, 300), showCount: true);
        viewModel.PartsSample.EmptyThumSquare.SetEmpty(null);
        viewModel.LocalizeSample.Text05 = LocalizeUtil.GetUILocalizeText("[@#タイトル_一括ダウンロード確認PU_容量1]", "999");
        viewModel.DrumrollSample.Drumroll.List = [.. Enumerable.Range(0, DrumrollPanels).Select(i =>
            new SampleDrumtrollPanelViewModel { ThumSquare = new(new CardDetail { MstCardId = cards[i % cards.Length].id }, null) })];
        SetInput(viewModel.InputFieldSample);
        SetLoading(viewModel.LoadingSample);
        _ShowScene();
    }));

    private void SetInput(InputFieldSampleViewModel sample)
    {
        sample.LockToggle.OnValueChange = isOn =>
            sample.InputFieldMultiLine_State = sample.Note.ObjectState = ViewStateUtil.IsEnable(!isOn);
        sample.ConfirmButton = () => sample.InputFieldLabel = $"{sample.InputFieldSingleLine.Text}／{sample.InputFieldNumber.Text}／{sample.InputFieldMailAdress.Text}";
    }

    private void SetLoading(LoadingSampleViewModel sample)
    {
        sample.ChangeSceneButton = () => _ChangeScene(R.Scenes.Title);
        sample.ApiButton = () => _Api(new HeaderGet(), (answer, _) => sample.DownloadLabel = $"ランク {answer.HeaderData?.UserStatus?.Rank}");
        sample.ThumButton = () => sample.Image = Rpath.ChapterSelectThumbnail(4);
        sample.AllDownloadButton = () => sample.Download.Paths = ["Assets/GameResources/ja/Images/Stills/Stories/"];
        sample.Download.OnStart = (size, start) =>
        {
            sample.DownloadLabel = $"{size:0.0} MB";
            start(true);
        };
        sample.Download.OnProgress = (loaded, total) => sample.DownloadLabel = $"{loaded:0.0} / {total:0.0} MB";
        sample.Download.OnComplete = () => sample.DownloadLabel = "ぜんぶあります";
    }
}
