namespace Clubroom.Client.Media;

/// <summary>A picture that was drawn while the game runs, for an element's RawImage. Whoever drew it destroys it.</summary>
public sealed record PictureModel(Texture? Texture) : IElementModel
{
    void IElementModel.Show(SceneObject target, bool isChanged, bool isSync)
    {
        if (isChanged && target.Get<RawImage>() is { } image)
            (image.Texture, image.Enabled) = (Texture, Texture is not null);
    }
}
