using System.Text;
using Clubroom.Client.Platform;

namespace RvAppBase;

/// <summary>The costumes of a small figure by their paths; one that can't be had is empty.</summary>
public sealed class SrvnSkeletonAtlasModel
{
    public Dictionary<string, FigureAtlas?> AtlasAssets { get; init; } = [];

    /// <summary>What the figure wears in mirrored poses, if that is drawn otherwise.</summary>
    public Dictionary<string, FigureAtlas?> ReverseAtlasAssets { get; init; } = [];

    /// <summary>What comes on top of both.</summary>
    public IReadOnlyList<FigureAtlas?> AdditionalAtlasAssets { get; init; } = [];

    public bool IsReverse => ReverseAtlasAssets.Count > 0;

    /// <summary>Everything that has to be released in the end.</summary>
    public IEnumerable<string> Paths => AtlasAssets.Keys.Concat(ReverseAtlasAssets.Keys);

    public IEnumerable<FigureAtlas> All => AtlasAssets.Values.Concat(ReverseAtlasAssets.Values).Concat(AdditionalAtlasAssets).OfType<FigureAtlas>();

    /// <summary>Loads costumes, each with its mirrored form if it has one.</summary>
    public static void Load(IEnumerable<string> atlasPaths, Action<SrvnSkeletonAtlasModel> onComplete) => SpineReversePathData.Init(() =>
    {
        var model = new SrvnSkeletonAtlasModel();
        foreach (var path in atlasPaths.Where(path => path != ""))
        {
            model.AtlasAssets[path] = null;
            if (SpineReversePathData.Contains(path))
                model.ReverseAtlasAssets[Rpath.SpineReverseCostumeSet(path)] = null;
        }
        SrvnTask.Start([.. LoadAll(model.AtlasAssets), .. LoadAll(model.ReverseAtlasAssets)], () =>
        {
            onComplete(model);
            ViewMono.RefreshAll();
        });
    });

    private static IEnumerable<SrvnTask.Action> LoadAll(Dictionary<string, FigureAtlas?> atlases) =>
        atlases.Keys.Select(path => (SrvnTask.Action)(done => AssetManager.Load<FigureAtlas>(path, true, atlas =>
        {
            atlases[path] = atlas;
            done();
        })));
}

/// <summary>Knows which costumes have a mirrored form.</summary>
public sealed class SpineReversePathData
{
    private static SpineReversePathData? _pathData;

    /// <summary>Parts of the costumes' paths.</summary>
    public string[] ReversePaths = [];

    /// <summary>Loads the list, once.</summary>
    public static void Init(Action? onComplete = null)
    {
        var path = Rpath.SpineReversePathData();
        if (_pathData is not null || !AssetManager.Contains(path))
        {
            onComplete?.Invoke();
            return;
        }
        AssetManager.Load<string>(path, false, json =>
        {
            if (json is null)
                FirebaseManager.SendCustomCrashReportLog("Null spine reverse path data asset");
            else
                _pathData = ApiJson.Read<SpineReversePathData>(Encoding.UTF8.GetBytes(json));
            onComplete?.Invoke();
        });
    }

    public static bool Contains(string atlasPath) => _pathData?.ReversePaths.Any(atlasPath.Contains) == true;
}
