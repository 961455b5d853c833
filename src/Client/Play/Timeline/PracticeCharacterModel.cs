using Clubroom.Engine.Sound;

namespace Srvn.Timeline;

/// <summary>A student on the stage of a practice or a concert: who she is, what she does in this timeline and what draws her.</summary>
public sealed class PracticeCharacterModel
{
    /// <summary>Her place on the stage, from 1.</summary>
    public int Order;

    public int CharacterId;
    public int InstrumentId;
    public int CostumeId;

    /// <summary>Above 0 she conducts, in these clothes.</summary>
    public int ConductorAssetId;

    /// <summary>The anchor at which she was last placed.</summary>
    public string CurrentPos = "";

    public bool UseSkill;
    public bool NoEmote;

    /// <summary>What she says, and in which voice; empty for nothing.</summary>
    public string Serif = "";
    public string VoicePath = "";

    private readonly List<string> _loaded = [];

    public SoundModel? VoiceModel { get; set; }

    /// <summary>Her own forms of emotes, by path.</summary>
    public Dictionary<string, SceneObject?> EmotePrefabs { get; private set; } = [];

    public SrvnSkeletonAtlasModel? AtlasModel { get; private set; }

    /// <summary>What she can do: the first that knows an animation gives it.</summary>
    public FigureData?[] SkeletonAsset { get; private set; } = [];

    /// <summary>The figure, as long as there is one.</summary>
    public SrvnSkeletonAnimation? Skeleton { get; private set; }

    private static string InstrumentArt(int id, Func<int, string> path) => path(MasterUtil.Get<MstInstruments>(id).imageId);

    /// <summary>What a student has to say in a wave.</summary>
    public static MstPracticeCharacterSerifs? LineOf(int timelineId, int characterId) =>
        MasterUtil.GetTable<MstPracticeCharacterSerifs>().FirstOrDefault(mst => mst.timelineId == timelineId && mst.mstCharacterId == characterId);

    public void LoadAssets(Action onComplete)
    {
        var isConductor = ConductorAssetId > 0;
        string[] atlases = isConductor
            ? [Rpath.SpineConductorAsset(ConductorAssetId), Rpath.SpineConductor()]
            : [InstrumentArt(InstrumentId, image => Rpath.SpineCostumeSet(CharacterId, CostumeId, image))];
        string[] animations = isConductor
            ? [Rpath.SpineConductorAnimation()]
            : [Rpath.SpineCharacterAnimation(CharacterId), InstrumentArt(InstrumentId, Rpath.SpineInstrumentAnimation), Rpath.SpineCharacterCommonAnimation()];
        string[] emotes = [.. MasterUtil.GetTable<MstPracticeCharacterEmotes>()
            .Where(mst => mst.mstCharacterId == CharacterId && mst.emoteId != 0).Select(mst => Rpath.PracticeEmote(mst.emoteId)).Distinct()];
        (SkeletonAsset, EmotePrefabs) = (new FigureData?[animations.Length], []);
        SrvnTask.Start(
        [
            done => SrvnSkeletonAtlasModel.Load(atlases, model => { AtlasModel = model; done(); }),
            .. animations.Select((path, i) => Load<FigureData>(path, data => SkeletonAsset[i] = data)),
            .. emotes.Select(path => Load<SceneObject>(path, emote => EmotePrefabs[path] = emote)),
            VoicePath == "" ? null : done => LoadVoice(VoicePath, done),
        ],
        () =>
        {
            _loaded.AddRange([.. AtlasModel!.Paths, .. animations, .. emotes]);
            onComplete();
        });
    }

    /// <summary>Takes a voice for what she says.</summary>
    public void LoadVoice(string path, Action onComplete) => Load<AudioClip>(path, voice =>
    {
        _loaded.Add(path);
        VoiceModel = voice is null ? null : new(path, voice, isPlayForce: false);
    })(onComplete);

    /// <summary>Gives back exactly what was loaded.</summary>
    public void UnLoadAssets()
    {
        VoiceModel?.State = SoundModel.States.Stop;
        VoiceModel = null;
        _loaded.ForEach(path => AssetManager.Unload(path));
        _loaded.Clear();
    }

    /// <summary>Makes the figure, or makes it anew.</summary>
    public SrvnSkeletonAnimation CreateSkeleton(FigureData data, IReadOnlyList<FigureAtlas?> extraAtlases)
    {
        if (!Skeleton.IsAlive())
        {
            var made = new SceneObject($"SpineCharacter ({Order})");
            Skeleton = made.Add<SrvnSkeletonAnimation>();
            made.MoveTo(Scene.Active, keepPlace: false);
        }
        Skeleton.Initialize(data);
        Skeleton.Figure.IsManual = true;
        if (AtlasModel is { } atlases)
            Skeleton.SetSkinForAtlas(new() { AtlasAssets = atlases.AtlasAssets, ReverseAtlasAssets = atlases.ReverseAtlasAssets, AdditionalAtlasAssets = extraAtlases });
        return Skeleton;
    }

    public void DestroySkeleton()
    {
        Skeleton?.Owner.Destroy();
        Skeleton = null;
    }

    /// <summary>The first animation of a name, and the data that holds it.</summary>
    public (FigureData? Data, FigureAnimation? Animation) GetAnimation(string name) => SkeletonAsset.FindAnimation(name);

    private static SrvnTask.Action Load<T>(string path, Action<T?> take) where T : class => done => AssetManager.Load<T>(path, true, asset =>
    {
        take(asset);
        done();
    });
}
