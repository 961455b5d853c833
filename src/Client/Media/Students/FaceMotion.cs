using static Define.FaceMotion;

namespace Clubroom.Client.Media.Students;

/// <summary>Lets the face of a student's picture blink, and her lips follow her voice.</summary>
/// <param name="stand">The picture, with clip players at "Face/eye" and "Face/mouth".</param>
/// <param name="mstCharaId">Whose voice moves the lips; -1 for nobody's.</param>
public sealed class FaceMotion(SceneObject stand, int mstCharaId)
{
    private static readonly string[] EyeMotions = [EYE_MOTION_CLIP_1, EYE_MOTION_CLIP_2, EYE_MOTION_CLIP_3];

    // All faces draw from one round, so that they don't blink alike.
    private static readonly List<string> _PlayEyeMotionList = [];

    private readonly ClipPlayer? _EyeAnim = stand.Find("Face/eye")?.Get<ClipPlayer>();
    private readonly ClipPlayer? _MouthAnim = stand.Find("Face/mouth")?.Get<ClipPlayer>();
    private readonly MouthMotion _MouthMotion = new();

    /// <summary>Moves the face on; to be called in every frame.</summary>
    /// <param name="threshold">How loud a voice opens the mouth.</param>
    public void PlayMotion(float threshold)
    {
        if (_EyeAnim is { IsPlaying: false })
            _PlayEyeMotion(_EyeAnim);
        if (mstCharaId != -1 && _MouthAnim is { IsPlaying: false })
            _MouthMotion.Play(_MouthAnim, mstCharaId, threshold);
    }

    private static void _PlayEyeMotion(ClipPlayer player)
    {
        if (_PlayEyeMotionList.Count >= EyeMotions.Length)
            _PlayEyeMotionList.Clear();
        var left = EyeMotions.Except(_PlayEyeMotionList).ToArray();
        var motion = left[Random.Shared.Next(left.Length)];
        if (player.Play(motion))
            _PlayEyeMotionList.Add(motion);
    }
}

/// <summary>Opens and closes a mouth, clip by clip, as long as the student's voice is heard.</summary>
internal sealed class MouthMotion
{
    private MouthState _MouthState = MouthState.Close;

    public void Play(ClipPlayer player, int mstCharaId, float threshold)
    {
        if (SoundManager.GetCharacterVoiceData(mstCharaId) is not { } voice)
            return;
        (var clip, _MouthState) = Next(_MouthState, IsVoice(voice.Volume, threshold));
        if (clip is not null)
            player.Play(clip);
    }

    /// <summary>Whether the voice is loud enough, however loud the player has set it. A closed mouth opens at half the loudness.</summary>
    private bool IsVoice(float level, float threshold)
    {
        var volume = SoundManager.GetVolume(SoundManager.Types.Voice);
        return volume > 0 && level > 0 && level / volume / volume * (_MouthState == MouthState.Close ? 2 : 1) >= threshold;
    }

    private static (string? Clip, MouthState State) Next(MouthState state, bool isVoice) => (state, isVoice) switch
    {
        (MouthState.Close, true) => (MOUTH_MOTION_CLIP_1, MouthState.Open),
        (MouthState.Open, true) => (MOUTH_MOTION_CLIP_2, MouthState.CloseMiddle),
        (MouthState.CloseMiddle, true) => (MOUTH_MOTION_CLIP_3, MouthState.Open),
        (MouthState.Open, false) => (MOUTH_MOTION_CLIP_4, MouthState.Close),
        (MouthState.CloseMiddle, false) => (MOUTH_MOTION_CLIP_5, MouthState.Close),
        _ => (null, MouthState.Close),
    };
}
