namespace Clubroom.Server.Players;

/// <summary>What missions of all kinds ask of a player. Players' files know them by their names: one that is renamed takes its counts along by a step of <see cref="StoredPlayer"/>.</summary>
internal enum Deed
{
    FinishPractice = 1,
    PlayConcert = 2,

    /// <summary>Measured: the highest level of any card.</summary>
    RaiseCardLevel = 3,

    TalkAtHome = 4,
    ChooseHomeStudent = 5,
    SaveBoard = 6,
    OpenProfile = 7,
    WriteComment = 8,
    CheckSettings = 9,
    SecureData = 10,
    WinChapterConcert = 11,
    LogIn = 12,
    DrawCard = 13,

    /// <summary>Counted: each time the player has a card learn from notes; what it learns in practices is no such deed.</summary>
    LevelCardUp = 14,

    /// <summary>Any story to its end, each time; main stories count as both.</summary>
    ReadStory = 15,
    ReadMainStory = 16,

    GiveToStudent = 17,

    /// <summary>Measured: the highest bond level.</summary>
    RaiseBond = 18,

    ReleaseRecordStep = 19,
    RaiseOverLimit = 20,
    SaveFormation = 21,
    FormUnisonSkill = 22,
    ReachRankA = 23,
    ReachRankS = 24,
    PlayEventConcert = 25,
    TakeMissionReward = 26,

    /// <summary>Counted: each time that others see a board which they have not seen before.</summary>
    PublishBoard = 27,

    SendLike = 28,
    ReceiveLike = 29,

    /// <summary>Measured: all points that events have ever brought.</summary>
    GainEventPoint = 40,

    GiveKeepsake = 41,

    FinishEventPractice = 42,
}

/// <summary>Counts what players do.</summary>
internal static class Deeds
{
    /// <summary>Counts a deed, for whatever asks for it.</summary>
    /// <param name="reached">For deeds that are measured, not counted: how far the player has come.</param>
    public static void Do(this Player player, Deed deed, int? reached = null, int times = 1)
    {
        var before = player.Deeds.GetValueOrDefault(deed);
        player.Deeds[deed] = Math.Max(before, reached ?? before + times);
        player.TellOf(deed, before);
    }
}
