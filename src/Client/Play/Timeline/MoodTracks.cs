/*
 * Puts a student's spoken balloon and her emote on the stage for the time of a clip. A clip holds
 * the settings, its track pairs it with a mixer, and the mixer clones a prefab onto a canvas of
 * its own in _Initialize, poses it from the clip's local time in _Update and removes the canvas in
 * _Destroy. The balloon takes both its text and its length from the student's Serif, so a line
 * that the timeline brings itself has to be loaded before either is asked for.
 */
using System.Numerics;
using Clubroom.Client.Media.Animation;

namespace Srvn.Timeline;

/// <summary>Has the group's student say her line, which stands for as long as it takes to read.</summary>
public sealed class BalloonTrack : PracticeTrackBase<BalloonClip, BalloonTrackMixer>
{
    /// <summary>
    /// In seconds. Eleven letters give 0.9 + 11 * 0.1 = 2, so shorter lines stay at the least time,
    /// while 30 letters stand for 3.9.
    /// </summary>
    private const float LeastTime = 2, StartTime = 0.9f, LetterTime = 0.1f;

    /// <summary>
    /// Without a student there is no length to tell; a student with an empty line still gives the
    /// least time.
    /// </summary>
    protected override float? LengthOf(BalloonClip clip, PracticeCharacterModel? student) =>
        student is null ? null : Math.Max(LeastTime, StartTime + student.Serif.Length * LetterTime);
}

/// <summary>Shows the mood of the group's student.</summary>
public sealed class EmoteTrack : PracticeTrackBase<EmoteClip, EmoteTrackMixer>;

public sealed class BalloonClip : PracticeClipBase
{
    /// <summary>Which of the balloon's texts takes the line.</summary>
    public int TextObjectHieraruchyIndex;

    /// <summary>The balloon's anchor, unless it follows the student.</summary>
    public string Position = "";

    public bool IsFollowCharacter;

    /// <summary>The timeline brings the student's line itself, in place of what the screen would have her say.</summary>
    public bool IsMustPlay;

    /// <summary>From the anchor or, as large as the student is, from her feet.</summary>
    public Vector3 PositionOffset;

    /// <summary>The balloon's clips for its coming and going.</summary>
    public string ShowAnimation = "", HideAnimation = "";

    public AnimationParameters ShowAnimationParameters = new(), HideAnimationParameters = new();

    /// <summary>
    /// Both ways out must end in onComplete, since the load of the whole timeline waits for it. The
    /// line is looked up by timeline and student, and replaces Serif on the model that the track
    /// and the mixer read.
    /// </summary>
    public override void LoadAdditionalAsset(PracticeTimelineData timelineData, PracticeCharacterModel? charaData, Action onComplete)
    {
        if (!IsMustPlay || charaData is null || PracticeCharacterModel.LineOf(timelineData.PracticeTimelineId, charaData.CharacterId) is not { } line)
        {
            onComplete();
            return;
        }
        // The voice goes through LoadVoice so that UnLoadAssets gives it back with the student's
        // other assets.
        charaData.Serif = line.serif ?? "";
        charaData.LoadVoice(Rpath.Voice(line.mstCharacterId, line.voiceId), onComplete);
    }
}

public sealed class EmoteClip : PracticeClipBase
{
    /// <summary>Show the student's own form of the emote if she has one.</summary>
    public bool IsCharacterUniqueEmote;

    /// <summary>
    /// Shown when the student's own form is not asked for or not to be had.
    /// </summary>
    public SceneObject? Prefab;
    /// <summary>
    /// Compared with practiceEmoteId in the student's rows; the emoteId of the row found then leads
    /// to her own prefab.
    /// </summary>
    public int EmoteId;
    public bool IsFollowCharacter;

    /// <summary>Where the emote is, and where it goes, unless it follows the student.</summary>
    public string Position = "", MovePosition = "";

    public Vector3 PositionOffset;
    public Curve SpeedCurve = Curve.Linear;
    public bool FlipX, FlipY;
    public AnimationParameters AnimationParameters = new();
}

public sealed class BalloonTrackMixer : PracticeMixerBase<BalloonClip>
{
    private SceneObject? _Canvas, _Instance;
    private ClipPlayer? _Animation;

