using System.Linq.Expressions;
using MessagePack;

namespace Clubroom.Protocol.Masters;

/// <summary>Reads one stored row into its record, through code that is compiled once from the record's constructor.</summary>
internal static class MasterRow<T> where T : class
{
    public delegate T Reader(ref MessagePackReader reader);

    public static readonly Reader Read = Compile();

    private static Reader Compile()
    {
        var constructor = typeof(T).GetConstructors().Single();
        var reader = Expression.Parameter(typeof(MessagePackReader).MakeByRefType(), "reader");
        var left = Expression.Variable(typeof(int), "left");
        var members = constructor.GetParameters().Select(m => Expression.Variable(m.ParameterType, m.Name)).ToArray();

        Expression Call(string method) => Expression.Call(reader, method, null);
        Expression isLeft = Expression.GreaterThan(Expression.PostDecrementAssign(left), Expression.Constant(0));
        var end = Expression.Label("end");

        return Expression.Lambda<Reader>(
            Expression.Block(
                [left, .. members],
                [
                    Expression.Assign(left, Call(nameof(MessagePackReader.ReadArrayHeader))),
                    .. members.Select(m => Expression.IfThen(isLeft, Expression.Assign(m, Call($"Read{m.Type.Name}")))),
                    Expression.Loop(
                        Expression.IfThenElse(isLeft, Call(nameof(MessagePackReader.Skip)), Expression.Break(end)),
                        end),
                    Expression.New(constructor, members),
                ]),
            reader).Compile();
    }
}
