/*
 * Shows profiles and changes what players may set in their own. The changes check the wish first
 * and touch the player only afterwards, so a refusal leaves the old value. ProfileGet and Visit
 * both fill their answers through Show, whose isSelf decides what is withheld from others. Visit
 * adds what only concerns another person, such as place, board and friendship, or the marks for
 * new titles on one's own profile.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Profile;
using static Define.Stage;

namespace Clubroom.Server.Answers;

/// <summary>Who a player is, and what of it others see.</summary>
internal sealed class ProfileAnswers : AnswerFamily
{
    private const int MaxName = 8, MaxComment = 60;

    /// <summary>
    /// The numbers are those the client sends, so Results is 2.
    /// </summary>
    private enum Part { AchievementList = 1, Results }

    private enum TitleTab { Plates = 1, PinBadges }

    public ProfileAnswers()
    {
        On(new ProfileGet(), call => Show(new ProfileContents(), call.Player, isSelf: true, call.Now));
        On(new ProfileuserIdGet(), Visit);
        On(new ProfileChangeUserNamePost(), (call, change) =>
        {
            call.Player.Name = Checked(change.ChangeUserName, MaxName);
            return new();
        });
        On(new ProfileChangeAdvNamePost(), (call, change) =>
        {
            // An empty name is let through here because it clears the field; Checked would refuse
            // it.
            call.Player.AdvName = change.ChangeAdvName.Length == 0 ? "" : Checked(change.ChangeAdvName, MaxName);
            return new();
        });
        On(new ProfileChangeIntroductionPost(), (call, change) =>
        {
            // Checked throws before the deed is counted, so an empty or refused comment doesn't
            // count.
            call.Player.Comment = Checked(change.ChangeIntroduction, MaxComment);
            call.Player.Do(Deed.WriteComment);
            return new();
        });
        On(new ProfileChangeGenderPost(), (call, change) =>
        {
            // The cast accepts any number, so IsDefined has to sort out those that are no
            // GenderType.
            if (!Enum.IsDefined((GenderType)change.ChangeGender))
                throw new Refusal(RvbExceptionCode.ApiException, "えらべません");
            call.Player.Gender = change.ChangeGender;
            return new();
        });
        On(new ProfileSetBirthdayPost(), (call, birthday) =>
        {
            // BirthMonth stays 0 until a birthday is set, so anything above 0 means that it is
            // already fixed. An impossible day and a second attempt get the same refusal.
            if (!TutorialAnswers.IsDay(birthday.BirthMonth, birthday.BirthDay) || call.Player.BirthMonth > 0)
                throw new Refusal(RvbExceptionCode.ApiException, "誕生日は、ある日を一度だけきめられます");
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
            // Whatever isn't the achievement list is taken as the results. Only a status of 1
            // opens the part; other numbers close it.
            if ((Part)change.ChangeInfoType is Part.AchievementList)
                call.Player.IsAchievementListOpen = change.ChangeInfoStatus == 1;
            else
                call.Player.IsResultOpen = change.ChangeInfoStatus == 1;
        });
        On(new ProfileChangeAchievementPost(), (call, change) =>
        {
            // A title without a type, or none at all, empties the place at ChangeIndex.
            if (change.AchievementInfo is { ItemType: > 0 } title)
                call.Player.Titles.Wear(new((ItemType)title.ItemType, title.ItemId, title.OptionId), change.ChangeIndex);
            else
                call.Player.Titles.TakeOff(change.ChangeIndex);
            return new();
        });
        On(new ProfileReadAchievementTabPost(), (call, tab) => call.Player.Titles.See(pinBadges: (TitleTab)tab.ShowAchieveType is TitleTab.PinBadges));
    }

    private static ProfileuserIdContents Visit(Call call)
    {
        var self = call.Player;
        // Id 0 stands for the player, just like the player's own id. Only this way of opening the
        // profile counts as a deed; ProfileGet doesn't.
        if (call.Id() == 0 || call.Id() == self.Id)
        {
            self.Do(Deed.OpenProfile);
            var own = Show(new ProfileuserIdContents(), self, isSelf: true, call.Now);
            (own.IsShowPlateBadge, own.IsShowPinbadgeBadge) = (self.Titles.HasNew(pinBadges: false), self.Titles.HasNew(pinBadges: true));
            return own;
        }

        var person = call.Person();
        // Career supplies the other person as a Player, so that Show can serve both cases; isSelf:
        // false holds back what is private.
        var profile = Show(new ProfileuserIdContents(), person.Career(call.Player, call.Now), isSelf: false, call.Now);
        (profile.UserGameRank, profile.IsBanUser) = (person.Place, person.IsBanned);
        profile.ShowMyboardType = Flag(person.Board.Status is Define.MyBoard.BoardStatus.Public);
        profile.IsMaxMyFriendNum = self.Friends.IsFull;
        // The first match wins: a friend is shown as such even if a request to the same person is
        // still listed. Only requests sent by the visitor are looked at.
        profile.FriendRequestStatus = (int)(
            self.Friends.Friends.Contains(person.Id) ? FriendStatus.Registerd
            : self.Friends.Sent.Exists(request => request.Id == person.Id) ? FriendStatus.Requestting
            : FriendStatus.Request);
        return profile;
    }

    /// <summary>
    /// Fills the part common to both answers and returns the object it was given, so the caller
    /// keeps its type and can add to it.
    /// </summary>
    private static T Show<T>(T profile, Player player, bool isSelf, DateTime now) where T : PlayerProfileContents
    {
        profile.WorkHistoryData = Describe(player, isSelf, now);
        // What a player keeps closed leaves the server for nobody else.
        profile.UserResultData = isSelf || player.IsResultOpen ? Results(player, now) : new();
        profile.SettingAchievementList = Array.ConvertAll(player.Titles.ListWorn(), title => title.Describe());
        // The lists are set only for the player or when they are open. Worn titles, set above, are
        // shown in either case.
        if (isSelf || player.IsAchievementListOpen)
            (profile.PlateAchievementList, profile.PinBadgeAchievementList) = player.Titles.ListAll(now);
        // Counts from the two lists, so it has to come after they are set. For a closed list it
        // counts only what the answer began with, not the titles the player holds.
        profile.ProfileAchievementData = new()
        {
            PlateNum = profile.PlateAchievementList.Count(title => title.IsHaving),
            PinBadgeNum = profile.PinBadgeAchievementList.Count(title => title.IsHaving),
            AchievementListOpenStatus = Flag(player.IsAchievementListOpen),
        };
        return profile;
    }

    /// <summary>
    /// The AdvName and the full list of cards go only to the player; others get an empty text and
    /// an empty list. Birthday, comment and favourite card are shown to both.
    /// </summary>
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
        FavoriteCard = player.FavoriteCard is { } card ? player.Describe(card, now) : null,
        CardList = isSelf ? player.Describe(player.Cards, now) : [],
    };

    private static UserResult Results(Player player, DateTime now)
    {
        var stages = player.Stages;
        // MaxSRankNum counts all practices and concerts of the tables, even those not yet open to
        // the player. CurrentMaxStageNum is the highest id among cleared practices: 101 and 103
        // give 103, and DefaultIfEmpty makes it 0 when none is cleared.
        return new()
        {
            CurrentCardNum = player.Cards.Count,
            ReadStoryNum = player.Stories.Stories.Count(story => story.IsRead),
            AcquiredSRankNum = stages.Practices.Values.Concat(stages.Concerts.Values).Count(stage => stage.BestRank is ConcertRank.S),
            MaxSRankNum = MasterUtil.GetTable<MstPractices>().Length + MasterUtil.GetTable<MstConcerts>().Length,
            CurrentMaxStageNum = stages.Practices.Where(stage => stage.Value.BestRank >= Releases.Cleared).Select(stage => stage.Key).DefaultIfEmpty().Max(),
            StartData = player.CreatedAt.ToString("yyyy/MM/dd"),
            PlayDaysData = player.LoginBonuses.Days,
            UserResultOpenStatus = Flag(player.IsResultOpen),
            EventResultData = player.ListResults(now),
        };
    }

    /// <summary>What players write of themselves: something, no more than there is room for, and nothing that isn't allowed.</summary>
    private static string Checked(string text, int limit) => text.Length > 0 && TutorialAnswers.IsName(text, limit) ? text
        : throw new Refusal(RvbExceptionCode.NG_NAME_CODE, "使えない文字が含まれています");

    private static int Flag(bool isOn) => isOn ? 1 : 0;
}
