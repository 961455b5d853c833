using static MasterModel.GachaMotionDefine;

namespace Clubroom.Client.Screens.Gacha;

/// <summary>A student seen against the light in the schoolyard: the colour promises how rare the card is.</summary>
public sealed class CharaSchoolyardSilhouetteViewModel : ViewModelBase
{
    public Asset? Blue, Silver, Gold, Rainbow;
    public ViewState Blue_State, Silver_State, Gold_State, Rainbow_State;

    public void Show(int charaId, SilhouetteColor colour)
    {
        var path = Rpath.StandCharaSilhouette(charaId);
        (Blue, Silver, Gold, Rainbow) = (path, path, path, path);
        Blue_State = ViewStateUtil.IsVisible(colour is SilhouetteColor.Blue);
        Silver_State = ViewStateUtil.IsVisible(colour is SilhouetteColor.Silver);
        Gold_State = ViewStateUtil.IsVisible(colour is SilhouetteColor.Gold);
        Rainbow_State = ViewStateUtil.IsVisible(colour is SilhouetteColor.Rainbow);
    }
}
