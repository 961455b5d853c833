/*
 * Maps a concert's type, or an anniversary's level, onto five signs of which at most one shows,
 * and gives an encore its level label. SetState does the work: it hides everything through
 * Invisible, picks one sign, then fills the labels if they are wanted. TellsLevel reads the
 * outcome back from the same states.
 */
using static Define.Stage;

namespace Clubroom.Client.Play;

/// <summary>How hard a concert of an event is, and the level of an anniversary's encore.</summary>
public sealed class ConcertDifficultIconViewModel : ViewModelBase
{
    public ViewState Easy_State, Normal_State, Hard_State, Expart_State, Master_State;
    public string EasyLv = "", NormalLv = "", HardLv = "", ExpartLv = "", MasterLv = "";
    public ViewState EasyLv_State, NormalLv_State, HardLv_State, ExpartLv_State, MasterLv_State;

    public ConcertDifficultIconViewModel() => Invisible();

    public ConcertDifficultIconViewModel(ConcertType type) => SetState(type, 0, false);

    /// <summary>Whether it says a level, too: there are signs for the first five only.</summary>
    internal bool TellsLevel => MasterLv_State is ViewState.Normal && new[] { Easy_State, Normal_State, Hard_State, Expart_State, Master_State }.Contains(ViewState.Normal);

    public void Invisible()
    {
        Easy_State = Normal_State = Hard_State = Expart_State = Master_State = ViewState.Invisible;
        EasyLv_State = NormalLv_State = HardLv_State = ExpartLv_State = MasterLv_State = ViewState.Invisible;
    }

    /// <param name="level">Of an anniversary's concert, from 1 to 5.</param>
    public void SetState(ConcertType type, int level, bool dontShowLevel)
    {
        Invisible();
        // An anniversary's sign follows the level, so level 3 shows Hard_State; other types go by
        // their own enum number. A number outside 1 to 5 shows no sign, as with the level 0 that
        // the constructor passes.
        switch (type is ConcertType.Anniversary or ConcertType.AnniversaryEncore ? level : (int)type)
        {
            case 1: Easy_State = ViewState.Normal; break;
            case 2: Normal_State = ViewState.Normal; break;
            case 3: Hard_State = ViewState.Normal; break;
            case 4: Expart_State = ViewState.Normal; break;
            // A scenario's concert gets no sign even if its number is 5.
            case 5 when type is not ConcertType.Scenario: Master_State = ViewState.Normal; break;
        }
        // The labels may keep an earlier call's text here, but Invisible has hidden them.
        if (type is not ConcertType.AnniversaryEncore || dontShowLevel)
            return;

        EasyLv = NormalLv = HardLv = ExpartLv = MasterLv = $"Lv{level}";
        EasyLv_State = NormalLv_State = HardLv_State = ExpartLv_State = MasterLv_State = ViewState.Normal;
    }
}
