using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.PracticeLog;

namespace Clubroom.Server.Plays;

/// <summary>What the log of a practice can say of an event.</summary>
/// <param name="text">{name}, {skill} and {item} stand for the student, her skill and what was found.</param>
internal sealed record PracticeLine(int logType, string text);

/// <summary>Writes the log of a wave, in other words each time.</summary>
internal sealed class PracticeLines(Random random)
{
    /// <summary>More lines at once nobody reads.</summary>
    private const int MostDrops = 6;

    private readonly List<PracticeLogMessage> _lines = [];

    public PracticeLogMessage[] Take()
    {
        PracticeLogMessage[] lines = [.. _lines];
        _lines.Clear();
        return lines;
    }

    public void Tell(LogMessageTypes moment, int characterId = 0, string? skill = null, Item? item = null)
    {
        if (item is not null && _lines.Count(IsDrop) >= MostDrops)
            return;
        var wordings = MasterUtil.GetTable<PracticeLine>().Where(line => line.logType == (int)moment).ToArray();
        if (wordings.Length == 0)
            return;
        _lines.Add(new()
        {
            LogType = (int)moment,
            Message = wordings[random.Next(wordings.Length)].text
                .Replace("{name}", MasterUtil.Find<MstCharacters>(characterId)?.givenName)
                .Replace("{skill}", skill)
                .Replace("{item}", item is null ? "" : Util.Item.GetMstItem(item).name),
        });
    }

    private static bool IsDrop(PracticeLogMessage line) =>
        (LogMessageTypes)line.LogType is LogMessageTypes.DropItem or LogMessageTypes.SkillDropItem or LogMessageTypes.FeverDropItem;
}
