using System.Collections;
using System.Numerics;
using Clubroom.Client.Media.Animation;
using Srvn.Timeline;
using static Define.Rarity;

namespace Clubroom.Client.Play.Practice;

/// <summary>A note that brings something from the stage to the place around it.</summary>
public sealed class DropNoteViewModel : ViewModelBase
{
    /// <summary>The note's looks by the rarity of what it brings.</summary>
    public ViewState NoteN = ViewState.Invisible, NoteR = ViewState.Invisible, NoteSR = ViewState.Invisible, NoteSSR = ViewState.Invisible;

    /// <summary>Where it sets off, in the world.</summary>
    public Vector3 TargetPos;

    /// <summary>It is to set off.</summary>
    public bool IsPlay;

    public Action? OnComplete;

    public void ShowRarity(RarityType rarity)
    {
        NoteN = ViewStateUtil.IsVisible(rarity is not (RarityType.R or RarityType.SR or RarityType.SSR));
        NoteR = ViewStateUtil.IsVisible(rarity is RarityType.R);
        NoteSR = ViewStateUtil.IsVisible(rarity is RarityType.SR);
        NoteSSR = ViewStateUtil.IsVisible(rarity is RarityType.SSR);
    }

    public void Play(Vector3 from, Action onComplete) => (TargetPos, OnComplete, IsPlay) = (from, onComplete, true);
}

public sealed class DropNoteView : ViewBase<DropNoteViewModel>
{
    private DropNoteBehaviour? _Note;

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { IsPlay: true } model || _Note is null)
            return;
        var onComplete = model.OnComplete;
        _Note.Move(model.TargetPos, () =>
        {
            onComplete?.Invoke();
            ViewMono.RefreshAll();
        });
        model.IsPlay = false;
        RefreshFieldData();
    }
}

/// <summary>Flies from a point of the world home to its parent. It rests while the practice does.</summary>
public sealed class DropNoteBehaviour : Component
{
    /// <summary>The clips with which the note appears, and arrives.</summary>
    public string Drop = "", Get = "";

    /// <summary>How long the way takes, in seconds.</summary>
    public float MoveTime = 2;

    /// <summary>Added to where it sets off.</summary>
    public Vector3 NoteOffset = new(1, 3, 0);

    [NotCloned]
    private Routine? _MoveCoroutine;
    [NotCloned]
    private bool _Paused;

    /// <summary>Sets off, from another point if the note is on its way.</summary>
    public void Move(Vector3 from, Action onComplete)
    {
        _MoveCoroutine?.Stop();
        _MoveCoroutine = Routines.Start(Fly(from + NoteOffset, onComplete));
    }

    protected override void OnFrame()
    {
        if (_Paused == PracticeTimelineView.IsPausing)
            return;
        _Paused = PracticeTimelineView.IsPausing;
        foreach (var player in Owner.GetBelow<ClipPlayer>(withInactive: true))
        {
            if (_Paused)
                player.Pause();
            else
                player.Resume();
        }
        foreach (var source in Owner.GetBelow<Particles>(withInactive: true))
            source.Speed = _Paused ? 0 : 1;
    }

    protected override void OnDestroy() => _MoveCoroutine?.Stop();

    private IEnumerator Fly(Vector3 start, Action onComplete)
    {
        var player = Owner.Get<ClipPlayer>()!;
        Transform.Position = start;
        var hasAppeared = false;
        player.Play(Drop, callback: () => hasAppeared = true);
        while (!hasAppeared)
            yield return null;
        for (var time = 0f; time < MoveTime; time += PracticeTimelineView.IsPausing ? 0 : GameClock.FrameTime)
        {
            // The place may be moving itself.
            Transform.Position = Vector3.Lerp(start, Owner.Parent!.Transform.Position, time / MoveTime);
            yield return null;
        }
        Transform.LocalPosition = default;
        onComplete();
        player.Play(Get);
    }
}
