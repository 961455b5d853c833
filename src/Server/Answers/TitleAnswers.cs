/*
 * Answers the requests of the title screen and records which terms and privacy policy a player has
 * agreed to. Consent is kept on the player as the version of each page: Agree stores the current
 * versions, and WhatIsNew compares them with those in the content pack. Show turns the outcome
 * into the prompt, so a page whose version changes asks for consent again without further state.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Support;

namespace Clubroom.Server.Answers;

/// <summary>The title screen, and the terms that players agree to there.</summary>
internal sealed class TitleAnswers : AnswerFamily
{
    private const int Bgm = 1;
    /// <summary>
    /// Agree and WhatIsNew must look up versions by the same paths, or consent just given would
    /// still count as missing.
    /// </summary>
    private const string Terms = "terms/service/android", PrivacyPolicy = "terms/privacy/sp";

    public TitleAnswers()
    {
        On(new TitleGet(), Show);
        On(new TitleTermsAgreePost(), (call, agreed) => Agree(call.Player, call.Desk.Content, (TermsServiceType)agreed.TermsServiceAgreeType));
        On(new TermsPrivacyGet(), call => new() { body = call.Desk.Content.ReadPage(PrivacyPolicy) });
        On(new DataInheritIsTutorialGet(), call => new() { IsTutorial = call.Player.IsTutorial });
        On(new TitleRefundGet(), call => new() { UserId = call.Player.Id, PaidVirtualMoneyNum = call.Player.PaidNotes, DeviceOS = "Android" });
    }

    public static void Agree(Player player, IContentPack content, TermsServiceType pages)
    {
        // Each test rules out only the other page, so TermsAndPrivacyPolicy passes both and stores
        // two versions, while Terms stores just the first.
        if (pages is not TermsServiceType.PrivacyPolicy)
            player.AgreedTerms = content.VersionOfPage(Terms);
        if (pages is not TermsServiceType.Terms)
            player.AgreedPrivacyPolicy = content.VersionOfPage(PrivacyPolicy);
    }

    /// <summary>The pages that the player has yet to agree to, be it that they have changed; none if there are none.</summary>
    private static TermsServiceType? WhatIsNew(Call call)
    {
        // Any difference counts, not just a higher version, so going back to an earlier page also
        // asks again.
        var hasNewTerms = call.Player.AgreedTerms != call.Desk.Content.VersionOfPage(Terms);
        var hasNewPolicy = call.Player.AgreedPrivacyPolicy != call.Desk.Content.VersionOfPage(PrivacyPolicy);
        return hasNewTerms && hasNewPolicy ? TermsServiceType.TermsAndPrivacyPolicy
            : hasNewTerms ? TermsServiceType.Terms
            : hasNewPolicy ? TermsServiceType.PrivacyPolicy
            : null;
    }

    private static TitleContents Show(Call call)
    {
        var terms = WhatIsNew(call);
        // Where periods overlap, the title with the highest priority wins. If none includes the
        // present time the result is null, and the fixed ids below are used.
        var title = MasterUtil.GetTable<MstTitles>()
            .Where(title => Period.Of(title.startAt, title.endAt).Includes(call.Now))
            .MaxBy(title => title.priority);
        // TermsServiceType carries a value even when nothing is new, so IsTermsServiceUpdate is
        // what tells whether to ask.
        return new()
        {
            TitleAssetId = title?.titleAssetId ?? 1,
            BrandVoiceId = title?.brandVoiceId ?? 1,
            TitleVoiceId = title?.titleVoiceId ?? 2,
            StartVoiceId = title?.startVoiceId ?? 3,
            CharacterId = call.Player.Home.CharacterId,
            BgmId = Bgm,
            IsTermsServiceUpdate = terms is not null,
            TermsServiceType = (int)(terms ?? TermsServiceType.TermsAndPrivacyPolicy),
            DisplayedTutorialMstIds = [.. call.Player.SeenHelp],
            DisplayedEventTutorialMstIds = [.. call.Player.SeenEventHelp],
            UserId = call.Player.Id,
        };
    }
}
