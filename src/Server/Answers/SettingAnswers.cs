using Clubroom.Protocol.Api;
using Clubroom.Server.Players;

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
            call.Player.Do(Deed.CheckSettings);
            return new() { BackgroundId = HomeScenery.BackgroundAt(call.Now) };
        });
    }

    /// <summary>Only the switches that have changed are sent.</summary>
    private static void Store(Settings settings, SettingSaveSchemaPost change)
    {
        settings.AreaId = change.AreaId;
        foreach (var push in change.PushSettings)
        {
            if ((Push)push.PushType is Push.Birthday)
                settings.TellsBirthdays = push.IsEnable == 1;
            else
                settings.TellsEvents = push.IsEnable == 1;
        }
    }
}
