namespace Clubroom.Client.Play.LetsCheck;

/// <summary>How many students sit down, and whether one of them conducts.</summary>
public sealed class LetsCheckCharacterOrderViewModel : ViewModelBase
{
    /// <summary>The students are to take their seats.</summary>
    public bool IsExec;

    public int ConductorIndex = -1;

    public int CharacterNum { get; set => (field, IsExec) = (value, true); }
}

public sealed class LetsCheckCharacterOrderView : ViewBase<LetsCheckCharacterOrderViewModel>
{
    protected override void _OnValueChange()
    {
        if (_ViewModel is not { IsExec: true } model)
            return;
        model.IsExec = false;
        _Mono.Owner.GetBelow<LetsCheckCharacterOrder>(withInactive: true).FirstOrDefault()?.ExecOrder(model.CharacterNum, model.ConductorIndex);
        RefreshFieldData();
    }
}

/// <summary>Gives the students the seats that suit their number.</summary>
public sealed class LetsCheckCharacterOrder : Component
{
    /// <summary>How the seats of a row are called, followed by a number from 01 on.</summary>
    public string PosObjName = "Pos";

    public string ConductorPosObjName = "PosConductor";

    /// <summary>The seats for one student, for two, and so on.</summary>
    public SceneObject[] Roots = [];

    public SceneObject[] CharacterObjects = [];

    public void ExecOrder(int num, int conductorIndex)
    {
        num = conductorIndex < 0 ? num : Math.Max(1, num - 1);
        if (num > CharacterObjects.Length || num > Roots.Length)
        {
            var (name, length) = num > CharacterObjects.Length ? (nameof(CharacterObjects), CharacterObjects.Length) : (nameof(Roots), Roots.Length);
            Log.Error($"{name}.Length Over --> num: {num}, length: {length}");
            return;
        }
        foreach (var (i, student) in CharacterObjects.Where((_, i) => i != conductorIndex).Index())
            Seat(student, Roots[num - 1].Find($"{PosObjName}{i + 1:D2}"));
        if (conductorIndex < 0)
            return;
        Seat(CharacterObjects[conductorIndex], Roots[num - 1].Find(ConductorPosObjName));
        Centre(Roots[num - 1]);
    }

    /// <summary>Whoever has no seat stays away.</summary>
    private static void Seat(SceneObject student, SceneObject? seat)
    {
        student.Active = seat is not null;
        if (seat is null)
            return;
        student.MoveTo(seat);
        (student.Transform.LocalPosition, student.Transform.LocalScale) = (default, System.Numerics.Vector3.One);
    }

    /// <summary>Whoever conducts stands beside the seats, and all of them together in the middle.</summary>
    private static void Centre(SceneObject seats)
    {
        var places = seats.Children.Select(seat => seat.Transform.LocalPosition.X).ToArray();
        seats.Transform.LocalPosition = seats.Transform.LocalPosition with { X = -(places.Min() + places.Max()) / 2 };
    }
}
