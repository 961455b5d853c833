/*
 * Edits a list of board templates that are kept as JSON text. _Action copies the list, gathers the
 * decorations from the master tables and wires the buttons; LayoutId then picks the entry that
 * Edit, Keep and AskToDelete work on. A template goes through Change in both directions: on its
 * way into the editor its placeholders become sample items, and on its way back the items become
 * placeholders again. Keep and a confirmed deletion write the whole list.
 */
using static Clubroom.Client.Screens.Board.MyBoardModeData;

namespace Clubroom.Client.Screens.Board;

public sealed class FreeMyBoardViewModel : ViewModelBase
{
    public Asset? BackGroundImage;
    public MyBoardEditController MyBoardEditContent = new();
    public AnimModel? AnimModel;
    public string LayoutIdLabel = "";
    public TapAction? LayoutPlusButton, LayoutMinusButton, SelectLayoutButton, CreateLayoutButton, DeleteLayoutButton;
    public DefaultCancelOkPopupController DeletePopup = new();

    private int _LayoutId;

    /// <summary>The template that is chosen, from 0.</summary>
    public int LayoutId
    {
        get => _LayoutId;
        // Sets the label along with the number, one higher: 0 reads "1". The range isn't checked
        // here, so callers must pass an index that exists in _Layouts.
        set => (_LayoutId, LayoutIdLabel) = (value, $"{value + 1}");
    }
}

/// <summary>
/// The workshop for the templates that players can start a board from. It knows every decoration there is, and writes what is made
/// into the project's table.
/// </summary>
public sealed class FreeMyBoardController : Controller<FreeMyBoardViewModel>
{
    private const string EditAnimation = "change_free_edit";
    /// <summary>
    /// FixedLayouts is how many templates at the head of the list can't be deleted: with 2, those
    /// at index 0 and 1 stay.
    /// </summary>
    private const int BackgroundId = 10021, FixedLayouts = 2;

    /// <summary>Stands for whatever the player will choose.</summary>
    private const int Any = -1;

    private FreeMyBoardViewModel _ViewModel = null!;
    /// <summary>
    /// A copy of the table's list, so a change here reaches the table only through
    /// TemplateLayoutData.Write.
    /// </summary>
    private List<string> _Layouts = [];
    private MyboardItemContents _Items = new();

    protected override void _Action(FreeMyBoardViewModel viewModel)
    {
        (_ViewModel, _Layouts, _Items) = (viewModel, [.. TemplateLayoutData.Layout], _CreateItemListModel());
        viewModel.BackGroundImage = Rpath.BackGround(BackgroundId);
        viewModel.LayoutId = 0;
        // Wraps round at the end: with three templates, 2 is followed by 0.
        viewModel.LayoutPlusButton = () => viewModel.LayoutId = (viewModel.LayoutId + 1) % _Layouts.Count;
        // Count is added before the remainder is taken, since C# would give -1 for -1 % 3. With
        // three templates, 0 becomes (0 + 3 - 1) % 3 = 2.
        viewModel.LayoutMinusButton = () => viewModel.LayoutId = (viewModel.LayoutId + _Layouts.Count - 1) % _Layouts.Count;
        viewModel.SelectLayoutButton = Edit;
        viewModel.CreateLayoutButton = () =>
        {
            // The new template is only in memory at this point; it is written with the list the
            // next time Keep or a deletion does so. LayoutId must point to it before Edit is
            // called, because Edit reads the chosen entry.
            _Layouts.Add(new MyBoardLayoutData().ConvertJsonLayout());
            viewModel.LayoutId = _Layouts.Count - 1;
            Edit();
        };
        viewModel.DeleteLayoutButton = AskToDelete;
        _ShowScene();
    }

    /// <summary>
    /// Starts the editor on a filled-in copy of the chosen template. The decorations come from
    /// _Items, already at hand, so ApiGetDecoration answers at once without a request. The entry in
    /// _Layouts stays untouched until the editor hands a layout back.
    /// </summary>
    private void Edit() => _ViewModel.MyBoardEditContent.ActionArgs = new()
    {
        EditType = EditType.Free,
        LayoutData = _CorrectTemplateLayoutData(_Layouts[_ViewModel.LayoutId]),
        ApiGetDecoration = show => show(new(_Items)),
        OnCompleteLayout = () => _ViewModel.AnimModel = new AnimModel().Add(EditAnimation),
        OnCompleteEdit = (layout, _, complete) =>
        {
            // Without a layout there is nothing to keep, but the way back below is still taken.
            if (layout is not null)
                Keep(_GetTemplateLayoutJsonData(layout));
            // The animation that brought the editor in, with its time scale negated; the editor's
            // own completion waits for its end.
            _ViewModel.AnimModel = new AnimModel().Add(EditAnimation, timeScale: -1).OnComplete(complete);
        },
    };

    /// <summary>
    /// Takes a template already turned back into placeholders, and puts it over the entry that
    /// LayoutId points to when the edit ends.
    /// </summary>
    private void Keep(string template)
    {
        Util.String.CopyClipboard(template);
        _Layouts[_ViewModel.LayoutId] = template;
        TemplateLayoutData.Write(_Layouts);
    }

    private void AskToDelete()
    {
        if (_ViewModel.LayoutId < FixedLayouts)
        {
            Log.Info("これ以上削除できません");
            return;
        }
        _ViewModel.DeletePopup.ActionArgs = new()
        {
            OnComplete = answer =>
            {
                // An answer other than Ok leaves the list and the table as they are.
                if (answer != (int)DefaultCancelOkPopupViewModel.PopupState.Ok)
                    return;
                _Layouts.RemoveAt(_ViewModel.LayoutId);
                // The old index may now lie past the end: removing entry 2 of three leaves only 0
                // and 1. Index 0 is there, since the fixed templates can't be removed.
                _ViewModel.LayoutId = 0;
                TemplateLayoutData.Write(_Layouts);
            },
        };
    }

