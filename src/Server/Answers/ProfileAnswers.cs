using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>Who a player is, and what of it others see.</summary>
internal sealed class ProfileAnswers : AnswerFamily
{
    private enum Part { AchievementList = 1, Results }

    public ProfileAnswers()
    {
        On(new ProfileGet(), call =>
        {
            var player = call.Player;
            return new()
            {
                WorkHistoryData = Describe(player, isSelf: true, call.Now),
                ProfileAchievementData = new() { AchievementListOpenStatus = Flag(player.IsAchievementListOpen) },
                UserResultData = Results(player, call.Now),
                SettingAchievementList = player.Titles.ListWorn(),
            };
        });
        On(new ProfileuserIdGet(), Visit);
        On(new ProfileChangeUserNamePost(), (call, change) =>
        {
            call.Player.Name = Checked(change.ChangeUserName);
            return new();
        });
        On(new ProfileChangeAdvNamePost(), (call, change) =>
        {
            call.Player.AdvName = Checked(change.ChangeAdvName);
            return new();
        });
        On(new ProfileChangeIntroductionPost(), (call, change) =>
        {
            call.Player.Comment = change.ChangeIntroduction.Length == 0 ? "" : Checked(change.ChangeIntroduction);
            call.Player.Do(Deed.WriteComment);
            return new();
        });
        On(new ProfileChangeGenderPost(), (call, change) =>
        {
            call.Player.Gender = change.ChangeGender;
            return new();
        });
        On(new ProfileSetBirthdayPost(), (call, birthday) =>
        {
            if (!TutorialAnswers.IsDay(birthday.BirthMonth, birthday.BirthDay))
                throw new Refusal(RvbExceptionCode.ApiException, "その日はありません");
            (call.Player.BirthMonth, call.Player.BirthDay) = (birthday.BirthMonth, birthday.BirthDay);
            return new();
        });
        On(new ProfileChangeFavoriteCardPost(), (call, change) =>
        {
            if (!call.Player.Owns(change.CardId))
                throw new Refusal(RvbExceptionCode.ApiException, "持っていないカードです");
            call.Player.FavoriteCardId = change.CardId;
            return new();
        });
        On(new ProfileSetOpeningProfilePost(), (call, change) =>
        {
            if ((Part)change.ChangeInfoType is Part.AchievementList)
                call.Player.IsAchievementListOpen = change.ChangeInfoStatus == 1;
            else
                call.Player.IsResultOpen = change.ChangeInfoStatus == 1;
        });
    }

    private static ProfileuserIdContents Visit(Call call)
    {
        var isSelf = call.Id() == 0 || call.Id() == call.Player.Id;
        var player = isSelf ? call.Player : call.Person().Player;
        if (isSelf)
            player.Do(Deed.OpenProfile);
        return new()
        {
            WorkHistoryData = Describe(player, isSelf, call.Now),
            ProfileAchievementData = new() { AchievementListOpenStatus = Flag(player.IsAchievementListOpen) },
            UserResultData = Results(player, call.Now),
            SettingAchievementList = player.Titles.ListWorn(),
            ShowMyboardType = 1,
        };
    }

    private static WorkHistory Describe(Player player, bool isSelf, DateTime now) => new()
    {
        UserId = player.Id,
        UserName = player.Name,
        AdvName = isSelf ? player.AdvName : "",
        UserRank = PlayerRank.At(player.Exp).Level,
        GenderType = player.Gender,
        IsSetBirthDay = player.BirthMonth > 0,
        BirthDay = player.BirthMonth > 0 ? $"{player.BirthMonth}月{player.BirthDay}日" : "",
        UserComment = player.Comment,
        FavoriteCard = player.Describe(player.FavoriteCard, now),
        CardList = isSelf ? player.Describe(player.Cards, now) : [],
    };

    private static UserResult Results(Player player, DateTime now) => new()
    {
        CurrentCardNum = player.Cards.Count,
        StartData = player.CreatedAt.ToString("yyyy/MM/dd"),
        PlayDaysData = ClubTime.DayOf(now).DayNumber - ClubTime.DayOf(player.CreatedAt).DayNumber + 1,
        UserResultOpenStatus = Flag(player.IsResultOpen),
    };

    private static string Checked(string text) =>
        text.Length > 0 && TutorialAnswers.IsAllowed(text) ? text : throw new Refusal(RvbExceptionCode.NG_NAME_CODE, "使えない文字が含まれています");

    private static int Flag(bool isOn) => isOn ? 1 : 0;
}
