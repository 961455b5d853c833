/*
 * Drives the choice of a gacha by its banner, and the cards that drift by behind the chosen one.
 * The drumroll controller makes a banner of each gacha and reports the chosen one to the linker,
 * once at the start and again with each change of column. The band controller reads card ids from
 * the gacha's JSON and walks through them in a circle, filling four pictures per turn.
 */
using System.Text.Json;

namespace Clubroom.Client.Screens.Gacha;

public sealed class GachaBannerDrumrollLinkerModel
{
    public GachaInfoData[] GachaDatas = [];
    public int FirstSelectGachaId;

    /// <summary>Told each choice, the first one too.</summary>
    public Action<GachaInfoData>? OnSelectGachaBanner;
}

public sealed class GachaBannerDrumrollViewModel : ViewModelBase
{
    public RvbDrumrollViewModel<GachaBannerViewModel> BannerDrumroll = new();
}

public sealed class GachaBannerViewModel : ViewModelBase
{
    public TapAction? Banner;
    public Asset? BannerImage;
}

/// <summary>The banners by which a gacha is chosen.</summary>
public sealed class GachaBannerDrumrollController : Controller<GachaBannerDrumrollViewModel, GachaBannerDrumrollLinkerModel>
{
    protected override void _Action(GachaBannerDrumrollViewModel viewModel, GachaBannerDrumrollLinkerModel? args)
    {
        var (gachas, roll) = (args!.GachaDatas, viewModel.BannerDrumroll);
        // FindIndex gives -1 for an id that isn't in the list, and Max makes that 0, so an unknown
        // id selects the first banner. The list must hold at least one gacha, as gachas[first] is
        // read below.
        var first = Math.Max(0, Array.FindIndex(gachas, gacha => gacha.Id == args.FirstSelectGachaId));
        // Columns are indexes into gachas, so both must keep the same order. A tap only sets the
        // column; the linker is told through OnChangeColumn.
        roll.List = [.. gachas.Select((gacha, place) => new GachaBannerViewModel
        {
            BannerImage = Rpath.Banner(Define.Banner.IconType.Gachas, gacha.Id, isInfoSize: false),
            Banner = () => roll.Column = place,
        })];
        roll.InitColumn = first;
        roll.OnChangeColumn = column => args.OnSelectGachaBanner!(gachas[column]);
        args.OnSelectGachaBanner!(gachas[first]);
    }
}

/// <summary>What stands behind the chosen gacha: a picture, or cards that pass by.</summary>
public sealed class GachaBackgroundLoadViewModel : ViewModelBase
{
    public Asset? Image01;
    public ViewState Image01_State = ViewState.Invisible;
    public GachaBandBgController Band01 = new(), Band02 = new();
    public ViewState Band01_State = ViewState.Invisible, Band02_State = ViewState.Invisible;
}

public sealed class GachaBandBgLinker
{
    public MstGachas MstGacha = null!;
}

public sealed class GachaBandBgViewModel : ViewModelBase
{
    public Asset? Item01, Item02, Item03, Item04;
    public AnimModel? BgAnim;
}

/// <summary>The cards that pass by, as the gacha's record lists them.</summary>
public sealed record GachaBandBgData(int[] CardIds)
{
    /// <summary>
    /// An empty text and the JSON word null both give an empty list; malformed JSON throws.
    /// </summary>
    public static GachaBandBgData Of(MstGachas gacha) =>
        string.IsNullOrEmpty(gacha.bgJsonData) ? new([]) : JsonSerializer.Deserialize<GachaBandBgData>(gacha.bgJsonData) ?? new([]);
}

/// <summary>Shows four cards of a gacha at a time, and the next four with every turn.</summary>
public sealed class GachaBandBgController : Controller<GachaBandBgViewModel, GachaBandBgLinker>
{
    private const string GACHA_BG_ANIM_NAME = "gacha_bg_animation";

    protected override void _Action(GachaBandBgViewModel viewModel, GachaBandBgLinker? args)
    {
        var (gacha, cards, next) = (args!.MstGacha, GachaBandBgData.Of(args.MstGacha).CardIds, 0);
        // Without cards the remainder in Next would divide by zero.
        if (cards.Length == 0)
            return;
        Fill();
        viewModel.BgAnim = AnimModel.Endless(GACHA_BG_ANIM_NAME, Fill);

        void Fill() => (viewModel.Item01, viewModel.Item02, viewModel.Item03, viewModel.Item04) = (Next(), Next(), Next(), Next());

        // The counter lives on between fills: with 6 cards the first turn shows 0, 1, 2, 3 and the
        // second 4, 5, 0, 1.
        Asset Next() => Rpath.GachaCardBand(gacha.id, cards[next++ % cards.Length]);
    }
}