    /// <summary>Waits for as long as the student has nothing to say.</summary>
    protected override bool _Initialize(BalloonClip clip)
    {
        // Checked before anything is made, so that a refusal leaves nothing to remove.
        if (_CharacterData is not { Serif.Length: > 0 } student || _ViewModel.SerifBox is not { } box)
            return false;
        _Canvas = CreateCanvas($"BalloonTrackCanvas ({box.Name})", BalloonDepth);
        _Instance = box.Clone(_Canvas, balloon => balloon.Active = true);
        // The index counts inactive labels too; one past the last changes no text.
        _Instance.GetBelow<Label>(withInactive: true).ElementAtOrDefault(clip.TextObjectHieraruchyIndex)?.Text = student.Serif;
        _Animation = _Instance.GetBelow<ClipPlayer>(withInactive: true).FirstOrDefault();
        // The anchor gives its scale as well, but the offset is added unscaled. An unknown anchor
        // leaves the clone where it was made.
        if (!clip.IsFollowCharacter && _ViewModel.GetPosition(clip.Position) is { } place)
            (_Instance.Transform.Position, _Instance.Transform.LocalScale) = (place.Position + clip.PositionOffset, place.LocalScale);
        if (student.VoiceModel is { } voice)
            SoundManager.Play(voice, SoundManager.Types.Voice);
        return true;
    }

    protected override void _Update(BalloonClip clip)
    {
        // The figure is looked up at each update because it can be destroyed or made anew. An
        // offset of 2 at a scale of 0.5 moves the balloon by 1.
        if (clip.IsFollowCharacter && _CharacterData!.Skeleton is { } student)
            _Instance!.Transform.Position = student.Transform.Position + clip.PositionOffset * student.Transform.LocalScale;
        var left = ClipLength - LocalTime;
        // Going takes the last Length / Speed seconds and wins over coming. A clip of 0.5 seconds
        // at speed 2 starts when 0.25 are left; with 0.1 left, 0.15 of it have passed. The check
        // for a speed above 0 keeps the division sound.
        if (_Animation.GetStateSafe(clip.HideAnimation) is { } hide && clip.HideAnimationParameters.Speed > 0 && left < hide.Length / clip.HideAnimationParameters.Speed)
            _Animation.Sample(hide.Name, clip.HideAnimationParameters.GetSampleTime(hide.Length / clip.HideAnimationParameters.Speed - left, hide.Length));
        else if (_Animation.GetStateSafe(clip.ShowAnimation) is { } show)
            _Animation.Sample(show.Name, clip.ShowAnimationParameters.GetSampleTime(LocalTime, show.Length));
    }

    protected override void _Destroy() => _Canvas!.Destroy();
}

public sealed class EmoteTrackMixer : PracticeMixerBase<EmoteClip>
{
    private SceneObject? _Canvas, _Instance;
    private PlayableInstance _sample = null!;
    private StageWay _way = new();

    protected override bool _Initialize(EmoteClip clip)
    {
        if (_CharacterData is not { NoEmote: false } student || Choose(clip, student) is not { } emote)
            return false;
        _way.Set(_ViewModel, clip.Position, clip.MovePosition);
        _Canvas = CreateCanvas($"EmoteTrackCanvas ({emote.Name})", EmoteDepth);
        _Instance = emote.Clone(_Canvas, shown => shown.Active = true);
        // Half a turn about the vertical axis swaps left and right, and one about the horizontal
        // axis swaps top and bottom. Both are added to the angles that the prefab already has.
        if (clip.FlipX)
            _Instance.Transform.LocalAngles += new Vector3(0, 180, 0);
        if (clip.FlipY)
            _Instance.Transform.LocalAngles += new Vector3(180, 0, 0);
        _sample = new(_Instance, clip.AnimationParameters.GetSampleTime);
        return true;
    }

    protected override void _Update(EmoteClip clip)
    {
        if (!clip.IsFollowCharacter)
        {
            // Place has to set the position anew at each update, or the offset added after it
            // would pile up.
            _way.Place(_Instance!.Transform, clip.SpeedCurve.At(Progress));
            _Instance.Transform.Position += clip.PositionOffset;
        }
        else if (_CharacterData!.Skeleton is { } student)
        {
            _Instance!.Transform.Position = student.Transform.Position + clip.PositionOffset * student.Transform.LocalScale;
        }
        _sample.Sample(LocalTime);
    }

    protected override void _Destroy() => _Canvas!.Destroy();

    /// <summary>
    /// Her own form needs the clip's wish, a row for this emote and a prefab that was really
    /// loaded; if one is missing, the clip's prefab is taken. LoadAssets leaves out rows whose
    /// emoteId is 0, so these fall back too.
    /// </summary>
    private static SceneObject? Choose(EmoteClip clip, PracticeCharacterModel student)
    {
        var own = MasterUtil.GetTable<MstPracticeCharacterEmotes>().FirstOrDefault(mst => mst.mstCharacterId == student.CharacterId && mst.practiceEmoteId == clip.EmoteId);
        return clip.IsCharacterUniqueEmote && own is not null && student.EmotePrefabs.GetValueOrDefault(Rpath.PracticeEmote(own.emoteId)) is { } emote ? emote : clip.Prefab;
    }
}
