/*
 * Shows and stores the player's area and two push switches, which clients can reach through two
 * sets of calls. The setting calls carry a list of typed switches, and the flag calls carry one
 * object with a main switch; both end in the same two booleans of Settings. Each form has its own
 * Store overload.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>The settings that belong to the player and not to the device.</summary>
internal sealed class SettingAnswers : AnswerFamily
{
    private enum Push { Birthday = 1, Event }

    public SettingAnswers()
    {
        On(new SettingPost(), (call, _) => new()
        {
            AreaId = call.Player.Settings.AreaId,
            PushSettings =
            [
                new() { PushType = (int)Push.Birthday, IsEnable = call.Player.Settings.TellsBirthdays ? 1 : 0 },
                new() { PushType = (int)Push.Event, IsEnable = call.Player.Settings.TellsEvents ? 1 : 0 },
            ],
            MypageSettingCharaId = call.Player.Home.CharacterId,
        });
        On(new SettingSavePost(), (call, change) =>
        {
            Store(call.Player.Settings, change);
            if (change.IsOpenAreaPopup)
                call.Player.Do(Deed.CheckSettings);
            // Worked out after Store, so the background can follow the new area.
            return new() { BackgroundId = HomeScenery.BackgroundOf(call.Player, call.Now) };
        });
        On(new PushSettingsGetFlagsPost(), (call, _) => new() { flags = FlagsOf(call.Player.Settings) });
        On(new PushSettingsSetFlagsPost(), (call, change) => Store(call.Player.Settings, change.flags ?? throw Refusal.Unreadable("There are no flags.")));
    }

    /// <summary>Only the switches that have changed are sent.</summary>
    private static void Store(Settings settings, SettingSaveSchemaPost change)
    {
        // The area is checked before anything is written, so a refused call changes neither the
        // area nor the switches.
        if (MasterUtil.GetTable<MstObservatories>().All(area => area.areaId != change.AreaId))
            throw new Refusal(RvbExceptionCode.ApiException, "その地域はありません");
        settings.AreaId = change.AreaId;
        foreach (var push in change.PushSettings)
        {
            if ((Push)push.PushType is Push.Birthday)
                settings.TellsBirthdays = push.IsEnable == 1;
            else
                settings.TellsEvents = push.IsEnable == 1;
        }
    }

    /// <summary>The same switches under older names: events call for help, and birthdays begin at midnight.</summary>
    private static PushSettings FlagsOf(Settings settings) => new()
    {
        all_notice = settings.TellsEvents || settings.TellsBirthdays ? 1 : 0,
        raid_help = settings.TellsEvents ? 1 : 0,
        midnight = settings.TellsBirthdays ? 1 : 0,
    };

    /// <summary>
    /// The main switch outranks the others: all_notice 0 turns both off, whatever they say. Events
    /// on and birthdays off become 1, 1, 0 in FlagsOf, and come back here unchanged.
    /// </summary>
    private static void Store(Settings settings, PushSettings flags)
    {
        settings.TellsEvents = flags is { all_notice: 1, raid_help: 1 };
        settings.TellsBirthdays = flags is { all_notice: 1, midnight: 1 };
    }
}
