using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Card;
using static Define.TutorialDefine;
using static Define.TutorialDefine.TutorialProgressType;

namespace Clubroom.Server.Answers;

/// <summary>The first steps of a new player, from the prologue to the day on which the game is theirs.</summary>
internal sealed class TutorialAnswers : AnswerFamily
{
    private const string DefaultName = "先生";
    private const int MaxName = 8;

    private static readonly string[] ForbiddenWords = ["運営", "公式", "管理者", "サポート"];

    private static readonly Item[] Rewards =
    [
        Item.Create(1, (int)ItemType.FreeMoney, 500),
        Item.Create(1, (int)ItemType.VirtualCoin, 10000),
        Item.Create(1, (int)ItemType.StaminaRecovery, 3),
    ];

    public TutorialAnswers()
    {
        On(new TutorialGet(), call => new()
        {
            IsTutorial = call.Player.IsTutorial,
            TutorialProgress = (int)call.Player.TutorialProgress,
            AdvName = call.Player.AdvName,
            Gender = call.Player.Gender,
        });
        On(new TutorialProgressPost(), (call, reached) =>
        {
            var step = (TutorialProgressType)reached.TutorialProgress;
            TutorialRoad.Reach(call.Player, step, step);
        });
        On(new TutorialCheckNamePost(), (_, names) => new()
        {
            IsNgWord = !IsAllowed(names.UserName) || !IsAllowed(names.AdvName),
            UserName = names.UserName,
            AdvName = names.AdvName,
        });
        On(new TutorialRegisterUserDataPost(), Register);
        On(new TutorialPrologueSkipPost(), call => TutorialRoad.Reach(call.Player, NormalStageSelect, GachaStageSelect));
        On(new TutorialPracticeSkipPost(), call => TutorialRoad.Reach(call.Player, NormalGacha, GachaBeginnerMission));
        On(new TutorialFinishPost(), Finish);
    }

    public static bool IsAllowed(string name) =>
        !name.Any(letter => char.IsControl(letter) || letter is '<' or '>') && !ForbiddenWords.Any(name.Contains);

    /// <summary>What the form lets through: no name, or a short one that says something.</summary>
    public static bool IsName(string name, int limit) =>
        name.Length == 0 || (name.Length <= limit && !string.IsNullOrWhiteSpace(name) && IsAllowed(name));

    /// <summary>Who gives no name is just "teacher" to the others; in stories the students say so by themselves.</summary>
    private static void Register(Call call, TutorialRegisterUserDataSchemaPost data)
    {
        if (!call.Player.IsTutorial)
            throw new Refusal(RvbExceptionCode.ApiException, "もう登録されています");
        if (!IsName(data.UserName, MaxName) || !IsName(data.AdvName, MaxName))
            throw new Refusal(RvbExceptionCode.NG_NAME_CODE, "使えない名前です");
        if ((data.BirthMonth, data.BirthDay) != (0, 0) && !IsDay(data.BirthMonth, data.BirthDay))
            throw new Refusal(RvbExceptionCode.ApiException, "その日はありません");

        var player = call.Player;
        player.Name = data.UserName.Length > 0 ? data.UserName : DefaultName;
        player.AdvName = data.AdvName;
        (player.BirthMonth, player.BirthDay) = (data.BirthMonth, data.BirthDay);
        TutorialRoad.Reach(player, NormalUserInfo, GachaUserInfo);
    }

    /// <summary>Whether there is such a day, at least in leap years.</summary>
    public static bool IsDay(int month, int day) => month is >= 1 and <= 12 && day >= 1 && day <= DateTime.DaysInMonth(2024, month);

    private static TutorialFinishContents Finish(Call call)
    {
        if (!call.Player.IsTutorial)
            return new();

        var player = call.Player;
        player.IsTutorial = false;
        player.OpenWhatIsDue(call.Now);
        // Until now the first five students have led the way; from here on all that was drawn plays.
        var strongest = Teams.Strongest(call.Cards(), TeamAim.Strength, AttributeType.All, eventId: 0);
        foreach (var formation in player.Formations.Practice.Concat(player.Formations.Concert))
            formation.CardIds = [.. strongest];
        // Enough has been said for today: the badge tells of the stories, and the notices can wait.
        foreach (var story in player.Stories.Stories.Where(story => story.Type is Define.Story.StoryType.Main))
            story.IsAnnounced = true;
        player.Home.NoticesReadAt = call.Now;
        foreach (var reward in Rewards)
            player.Send(reward, "ようこそ、音楽部へ！", call.Now);
        return new() { TutorialRewords = Rewards };
    }
}
