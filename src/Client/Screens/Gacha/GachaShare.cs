/*
 * Turns a drawn card into a picture and hands it to the posting popup. GachaShareController opens
 * the choice popup with the card; the type of picture chosen there comes back through ExecShare
 * and starts Share. Share fills the view model of the object to be photographed and shows it, a
 * timer waits until nothing is loading any more, and Post takes the picture, hides the object and
 * passes the texture on.
 */
using Clubroom.Client.Screens.Profile;
using static Define.Card;
using static Define.Rarity;

namespace Clubroom.Client.Screens.Gacha;

public sealed class ShareIllustSelectPopupLinker : PopupLinkerModelBase
{
    public CardDetail Card = new();

    /// <summary>Told the card and the picture of it that the player has chosen.</summary>
    public Action<int, SettingType>? ExecShare;
}

public sealed class ShareIllustSelectPopupViewModel : PopupViewModelBase
{
    public GachaIllustSelectItemViewModel BeforeOverlimit = new(), AfterOverlimit = new();

    public enum PopupState { Cancel = 0, Exec = 1 }
}

public sealed class GachaIllustSelectItemViewModel : ViewModelBase
{
    public Asset? StillImage;
    /// <summary>
    /// These two are opposites: one is visible exactly when the other is not.
    /// </summary>
    public ViewState StillImage_State, NoneImage_State;
    public TapAction? ButtonSelect;
    public ViewState ButtonSelect_State;
}

/// <summary>Asks which of a card's two pictures shall be shared; the second is there once the card has gone beyond its limit.</summary>
public sealed class ShareIllustSelectPopupController : PopupControllerBase<ShareIllustSelectPopupViewModel, ShareIllustSelectPopupLinker>
{
    protected override void _Action(ShareIllustSelectPopupViewModel viewModel, ShareIllustSelectPopupLinker? args)
    {
        viewModel.BeforeOverlimit = Choice(SettingType.BeforeOverLimit, isThere: true);
        // With an OverLimit of 0 this choice has its picture hidden and its button disabled; from
        // 1 on both pictures can be chosen.
        viewModel.AfterOverlimit = Choice(SettingType.AfterOverLimit, args!.Card.OverLimit > 0);
        _ShowPopup(viewModel, args);

        GachaIllustSelectItemViewModel Choice(SettingType type, bool isThere) => new()
        {
            StillImage = Rpath.CardStillPath(args!.Card.MstCardId, type is SettingType.AfterOverLimit),
            StillImage_State = ViewStateUtil.IsVisible(isThere),
            NoneImage_State = ViewStateUtil.IsVisible(!isThere),
            ButtonSelect_State = isThere ? ViewState.Normal : ViewState.Disable,
            ButtonSelect = () =>
            {
                // Whoever opens the popup must set ExecShare, as it is called without a check. It
                // runs before the popup closes.
                args.ExecShare!(args.Card.MstCardId, type);
                _ClosePopup(viewModel, ShareIllustSelectPopupViewModel.PopupState.Exec);
            },
        };
    }
}

public sealed class GachaShareObjectViewModel : ViewModelBase
{
    public Asset? StillPosition;
    public string Name = "", Phrase = "";
    public ViewState Rank02_State, Rank03_State, Rank04_State;
    public ViewState Flower01_State, Flower02_State, Flower03_State, Flower04_State;
}

public sealed class GachaShareLinker
{
    public GachaResultData Result = new();
}

public sealed class GachaShareViewModel : ViewModelBase
{
    public ShareIllustSelectPopupController ShareIllustSelectPopup = new();
    public GachaShareObjectViewModel GachaScreenShotObj = new();
    public ViewState GachaScreenShotObj_State = ViewState.Invisible;
    public SceneObject? GachaScreenShotObj_Obj;
    public TwitterPopupContentController TwitterPopupContent = new();
}

/// <summary>Makes a picture of a card that was drawn, and posts it.</summary>
public sealed class GachaShareController : Controller<GachaShareViewModel, GachaShareLinker>
{
    private const int Width = 1136, Height = 640;

    private GachaShareViewModel _ViewModel = null!;

    protected override void _Action(GachaShareViewModel viewModel, GachaShareLinker? args)
    {
        _ViewModel = viewModel;
        // The card id from the popup is ignored: the result is at hand here and also holds
        // OverLimitNum, which the popup is not given.
        viewModel.ShareIllustSelectPopup.ActionArgs = new() { Card = args!.Result.CardDetail!, ExecShare = (_, type) => Share(args.Result, type) };
    }

    private void Share(GachaResultData result, SettingType type)
    {
        var (mst, limit) = (MasterUtil.Get<MstCards>(result.CardDetail!.MstCardId), result.OverLimitNum);
        var rarity = (RarityType)mst.rarity;
        // At most one rank shows, and every rarity up to R shares Rank02. Flowers add up instead:
        // a limit of 3 shows the first three and hides the fourth.
        _ViewModel.GachaScreenShotObj = new()
        {
            StillPosition = Rpath.CardStillPath(mst.id, type is SettingType.AfterOverLimit),
            Name = mst.characterName ?? "",
            Phrase = mst.nickname ?? "",
            Rank02_State = ViewStateUtil.IsVisible(rarity <= RarityType.R),
            Rank03_State = ViewStateUtil.IsVisible(rarity is RarityType.SR),
            Rank04_State = ViewStateUtil.IsVisible(rarity is RarityType.SSR),
            Flower01_State = ViewStateUtil.IsVisible(limit >= 1),
            Flower02_State = ViewStateUtil.IsVisible(limit >= 2),
            Flower03_State = ViewStateUtil.IsVisible(limit >= 3),
            Flower04_State = ViewStateUtil.IsVisible(limit >= 4),
        };
        _ViewModel.GachaScreenShotObj_State = ViewState.Normal;
        PostOnceLoaded();
    }

    /// <summary>
    /// Looks after 0.1 seconds rather than at once, because the still has only just been set and
    /// its loading may not have begun. While anything is loading, a new timer is set; otherwise the
    /// picture could be taken without the still.
    /// </summary>
    private void PostOnceLoaded() => _Timer = new(0.1f, _ =>
    {
        if (AssetManager.IsLoading)
            PostOnceLoaded();
        else
            Post();
    });

    private void Post()
    {
        var picture = new Texture(Width, Height);
        // The object must still be visible at this point, so it is hidden only once the picture
        // has been taken.
        picture.Show(_ViewModel.GachaScreenShotObj_Obj!);
        _ViewModel.GachaScreenShotObj_State = ViewState.Invisible;
        _ViewModel.TwitterPopupContent.ActionArgs = new() { ScreenShotTexture = picture };
    }
}
