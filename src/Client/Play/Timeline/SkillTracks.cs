/*
 * Plays the skills of a concert: card skills, unison skills, support points, and camera rides
 * where a skill is missing. Each mixer uses its ClipIndex to ask the PracticeTimeline's callbacks
 * which skill belongs to its clip, and a false from _Initialize means that there is nothing to
 * show for it. While a clip runs, the mixers report local time to the screen or sample cloned
 * effects. When it ends, the mixers for skills and points report the full clip length, so that the
 * screen reaches its final state. The unison effect and the substitute ride test the same skill
 * number with opposite outcomes, so only one of them takes a given clip.
 */
using Clubroom.Client.Media.Animation;
using SkillTableType = Define.CardSkill.SkillTableType;
using TargetType = Define.CardSkill.TargetType;

namespace Srvn.Timeline;

// A concert has a clip for each card skill and each unison skill of the formation; the clip's number says which.

/// <summary>Has the screen show a card's skill, and shows on the stage what it does.</summary>
public sealed class ConcertSkillTimingTrack : PracticeTrackBase<ConcertSkillTimingClip, ConcertSkillTimingTrackMixer>;

/// <summary>Has the screen show a unison skill.</summary>
public sealed class UnisonSkillTimingTrack : PracticeTrackBase<UnisonSkillTimingClip, UnisonSkillTimingTrackMixer>;

/// <summary>Lights the stage up in a unison skill's colours.</summary>
public sealed class UnisonSkillEffectTrack : PracticeTrackBase<UnisonSkillEffectClip, UnisonSkillEffectTrackMixer>;

/// <summary>Takes a look around where a concert has no unison skill.</summary>
public sealed class NoUnisonSkillTrack : PracticeTrackBase<NoUnisonSkillClip, NoUnisonSkillTrackMixer>;

/// <summary>Takes a look around where a formation has no further card.</summary>
public sealed class NoConcertSkillTrack : PracticeTrackBase<NoConcertSkillClip, NoConcertSkillTrackMixer>;

/// <summary>Has the screen add the points of those who support the formation.</summary>
public sealed class SupportPointTrack : PracticeTrackBase<SupportPointClip, SupportPointTrackMixer>;

public sealed class ConcertSkillTimingClip : PracticeClipBase
{
    public AnimationParameters AnimationParameters = new();
    public Clip? ConcertSkillAnim;

    public override float? GetDuration(PracticeTimeline scene) => ConcertSkillAnim?.Length ?? 1;
}

public sealed class UnisonSkillTimingClip : PracticeClipBase
{
    public Clip? UnisonSkillAnim;

    public override float? GetDuration(PracticeTimeline scene) => UnisonSkillAnim?.Length ?? 1;
}

public sealed class UnisonSkillEffectClip : PracticeClipBase
{
    public AnimationParameters AnimationParameters = new();
}

/// <summary>A ride of the substitute camera.</summary>
public abstract class SubstituteClip : PracticeClipBase
{
    public AnimationParameters CameraAnimationParameters = new();
    public string AnimName = "";

    /// <summary>
    /// The length comes from the animation of that name on the substitute camera. LengthOf gives 1
    /// if the camera, its player or the animation is missing, so the result is never null here.
    /// </summary>
    public override float? GetDuration(PracticeTimeline scene) => scene.NoUnisonSkillCamera.Animation().LengthOf(AnimName);
}

public sealed class NoUnisonSkillClip : SubstituteClip;

public sealed class NoConcertSkillClip : SubstituteClip;

public sealed class SupportPointClip : PracticeClipBase
{
    public Clip? SupportPointAnim;

    /// <summary>The share of the animation in which the points are counted.</summary>
    public float EndTimeRate = 1;

    public override float? GetDuration(PracticeTimeline scene) => SupportPointAnim?.Length ?? 1;
}

public sealed class ConcertSkillTimingTrackMixer : PracticeMixerBase<ConcertSkillTimingClip>
{
    private const string EFFECT_OBJ_NAME = "SkillEffect";
    private const string ADD_EFFECT_OBJ_NAME = "AdditionalSkillEffect";
    /// <summary>
    /// Seconds into the clip after which the effects of the additional skill appear.
    /// </summary>
    private const float AdditionalTime = 1.2f;
    private const float EffectScale = 0.5f;

    private readonly List<SceneObject> _PrefabList = [];
    private PlayableInstance? _sample;
    private CardSkill? _CardSkill;
    /// <summary>
    /// Taken from the clip in _Initialize and reported to the screen as the end time in _Destroy.
    /// </summary>
    private float _ClipLength = -1;

    private bool IsEvent => _ViewModel.EventType is not PracticeTimeline.EventTypeState.Normal;

