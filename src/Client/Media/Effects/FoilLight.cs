namespace Clubroom.Client.Media.Effects;

/// <summary>Lets the light on a picture with foil wander to and fro, as if somebody held the card.</summary>
public sealed class FoilLight : Component
{
    private Material? _foil;

    protected override void OnStart() => _foil = Owner.Get<Graphic>()?.Material;

    protected override void OnAnimate()
    {
        var time = (float)GameClock.Time;
        if (_foil is not null)
            _foil["_Phase"] = 0.5f + 0.34f * MathF.Sin(time * 0.9f) + 0.16f * MathF.Sin(time * 0.37f);
    }
}
