using Clubroom.Client.Ui.Texts;

namespace Clubroom.Client.Screens.Students;

/// <summary>Something that a student says: it is heard while it is written.</summary>
internal static class SpokenLine
{
    /// <param name="voice">0 for a line that is only written.</param>
    /// <param name="show">Takes the voice.</param>
    /// <param name="onComplete">Called when both have come to their end.</param>
    public static void Play(int student, string line, int voice, RubyText text, Action<SoundViewModel> show, Action onComplete)
    {
        text.Text = line;
        SrvnTask.Start(
        [
            done =>
            {
                if (voice == 0)
                    done();
                else
                    Say(student, voice, show, done);
            },
            done => text.PlayFeed(0, line.Length, 1, done),
        ], () =>
        {
            onComplete();
        });
    }

    public static void Say(int student, int voice, Action<SoundViewModel> show, Action then) => show(new()
    {
        Type = SoundManager.Types.Voice,
        LoadPath = Rpath.Voice(student, voice),
        MstCharaId = student,
        IsReplay = true,
        OnComplete = () => then(),
    });
}
