using System.Collections;
using System.Numerics;

namespace Clubroom.Client.Screens.Cards;

/// <summary>Has the student jump from note to note, and keeps her in sight.</summary>
public sealed class SkillTreeBlackBoardContentsView : ViewBase<SkillTreeBlackBoardContentsViewModel>
{
    private const float DEFAULT_JUMP_SPEED = 1, FAST_JUMP_SPEED = 1.5f;

    /// <summary>Jumps count in steps, so many a second.</summary>
    private const float JumpFrames = 30;

    /// <summary>The height of a note above its line or space, for who stands on it.</summary>
    private const float Head = 32;

    private static readonly Vector2 Aside = new(-170, 0);

    private readonly RvbScroll _SkillTreeScroll = null!;
    private readonly SceneObject _SpineCharacterRoot = null!, _Drawings = null!;

    /// <summary>Where the student is, in the list's content.</summary>
    private Vector2 _place;
    private bool _isJumping;

    protected override void _Start() => _ViewModel!.ShowJumpMotion = _Jump;

    protected override void _OnUpdate()
    {
        var content = _SkillTreeScroll.Content!;
        if (_isJumping)
            Follow();
        _Drawings.Transform.AnchoredPosition = _Drawings.Transform.AnchoredPosition with { X = content.AnchoredPosition.X };
        _SpineCharacterRoot.Transform.Position = content.ToWorld(new(_place, 0));
    }

    private void Follow()
    {
        var hidden = _SkillTreeScroll.ScrollAreaSize.X;
        if (hidden <= 0)
            return;
        var wanted = Math.Clamp((_place.X - _SkillTreeScroll.Viewport!.Size.X * 0.45f) / hidden, 0, 1);
        _SkillTreeScroll.ScrollPosition += (wanted - _SkillTreeScroll.ScrollPosition) * Math.Min(1, 6 * GameClock.FrameTime);
    }

    private Vector2 PlaceOn(SkillTreeNotesData note)
    {
        var column = _SkillTreeScroll.PanelTemplate!.Transform.Size.X + _SkillTreeScroll.Spacing.X;
        return new((note.Step + 1.5f) * column - _SkillTreeScroll.Spacing.X / 2, SkillTreeNotesGroupView.HeightOf(note) + Head);
    }

    private IEnumerator _Jump(SkillTreeNotesData note, bool isFromAside)
    {
        var (model, figure) = (_ViewModel!, _ViewModel!.SpineCharacter);
        var end = PlaceOn(note);
        var arc = JumpArc.Between(isFromAside ? end + Aside : _place, end);
        (_place, _isJumping) = (arc.Start, true);

        var (isFast, isReady) = (model.IsSpeedUp, false);
        var speed = isFast ? FAST_JUMP_SPEED : DEFAULT_JUMP_SPEED;
        model.SpineEmotionRoot = ViewStateUtil.IsVisible(isFast);
        var motion = new SpineAnimModel()
            .Add(isFast ? SpineAnimationDefine.COMMON_JUMP_PREPARATION_HARD : SpineAnimationDefine.COMMON_JUMP_PREPARATION, () => isReady = true, timeScale: speed)
            .Add(isFast ? SpineAnimationDefine.COMMON_JUMP_STAY_HARD : SpineAnimationDefine.COMMON_JUMP_STAY, isLoop: true, timeScale: speed)
            .Add(isFast ? SpineAnimationDefine.COMMON_JUMP_LANDING_HARD : SpineAnimationDefine.COMMON_JUMP_LANDING, timeScale: speed)
            .Add(SpineAnimationDefine.CHARA_WAIT_L, isLoop: true);
        figure.AnimModel = motion;
        ViewMono.RefreshAll();
        while (!isReady)
            yield return null;

        model.JumpSE = ViewState.Normal;
        ViewMono.RefreshAll();
        for (var time = 0f; time <= JumpArc.Longest && arc.At(time) is var at && at.X < end.X; time += JumpFrames * GameClock.FrameTime * (model.IsSpeedUp ? FAST_JUMP_SPEED : DEFAULT_JUMP_SPEED))
        {
            _place = at;
            yield return null;
        }
        _place = end;
        motion.PlayNext();
        (model.SpineEmotionRoot, model.JumpSE) = (ViewState.Invisible, ViewState.Invisible);
        ViewMono.RefreshAll();
        _isJumping = false;
    }
}

/// <summary>The way of a jump to the right, as a thrown thing flies.</summary>
public readonly record struct JumpArc(Vector2 Start, float Speed, float Angle)
{
    /// <summary>Steps after which a jump lands wherever it is.</summary>
    public const float Longest = 60;

    /// <summary>Pixels per step squared, and the least speed in pixels per step.</summary>
    private const float Gravity = 5, LeastSpeed = 25;

    /// <summary>The slowest jump that gets there, and the steeper of its two arcs.</summary>
    public static JumpArc Between(Vector2 start, Vector2 end)
    {
        var way = end - start;
        for (var speed = LeastSpeed; speed < 1000; speed++)
        {
            var drop = Gravity * way.X * way.X / (-2 * speed * speed);
            var slope = way.X / drop;
            var root = MathF.Sqrt(slope * slope - 4 * (1 - way.Y / drop));
            if (MathF.Atan((root - slope) / 2) is > 0 and var angle)
                return new(start, speed, angle);
        }
        throw new ArgumentException($"There is no jump from {start} to {end}.");
    }

    public Vector2 At(float time) => Start + new Vector2(Speed * MathF.Cos(Angle) * time, Speed * MathF.Sin(Angle) * time - Gravity * time * time / 2);
}