    /// <summary>The template with something in each of its places, so that the editor can show it.</summary>
    private MyBoardLayoutData _CorrectTemplateLayoutData(string template)
    {
        // Titles come as a type and an id without an Item, so one is made for each to stand among
        // the samples.
        var titles = _Items.Achieves.SelectMany(set => set.Decorations).Select(title => Item.Create(title.ItemId, title.ItemType, 1));
        Item[] samples = [.. _Items.Photoes.Concat(_Items.Stickers).SelectMany(set => set.Decorations).Select(decoration => decoration.Item!), .. titles];
        // Each placeholder gets the first sample of its own type, in the order photos, stickers,
        // titles. A type without a sample falls back on the last one, which is a title if there
        // are any; with no samples at all, this would throw.
        return MyBoardLayoutData.ConvertLayoutFromJson(Change(template, interior: 1, item => samples.FirstOrDefault(sample => sample.ItemType == item.ItemType) ?? samples[^1]));
    }

    /// <summary>
    /// The way back: ids give way to Any while the item types stay, so the template remembers what
    /// kind of thing goes where, not which one.
    /// </summary>
    private static string _GetTemplateLayoutJsonData(string layout) => Change(layout, interior: Any, item => Item.Create(Any, item.ItemType, 0));

    /// <summary>
    /// Reads the text into a layout, swaps the item of each sticker by the given rule and returns
    /// new text. Board and frame become 1 in both directions. An interior of 0 is an empty place
    /// and stays 0, and another becomes the given number: 0 on the left and 57 on the right are
    /// kept as 0 and -1, and open in the editor as 0 and 1.
    /// </summary>
    private static string Change(string text, int interior, Func<Item, Item> change)
    {
        var layout = BoardLayout.Read(text);
        foreach (var sticker in layout.StickerDataList)
            sticker.Item = change(sticker.Item);
        (layout.BoardId, layout.BoardFrameId) = (1, 1);
        (layout.LeftInteriorId, layout.RightInteriorId) = (layout.LeftInteriorId == 0 ? 0 : interior, layout.RightInteriorId == 0 ? 0 : interior);
        return layout.Write();
    }

    /// <summary>Every decoration of the tables.</summary>
    private static MyboardItemContents _CreateItemListModel()
    {
        (int Series, DecorationDetail Sticker)[] stickers =
        [
            .. MasterUtil.GetTable<MstStickers>().Select(mst => (mst.seriesId, _CreateDecorationDetail(mst.id, ItemType.Sticker))),
            .. MasterUtil.GetTable<MstCharaStickers>().Select(mst => (mst.seriesId, _CreateDecorationDetail(mst.id, ItemType.CharaSticker))),
            .. MasterUtil.GetTable<MstCostumeStickers>().Select(mst => (mst.seriesId, _CreateDecorationDetail(mst.id, ItemType.CostumeSticker))),
        ];
        // Stickers of the three tables that share a series form one set, in the order of the
        // tables, and the sets are sorted by series. Cards without a row of the same id in
        // MstFramephotos are left out, as they have no photos to offer. Titles make two sets, one
        // for each myboardType, and a missing name becomes an empty text.
        return new()
        {
            Photoes = [.. MasterUtil.GetTable<MstCards>().Where(card => MasterUtil.Find<MstFramephotos>(card.id) is not null)
                .Select(card => new DecorationSetDetail { SetId = card.id, Decorations = [.. PhotosOf(card).Select(type => _CreateDecorationDetail(card.id, type))] })],
            Stickers = [.. stickers.GroupBy(part => part.Series, part => part.Sticker).OrderBy(series => series.Key)
                .Select(series => new DecorationSetDetail { SetId = series.Key, Decorations = [.. series] })],
            Achieves = [.. new[] { 1, 2 }.Select(type => new MyboardItemAchieves
            {
                DecorationType = type,
                Decorations = [.. MasterUtil.GetTable<MstUserAchievementNormals>().Where(mst => mst.myboardType == type)
                    .Select(mst => new AchieveInfo { ItemType = (int)ItemType.DefaultAchieve, ItemId = mst.id, ItemName = mst.name ?? "", CreatedAt = Util.Date.FixedTime })],
            })],
            Interiors = [.. MasterUtil.GetTable<MstInteriors>().Select(mst => _CreateDecorationDetail(mst.id, ItemType.Interior))],
            Boards = [.. MasterUtil.GetTable<MstBoardBodies>().Select(mst => _CreateDecorationDetail(mst.id, ItemType.Board))],
            BoardFrames = [.. MasterUtil.GetTable<MstBoardFrames>().Select(mst => _CreateDecorationDetail(mst.id, ItemType.BoardFrame))],
        };
    }

    /// <summary>
    /// Cards of rarity N offer only the two portraits, the others the two photos as well.
    /// </summary>
    private static ItemType[] PhotosOf(MstCards card) => card.rarity == (int)Define.Rarity.RarityType.N
        ? [ItemType.BeforePortrait, ItemType.AfterPortrait]
        : [ItemType.BeforePhoto, ItemType.AfterPhoto, ItemType.BeforePortrait, ItemType.AfterPortrait];

    private static DecorationDetail _CreateDecorationDetail(int id, ItemType type) => new() { Item = Item.Create(id, (int)type, 0), CreatedAt = Util.Date.FixedTime };
}
