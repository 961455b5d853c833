/*
 * Ties toggles for students, instruments and school years to the id lists of one SortFilterData.
 * The constructor builds the instrument panels from master tables and groups the student ids by
 * year; Bind must follow before Show, since it supplies the data that Show reads. A tap changes
 * the list of student ids through Choose, which ends in Show, where instruments and years are
 * worked out again from that list. Only an instrument without students is decided by its own ids.
 */
namespace Clubroom.Client.Ui.Sorting;

/// <summary>An instrument, or a pair of them, with the students who play it.</summary>
public sealed class InstrumentToggleViewModel : ViewModelBase
{
    public MultiIconToggleViewModel InstrumentToggle = new();
    public ListViewModel<IconToggleViewModel> Character = new();
}

/// <summary>
/// Lets the player choose students one by one, by instrument or by school year. Only the chosen students count: an instrument
/// or a year is on when all of its students are.
/// </summary>
internal sealed class MemberFilter
{
    private readonly Instrument[] _instruments;
    private readonly Year[] _years;
    private Func<SortFilterData> _choice = null!;

    public MemberFilter(FilterContentViewModel content)
    {
        var students = MasterUtil.GetTable<MstCharacters>().Where(student => student.type == (int)Define.Character.CharacterType.Student).ToArray();
        _instruments = [.. MasterUtil.GetTable<MstFilterInstruments>().OrderBy(row => row.order).Select(row => new Instrument(row, students))];
        // The place in the array gives the grade: the first toggle, at index 0, takes the students
        // of grade 1.
        _years = [.. new[] { content.GradeFirstToggle, content.GradeSecondToggle, content.GradeThirdToggle }
            .Select((toggle, i) => new Year(toggle, [.. students.Where(student => student.grade == i + 1).Select(student => student.id)]))];
        content.InstrumentAndCharacter.List = [.. _instruments.Select(instrument => instrument.Panel)];
    }

    /// <param name="choice">Gives what the player edits.</param>
    public void Bind(Func<SortFilterData> choice)
    {
        // Kept as a function and asked at each use, so the toggles follow the data even if the
        // caller swaps the object.
        _choice = choice;
        foreach (var year in _years)
            year.Toggle.OnValueChange = isOn => Choose(year.Students, isOn);
        foreach (var instrument in _instruments)
        {
            instrument.Panel.InstrumentToggle.OnValueChange = isOn =>
            {
                // Must come before Choose: without students, Choose changes no list, and its Show
                // reads these ids to set the toggle.
                Switch(_choice().FilterInstrumentIds, instrument.Ids, isOn);
                Choose(instrument.Students.Keys, isOn);
            };
            foreach (var (student, toggle) in instrument.Students)
                toggle.OnValueChange = isOn => Choose([student], isOn);
        }
    }

    /// <summary>Sets all toggles by what is chosen, and brings the chosen instruments in line with their students.</summary>
    public void Show()
    {
        var (students, instruments) = (_choice().FilterCharacterIds, _choice().FilterInstrumentIds);
        foreach (var instrument in _instruments)
        {
            foreach (var (student, toggle) in instrument.Students)
                toggle.Init = students.Contains(student);
            // An instrument that nobody plays stands for itself.
            var isOn = instrument.Students.Count > 0 ? instrument.Students.Keys.All(students.Contains) : instrument.Ids.All(instruments.Contains);
            instrument.Panel.InstrumentToggle.Init = isOn;
            Switch(instruments, instrument.Ids, isOn);
        }
        // All is true for an empty array, so without the length check a year without students
        // would show as on.
        foreach (var year in _years)
            year.Toggle.Init = year.Students.Length > 0 && year.Students.All(students.Contains);
    }

    /// <summary>
    /// Edits the list in place and adds no id twice: switching 3 and 5 on in [3] gives [3, 5].
    /// </summary>
    private static void Switch(List<int> chosen, IEnumerable<int> ids, bool isOn)
    {
        foreach (var id in ids)
        {
            if (!isOn)
                chosen.Remove(id);
            else if (!chosen.Contains(id))
                chosen.Add(id);
        }
    }

    /// <summary>
    /// One change can turn other toggles: if students 1 and 2 share an instrument, dropping 2 turns
    /// off that instrument and the year of 2.
    /// </summary>
    private void Choose(IEnumerable<int> students, bool isOn)
    {
        Switch(_choice().FilterCharacterIds, students, isOn);
        Show();
    }

    private sealed record Year(RvbToggleViewModel Toggle, int[] Students);

    private sealed class Instrument
    {
        public Instrument(MstFilterInstruments row, MstCharacters[] students)
        {
            Ids = row.instrumentId2 > 0 ? [row.instrumentId1, row.instrumentId2] : [row.instrumentId1];
            // Keyed by student id, which must be unique here, as ToDictionary throws on a repeated
            // key.
            Students = students.Where(student => Ids.Contains(student.instrumentId)).ToDictionary(
                student => student.id,
                student => new IconToggleViewModel(Rpath.HeadIcon(student.id)) { OnLabel = student.givenName ?? "", OffLabel = student.givenName ?? "" });

            var toggle = Panel.InstrumentToggle;
            toggle.OnLabel = toggle.OffLabel = string.Join('・', Ids.Select(Define.SortFilter.GetInstrumentName));
            toggle.OnIcon01 = toggle.OffIcon01 = Rpath.InstrumentIcon(row.instrumentId1);
            if (row.instrumentId2 > 0)
            {
                toggle.OnIcon02 = toggle.OffIcon02 = Rpath.InstrumentIcon(row.instrumentId2);
                // The second pictures start out invisible, so only a pair shows them.
                toggle.OnIcon02_State = toggle.OffIcon02_State = ViewState.Normal;
            }
            // The panel lists the same view models that Students holds, so what Show sets there
            // appears in the panel.
            Panel.Character.List = [.. Students.Values];
        }

        public int[] Ids { get; }

        public Dictionary<int, IconToggleViewModel> Students { get; }

        public InstrumentToggleViewModel Panel { get; } = new();
    }
}
