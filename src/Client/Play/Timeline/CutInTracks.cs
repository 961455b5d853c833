/*
 * Brings a second camera close to a student in a concert and keeps the screen's card in step with
 * the clip. _Initialize picks student and side, aims CutInCamera and switches to it from
 * TimelineCamera. _Update passes on the time, and _Destroy switches back.
 */
using static Define.ConcertDefine;

namespace Srvn.Timeline;

/// <summary>Goes close to a student of a concert, while the screen shows her card beside her.</summary>
public sealed class CutInTimingTrack : PracticeTrackBase<CutInTimingClip, CutInTimingTrackMixer>;

public sealed class CutInTimingClip : PracticeClipBase
{
    public Clip? CutInAnim;

    public override float? GetDuration(PracticeTimeline scene) => CutInAnim?.Length ?? 1;
}

public sealed class CutInTimingTrackMixer : PracticeMixerBase<CutInTimingClip>
{
    private const float ADJUST_X = 1.6f;
    private const float ADJUST_Y = 2.2f;
    private const float ADJUST_CAMERA_SIZE = 0.9f;

    /// <summary>The screen for which the stage was laid out.</summary>
    private const float Aspect = 1334 / 750f;

    private float _CutInlTime;
    private int _CharaId;
    private CutInType _CutInType;

    protected override bool _Initialize(CutInTimingClip clip)
    {
        _CutInlTime = ClipLength;
        // Without an answer, the student of the cut-in before is kept.
        _CharaId = _ViewModel.GetCutinCharaId?.Invoke(ClipIndex) ?? _CharaId;
        if (_ViewModel.GetCharacterDataById(_CharaId) is not { Skeleton: { } figure } student || _ViewModel.CutInCamera is not { } camera)
            return false;
        // The side depends on the anchor named in CurrentPos; one that isn't listed gives Right.
        _CutInType = _ViewModel.ConcertCutinList.Find(cutIn => cutIn.Pos?.Name == student.CurrentPos)?.CutInType ?? CutInType.Right;
        _ViewModel.OnCutin?.Invoke(ClipIndex, _CutInType);
        Aim(camera, figure.Transform, _CutInType == CutInType.Right ? 1 : -1);
        Switch(isCutIn: true);
        return true;
    }

    protected override void _Update(CutInTimingClip clip) => _ViewModel.OnCutinAnim?.Invoke(ClipIndex, LocalTime, _CutInType);

    protected override void _Destroy()
    {
        // The last update may fall short of the end, so the full length is sent once more.
        _ViewModel.OnCutinAnim?.Invoke(ClipIndex, _CutInlTime, _CutInType);
        Switch(isCutIn: false);
    }

    /// <summary>Leaves room for the card on one side of the student.</summary>
    private static void Aim(Camera camera, Transform student, int side)
    {
        var scale = student.LocalScale.X;
        // At 1334 by 750 the factor is 1 and the size 2.2 times her scale. A 4:3 screen gives
        // about 2.93; a 2:1 screen would give 0.89, but 0.9 is the least, so 1.98.
        camera.OrthographicSize = scale * ADJUST_Y * Math.Max(Aspect / (camera.PixelSize.X / camera.PixelSize.Y), ADJUST_CAMERA_SIZE);
        camera.Transform.Position = new(student.Position.X + side * 2 * scale, student.Position.Y + ADJUST_X * scale, -10);
    }

    private void Switch(bool isCutIn)
    {
        _ViewModel.CutInCamera.Switch(isCutIn);
        _ViewModel.TimelineCamera.Switch(!isCutIn);
    }
}
