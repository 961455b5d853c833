namespace Clubroom.Client.Media;

/// <summary>A picture that is drawn while the game runs, for an element's RawImage. Whoever draws it destroys it.</summary>
/// <param name="find">Gives the picture; none until it has been drawn.</param>
public sealed class PictureModel(Func<Texture?> find) : IElementModel
{
    void IElementModel.Show(SceneObject target, bool isChanged, bool isSync)
    {
        if (find() is var picture && target.Get<RawImage>() is { } image && (isChanged || image.Texture != picture))
            (image.Texture, image.Enabled) = (picture, picture is not null);
    }
}
