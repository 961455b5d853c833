using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Home;

/// <summary>Shows on a campaign's panel where the campaign applies.</summary>
public interface ICampaignTextButton
{
    void Show(MypageCampaignPanelViewModel panel, CampaignPopup campaign);
}

/// <summary>Chooses what a campaign's panel offers by the screen that the campaign leads to.</summary>
public static class ICampaignTextButtonFactory
{
    /// <param name="isDirectShow">The campaign is only explained, and leads nowhere.</param>
    public static ICampaignTextButton CreateTextButton(CampaignPopup campaign, bool isDirectShow) => isDirectShow ? new DefaultTextButton() : (ContentId)campaign.SceneId switch
    {
        ContentId.ChapterSelect => new ChapterSelectTextButton(),
        ContentId.StageSelect => new StageSelectTextButton(),
        ContentId.MyBoard => new MyboardTextButton(),
        ContentId.StepupMission => new StepupMissionTextButton(),
        _ => new DefaultTextButton(),
    };
}

/// <summary>Leads nowhere: the text has all the room.</summary>
public sealed class DefaultTextButton : ICampaignTextButton
{
    public void Show(MypageCampaignPanelViewModel panel, CampaignPopup campaign) => panel.LongTextContents_State = ViewState.Normal;
}

/// <summary>Leads to one chapter's stages.</summary>
public sealed class StageSelectTextButton : ICampaignTextButton
{
    public void Show(MypageCampaignPanelViewModel panel, CampaignPopup campaign)
    {
        panel.ShowButton_ViewState = panel.StageSelectLabelContents_ViewState = ViewState.Normal;
        panel.StageSelectLabel = $"{campaign.SceneValue}";
    }
}

/// <summary>A button with the name of the screen that it leads to.</summary>
public abstract class NamedTextButton(string name) : ICampaignTextButton
{
    public void Show(MypageCampaignPanelViewModel panel, CampaignPopup campaign)
    {
        panel.ShowButton_ViewState = panel.ContentLabel_ViewState = ViewState.Normal;
        panel.ContentLabel = LocalizeUtil.GetUILocalizeText($"[@#マイページバナー_開催中のキャンペーンPU_{name}]");
    }
}

public sealed class ChapterSelectTextButton() : NamedTextButton("部活動ボタン");

public sealed class MyboardTextButton() : NamedTextButton("マイボードボタン");

public sealed class StepupMissionTextButton() : NamedTextButton("特別課題ボタン");
