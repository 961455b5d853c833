namespace RvAppBase;

/// <summary>
/// A student's small figure, dressed from the atlases of a costume. Animations with "_R" in their name are made for the
/// mirrored figure; a costume that is not the same from both sides has pictures of its own for them.
/// </summary>
public sealed class SrvnSkeletonAnimation : Component
{
    [NotCloned]
    private FigureLook? _look;
    [NotCloned]
    private FigureLook? _reverseLook;

    public Figure Figure => Owner.GetBelow<Figure>(withInactive: true).FirstOrDefault() ?? new SceneObject("Skeleton", Owner).Add<Figure>();

    /// <summary>Makes the figure anew; it does nothing, and wears what it is given next.</summary>
    public void Initialize(FigureData data)
    {
        Figure.Data = data;
        Figure.Rebuild();
    }

    public void SetSkinForAtlas(SrvnSkeletonAtlasModel? model)
    {
        if (model is null)
            return;
        _look = Dress(model.AtlasAssets.Values.Concat(model.AdditionalAtlasAssets), Figure.DefaultLook);
        _reverseLook = model.IsReverse ? Dress(model.ReverseAtlasAssets.Values.Concat(model.AdditionalAtlasAssets), Figure.DefaultLook) : null;
        ChooseLook();
    }

    /// <summary>Turns the figure around, or back.</summary>
    public void Flip(bool isFlip)
    {
        Figure.IsMirrored = isFlip;
        ChooseLook();
    }

    public FigureTrack SetAnimation(int track, FigureAnimation animation, bool isLooping)
    {
        var entry = Figure.SetAnimation(track, animation, isLooping);
        ChooseLook();
        return entry;
    }

    /// <summary>Puts more on, over what the figure wears.</summary>
    public void PutOn(IEnumerable<FigureAtlas?> atlases)
    {
        _look = Dress(atlases, _look ?? Figure.Look);
        _reverseLook = _reverseLook is null ? null : Dress(atlases, _reverseLook);
        ChooseLook();
    }

    public bool ContainsOverrideMaterial(Material materialKey) => Figure.Replaces(materialKey);

    /// <summary>Draws all that has one material with another, until that is removed.</summary>
    public void AddOverrideMaterial(Material materialKey, Material material)
    {
        if (!ContainsOverrideMaterial(materialKey))
            Figure.Replace(materialKey, material);
    }

    public void RemoveOverrideMaterial(Material materialKey) => Figure.Replace(materialKey, null);

    private static FigureLook Dress(IEnumerable<FigureAtlas?> atlases, FigureLook? over)
    {
        var look = over?.Copy() ?? new();
        foreach (var atlas in atlases)
        {
            if (atlas.IsAlive())
                look.Put(atlas);
        }
        return look;
    }

    /// <summary>A pose is seen from its other side if either the figure or the animation is mirrored.</summary>
    private void ChooseLook()
    {
        var tracks = Figure.Tracks;
        var isReverse = Enumerable.Range(0, tracks.Count).Any(i => tracks[i]?.Animation.Name.Contains("_R") == true);
        Figure.Look = _reverseLook is not null && Figure.IsMirrored != isReverse ? _reverseLook : _look;
    }
}
