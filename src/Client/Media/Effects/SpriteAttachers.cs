using Clubroom.Engine.Files;

namespace RvAppBase;

/// <summary>Gives an image one of many pictures by name. Each is read only when it is first shown.</summary>
public sealed class SpriteAttacher : Component
{
    public Image? TargetImage;

    /// <summary>The folder in which the pictures lie.</summary>
    public string Folder = "";

    /// <summary>Shows the named picture; without one of the name, the image keeps what it shows.</summary>
    public void SetSprite(string name)
    {
        var path = $"{Folder}/{name}.png";
        if (TargetImage is not null && Bundle.HolderOf(path)?.Load<Sprite>(path) is { } sprite)
            TargetImage.Sprite = sprite;
    }
}

/// <summary>Gives images the pictures of an atlas by name.</summary>
public sealed class AtlasAttacher : Component
{
    public SpriteAtlas? Atlas;
    public string[] SpriteNames = [];
    public Image[] TargetImages = [];

    public void SetAtlas(SpriteAtlas? atlas)
    {
        if (atlas is null)
            return;
        foreach (var (name, image) in SpriteNames.Zip(TargetImages))
            image.Sprite = atlas.Find(name);
    }

    protected override void OnCreate() => SetAtlas(Atlas);
}
