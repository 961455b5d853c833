namespace Clubroom.Client.Screens.Students;

/// <summary>Whose colours a page wears.</summary>
public sealed record StudentColoursModel(int MstCharaId) : IElementModel
{
    public void Show(SceneObject target, bool isChanged, bool isSync)
    {
        if (isChanged)
            target.Get<StudentColours>()?.TurnTo(MasterUtil.Get<MstCharacters>(MstCharaId));
    }
}

/// <summary>Paints a page in the colours of a student; those of the next one come in gently.</summary>
public sealed class StudentColours : Component
{
    private const float Speed = 9;

    public StudentTint[] Tints = [];

    [NotCloned]
    private Colour _accent, _ink;

    [NotCloned]
    private bool _isPainted;

    internal void TurnTo(MstCharacters student)
    {
        (_accent, _ink) = (Colour.Parse(student.mainColor!), Colour.Parse(student.textColor!));
        Paint(_isPainted && IsActive ? 0 : 1);
        (_isPainted, Enabled) = (true, true);
    }

    protected override void OnFrame() => Enabled = Paint(1 - MathF.Exp(-Speed * GameClock.FrameTime));

    /// <returns>Whether anything is still on its way.</returns>
    private bool Paint(float step)
    {
        var isUnderway = false;
        foreach (var tint in Tints)
        {
            var (colour, aim) = (tint.Target!.Colour, tint.IsInk ? _ink : Colour.Lerp(Colour.White, _accent, tint.Strength));
            var isNear = Math.Abs(colour.R - aim.R) + Math.Abs(colour.G - aim.G) + Math.Abs(colour.B - aim.B) < 0.01f;
            tint.Target.Colour = isNear ? aim : Colour.Lerp(colour, aim, step);
            isUnderway |= !isNear;
        }
        return isUnderway;
    }
}

/// <summary>One thing in a student's colours.</summary>
public sealed class StudentTint
{
    public Graphic? Target;

    /// <summary>How much of her colour is mixed with white.</summary>
    public float Strength = 1;

    /// <summary>Takes the colour of what is written on hers.</summary>
    public bool IsInk;
}