    protected override bool _Initialize(ConcertSkillTimingClip clip)
    {
        // The clip's index selects the skill. No handler and no skill both give null, and the clip
        // doesn't start.
        _CardSkill = _ViewModel.OnConcertSkill?.Invoke(ClipIndex);
        if (_CardSkill is null)
            return false;
        _ClipLength = ClipLength;
        var skill = Util.CardSkill.GetSkillData(_CardSkill.MstCardId);
        // Which test applies depends on whether the skill names students: with targets it must aim
        // at a group, without targets it must be of type RatioScore. A skill with targets but
        // another target type gets no effect for the whole stage.
        if (_CardSkill.CharacterIds.Length > 0 ? skill.TargetType is TargetType.Group : skill.SkillType == (int)SkillTableType.RatioScore)
            ShowOnAll(Rpath.ConcertSkillBuffAllEffect(skill));
        // Effects on single students belong to events only, and an empty path means that the skill
        // has none.
        if (IsEvent && Rpath.ConcertSkillEffect(skill) is not "" and var effect)
        {
            // A skill that names no one is shown on the card's own student: empty CharacterIds and
            // a card of student 7 give [7].
            int[] students = _CardSkill.CharacterIds is { Length: > 0 } targets ? targets : [MasterUtil.Get<MstCards>(_CardSkill.MstCardId).mstCharacterId];
            // The name carries the skill's type and number, so ShowOn can tell this skill's effect
            // from another one on the same student.
            foreach (var student in students)
                ShowOn(student, $"{EFFECT_OBJ_NAME}_{skill.SkillType}_{skill.SkillId}", effect);
        }
        return true;
    }

    protected override void _Update(ConcertSkillTimingClip clip)
    {
        _ViewModel.OnConcertSkillAnim?.Invoke(ClipIndex, LocalTime);
        // This runs on every update after 1.2 seconds. ShowOn looks for the name first, so each
        // student still gets the effect only once.
        if (IsEvent && LocalTime > AdditionalTime)
        {
            foreach (var student in _CardSkill!.AdditionalCardSkill?.CharacterIds ?? [])
                ShowOn(student, ADD_EFFECT_OBJ_NAME, Rpath.ConcertAdditionalSkillEffect());
        }
        _sample?.Sample(LocalTime);
    }

    protected override void _Destroy()
    {
        // Reports the whole length and not the last local time, because the last update may have
        // fallen short of the end. It must come before the fields are cleared only in so far as
        // _ClipLength is still that of this clip.
        _ViewModel.OnConcertSkillAnim?.Invoke(ClipIndex, _ClipLength);
        _PrefabList.ForEach(effect => effect.Destroy());
        _PrefabList.Clear();
        (_sample, _CardSkill) = (null, null);
    }

    /// <summary>It plays by itself.</summary>
    private void ShowOnAll(string path)
    {
        // An empty path or an effect that isn't loaded is passed over without an error, and the
        // rest of the clip goes on.
        if (path == "" || AssetManager.GetLoaded<SceneObject>(path)?.Clone() is not { } effect)
            return;
        effect.Transform.LocalScale = new(EffectScale);
        _PrefabList.Add(effect);
    }

    /// <summary>
    /// Adds an effect below the student unless the student isn't on stage, already carries one of
    /// that name, or the asset isn't loaded. The clone gets its name as it is made, which is what
    /// the next call's search relies on. It is scaled to half the student's own scale and kept in
    /// _PrefabList for _Destroy.
    /// </summary>
    private void ShowOn(int characterId, string name, string path)
    {
        if (_ViewModel.GetCharacterDataById(characterId)?.Skeleton is not { } student || student.Owner.Find(name) is not null
            || AssetManager.GetLoaded<SceneObject>(path)?.Clone(student.Owner, made => made.Name = name) is not { } effect)
        {
            return;
        }
        (effect.Transform.LocalScale, effect.Transform.LocalPosition) = (student.Transform.LocalScale * EffectScale, default);
        if (name != ADD_EFFECT_OBJ_NAME)
            _sample = new(effect, Clips[ClipIndex].AnimationParameters.GetSampleTime);
        _PrefabList.Add(effect);
    }
}

public sealed class UnisonSkillTimingTrackMixer : PracticeMixerBase<UnisonSkillTimingClip>
{
    private bool _ExistUnisonSkill;
    private float _UnisonSkillTime;

    protected override bool _Initialize(UnisonSkillTimingClip clip)
    {
        // A skill whose UnisonSkillId is 0 still starts the clip, but _ExistUnisonSkill is then
        // false and Tell stays silent throughout. Only a missing handler or a null answer keeps
        // the clip from starting.
        if (_ViewModel.OnUnisonSkill?.Invoke(ClipIndex) is not { } skill)
            return false;
        (_ExistUnisonSkill, _UnisonSkillTime) = (skill.UnisonSkillId != 0, ClipLength);
        return true;
    }

    protected override void _Update(UnisonSkillTimingClip clip) => Tell(LocalTime);

    /// <summary>
    /// Ends with the full clip length, so the screen's animation finishes even if the last update
    /// came earlier.
    /// </summary>
    protected override void _Destroy() => Tell(_UnisonSkillTime);

