/*
 * Gathers curve values from several clips and turns them into single writes to properties of
 * engine objects. ClipTarget.Create picks a number target for value types and a step target for
 * classes, and Link ties a clip's curve to it. In each pose the links' Show calls collect into
 * their target, from the highest layer down; then Write calls the setter and empties the
 * collection. The property's old value is never blended in, but parts that no clip showed keep it.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Animation;

/// <summary>One curve tied to the property that it moves.</summary>
internal abstract class ClipLink(ClipTarget target)
{
    public ClipTarget Target { get; } = target;

    public abstract void Show(float time, float weight);
}

/// <summary>A property that clips move.</summary>
internal abstract class ClipTarget
{
    private const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.IgnoreCase | BindingFlags.DeclaredOnly;

    public required EngineObject Owner { get; init; }

    public required PropertyInfo Property { get; init; }

    /// <summary>Finds a field or a property that can be written, whatever the case of its name.</summary>
    public static MemberInfo? FindMember(Type type, string name)
    {
        // Going up the base types one by one also reaches private members of a base, which a
        // lookup on the derived type leaves out. The most derived match wins.
        for (var at = type; at is not null; at = at.BaseType)
        {
            var members = at.GetMember(name, MemberTypes.Field | MemberTypes.Property, Declared);
            var usable = members.Where(m => m is FieldInfo { IsInitOnly: false } or PropertyInfo { CanRead: true, CanWrite: true });
            // Where both Time and time are declared, the name time picks the exact one.
            if (usable.OrderByDescending(m => m.Name == name).FirstOrDefault() is { } member)
                return member;
        }
        return null;
    }

    public static ClipTarget Create(EngineObject owner, PropertyInfo property)
    {
        var target = property.PropertyType.IsValueType ? typeof(NumberTarget<>) : typeof(StepTarget<>);
        return (ClipTarget)Activator.CreateInstance(target.MakeGenericType(property.PropertyType), owner, property)!;
    }

    public abstract IEnumerable<ClipLink> Link(ClipCurve curve, int[] parts);

    /// <summary>Gives the property what the clips have shown since the last time, if any did.</summary>
    public abstract void Write();
}

internal abstract class ClipTarget<T> : ClipTarget
{
    [System.Diagnostics.CodeAnalysis.SetsRequiredMembers]
    protected ClipTarget(EngineObject owner, PropertyInfo property)
    {
        (Owner, Property) = (owner, property);
        // Delegates bound to the owner spare each frame the reflection call and the boxing of the
        // value.
        Get = property.GetMethod!.CreateDelegate<Func<T>>(owner);
        Set = property.SetMethod!.CreateDelegate<Action<T>>(owner);
    }

    protected Func<T> Get { get; }

    protected Action<T> Set { get; }
}

/// <summary>A property made of up to four numbers. Where several clips move one, higher layers leave the rest of the weight to lower ones.</summary>
internal sealed class NumberTarget<T> : ClipTarget<T> where T : struct
{
    private static readonly bool IsWhole = typeof(T).IsPrimitive || typeof(T).IsEnum;
    /// <summary>
    /// A bool or an enum counts as one part; a struct of three floats has 12 bytes and so 3 parts.
    /// </summary>
    private static readonly int Count = IsWhole ? 1 : Unsafe.SizeOf<T>() / sizeof(float);

    private readonly float[] _sums = new float[Count];
    private readonly float[] _weights = new float[Count];

    [System.Diagnostics.CodeAnalysis.SetsRequiredMembers]
    public NumberTarget(EngineObject owner, PropertyInfo property) : base(owner, property)
    {
        // Write views the value's memory as floats, so a struct with a field of another kind must
        // be refused here.
        if (!IsWhole && !IsMadeOfFloats(typeof(T)))
            throw new NotSupportedException($"Clips cannot move {property.DeclaringType!.Name}.{property.Name}.");
    }

    public override IEnumerable<ClipLink> Link(ClipCurve curve, int[] parts)
    {
        if (curve is not NumberCurve { Channels: var channels })
            throw new FormatException($"{Owner.Name}.{Property.Name} takes numbers.");
        // A single channel drives each listed part that the property has; several go to parts 0,
        // 1, 2 in order, whatever the list says.
        return channels.Length == 1
            ? parts.Where(p => p < Count).Select(part => new NumberLink(this, part, channels[0]))
            : channels.Select((channel, part) => new NumberLink(this, part, channel));
    }

    public override void Write()
    {
        if (_weights.AsSpan().IndexOfAnyExcept(0) < 0)
            return;
        var value = Get();
        if (IsWhole)
            value = FromNumber(_sums[0] / _weights[0]);
        else
            Fill(MemoryMarshal.Cast<T, float>(MemoryMarshal.CreateSpan(ref value, 1)));
        // Emptied before the setter runs, since that may pose the same player again and add to
        // these sums.
        Array.Clear(_sums);
        Array.Clear(_weights);
        Set(value);
    }

    /// <summary>
    /// For whole types 2.99995 becomes 3, 2.9 becomes 2 and -0.5 becomes -1.
    /// </summary>
    private static T FromNumber(float number)
    {
        // A line between whole numbers reaches the next one only at its end.
        var whole = (long)MathF.Floor(number + 1e-4f);
        if (typeof(T) == typeof(float))
            return Unsafe.As<float, T>(ref number);
        if (typeof(T) == typeof(double))
        {
            double wide = number;
            return Unsafe.As<double, T>(ref wide);
        }
        if (typeof(T) == typeof(bool))
        {
            var isSet = number >= 0.5f;
            return Unsafe.As<bool, T>(ref isSet);
        }
        // Little-endian: the low bytes are the value in every width.
        return Unsafe.As<long, T>(ref whole);
    }

    private static bool IsMadeOfFloats(Type type) =>
        type == typeof(float)
        || (type is { IsValueType: true, IsPrimitive: false }
            && type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).All(f => IsMadeOfFloats(f.FieldType)));

    private void Fill(Span<float> parts)
    {
        for (var i = 0; i < parts.Length; i++)
        {
            if (_weights[i] > 0)
                parts[i] = _sums[i] / _weights[i];
        }
    }

    private void Add(int part, float value, float weight)
    {
        // A top clip with value 8 and weight 0.25 takes a share of 0.25, and the next with value 4
        // and weight 1 takes the remaining 0.75. The sum is 2 + 3 = 5 over a weight of 1. From
        // then on lower layers add nothing.
        var share = Math.Min(weight, 1) * (1 - _weights[part]);
        _sums[part] += value * share;
        _weights[part] += share;
    }

    private sealed class NumberLink(NumberTarget<T> target, int part, Curve curve) : ClipLink(target)
    {
        public override void Show(float time, float weight) => target.Add(part, curve.At(time), weight);
    }
}

/// <summary>A property that takes texts or assets; the highest layer decides.</summary>
[method: System.Diagnostics.CodeAnalysis.SetsRequiredMembers]
internal sealed class StepTarget<T>(EngineObject owner, PropertyInfo property) : ClipTarget<T>(owner, property) where T : class
{
    private T? _shown;

    /// <summary>
    /// Assets are loaded once, at linking, so that showing a step only picks from the list.
    /// </summary>
    public override IEnumerable<ClipLink> Link(ClipCurve curve, int[] parts) => curve is StepCurve steps
        ? [new StepLink(this, steps with { Steps = [.. steps.Steps.Select(s => (s.Time, Load(s.Value)))] })]
        : throw new FormatException($"{Owner.Name}.{Property.Name} takes no numbers.");

    public override void Write()
    {
        // This compares references, even for strings, and spares the setter when the same object
        // is already there.
        if (_shown is { } shown && shown != Get())
            Set(shown);
        _shown = null;
    }

    /// <summary>Clips name assets by path.</summary>
    private static object Load(object value) => value is string path && typeof(T) != typeof(string)
        ? Bundle.HolderOf(path)?.Load(path, typeof(T)) ?? throw new InvalidDataException($"A clip shows {path}, which no open bundle holds.")
        : value;

    private sealed class StepLink(StepTarget<T> target, StepCurve steps) : ClipLink(target)
    {
        /// <summary>
        /// The first value shown stays, and any weight above 0 is enough to decide. A value that is
        /// not a T becomes null and leaves the choice to lower layers.
        /// </summary>
        public override void Show(float time, float weight) => target._shown ??= steps.At(time) as T;
    }
}
