using Clubroom.Client.Media.Students;

namespace Clubroom.Client.Screens.Shop;

/// <summary>The student behind the counter of a shop, and what she says.</summary>
public sealed class ShopClerkViewModel : ViewModelBase
{
    /// <summary>How a student speaks who is asked for something.</summary>
    private const int Voice = 5;

    public StandCharaViewModel StandChara = new();
    public CharaLabelViewModel CharaSerif = new();
    public SoundViewModel Sound = new();

    public static ShopClerkViewModel Greet(int student, string line)
    {
        var mst = MasterUtil.Get<MstCharacters>(student);
        return new()
        {
            StandChara = new() { AssetPath = Rpath.StandChara(student, Define.Character.SCHOOL_UNIFORM), MstCharaId = student },
            CharaSerif = new() { MstChara = mst, NameLabel = mst.name ?? "", MessageLabel = line, VoiceIcon = ViewState.Normal },
            Sound = new() { Type = SoundManager.Types.Voice, LoadPath = Rpath.Voice(student, Voice), MstCharaId = student, State = SoundModel.States.Play },
        };
    }

    /// <summary>Says something else, without being heard again.</summary>
    public void Say(string line, Define.Character.FaceType face)
    {
        (CharaSerif.MessageLabel, CharaSerif.VoiceIcon) = (line, ViewState.Invisible);
        StandChara.FaceId = face;
    }
}
