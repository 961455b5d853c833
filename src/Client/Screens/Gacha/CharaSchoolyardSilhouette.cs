namespace Clubroom.Client.Screens.Gacha;

/// <summary>A student seen against the light in the schoolyard: the colour promises how rare the card is.</summary>
public sealed class CharaSchoolyardSilhouetteViewModel : ViewModelBase
{
    public Asset? Blue, Silver, Gold, Rainbow;
    public ViewState Blue_State, Silver_State, Gold_State, Rainbow_State;

    /// <param name="colour">1 blue, 2 silver, 3 gold, 4 rainbow.</param>
    public void Show(int charaId, int colour)
    {
        var path = Rpath.StandCharaSilhouette(charaId);
        (Blue, Silver, Gold, Rainbow) = (path, path, path, path);
        Blue_State = ViewStateUtil.IsVisible(colour == 1);
        Silver_State = ViewStateUtil.IsVisible(colour == 2);
        Gold_State = ViewStateUtil.IsVisible(colour == 3);
        Rainbow_State = ViewStateUtil.IsVisible(colour == 4);
    }
}
