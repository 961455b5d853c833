/*
 * Fills thumbnails, localized texts and a drumroll, and starts the text field sample. _Action does
 * this once _InitGame and _InitMaster are done, since it reads MstCards at once, and calls
 * _ShowScene last. The parts, texts and drumroll are plain view models that the page fills itself;
 * InputFieldSample is a controller and sets itself up when it gets ControllerAction.Start.
 */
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

public sealed class SamplesPageViewModel : ViewModelBase
{
    public PartsSampleViewModel PartsSample = new();
    public LocalizeSampleViewModel LocalizeSample = new();
    public DrumrollSampleViewModel DrumrollSample = new();
    public InputFieldSampleController InputFieldSample = new();
}

/// <summary>Pictures of cards and items, texts by their keys, and every kind of text field.</summary>
public sealed class SamplesPageController : Controller<SamplesPageViewModel>
{
    private const int DrumrollPanels = 100;

    protected override void _Action(SamplesPageViewModel viewModel) => _InitGame(() => _InitMaster(() =>
    {
        var cards = MasterUtil.GetTable<MstCards>();
        // cards[0] needs a table with at least one row, and so does the remainder by cards.Length
        // further down.
        viewModel.PartsSample.CardThumSquare.SetCard(new() { MstCardId = cards[0].id, CurrentCardLevel = 24 }, new() { Under = Define.Thumbnail.Under.CardLevel });
        viewModel.PartsSample.ItemThumSquare.SetItem(Item.Create(1, (int)ItemType.FreeMoney, 300), showCount: true);
        viewModel.PartsSample.EmptyThumSquare.SetEmpty(null);
        // Text04 is left as a bare key in the view model, whereas this key is looked up here, with
        // "999" passed along as its value.
        viewModel.LocalizeSample.Text05 = LocalizeUtil.GetUILocalizeText("[@#タイトル_一括ダウンロード確認PU_容量1]", "999");
        // Gives 100 panels however few cards there are: when the cards run out, they begin again.
        // With 30 cards, i = 31 takes cards[1].
        viewModel.DrumrollSample.Drumroll.List = [.. Enumerable.Range(0, DrumrollPanels).Select(i =>
            new SampleDrumtrollPanelViewModel { ThumSquare = new(new CardDetail { MstCardId = cards[i % cards.Length].id }, null) })];
        viewModel.InputFieldSample.ActionArgs = ControllerAction.Start;
        _ShowScene();
    }));
}
