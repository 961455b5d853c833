using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>The title screen, and the terms that players agree to there.</summary>
internal sealed class TitleAnswers : AnswerFamily
{
    private const int Bgm = 1;

    public TitleAnswers()
    {
        On(new TitleGet(), Show);
        On(new TitleTermsAgreePost(), (call, _) => { call.Player.HasAgreedToTerms = true; });
        On(new DataInheritIsTutorialGet(), call => new() { IsTutorial = call.Player.IsTutorial });
        On(new TitleRefundGet(), call => new() { UserId = call.Player.Id, PaidVirtualMoneyNum = call.Player.PaidNotes, DeviceOS = "Android" });
    }

    private static TitleContents Show(Call call)
    {
        var title = MasterUtil.GetTable<MstTitles>()
            .Where(title => Period.Of(title.startAt, title.endAt).Includes(call.Now))
            .MaxBy(title => title.priority);
        return new()
        {
            TitleAssetId = title?.titleAssetId ?? 1,
            BrandVoiceId = title?.brandVoiceId ?? 1,
            TitleVoiceId = title?.titleVoiceId ?? 2,
            StartVoiceId = title?.startVoiceId ?? 3,
            CharacterId = call.Player.Home.CharacterId,
            BgmId = Bgm,
            IsTermsServiceUpdate = !call.Player.HasAgreedToTerms,
            TermsServiceType = (int)Define.Support.TermsServiceType.TermsAndPrivacyPolicy,
            DisplayedTutorialMstIds = [.. call.Player.SeenHelp],
            DisplayedEventTutorialMstIds = [.. call.Player.SeenEventHelp],
            UserId = call.Player.Id,
        };
    }
}
