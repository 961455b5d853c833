using Clubroom.Protocol.Masters;

namespace Clubroom.Server.Tests.Masters;

/// <summary>Master tables of the few rows that a test needs.</summary>
internal sealed class Rows(params object[] rows) : IMasterTables
{
    public T[] GetTable<T>() where T : class => [.. rows.OfType<T>()];
}
