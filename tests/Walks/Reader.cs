using Clubroom.Client.Story;
using Clubroom.Client.Ui;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Masters;
using MasterModel;
using RvAppBase;
using RvAppBase.Adv;
using static Define.Story;

namespace Clubroom.Walks;

/// <summary>Reads all stories of the game, one after another, always giving the first answer, or always the last.</summary>
internal sealed class Reader(bool takesLast)
{
    /// <summary>How many frames a reader in a hurry needs at most, from one tap that counts to the next.</summary>
    private const int Patience = 3000;

    private readonly Dictionary<string, int> _pages = [];
    private AdvBehaviour? _player;
    private (string?, int) _place;
    private int _frames;
    private long _since;

    /// <summary>The page that the reader has come to, counted from 0.</summary>
    public int Page => _player?.CurrentPage ?? -1;

    /// <summary>How many pages were read of each story.</summary>
    public IReadOnlyDictionary<string, int> Pages => _pages;

    /// <summary>Every story with a script, each leading to the next and the last to the home.</summary>
    public static AdvLinker Begin()
    {
        var next = new NextSceneData(R.Scenes.Main, new MainLinker { ContentId = (int)SceneDefine.ContentId.Mypage });
        foreach (var (type, id, advId) in Stories().Reverse())
        {
            next = new(R.Scenes.Adv, new AdvLinker
            {
                FirstName = "<b>[音]",
                StoryType = (int)type,
                StoryId = id,
                AdvId = advId,
                IsDebugMode = true,
                IsVoiceDownload = true,
                NextSceneData = next,
            });
        }
        return (AdvLinker)next.TargetSceneLinker!;
    }

    /// <summary>Does in this frame what takes the story on; false at its end.</summary>
    public bool GoOn()
    {
        if (SceneId.GetCurrentScene == R.Scenes.Main)
            return false;
        if (!_player.IsAlive())
            _player = Scene.Active.GetAll<AdvBehaviour>().FirstOrDefault();
        if (_player?.Model?.Path is not { } story)
            return true;
        var place = (story, _player.CurrentPage);
        if (place != _place)
            (_place, _frames, _since) = (place, 0, Environment.TickCount64);
        if (++_frames > Patience && Environment.TickCount64 - _since > 20_000)
            throw new WalkException($"{story} does not go on after page {_player.CurrentPage}.");
        _pages[story] = _player.CurrentPage + 1;
        if (Choices() is [_, ..] choices)
            choices[takesLast ? ^1 : 0].Clicked?.Invoke();
        else
            _player.ExecNext(isForce: false);
        return true;
    }

    private static RvbButton[] Choices() =>
        [.. Scene.Active.GetAll<RvbButton>(withInactive: false).Where(button => button.Name == "ChoiceButton(Clone)" && button is { IsActive: true, Clicked: not null })];

    private static IEnumerable<(StoryType Type, int Id, int AdvId)> Stories()
    {
        IEnumerable<(StoryType, int)> listed =
        [
            .. MasterUtil.GetTable<MstMainStories>().Select(mst => (StoryType.Main, mst.id)),
            .. MasterUtil.GetTable<MstConcertStories>().Select(mst => (StoryType.Extra, mst.id)),
            .. MasterUtil.GetTable<MstChapterStories>().Select(mst => (StoryType.Lesson, mst.id)),
            .. MasterUtil.GetTable<MstCharacterStories>().Select(mst => (StoryType.Character, mst.id)),
            .. MasterUtil.GetTable<MstStageCharacterStories>().Select(mst => (StoryType.MiniTalk, mst.id)),
            .. MasterUtil.GetTable<MstCardStories>().Select(mst => (StoryType.Card, mst.id)),
            .. MasterUtil.GetTable<MstEventMainStories>().Select(mst => (StoryType.EventMain, mst.id)),
            .. MasterUtil.GetTable<MstEventConcertStories>().Select(mst =>
                (MasterUtil.GetTable<MstEventChapterStories>().Any(visit => visit.id == mst.id) ? StoryType.EventLesson : StoryType.EventExtra, mst.id)),
        ];
        return listed.Select(story => (story.Item1, story.Item2, StoryUtil.GetAdvId((int)story.Item1, story.Item2)))
            .Concat(new[] { 2, 3, 4, 5, 6, 90001 }.Select(id => (StoryType.Tutorial, id, id)));
    }
}