    private void Tell(float time)
    {
        if (_ExistUnisonSkill)
            _ViewModel.OnUnisonSkillAnim?.Invoke(ClipIndex, time);
    }
}

public sealed class UnisonSkillEffectTrackMixer : PracticeMixerBase<UnisonSkillEffectClip>
{
    private SceneObject? _Prefab, _SkillPrefabInstance;
    private PlayableInstance _sample = null!;
    private bool _ExistAddEffectSkill;

    protected override bool _Initialize(UnisonSkillEffectClip clip)
    {
        // Needs both a number other than 0 and an entry in the master data, whose element and
        // animation type then choose the effect.
        if (_ViewModel.OnUnisonSkill?.Invoke(ClipIndex) is not { UnisonSkillId: not 0 } skill
            || MasterUtil.Find<MstUnisonSkills>(skill.UnisonSkillId) is not { } mst)
        {
            return false;
        }
        _ExistAddEffectSkill = _ViewModel.HasSkill(SkillTableType.Unison);
        _Prefab = AssetManager.GetLoaded<SceneObject>(Rpath.UnisonSkillEffect(mst.element, mst.animationType))?.Clone(_ViewModel.ScreenEffectPos?.Owner);
        if (_Prefab is null)
            return false;
        _sample = new(_Prefab, clip.AnimationParameters.GetSampleTime);
        return true;
    }

    /// <summary>Halfway, the skills that have waited for a unison skill join in.</summary>
    protected override void _Update(UnisonSkillEffectClip clip)
    {
        _sample.Sample(LocalTime);
        // While ShowStockEffect gives null it is called again on the next update; once it has
        // given an effect, the null check stops further calls.
        if (_SkillPrefabInstance is null && _ExistAddEffectSkill && Progress >= 0.5f)
            _SkillPrefabInstance = _ViewModel.ShowStockEffect(SkillTableType.Unison);
    }

    protected override void _Destroy()
    {
        _Prefab?.Destroy();
        _Prefab = null;
    }
}

/// <summary>Lets the substitute camera draw over the others while there is nothing else to show.</summary>
public abstract class SubstituteMixer<T> : PracticeMixerBase<T> where T : SubstituteClip
{
    /// <summary>
    /// Whether this clip's place is filled by a real skill, in which case the ride is left out.
    /// </summary>
    protected abstract bool HasSkill { get; }

    protected override bool _Initialize(T clip)
    {
        if (HasSkill)
            return false;
        // Switched on only after HasSkill is ruled out; _Destroy switches it off again.
        _ViewModel.NoUnisonSkillCamera.Switch(true);
        return true;
    }

    protected override void _Update(T clip) => _ViewModel.NoUnisonSkillCamera.Animation().Sample(clip.AnimName, LocalTime, clip.CameraAnimationParameters);

    protected override void _Destroy() => _ViewModel.NoUnisonSkillCamera.Switch(false);
}

public sealed class NoUnisonSkillTrackMixer : SubstituteMixer<NoUnisonSkillClip>
{
    /// <summary>
    /// With no handler or no answer the pattern fails, so the place counts as empty and the ride
    /// plays.
    /// </summary>
    protected override bool HasSkill => _ViewModel.OnUnisonSkill?.Invoke(ClipIndex) is { UnisonSkillId: not 0 };
}

public sealed class NoConcertSkillTrackMixer : SubstituteMixer<NoConcertSkillClip>
{
    /// <summary>
    /// Skills fill the clips from index 0: with 3 skills, clip 2 has one and clip 3 doesn't. A
    /// missing handler or array makes the comparison false, so the ride plays.
    /// </summary>
    protected override bool HasSkill => _ViewModel.GetConcertCardSkills?.Invoke()?.Length > ClipIndex;
}

public sealed class SupportPointTrackMixer : PracticeMixerBase<SupportPointClip>
{
    /// <summary>Only events show how the points come in.</summary>
    protected override bool _Initialize(SupportPointClip clip)
    {
        if (_ViewModel.EventType is PracticeTimeline.EventTypeState.Normal)
            return false;
        // Without a support skill the clip starts at once; with one it starts only if its stock
        // effect could be shown.
        return !_ViewModel.HasSkill(SkillTableType.Support) || _ViewModel.ShowStockEffect(SkillTableType.Support) is not null;
    }

    /// <summary>
    /// The second value is the share of points counted: with a clip of 4 seconds and EndTimeRate
    /// 0.5 it is 0.5 after 1 second and 1 after 2. It isn't capped here and grows past 1 for the
    /// rest of the clip, so handlers must expect that.
    /// </summary>
    protected override void _Update(SupportPointClip clip) => _ViewModel.OnSupportPoint?.Invoke(LocalTime, LocalTime / (ClipLength * clip.EndTimeRate));

    /// <summary>The points count in any case.</summary>
    protected override void Leave(bool wasEntered) => _ViewModel.OnSupportPoint?.Invoke(ClipLength, 1);
}
