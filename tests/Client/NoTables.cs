/*
 * Gives an empty array, not null, for whatever table is asked for.
 */
using Clubroom.Protocol.Masters;

namespace Clubroom.Client.Tests;

internal sealed class NoTables : IMasterTables
{
    public T[] GetTable<T>() where T : class => [];
}
