/*
 * Turns the banner the player chose into a popup, a web page or a change of screen.
 * OpenSelectedBanner reads the choice from the linker shared with the banner row and takes the
 * first case that fits: expired offer, information popup, campaign popup, address, and last the
 * screen itself through Open. Open builds the linker that a screen needs, or opens what belongs on
 * top of the home without leaving it.
 */
using Clubroom.Client.Screens.Board;
using Clubroom.Client.Screens.Gacha;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Ui.Pages;
using Define;
using static RvAppBase.SceneDefine;
using NotesShop = Clubroom.Client.Screens.Shop.NotesShop;

namespace Clubroom.Client.Screens.Home;

// Where the banners of the home lead.
public sealed partial class MypageController
{
    private void OpenSelectedBanner()
    {
        // With nothing selected there is nowhere to go, and the call does nothing.
        if (_MypageBannerPopupContentLinker.SelectBannerData is not { } banner)
            return;
        var content = (ContentId)banner.SceneId;
        // A limit that has run out counts only if the content has an expiry notice. With LimitFlag
        // set and LimitSeconds 0, content that WhatExpired answers with None goes on to the cases
        // below and opens as usual.
        if (banner is { LimitFlag: true, LimitSeconds: <= 0 } && WhatExpired(content) is not Banner.ExpiredContentType.None and var expired)
        {
            ShowExpired(expired);
        }
        else if (banner.IsOpenInformationPopup)
        {
            _MypageBannerPopupContentLinker.OpenMypageInformationPopup?.Invoke();
        }
        else if (banner.IsOpenCampaignPopup)
        {
            _MypageBannerPopupContentLinker.OpenMypageCampaignPopup?.Invoke(banner.CampaignGroupId);
        }
        else if (banner.Url != "")
        {
            WebBrowserManager.OpenURL(banner.Url);
        }
        else
        {
            Open(content, banner.SceneValue);
        }
    }

    /// <summary>None for what stays open, whatever the banner says.</summary>
    private static Banner.ExpiredContentType WhatExpired(ContentId content) =>
        content == ContentId.NotesShop ? Banner.ExpiredContentType.NotesShop : MainContents.Describe(content)?.Expired ?? Banner.ExpiredContentType.None;

    /// <summary>The home then comes back with fresh offers.</summary>
    private void ShowExpired(Banner.ExpiredContentType content) => _ViewModel.DateExpiredPopup.ActionArgs = new()
    {
        BannerContentType = content,
        IsMypage = true,
        OnComplete = _ => _ChangeContent?.Invoke((int)ContentId.Mypage, null, true),
    };

    private void Open(ContentId content, int value)
    {
        // The contents that need a linker or a popup come before the general case; placed after
        // it, those that MainContents describes would be opened without their value.
        switch (content)
        {
            case ContentId.StageSelect:
                // Chapters start at 1 here, so a banner with value 0 leads to chapter 1, and one
                // with 3 to chapter 3.
                _ChangeContent?.Invoke((int)content, new StageSelectContentLinkerModel { MstChapterId = Math.Max(1, value) }, true);
                break;
            case ContentId.Gacha:
                _ChangeContent?.Invoke((int)content, new GachaLinker { FirstSelectGachaId = value }, true);
                break;
            case ContentId.MyBoard:
                // Only the value 2 asks for the decoration shop; any other opens the plain board.
                _ChangeContent?.Invoke((int)content, new MyBoardContentLinkerModel { IsShowDecorationShop = value == 2 }, true);
                break;
            case ContentId.Help:
                // Here the value is itself a content id, the one whose help is shown.
                _ViewModel.HelpPopup.ActionArgs = new() { ContentId = (ContentId)value };
                break;
            case ContentId.NotesShop:
                NotesShop.Open(RefreshBalance);
                break;
            case ContentId.RaidEvent:
                Util.Event.ChangeSceneToEvent(_ChangeContent);
                break;
            case ContentId.Information:
                OpenNotices();
                break;
            case var other when MainContents.Describe(other) is not null:
                _ChangeContent?.Invoke((int)other, null, true);
                break;
            default:
                // An unknown id is only logged, and the player stays at home.
                Log.Error($"正しいSceneIdを設定してください。SceneId: {(int)content}, SceneValue: {value}");
                break;
        }
    }
}
